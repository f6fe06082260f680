// Commanders: unlocking, choosing and promoting them, their skills, and the growth of what they wear.

#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/CommanderEquipment.h"
#include "common/Stats/CommanderRow.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Items.h"

namespace salient::server {
namespace {

// Hands out a reference to the player's own entry, so the handlers below change the commander in
// place. An id that the player does not own ends the request here.
LeaderSnap& ownLeader(Player& player, const std::optional<Id>& leaderID) {
    return found(findBy(player.leaders, &LeaderSnap::leaderID, given(leaderID)), "尚未拥有该指挥官");
}

DuiHuanLeaderRequest::Reply unlockLeader(Player& player, const DuiHuanLeaderRequest& request) {
    const int tempID = given(request.tempID);
    // The row is looked up for the first rank and with the player's credit. A price of
    // kUnobtainable or more marks a commander that cannot be bought, and is refused just like one
    // that is not open.
    const auto commander = CommanderRow::find(tempID, 1, player.record.credit);
    refuseUnless(
        commander && commander->integer("isOpen") == 1 && commander->needsCount() < CommanderRow::kUnobtainable,
        "此指挥官暂未开放!");
    refuseUnless(!findBy(player.leaders, &LeaderSnap::tempID, tempID), "已经拥有该指挥官");
    take(player, goods(Constant::kCommanderMedalID, commander->needsCount()));
    addLeader(player, tempID);
    return {.isSuccess = 1};
}

ExchangeLeaderRequest::Reply useLeader(Player& player, const ExchangeLeaderRequest& request) {
    LeaderSnap& chosen = ownLeader(player, request.leaderID);
    // The old choice is cleared before the new one is set. Choosing the commander already in use
    // touches the same entry twice, and in the reverse order he would end up unused.
    player.leader().isUse = 0;
    chosen.isUse = 1;
    return {.leaderID = chosen.leaderID};
}

PingZhiUpLeaderRequest::Reply promoteLeader(Player& player, const PingZhiUpLeaderRequest& request) {
    LeaderSnap& leader = ownLeader(player, request.leaderID);
    // The current rank's row sets the level needed and the price, while the next one supplies the
    // skill points. A missing next row means that the top rank is reached.
    const CommanderRow rank = CommanderRow::find(leader.tempID, leader.jieDuan).value();
    const auto next = CommanderRow::find(leader.tempID, leader.jieDuan + 1);
    refuseUnless(next, "已是最高军衔");
    refuseUnless(player.record.level >= rank.integer("maxLevel"), "玩家等级不足");
    take(player, merit(rank.integer("needCount")));
    const int money = rank.integer("money");
    // A rank costs either coins or diamonds besides the merit: the gold column is read only when
    // money is not positive.
    take(player, money > 0 ? coins(money) : diamonds(rank.integer("gold")));
    ++leader.jieDuan;
    grantSkillPoints(leader, next->integer("skillPoint"));
    player.announce(DeedDone{Deed::PromoteCommander});
    return {.isSuccess = 1, .leaderID = leader.leaderID};
}

SkillAddPointRequest::Reply addSkillPoint(Player& player, const SkillAddPointRequest& request) {
    LeaderSnap& leader = ownLeader(player, request.leaderID);
    // The skill is searched for in this commander's list only, so the id of another commander's
    // skill is refused.
    raiseSkill(leader, found(findBy(leader.skillSnapList, &SkillSnap::skillID, given(request.skillID))));
    return {.isSuccess = 1};
}

/// None of his skills is the chosen one any more.
void forgetChoice(Player& player, const LeaderSnap& leader) {
    // Skills of other commanders stay in the list, which holds the choices of all of them
    // together.
    std::erase_if(player.chosenSkills,
                  [&](Id skillID) { return findBy(leader.skillSnapList, &SkillSnap::skillID, skillID) != nullptr; });
}

void chooseSkill(Player& player, const ChooseLeaderSkillRequest& request) {
    const LeaderSnap& leader = ownLeader(player, request.leaderID);
    const SkillSnap& skill = found(findBy(leader.skillSnapList, &SkillSnap::skillID, given(request.skillID)));
    refuseUnless(skill.skillLevel > 0, "尚未学会该技能");
    // Dropping the old choice before adding the new one keeps at most one chosen skill per
    // commander, also when the same skill is chosen again.
    forgetChoice(player, leader);
    player.chosenSkills.push_back(skill.skillID);
}

// Every skill goes back to level 0 and each level returns one point: levels 2, 0 and 3 give back
// 5. With nothing spent the request is refused before any diamonds are taken.
ClearLeaderSkillRequest::Reply resetSkills(Player& player, const ClearLeaderSkillRequest& request) {
    LeaderSnap& leader = ownLeader(player, request.leaderID);
    const std::vector<int> unlearned =
        DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", leader.tempID).integers("initSkills", ',');
    int spent = 0;
    for (std::size_t i = 0; i < leader.skillSnapList.size(); ++i) {
        SkillSnap& skill = leader.skillSnapList[i];
        spent += std::exchange(skill.skillLevel, 0);
        // The initial skills are matched by position, so initSkills must list at least as many
        // entries as the commander has skills, in the same order; at() throws if it is shorter.
        skill.tempID = unlearned.at(i);
    }
    refuseUnless(spent > 0, "没有可重置的技能");
    // A skill at level 0 may not be chosen, as chooseSkill demands, so the choice has to go along
    // with the levels.
    forgetChoice(player, leader);
    take(player, diamonds(DataManager::getTempData("OtherConfigure").front()->integer("cleanSkillPointCost")));
    leader.skillPoint += spent;
    return {.isSuccess = 1};
}

LeaderEquipDevourRequest::Reply feedEquipment(Player& player, const LeaderEquipDevourRequest& request) {
    BagGoodsSnap& place = found(findBy(ownLeader(player, request.leaderID).leaderEquipslotList,
                                       &BagGoodsSnap::slotIndex, given(request.slotNum)));
    GoodsSnap& piece = *place.snap;
    // The client names the piece it believes is worn, and a request that no longer matches the
    // slot is refused.
    refuseUnless(piece.goodsTempID == given(request.equipTempID));
    refuseUnless(piece.level < CommanderEquipment::kMaxLevel, "装备已满级");

    const std::size_t count = request.slotNums.size();
    // Both lists are read with one index below, so their lengths must agree.
    refuseUnless(count > 0 && count <= CommanderEquipment::kMaxFodder && count == request.devourIDs.size());
    std::vector<GoodsSnap> fodder;
    for (std::size_t i = 0; i < count; ++i) {
        // Each piece leaves the bag before it is checked. A refusal in this loop or at the payment
        // therefore relies on the whole request being undone.
        const GoodsSnap& food = fodder.emplace_back(takeFromSlot(player, request.slotNums[i]));
        refuseUnless(food.goodsTempID == request.devourIDs[i]);
        refuseUnless(CommanderEquipment::isAlike(piece.goodsTempID, food.goodsTempID));
    }
    // Only works out the price and the resulting level and experience; the piece itself changes
    // after the coins are paid.
    const CommanderEquipment::Growth growth = CommanderEquipment::devour(piece, fodder);
    take(player, coins(growth.price));
    piece.level = growth.level;
    piece.equipExp = growth.exp;
    return {.result = 1};
}

/// Four pistols, so that one can be worn and fed, and fragments of the commander in use and of one still locked.
void equipVeteransLeader(Player& player, const VeteranPrepared&) {
    grant(player, knownAwards("1,30003,3|1,30004,1|1,30103,1|1,30204,1"));
    // Replaces the whole list of fragments instead of adding to it.
    player.leaderSplits = {{player.leader().tempID, 600}, {105, 40}};
}

const Registration commanderHandlers{unlockLeader, useLeader,   promoteLeader, addSkillPoint,
                                     chooseSkill,  resetSkills, feedEquipment, equipVeteransLeader};

}  // namespace
}  // namespace salient::server
