/*
 * Lets scripts play seeded battles in a row and check numbers of the fight and the line-up. The
 * `battles` command leaves each fight to `playRandomBattle` and counts the outcomes. Of the two
 * slot probes, one reads the saved line-up and the other the units on the screen, so they can be
 * compared.
 */
#include "base/Error.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/Battle/BattleUnit.h"
#include "tools/drive/Battles.h"
#include "tools/drive/Command.h"
#include "tools/drive/Probe.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

const Command battles{"battles", "COUNT [FIRST-SEED [MOST-TROOPS]]", [](Driver& driver, const Args& args) {
                          const int count = args.integer(0);
                          const int first = static_cast<int>(args.numberOr(1, 0));
                          const int maxTroops = static_cast<int>(args.numberOr(2, kSlots.size()));
                          int won = 0;
                          // Seeds follow one another: "battles 3 10" plays 10, 11 and 12.
                          for (int seed = first; seed < first + count; ++seed) {
                              try {
                                  // Any outcome other than `Won` ends up among the lost.
                                  won += playRandomBattle(driver, seed, maxTroops) == FightOutcome::Won ? 1 : 0;
                              } catch (const std::exception& error) {
                                  // A failing battle ends the whole run. Its seed goes into the
                                  // message, so that `battles 1 SEED` can play that one alone.
                                  base::fail("the battle of seed {}: {}", seed, error.what());
                              }
                          }
                          fmt::print("{} battles: {} won, {} lost\n", count, won, count - won);
                      }};

// Probes yield whole numbers, so a time scale of 1.5 is given as 150.
const Probe speed{"speed.percent", [](int) { return std::lround(Director::get().scheduler().timeScale() * 100); }};
const Probe round{"battle.round", [](int) { return runState.GAME_PLAY_ROUND; }};
/// The troop template that the saved line-up has in a slot; 0 for none.
const Probe lineUp{"lineup.slot", [](int serial) {
                       for (const FormationGridSnap& grid : PlayerInfo::state.formationGridSnapList) {
                           if (grid.serial == serial) return PlayerInfo::findCard(grid.soldierID)->tempID;
                       }
                       return 0;
                   }};
/// Where the player's first unit of a troop stands in the battle that is on.
const Probe unitSlot{"unit.slot", [](int tempID) {
                         // `findTarget` gives the foremost first, so among several units of the
                         // troop the one drawn in front decides.
                         for (Node* node : findTarget("BattleUnit")) {
                             const auto& unit = dynamic_cast<const BattleUnit&>(*node);
                             if (unit.side() == Side::Left && unit.combat().tempID == tempID) {
                                 return serialOf(unit.slot());
                             }
                         }
                         return 0;
                     }};

}  // namespace
}  // namespace drive
