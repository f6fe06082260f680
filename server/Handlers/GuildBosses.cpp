// The bosses that a guild fights together.

#include <cmath>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/Guilds.h"

namespace salient::server {
namespace {

// Lets members wear down bosses whose hit points belong to the whole guild. A table row gives each
// boss its fixed figures, and the guild's GuildBoss holds its hp, whether it is open, and the
// damage by player. An attack on a closed boss only opens it, for a leader or deputy; on an open
// one, attackBoss counts the attempt and fight simulates it, books the harm through strikeBoss and
// pays coins. Attempts are kept for each boss in the player's GuildDay, and resetAttacks clears
// them for personal contribution.
const Row& requireBoss(const std::optional<int>& bossTempID) {
    return found(DataManager::getDataItem("GuildBossTemp", "bossTempID", given(bossTempID)), "没有这个BOSS");
}

BossListRequest::Reply listBosses(Player& player, const BossListRequest&) {
    Guild& guild = ownGuild(player);
    BossListRequest::Reply reply;
    for (const Row* row : DataManager::getTempData("GuildBossTemp")) {
        const int tempID = row->integer("bossTempID");
        const GuildBoss& boss = bossOf(guild, tempID);
        // Null for a player who has not hurt this boss, which counts as no harm.
        const BossDamage* own = findBy(boss.damages, &BossDamage::playerID, player.record.playerID);
        const int harm = own ? static_cast<int>(own->harm) : 0;
        // The stored hp means something only while the boss is open or on the day it died.
        // Otherwise the boss is shown with full hp.
        const bool isWounded = boss.isOpen || boss.diedOn(base::Clock::nowMs());
        reply.bossSnapList.push_back({.guanKaBossTempID = tempID,
                                      .monsterTempID = row->integer("monsterTempID"),
                                      .bossTimes = player.state<GuildDay>().attacks[tempID],
                                      .isOpenAttack = boss.isOpen,
                                      .curHp = isWounded ? boss.hp : fullHp(*row),
                                      .totalHp = fullHp(*row),
                                      .myHarm = harm,
                                      .myHarmDouPercent = shareOf(harm, fullHp(*row))});
    }
    return reply;
}

/// The boss stands alone, as hurt as it is, with the fighting strength of its monster.
BattleSide bossSide(const Row& row, int hp) {
    const Row& monster = DataManager::requireItem("MonsterTemp", "tempID", row.integer("monsterTempID"));
    UnitSpec spec;
    spec.id = monster.integer("tempID");
    spec.isMonster = true;
    spec.level = monster.integer("level");
    // The present hp goes here and the full hp into the stats below, so a wounded boss enters the
    // battle wounded.
    spec.hp = hp;
    spec.property = MainStats{static_cast<double>(fullHp(row)), monster.number("physicAttack"),
                              monster.number("physicDefense"), monster.number("attackSpeed")};
    BattleSide side;
    side.name = monster.text("name");
    side.level = spec.level;
    side.fightValue = monster.integer("abilityToFight");
    // The same slot is read back in fight, so the two must change together.
    side.army[Slot::s5] = spec;
    return side;
}

BattleSnap fight(Player& player, Guild& guild, const Row& row, GuildBoss& boss) {
    constexpr int kCoinsPerLevel = 40;
    constexpr int kShareCoins = 5;  // for each hundredth of a per cent, at level 25
    const BattleResult battle = simulateBattle(battleSideOf(player), bossSide(row, boss.hp), diceOf(player.random()));
    // All damage counts, and what the boss stole back or healed in the battle does not.
    const double left = battle.rightHp[Slot::s5] - battle.rightRegained[Slot::s5];
    // Rounded up, so that a boss with 0.2 left keeps 1 and dies only at zero. The clamp keeps the
    // harm from going below zero.
    const int hp = std::clamp(static_cast<int>(std::ceil(left)), 0, boss.hp);
    const int harm = boss.hp - hp;
    const int share = shareOf(harm, fullHp(row));
    const int level = row.integer("playerLevel");
    // At level 50 a share of 200, which is two per cent, gives 40 * 50 + 5 * 200 * 50 / 25 = 4000.
    // Without harm there is not even the part for the level.
    const int money = harm > 0 ? kCoinsPerLevel * level + kShareCoins * share * level / 25 : 0;
    strikeBoss(player, guild, row, summaryOf(player), harm, base::Clock::nowMs());
    grant(player, coins(money));
    return {.curHp = hp,
            .totalHp = fullHp(row),
            .harm = harm,
            .harmDouPercent = share,
            .money = money,
            .vobj = battle.record};
}

AttackBossRequest::Reply attackBoss(Player& player, const AttackBossRequest& request) {
    Guild& guild = ownGuild(player);
    const Row& row = requireBoss(request.guanKaBossTempID);
    GuildBoss& boss = bossOf(guild, *request.guanKaBossTempID);
    if (!boss.isOpen) {
        refuseUnless(ownMembership(player).job <= GuildJob::ViceLeader, "等待团长或者副团长开启");
        // An empty reason means that the boss is now open. The opener has not used an attack and
        // has to ask again to fight.
        const std::string reason = openBoss(guild, row, player.record.name, base::Clock::nowMs());
        refuseUnless(reason.empty(), reason);
        return {.suc = 1};
    }
    int& attacks = player.state<GuildDay>().attacks[boss.tempID];
    refuseUnless(attacks < row.integer("number"), "今日攻打次数已用完");
    refuseUnless(!player.formation.empty(), "请先上阵部队");
    // Counted once the checks have passed and before the fight, so the attempt is used up however
    // the battle ends.
    ++attacks;
    return {.suc = 1, .isEnterBattle = 1, .battleSnap = fight(player, guild, row, boss)};
}

ResetBossTimesRequest::Reply resetAttacks(Player& player, const ResetBossTimesRequest& request) {
    GuildMember& member = ownMembership(player);
    const Row& row = requireBoss(request.guanKaBossTempID);
    int& attacks = player.state<GuildDay>().attacks[*request.guanKaBossTempID];
    // Keeps a player from paying for nothing.
    refuseUnless(attacks > 0, "副本次数没有使用，无需重置");
    const int cost = row.integer("resetCost");
    refuseUnless(member.contribution >= cost, "个人贡献不足");
    member.contribution -= cost;
    // Gives back the whole allowance, not one attack: after two of three, all three are free
    // again.
    attacks = 0;
    player.push(GuildContriNotify{.snap = standingOf(player)});
    return {.suc = 1};
}

const Registration guildBossesHandlers{listBosses, attackBoss, resetAttacks};

}  // namespace
}  // namespace salient::server
