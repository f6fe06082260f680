/*
 * Turns accounts into the plain line-ups that the battle simulation takes, and reports a fight
 * between two of them. fightEncounter builds both sides, rolls with the player's own generator and
 * packs the outcome with the opponent's details.
 */
#include "server/Game/Battles.h"

#include "common/Stats/CommanderRow.h"
#include "common/Stats/Parsers.h"

namespace salient::server {

Dice diceOf(base::Random& random) {
    return [&random](int low, int high) { return random.between(low, high); };
}

BattleSide battleSideOf(const Account& account) {
    const LeaderSnap& leader = account.leader();
    BattleSide side;
    side.name = account.record.name;
    side.level = account.record.level;
    side.fightValue = account.fightValue;
    side.commander = leader.tempID;
    for (const SkillSnap& skill : leader.skillSnapList)
        side.skills.push_back({skill.tempID, skill.isUse, skill.skillLevel});
    // Both value() calls here and in the loop below insist on a result: a commander without a row
    // for its rank, or a slot without a card, is an error and is not skipped.
    side.bonus = {CommanderRow::find(leader.tempID, leader.jieDuan).value().bonus(leader.leaderEquipslotList),
                  AchievementParser::getRewardedAddition(account.attainments)};
    for (const FormationGridSnap& slot : account.formationWithCards()) {
        side.army[slotOfSerial(slot.serial).value()] = UnitSpec::ofCard(slot.snap.value());
    }
    return side;
}

FuckVsSnap fightEncounter(Player& player, const Account& opponent) {
    // The player is on the left, so a win for Side::Left is his.
    BattleResult battle = simulateBattle(battleSideOf(player), battleSideOf(opponent), diceOf(player.random()));
    return {.isWin = battle.winner == Side::Left,
            .name = opponent.record.name,
            .level = opponent.record.level,
            .fightValue = opponent.fightValue,
            .headImage = opponent.record.headIcon,
            .vobj = std::move(battle.record)};
}

}  // namespace salient::server
