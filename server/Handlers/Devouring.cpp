// A troop card gains experience by devouring others.

#include <algorithm>

#include "common/Stats/CardExperience.h"
#include "server/Game/Army.h"
#include "server/Game/Guilds.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

constexpr std::size_t kMostDevoured = 6;

// A player without a guild has lent nothing. A posting counts only if both its owner and its troop
// match.
bool isLent(Player& player, Id soldierID) {
    const Guild* guild = guildOf(player);
    return guild && std::ranges::any_of(guild->postings, [&](const Posting& posting) {
               return posting.offer.playerID == player.record.playerID && posting.offer.soilderID == soldierID;
           });
}

void devour(Player& player, const RunLevelUpRequest& request) {
    const Id targetID = given(request.soldierID);
    // A copy, not a reference, because the last check compares the target with its state before
    // the meal.
    const SoldierSnap before = found(player.findSoldier(targetID), "部队不存在");
    refuseUnless(!request.soldierIDs.empty() && request.soldierIDs.size() <= kMostDevoured);

    int exp = 0;
    for (Id id : request.soldierIDs) {
        refuseUnless(id != targetID, "部队不能吞噬自己");
        refuseUnless(!findBy(player.formation, &FormationGridSnap::soldierID, id), "上阵的部队不能被吞噬");
        refuseUnless(!isLent(player, id), "佣兵营中的部队不能被吞噬");
        // One that is named twice is gone by then.
        exp += devouredExp(found(player.findSoldier(id), "部队不存在"));
        removeSoldier(player, id);
    }
    // Looked up again after the removals, which may have moved the cards in memory.
    SoldierSnap& target = *player.findSoldier(targetID);
    gainExp(player, target, exp);
    // Whether anything was gained is known only after gainExp, when the devoured cards are already
    // gone, so this refusal relies on the whole request being undone.
    refuseUnless(expGained(before, target) > 0, "部队经验已满");
}

const Registration devouringHandlers{devour};

}  // namespace
}  // namespace salient::server
