/*
 * Spends what the simulated player has gathered on his army: he recruits, fields his strongest
 * cards, advances and equips them, feeds them, and develops his commander. Many steps simply send
 * a request and let the server's refusal say that nothing more can be had, so costs are seldom
 * worked out here. The account comes as a copy from me(), so a method that needs the result of its
 * own requests has to fetch it again. The spares are sold last, when the line-up has taken what it
 * needs from the bag.
 */
#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Protocol/Formation.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Leader.h"
#include "common/Protocol/Skill.h"
#include "common/Stats/EquipmentHelper.h"
#include "server/Game/Army.h"
#include "server/Game/Items.h"
#include "tests/server/PlainPlayer.h"

namespace salient::server {
namespace {

// Body parts count from 0, so these are the parts 0 to 5 of a troop and 0 to 3 of a commander.
constexpr int kTroopParts = 6;
constexpr int kLeaderParts = 4;
// Serves both to find equipment for the commander and to keep it from being sold with the troops'
// spares.
constexpr int kLeaderOccupation = 16;
constexpr int kBestCraft = 3;  // the quality up to which troop equipment has recipes
constexpr int kTroopFood[] = {8003, 8002, 8001};
constexpr int kLeaderFood[] = {8012, 8011};
// Compared before an upgrade and not after it, so a single upgrade may still take the purse below
// this sum.
constexpr int kReserve = 80'000;  // coins that equipment leaves for the troops' advance

/// The best piece of the bag for a body part, if it is better than what is worn there.
const BagGoodsSnap* betterPiece(const Account& account, const std::vector<BagGoodsSnap>& worn, int occupation,
                                int part) {
    // Gives 0 for anything that is not equipment or belongs to another occupation or part, so such
    // goods lose to any fitting piece of quality 1 or more.
    const auto qualityOf = [&](const BagGoodsSnap& place) {
        const Row* piece = DataManager::getEquipByTemp(place.snap->goodsTempID);
        const bool fits =
            piece && piece->integer("occupationLimit") == occupation && piece->integer("bodypart") == part;
        return fits ? piece->integer("goodsQuality") : 0;
    };
    // For worn equipment the slot index is the body part; in the bag it is the place in the bag.
    const BagGoodsSnap* held = findBy(worn, &BagGoodsSnap::slotIndex, part);
    const auto best = std::ranges::max_element(account.bag, {}, qualityOf);
    // Equal quality is not enough, which spares a pointless exchange: a worn 3 against a 3 in the
    // bag gives null, an empty part against a 1 gives the piece. The pointer leads into the
    // caller's account and ends with it.
    return best != account.bag.end() && qualityOf(*best) > (held ? qualityOf(*held) : 0) ? &*best : nullptr;
}

}  // namespace

void PlainPlayer::growArmy() {
    if (habit_ == Habit::OnlyFights) return;
    recruit();
    fieldTheBest();
    // Runs over a copy of the line-up, so the requests inside the loop cannot disturb it. The
    // line-up has to be settled before this point, or the means would go to cards that do not
    // fight.
    for (const FormationGridSnap& slot : me().formation) {
        // Goes on until the server refuses, which happens when a condition or the means for
        // another step are lacking.
        while (manages(RunJinJieRequest{.soldierID = slot.soldierID})) {
        }
        while (manages(UpStarRequest{.soldierID = slot.soldierID})) {
        }
        equip(slot.soldierID);
    }
    feed();
    promoteLeader();
    // Must follow equip(), since it sells the troop equipment that is still in the bag.
    sellSpares();
}

void PlainPlayer::recruit() {
    const Account account = me();
    for (const SplitSnap& split : account.soldierSplits) {
        const Row& troop = *DataManager::getRoleProperty(split.tempID);
        // A troop that he already has is not recruited again; its pieces stay for other uses.
        if (findBy(account.soldiers, &SoldierSnap::tempID, split.tempID)) continue;
        if (split.splitCount >= troop.integer("splitCount")) {
            ask(ProSoldierRequest{.soldierTempID = split.tempID});
        }
    }
}

void PlainPlayer::fieldTheBest() {
    const Account account = me();
    std::vector<SoldierSnap> cards = account.soldiers;
    // Strongest first, so that cutting the list off at the number of open slots leaves out the
    // weakest: of five cards with three slots, the first three go in.
    std::ranges::sort(cards, std::ranges::greater(), &SoldierSnap::fightValue);
    FilterFormationRequest request;
    for (const SoldierSnap& card : cards) {
        if (std::ssize(request.soldierIDs) < openSlots(account)) request.soldierIDs.push_back(card.soldierID);
    }
    // The request names the whole line-up, so cards that are not in it leave the field.
    ask(request);
}

/// Fills each part with the best that he has or can make, and raises it.
void PlainPlayer::equip(Id soldierID) {
    const int occupation = troopRow(me().findSoldier(soldierID)->tempID).integer("occupation");
    for (int part = 0; part < kTroopParts; ++part) {
        Account account = me();
        // This lambda and the next read the local account by reference. After each new copy they
        // have to be called again, because pointers into the old one no longer hold.
        const auto worn = [&] {
            return findBy(account.findSoldier(soldierID)->soldierEquipslotList, &BagGoodsSnap::slotIndex, part);
        };
        const auto better = [&] {
            return betterPiece(account, account.findSoldier(soldierID)->soldierEquipslotList, occupation, part);
        };
        if (!worn() && !better()) {
            // Tries the grades 3, 2 and 1 and stops at the first that the server makes. For
            // occupation 2, part 4 and grade 3 the number is 10000 + 2000 + 400 + 3 = 12403. If
            // none can be made, the part stays empty.
            int quality = kBestCraft;
            const auto pieceOf = [&](int grade) { return 10'000 + 1000 * occupation + 100 * part + grade; };
            while (quality > 0 && !manages(ProductEquipRequest{.equipTempID = pieceOf(quality)})) --quality;
            account = me();
        }
        // A piece that has just been made is found here too, as it went into the bag and the
        // account was fetched again.
        if (const BagGoodsSnap* piece = better()) {
            ask(TakeOnEquipRequest{.slotNum = piece->slotIndex,
                                   .equipTempID = piece->snap->goodsTempID,
                                   .soldierID = soldierID,
                                   .leaderID = Id{},
                                   .locationType = Location::Soldier,
                                   .tagID = Id{}});
            account = me();
        }
        const BagGoodsSnap* held = worn();
        // An empty part has nothing to raise, and below the reserve the coins are kept.
        if (!held || account.record.money < kReserve) continue;
        const int tempID = held->snap->goodsTempID;
        // A piece is held back by its own limit and by the player's level. With a limit of 20 and
        // a player at 15, a piece at 12 is raised, one at 15 waits for the player, and one at 20
        // is advanced to its next form.
        const int cap = std::min(EquipmentHelper::getLvMax(tempID), account.record.level);
        if (held->snap->level < cap) {
            ask(OneKeyUpRequest{.slotNum = part,
                                .equipTempID = tempID,
                                .soldierID = soldierID,
                                .leaderID = Id{},
                                .locationType = Location::Soldier});
        } else if (held->snap->level == EquipmentHelper::getLvMax(tempID)) {
            ask(EquipJinJieRequest{.slotNum = part,
                                   .equipTempID = tempID,
                                   .soldierID = soldierID,
                                   .leaderID = Id{},
                                   .locationType = Location::Soldier});
        }
    }
}

/// Troop equipment that nobody of the line-up needs.
void PlainPlayer::sellSpares() {
    // Walks a copy of the bag, so the sales do not disturb the loop. Goods that are not equipment
    // have no row and are passed over.
    for (const BagGoodsSnap& place : me().bag) {
        const Row* piece = DataManager::getEquipByTemp(place.snap->goodsTempID);
        if (!piece || piece->integer("occupationLimit") == kLeaderOccupation) continue;
        ask(SaleGoodsRequest{.slotNum = place.slotIndex,
                             .goodsTempID = place.snap->goodsTempID,
                             .saleCount = place.count,
                             .soldierID = Id{},
                             .leaderID = Id{},
                             .locationType = Location::Bag});
    }
}

/// The weakest of the line-up eat first, and nobody eats everything.
void PlainPlayer::feed() {
    const Account account = me();
    std::vector<SoldierSnap> hungry;
    for (const FormationGridSnap& slot : account.formation) {
        const SoldierSnap& card = *account.findSoldier(slot.soldierID);
        // Cards that have reached the player's level are left out.
        if (card.level < account.record.level) hungry.push_back(card);
    }
    // The order is settled once, by the levels before the meal, and holds for all three kinds of
    // food.
    std::ranges::sort(hungry, {}, &SoldierSnap::level);
    for (const int food : kTroopFood) {
        int held = countItems(account, food);
        for (const SoldierSnap& card : hungry) {
            // Half of what is left, rounded up: 7 are shared out as 4, 2 and 1. The rounding lets
            // the last one be eaten too.
            const int portion = (held + 1) / 2;
            // A refused portion is not deducted, so it remains for the next card.
            if (portion > 0 && manages(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                                                       .goodsTempID = food,
                                                       .soldierID = card.soldierID,
                                                       .leaderID = Id{},
                                                       .number = portion})) {
                held -= portion;
            }
        }
    }
}

/// He stays with his first commander, and collects the others.
void PlainPlayer::promoteLeader() {
    // Taken before anything is spent. Later steps that depend on the outcome ask me() again.
    const Account account = me();
    const Id leaderID = account.leader().leaderID;
    while (manages(PingZhiUpLeaderRequest{.leaderID = leaderID})) {
    }
    for (const int food : kLeaderFood) {
        // The whole stock goes in one request, since there is nobody to share it with.
        const int held = countItems(account, food);
        if (held == 0) continue;
        ask(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                            .goodsTempID = food,
                            .soldierID = Id{},
                            .leaderID = leaderID,
                            .number = held});
    }
    for (const SkillSnap& skill : account.leader().skillSnapList) {
        // The points are read anew each time, because every success uses some up. Skills are
        // served in the order of the list, so the first may take them all.
        while (me().leader().skillPoint > 0 &&
               manages(SkillAddPointRequest{.leaderID = leaderID, .skillID = skill.skillID})) {
        }
    }
    for (int part = 0; part < kLeaderParts; ++part) {
        // Fetched for each part, since putting a piece on changes the bag and with it the places
        // that the request names.
        const Account now = me();
        const BagGoodsSnap* piece = betterPiece(now, now.leader().leaderEquipslotList, kLeaderOccupation, part);
        if (!piece) continue;
        ask(TakeOnEquipRequest{.slotNum = piece->slotIndex,
                               .equipTempID = piece->snap->goodsTempID,
                               .soldierID = Id{},
                               .leaderID = leaderID,
                               .locationType = Location::Leader,
                               .tagID = Id{}});
    }
    for (const Row* commander : DataManager::getTempData("ZhiHuiGuanTemp")) {
        const int tempID = commander->integer("leaderTempID");
        // Asks for each commander who is open and not yet owned. Whether he can be had now is left
        // to the server, and a refusal changes nothing.
        if (commander->integer("isOpen") == 1 && !findBy(account.leaders, &LeaderSnap::tempID, tempID)) {
            ask(DuiHuanLeaderRequest{.tempID = tempID});
        }
    }
}

}  // namespace salient::server
