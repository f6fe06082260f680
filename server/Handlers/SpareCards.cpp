// What becomes of troop cards that are no longer wanted: they are sold, or pass their experience on to another, which
// merges with one of them or devours several.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Stats/CardExperience.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Guilds.h"
#include "server/Game/Post.h"

namespace salient::server {
namespace {

constexpr std::size_t kMostDevoured = 6;

// A guild's postings come from its members together, so both the player and the card have to
// match. Without a guild nothing is lent.
bool isLent(Player& player, Id soldierID) {
    const Guild* guild = guildOf(player);
    return guild && std::ranges::any_of(guild->postings, [&](const Posting& posting) {
               return posting.offer.playerID == player.record.playerID && posting.offer.soilderID == soldierID;
           });
}

/// Takes away a card that does not serve anywhere, and returns what it was.
SoldierSnap giveUpCard(Player& player, Id soldierID) {
    // A copy, because the caller still needs the card's values after `removeSoldier` has taken it
    // out of the list.
    SoldierSnap card = found(player.findSoldier(soldierID), "部队不存在");
    refuseUnless(!findBy(player.formation, &FormationGridSnap::soldierID, soldierID), "该部队已上阵，请先下阵");
    refuseUnless(!isLent(player, soldierID), "该部队在佣兵营中，请先召回");
    removeSoldier(player, soldierID);
    return card;
}

void sellCards(Player& player, const SaleSoldierRequest& request) {
    refuseUnless(!request.soldierIDs.empty(), "请选定卡牌");
    int earned = 0;
    // A card that is named twice is gone by then.
    for (const Id id : request.soldierIDs) earned += troopRow(giveUpCard(player, id).tempID).integer("saleValue");
    // Granted once, after the whole list has passed `giveUpCard`.
    grant(player, coins(earned));
}

// Only writes the letter; it moves no equipment itself. The source is the copy taken before the
// removal, so its slots still tell whether it wore any.
void mailAboutEquipment(Player& player, const SoldierSnap& source) {
    if (source.soldierEquipslotList.empty()) return;
    sendMail(player, {.sender = "后勤处",
                      .title = "装备已归还",
                      .content = troopRow(source.tempID).text("name") + "已经合编，它的装备全部退回了仓库，请查收。"});
}

void mergeCards(Player& player, const ExpInherRequest& request) {
    const Id targetID = given(request.soldierID);
    // The target must not be its own source, or `giveUpCard` would remove the card that is looked
    // up again below.
    refuseUnless(request.soldierIDs.size() == 1 && request.soldierIDs.front() != targetID, "请选择一张卡牌");
    const SoldierSnap before = found(player.findSoldier(targetID), "部队不存在");
    refuseUnless(before.exp == 0, "1级没有获得过经验的部队才能合编获得经验");
    const Row& way = found(DataManager::getDataItem("kapaichuancheng", "inherType", given(request.inherType)));
    // A way whose tempID is 0 costs coins alone.
    if (const int item = way.integer("tempID")) take(player, goods(item, 1));
    take(player, coins(way.integer("consume")));

    const SoldierSnap source = giveUpCard(player, request.soldierIDs.front());
    // Measured from a level 1 card of the same kind, so this is all the experience the source has
    // gathered, not just the part within its present level.
    const int gathered = expGained({.tempID = source.tempID, .level = 1}, source);
    // Looked up only now, since removing the source changes the list that holds the target.
    SoldierSnap& target = *player.findSoldier(targetID);
    // The scale is a percentage, and the product is formed in 64 bits: 50,000,000 at a scale of 80
    // passes through 4,000,000,000, too much for an int, and gives 40,000,000.
    gainExp(player, target, static_cast<int>(std::int64_t{gathered} * way.integer("scale") / 100));
    refuseUnless(expGained(before, target) > 0, "合编后部队无法获得经验");
    mailAboutEquipment(player, source);
}

void devourCards(Player& player, const RunLevelUpRequest& request) {
    const Id targetID = given(request.soldierID);
    const SoldierSnap before = found(player.findSoldier(targetID), "部队不存在");
    refuseUnless(!request.soldierIDs.empty() && request.soldierIDs.size() <= kMostDevoured);
    int exp = 0;
    for (const Id id : request.soldierIDs) {
        // Keeps the target in the list, which the unchecked lookup after the loop relies on. An id
        // that comes twice fails in `giveUpCard`, as its card is already gone.
        refuseUnless(id != targetID, "部队不能吞噬自己");
        exp += devouredExp(giveUpCard(player, id));
    }
    SoldierSnap& target = *player.findSoldier(targetID);
    gainExp(player, target, exp, FullBar::Rises);
    // Compares with the copy made before the gain, so a card that could take in nothing is
    // refused.
    refuseUnless(expGained(before, target) > 0, "部队经验已满");
}

const Registration spareCardHandlers{sellCards, mergeCards, devourCards};

}  // namespace
}  // namespace salient::server
