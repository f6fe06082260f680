/*
 * Takes a simulated player through the modes that he plays against others: guild, endless
 * challenge, robbery, races and arena. takePartInTheDay chooses by the number of the visit and
 * calls the rest. Arena, bosses and robberies are settled by one request each, but the floors of
 * the endless challenge are fought on this side in beatsFloor, and the outcome is then reported.
 * Where a mode is refused, its method returns and the day goes on. Time is spent only for a fight
 * or a race that the server has accepted.
 */
#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Protocol/ActivityCopy.h"
#include "common/Protocol/Bg.h"
#include "common/Protocol/DuoBao.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Guild.h"
#include "common/Protocol/Qualifying.h"
#include "common/Rules/CommanderRecipe.h"
#include "common/Rules/TroopArmy.h"
#include "server/Game/Battles.h"
#include "server/Game/Items.h"
#include "tests/server/PlainPlayer.h"

namespace salient::server {
namespace {

// A limit for one visit; a refusal or a lack of targets may end the robberies sooner.
constexpr int kRobberies = 6;
constexpr int kRaces = 3;
constexpr int kRaceSeconds = 120;
constexpr int kGuildOrder = 9111;
constexpr int kFreeWorship = 1;
constexpr std::size_t kPosted = 2;
constexpr int kEasy = 1;
// The star is for fewer rounds than this, so four still earn it and five do not.
constexpr int kQuickWinRounds = 5;

}  // namespace

/// Each visit has its own mode, and all have a fight in the arena. A run of the endless challenge takes him long, so he
/// leaves that at one in three days.
void PlainPlayer::takePartInTheDay(int number) {
    switch (number) {
        case 0: serveGuild(); break;
        case 1:
            // True when days_ holds 2, 5, 8 and so on.
            if (days_.size() % 3 == 2) climbEndless();
            break;
        default: robAndRace();
    }
    fightArena();
}

/// He joins the first guild that takes him, does his duties there, and has two troops earn their keep.
void PlainPlayer::serveGuild() {
    const auto guild = ask(GuildRequest{});
    if (guild.refused) return;
    if (guild.isIn == 0) {
        // Applies to each guild on the list without looking at the replies. His duties wait for a
        // later visit, when the guild is asked for again.
        for (const GuildSnap& open : guild.suildSnapList) ask(AppJoinGuildRequest{.guildID = open.guildID});
        return;
    }
    const Account account = me();
    // One member is enough: the first whose level is above his own.
    for (const MemberSnap& member : guild.memberCfmSnapList) {
        if (member.snap.level <= account.record.level) continue;
        ask(MobaiRequest{.berID = member.snap.playerID, .type = kFreeWorship});
        break;
    }
    if (const int orders = countItems(account, kGuildOrder)) ask(ContriRequest{.number = orders});
    for (const BossSnap& boss : ask(BossListRequest{}).bossSnapList) {
        // isOpenAttack comes from the list and does not change in here, so it is the refusal that
        // ends the attacks on a boss.
        while (boss.isOpenAttack && manages(AttackBossRequest{.guanKaBossTempID = boss.guanKaBossTempID})) {
            spend(kBattleSeconds);
        }
    }
    // Troops still posted from before are called back first, and then the first two of the
    // formation are sent out. With a single troop only that one goes.
    for (const EmploySnap& posted : ask(HireRewardRequest{}).snaps) {
        ask(RecycHireRequest{.employID = posted.employID});
    }
    for (std::size_t i = 0; i < std::min(kPosted, account.formation.size()); ++i) {
        ask(SendHireRequest{.soilderID = account.formation[i].soldierID});
    }
}

/// He challenges the weakest of those offered.
void PlainPlayer::fightArena() {
    const auto arena = ask(GetQualifyingRequest{});
    // He does not wait for a cooldown to pass; the fight is left out for this visit.
    if (arena.refused || arena.leftTimes == 0 || arena.cdTime > 0) return;
    const auto rival = std::ranges::min_element(arena.qualifyingSnapList, {}, &QualifyingSnap::fight);
    if (manages(QualifyingBattleRequest{.challengedID = rival->playerID})) spend(kBattleSeconds);
}

/// He is after one set at a time, and robs the strongest whom he outdoes.
void PlainPlayer::rob() {
    if (!manages(DuoBaoOpenRequest{})) return;
    // Only a robbery that the server has accepted is counted. The account is read anew each round,
    // because the last one may have changed which fragments he lacks.
    for (int robberies = 0; robberies < kRobberies;) {
        const Account account = me();
        const auto held = [&](int id) { return countItems(account, id); };
        int wanted = 0;
        for (const CommanderRecipe& recipe : CommanderRecipe::all()) {
            const auto lacking = std::ranges::find_if(recipe.fragments,
                                                      [&](const Material& fragment) { return held(fragment.id) == 0; });
            if (lacking == recipe.fragments.end()) {
                // A full set is made into its equipment wherever it turns up in the list, even
                // after a fragment to rob has been chosen.
                ask(ProductEquipRequest{.equipTempID = recipe.equipTempID});
            } else if (!wanted && !recipe.isCovered(held)) {
                const auto& worn = account.leader().leaderEquipslotList;
                // Equipment of the same kind shares all but the last two digits, and those are
                // compared. For the recipe 30103 a worn 30105 will do, as both give 301 and 5 is
                // not below 3; a worn 30102 will not.
                const bool isWorn = std::ranges::any_of(worn, [&](const BagGoodsSnap& place) {
                    return place.snap->goodsTempID % 100 >= recipe.equipTempID % 100 &&
                           place.snap->goodsTempID / 100 == recipe.equipTempID / 100;
                });
                if (!isWorn) wanted = lacking->id;
            }
        }
        if (!wanted) return;
        const auto targets = ask(ChangeEsRequest{.splitTempID = wanted}).playerVsSnapList;
        if (targets.empty()) return;
        // Relies on the targets coming strongest first, so that the first weaker one is also the
        // strongest of those. Against 900, 700 and 500 a strength of 800 picks index 1. With 400
        // nobody is weaker, and he takes the last, index 2.
        const auto weaker = std::ranges::find_if(
            targets, [&](const PlayerVsSnap& target) { return target.fight < account.fightValue; });
        const auto place = weaker == targets.end() ? targets.size() - 1 : weaker - targets.begin();
        if (!manages(BattleRequest{.splitTempID = wanted, .index = static_cast<Byte>(place)})) return;
        spend(kBattleSeconds);
        ++robberies;
    }
}

void PlainPlayer::robAndRace() {
    rob();
    race();
}

void PlainPlayer::race() {
    const int level = me().record.level;
    const Rows& fields = DataManager::getTempData("BattleGroundTemp");
    // The limit itself is already too high: with fields up to 20 and 40, a player of level 20
    // belongs in the second.
    const auto isForHim = [=](const Row* field) { return level < field->integer("limitLevel"); };
    const int field = (*std::ranges::find_if(fields, isForHim))->integer("bGTempID");
    for (int races = 0; races < kRaces; ++races) {
        // Signing up comes before entering, and a refusal of either ends the races for this visit.
        if (!manages(GetVsRequest{.bgTempID = field}) || !manages(EnterBgRequest{.bgTempID = field})) return;
        spend(kRaceSeconds);
    }
}

/// One run, on the easiest difficulty, with the dearest bonus that his stars buy.
void PlainPlayer::climbEndless() {
    const auto begun = ask(GetUnlimitedPassRequest{});
    if (begun.refused) return;
    // There is no condition to end the loop: a refused battle or a defeat does. Between floors
    // only topID is moved on here, and the other values stay as the server last gave them.
    for (UnlimitedRunSnap run = *begun.snap;; ++run.topID) {
        // On such a floor the bonus is chosen before the battle, so that it already counts there.
        if (DataManager::requireItem("WuXianTiaoZhanTemp", "tempID", run.topID).integer("guanKaEvent") == 1) {
            std::vector<int> offers = ask(GetUnlimitedPropertyRequest{.ceng = run.topID}).tempIds;
            // Sorted by price, dearest first. The first one that the server grants is then the
            // dearest he can pay for.
            std::ranges::sort(offers, std::greater{}, [](int id) {
                return DataManager::requireItem("Jiacheng", "tempID", id).integer("costStar");
            });
            for (const int bonus : offers) {
                if (manages(ChoiceUnlimitedPropertyRequest{.tempID = bonus})) break;
            }
            // Fetched again because beatsFloor takes hp, attack, defense and speed from run;
            // without this the new bonus would be missing from the fight.
            run = *ask(GetUnlimitedPassRequest{}).snap;
        }
        if (!manages(UnlimitedBattleRequest{.tempID = run.topID, .type = kEasy})) return;
        spend(kBattleSeconds);
        int stars = 0;
        const bool isWin = beatsFloor(run, stars);
        // A defeat is reported as well, before the climb ends.
        ask(FinishUnlimitedRequest{.tempID = run.topID, .type = kEasy, .isWin = isWin, .pingJia = stars});
        if (!isWin) return;
    }
}

// Fights one floor with the army at its usual strength plus the bonuses of the run. Nothing is
// carried over from the floor before, and stars is set after a defeat too.
bool PlainPlayer::beatsFloor(const UnlimitedRunSnap& run, int& stars) {
    const Account account = me();
    const Dice dice = diceOf(luck_);
    BattleSide army = battleSideOf(account);
    for (const Slot slot : kSlots) {
        if (!army.army[slot]) continue;
        army.army[slot]->addition = {static_cast<double>(run.hp), static_cast<double>(run.attack),
                                     static_cast<double>(run.defense), static_cast<double>(run.speed)};
    }
    BattleSide enemy;
    for (auto& [slot, unit] : rollTroopArmy(endlessEnemy(run.topID, kEasy, account.record.level), dice)) {
        enemy.army[slot] = unit;
    }
    const BattleResult result = simulateBattle(army, enemy, dice);
    // Each comparison adds 1 when it holds. Four rounds without a loss make 3 stars, and five
    // rounds with one fallen make 1.
    stars = 1 + (result.rounds < kQuickWinRounds) + (fallen(army, result.leftHp) == 0);
    return result.winner == Side::Left;
}

}  // namespace salient::server
