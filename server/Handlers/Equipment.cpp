// Equipment: who wears it, its levels, its advances and its making.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/Occupation.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/EquipmentHelper.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Items.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

constexpr int kTripleStepPercent = 5;
constexpr int kDoubleStepPercent = 15;

void takeOn(Player& player, const TakeOnEquipRequest& request) {
    const int tempID = given(request.equipTempID);
    const Row& row = found(DataManager::getEquipByTemp(tempID));
    const Occupation wearer{row.integer("occupationLimit")};
    const int bodyPart = row.integer("bodypart");
    const Location location = given(request.locationType);
    refuseUnless(location == Location::Soldier || location == Location::Leader);
    // Without a tagID the piece comes from the bag. With one, it is taken straight from its
    // present wearer, who must be of the same kind as the new one, since both share the location.
    const Id formerWearer = request.tagID.value_or(Id{});
    // The wearer's id is given for soldier and leader alike; the location decides which of the two
    // applies. The template is passed as well, so that the place and the piece asked for are
    // checked together.
    const GoodsSnap piece = takeItemAt(
        player, {formerWearer ? location : Location::Bag, given(request.slotNum), formerWearer, formerWearer}, tempID);

    if (location == Location::Soldier) {
        SoldierSnap& card = found(player.findSoldier(given(request.soldierID)), "部队不存在");
        // A card's occupation must equal that of the piece. Pieces for commanders form an
        // occupation of their own, which is tested in the other branch.
        refuseUnless(Occupation{troopRow(card.tempID).integer("occupation")} == wearer, "该部队不能使用这件装备");
        wear(player, card, bodyPart, piece);
    } else {
        refuseUnless(wearer == Occupation::Commander, "指挥官不能使用这件装备");
        wear(player, found(findBy(player.leaders, &LeaderSnap::leaderID, given(request.leaderID))), bodyPart, piece);
    }
}

void takeOffEquip(Player& player, const TakeOffEquipRequest& request) {
    const Location location = given(request.locationType);
    refuseUnless(location == Location::Soldier || location == Location::Leader);
    // A request names one kind of wearer, and the id of the other kind stays blank.
    const ItemPlace place{location, given(request.slotNum), request.soldierID.value_or(Id{}),
                          request.leaderID.value_or(Id{})};
    storeItem(player, takeItemAt(player, place, given(request.equipTempID)));
}

// The lower of two limits: a piece that allows 40 stops at 35 for a player of level 35.
int levelCap(const Account& account, const GoodsSnap& piece) {
    return std::min(EquipmentHelper::getLvMax(piece.goodsTempID), account.record.level);
}

// Prices are filed under the level to be reached, so a piece at level 7 pays the price of row 8.
// There must be a row for it, so callers check the cap first.
int priceOfNextLevel(const GoodsSnap& piece) {
    return found(EquipmentHelper::getLvMoney(piece.level + 1)).integer("costMoney");
}

/// Pays for one level, and raises the piece by that and, now and then, by one or two more. Returns the levels gained.
int raise(Player& player, GoodsSnap& piece) {
    refuseUnless(Occupation{piece.occupationLimit} != Occupation::Commander);
    const int cap = levelCap(player, piece);
    refuseUnless(piece.level < cap,
                 cap == player.record.level ? "装备等级不能超过玩家等级" : "装备已达等级上限，请先进阶");
    // One level is paid for, even when the roll brings two or three.
    take(player, coins(priceOfNextLevel(piece)));
    const int roll = player.random().between(0, 99);
    // Of the rolls 0 to 99, those from 0 to 4 give three levels, 5 to 19 give two and the
    // remaining 80 give one.
    const int step = roll < kTripleStepPercent ? 3 : roll < kTripleStepPercent + kDoubleStepPercent ? 2 : 1;
    // A lucky roll is cut off at the cap: at level 39 of 40, three levels become one. As the level
    // was below the cap, at least one is gained.
    const int gained = std::min(step, cap - piece.level);
    piece.level += gained;
    player.announce(DeedDone{Deed::LevelEquipment, gained});
    return gained;
}

EquipLevelReply raiseOnce(Player& player, const EquipStrengthRequest& request) {
    return {.result = raise(player, pieceOf(player, request))};
}

EquipLevelReply raiseToTheLimit(Player& player, const OneKeyUpRequest& request) {
    GoodsSnap& piece = pieceOf(player, request);
    OneKeyLvUpNotify steps;
    // The first raise is tried without asking, so that a piece at its cap or an empty purse is
    // refused with the proper message. Later rounds run only if cap and coins allow, and so end
    // quietly. The cap is tested first because the price of a level beyond it may not exist.
    do {
        const int before = piece.level;
        steps.equipCritSnaps.push_back({before, raise(player, piece)});
    } while (piece.level < levelCap(player, piece) && player.record.money >= priceOfNextLevel(piece));
    player.pushAfterReply(steps);
    return {.result = 1};
}

/// Before the price: coins and diamonds can be bought, and are of no use without them.
void takeMaterials(Player& player, const Row& recipe) {
    for (const Material& material : Tool::splitEquipMaterials(recipe.text("needMaterial"))) {
        take(player, goods(material.id, material.num));
    }
}

EquipJinJieRequest::Reply advance(Player& player, const EquipJinJieRequest& request) {
    GoodsSnap& piece = pieceOf(player, request);
    const Row& row = found(DataManager::getDataItem("EquipJinJieTemp", "mEquipID", piece.goodsTempID), "装备无法进阶");
    const int levelLimit = row.integer("levelLimit");
    refuseUnless(piece.level >= levelLimit, fmt::format("请先升级装备至{}级", levelLimit));
    // The piece turns into its successor in place and keeps its level and wearer. The reference is
    // not used after this line, once goods begin to leave the bag.
    piece.goodsTempID = row.integer("tarEquipID");
    takeMaterials(player, row);
    const int money = row.integer("money");
    // A price of 0 coins means that this advance is paid in diamonds instead.
    take(player, money != 0 ? coins(money) : diamonds(row.integer("gold")));
    player.announce(DeedDone{Deed::AdvanceEquipment});
    return {.result = 1};
}

ProductEquipRequest::Reply compose(Player& player, const ProductEquipRequest& request) {
    const int product = given(request.equipTempID);
    // A product without a recipe can't be made. The piece is granted only after the materials and
    // the coins have been taken.
    const Row& recipe = found(EquipmentHelper::getEquipMaterial(product));
    takeMaterials(player, recipe);
    take(player, coins(recipe.integer("money")));
    grant(player, goods(product, 1));
    player.announce(DeedDone{Deed::ComposeItem});
    return {.result = 1};
}

/// The veteran can make a pistol, and one of his reserves is dressed.
void equipVeteran(Player& player, const VeteranPrepared&) {
    constexpr int kDressedReserve = 132;
    constexpr int kPieces = 3;
    grant(player, knownAwards("1,40031,1|1,40032,1|1,40033,1"));
    // If the veteran does not have this card, he still gets the fragments and nobody is dressed.
    if (SoldierSnap* card = findBy(player.soldiers, &SoldierSnap::tempID, kDressedReserve)) {
        equip(player, *card, kPieces);
    }
}

const Registration equipmentHandlers{takeOn, takeOffEquip, raiseOnce, raiseToTheLimit, advance, compose, equipVeteran};

}  // namespace
}  // namespace salient::server
