// What may follow a won stage: sharing it, and an ambush on the way home.

#include "base/Clock.h"
#include "common/Protocol/Vip.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/Moments.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Purchases.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

// Only wins by a player of at least this level count towards an ambush; earlier ones leave the
// counter alone.
constexpr int kAmbushLevel = 10;
constexpr int kWinsPerAmbush = 8;
constexpr int kSupplyCrate = 8302;

struct Victories {
    static constexpr std::string_view kKey = "victories";
    std::int64_t nextShare = 0;  ///< Seconds since the epoch.
    int winsSinceAmbush = 0;
    FIELDS(nextShare, winsSinceAmbush)
};

int shareCoolDown(Player& player) {
    return static_cast<int>(
        waitLeft(player.state<Victories>().nextShare, base::Clock::now(), VipShareRequest::kCoolDownSeconds));
}

VipShareRequest::Reply share(Player& player, const VipShareRequest&) {
    // While any wait is left the reply stays at its defaults and the stored time is not moved, so
    // asking early does not lengthen the wait.
    if (shareCoolDown(player) > 0) return {};
    player.state<Victories>().nextShare = base::Clock::now() + VipShareRequest::kCoolDownSeconds;
    return {.result = 1};
}

// Serves one of the functions that buyFunction in Vip.cpp announces. Diamonds are taken only while
// a wait is left; with none, the call costs nothing and still counts as served.
void clearShareCoolDown(Player& player, const VipFunctionWanted& wanted) {
    if (wanted.function != VipFunction::ClearBattleEndCoolDown) return;
    if (shareCoolDown(player) > 0) take(player, diamonds(VipShareRequest::kResetPrice));
    player.state<Victories>().nextShare = 0;
    wanted.served = true;
}

void tellShareCoolDown(Player& player, const StageFinished& stage) {
    stage.report.shareTime = shareCoolDown(player);
}

void ambush(Player& player, const StageFinished& stage) {
    int& wins = player.state<Victories>().winsSinceAmbush;
    // The order of the tests matters: `++wins` runs only if level and formation pass. With 7 wins
    // counted, the next one makes 8, which is not below 8, and the ambush starts.
    if (player.record.level < kAmbushLevel || player.formation.empty() || ++wins < kWinsPerAmbush) return;
    // The count starts over whether the fight is won or lost.
    wins = 0;
    FuckVsSnap encounter = fightEncounter(player, pickOpponent(player, player.random()));
    // A won fight both names the crate in the report and grants it, so the two must stay in step.
    // A lost one is still reported, without the crate.
    if (encounter.isWin) {
        encounter.baoXiangTempID = kSupplyCrate;
        grant(player, goods(kSupplyCrate, 1));
    }
    stage.report.fuckVsSnap = std::move(encounter);
}

const Registration victoryHandlers{share, clearShareCoolDown, tellShareCoolDown, ambush};

}  // namespace
}  // namespace salient::server
