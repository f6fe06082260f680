#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/Com/Army.h"
#include "client/Com/Engine.h"
#include "common/Data/Award.h"
#include "common/Protocol/GuanKa.h"
#include "common/Protocol/Guild.h"

// The screens that end a battle or a tactical map. The caller adds them over what has just been played.

namespace salient {

/// How a battle went for the left side. A record without an end order leaves it unknown.
enum class FightOutcome { Unknown, Won, Lost };

/// What the server's reply to a resource robbery leaves for its result screen.
struct Robbery {
    std::vector<GuanKaRandomSnap> randomList;  ///< The three lucky cards.
    int splitTempID = 0;                       ///< The fragment won; 0 for none.
    int originSplitTempID = 0;                 ///< The fragment robbed for.
    int splitIndex = 0;                        ///< The opponent's place in the list.
};

struct FightEndArgs {
    FightOutcome v = FightOutcome::Unknown;
    std::optional<Survivors> army{};   ///< Only a simulated battle has it.
    std::optional<Robbery> robbery{};  ///< Makes it the result of a resource robbery.
};

struct EncounterEndArgs {
    FightOutcome isWin = FightOutcome::Unknown;
    std::vector<Award> itemid{};
    std::string leftName{};
    std::string rightName{};
};

struct ArenaEndArgs {
    FightOutcome isWin = FightOutcome::Unknown;
    std::string name1{};
    std::string name2{};
    std::optional<std::string> history{};  ///< Absent in a replay from the log.
};

struct GuildCopyEndArgs {
    FightOutcome isWin = FightOutcome::Unknown;
    BattleSnap battleData{};
    std::string bossName{};
    std::string leftName{};
    std::string rightName{};
};

namespace Routes {

/// The common result screen. `runState.DAILYCOPY()` says what it reports and where it leads. A won battle that was
/// pushed over a tactical map is popped at once instead, and the node is empty.
std::unique_ptr<Node> fightResult(FightEndArgs args);
std::unique_ptr<Node> encounterResult(EncounterEndArgs args);
std::unique_ptr<Node> arenaResult(ArenaEndArgs args);
std::unique_ptr<Node> guildCopyResult(const GuildCopyEndArgs& args);

}  // namespace Routes
}  // namespace salient
