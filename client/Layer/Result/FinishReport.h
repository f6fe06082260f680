#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "client/Com/Routes/LevelUp.h"
#include "client/Widget/Card/FightEndLayerPickupPanel.h"
#include "common/Protocol/GuanKa.h"
#include "common/Protocol/Player.h"

// Telling the server of a win, and what comes back.

namespace salient {

/// The stars, 1 to 3, that the stage just played has earned.
int checkStart();

/// The report of a won stage, with what was picked up on its map.
GuanKaFinishRequest stageFinishRequest(int stars);

/// Reports the win of a stage or a daily copy. `done` gets what it has brought, or nothing when the server refuses or
/// does not answer. The report is repeated then, and `done` may hear of it again. The stage records are taken in even
/// if the owner has gone by then.
void sendFinish(Owner owner, int stars, std::function<void(const std::optional<GuanKaAwardSnap>&)> done);

/// The cards of the reward strip: all that `awards` holds besides the lucky cards, then the gold from the map.
std::vector<RewardEntry> rewardEntries(const GuanKaAwardSnap& awards, int collectedGold);

/// How the player and his troops have grown since a moment, as the server's pushes tell it.
struct Growth {
    struct Card {
        int fightValueBefore = 0;
        int exp = 0;
        std::optional<AttributeChangeNotify> levelUp;
    };

    /// Begins to count, with the troops as they are now.
    static Growth fromNow();
    void note(const AttributeChangeNotify& push);
    /// No growth for a card that nothing is known of.
    Card of(Id soldierID) const;

    std::optional<LevelUpInfo> levelUp;  ///< The player's.
    std::map<Id, Card> cards;
};

}  // namespace salient
