#pragma once

#include <vector>

#include "common/Data/Award.h"
#include "common/Data/Row.h"
#include "server/Game/Player.h"

namespace salient::server {

/// The stage that the player may finish. A lost one is never reported, and costs nothing.
struct StageRun {
    static constexpr std::string_view kKey = "stageRun";
    int stageID = 0;
    std::string otherMap;  ///< What a script has put in place of the stage's own map.
    FIELDS(stageID, otherMap)
};

/// The player goes into a stage, for the first time or again.
struct StageEntered {};

/// A stage is about to pay out. Listeners may raise what it pays, and add to the report.
struct StageWon {
    const Row& stage;
    int& playerExp;
    int& coins;
    GuanKaAwardSnap& report;
};

/// A stage has been won in play, not swept, and has paid out.
struct StageFinished {
    GuanKaAwardSnap& report;
};

/// The `GuanKaTemp` row of a stage that the player may play now; refuses a closed one, and a lack of attempts, stamina
/// or tickets.
const Row& requirePlayable(const Account& account, int stageID);

/// Marks a stage as passed and opens those that waited for it, as far as the player has their level; the others open
/// when he reaches it. Returns the ids of the stages opened.
std::vector<int> passStage(Account& account, int stageID, int stars);

/// One win or one sweep of a playable stage: takes its stamina, its ticket and an attempt, and grants its experience,
/// coins and lucky card.
GuanKaAwardSnap rewardStage(Player& player, const Row& stage);

/// Lays out three lucky cards from `pool`, which is not empty, and grants the one that the player will turn.
std::vector<GuanKaRandomSnap> drawLuckyCards(Player& player, std::vector<Award> pool);

}  // namespace salient::server
