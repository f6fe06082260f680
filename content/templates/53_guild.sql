-- Guilds: their levels, their bosses, and what the help pages say.

CREATE TABLE GuildUpgradeTemp (level INTEGER, memberLimit INTEGER, nextExp INTEGER);  -- `nextExp` leads to this level
INSERT INTO GuildUpgradeTemp
SELECT level, 10 + 2 * level, 300 * (level - 1) FROM PlayerUpgradeTemp WHERE level BETWEEN 1 AND 10;

-- `guildLevel` opens a boss, `playerLevel` is whom it suits; that player's attack takes about a twentieth of `hp`.
-- `reward`: the tiers, by the share of the damage in hundredths of a per cent.
CREATE TABLE GuildBossTemp (
    bossTempID INTEGER, monsterTempID INTEGER, number INTEGER, guildLevel INTEGER, cost INTEGER, resetCost INTEGER,
    playerLevel INTEGER, hp INTEGER, reward TEXT, words TEXT
);
WITH Boss(id, monster, guildLevel, cost, playerLevel, hp, words) AS (VALUES
    (1, 551150, 1, 100, 15,  620000, '他守着通往边境的最后一座哨所，仓库里堆满了缴获的军令。'),
    (2, 552300, 3, 200, 30, 2360000, '试验型重坦克又回到了前线，这一次装甲更厚。'),
    (3, 553450, 5, 300, 45, 5800000, '它每响一次，地图上就少一个村庄。集合全团的火力。'),
    (4, 554600, 8, 400, 60, 7400000, '没有哪支孤军能从它面前走开，所以不要孤军前来。'))
INSERT INTO GuildBossTemp
SELECT id, monster, 3, guildLevel, cost, 50, playerLevel, hp,
       printf('3000-10000#1,9111,%d#3,1,%d#2,2,%d|1500-3000#1,9111,%d#3,1,%d#2,2,%d|' ||
              '500-1500#1,9111,%d#2,2,%d|0-500#1,9111,1#2,2,%d',
              8 + 2 * id, 60 + 20 * id, 30000 * id, 5 + id, 30 + 10 * id, 20000 * id, 2 + id, 12000 * id, 5000 * id),
       words
FROM Boss;

INSERT INTO words VALUES
    (2, '军团副本', '团长或副团长花费军团贡献开启BOSS，全团成员一起攻打。' || char(10) ||
        '每名成员每天可攻打每个BOSS三次，花费50点个人贡献可以重置次数。' || char(10) ||
        '每次攻打都能按伤害获得金币。BOSS的血量不会恢复，通常两三天可以击败。' || char(10) ||
        'BOSS被击杀后，所有参与攻击的成员按伤害比例从邮件领取奖励。当天不能再次开启同一个BOSS。'),
    (4, '佣兵营', '最多可以派出2支部队，每支部队至少守护30分钟。' || char(10) ||
        '守护期间每分钟获得5金币。被其他玩家雇佣时，获得雇佣金的70%。召回部队时领取全部收入。' || char(10) ||
        '派出的部队仍然可以为自己出战。' || char(10) || '退出军团时，部队会自动归队。'),
    (12, '派出部队', '点击左侧空位派出部队。守护佣兵营可以获得金币，被战友雇佣还能得到分成。');

-- The side task for joining, and the daily one for donating.
INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2500, 2, 13, '并肩作战', '加入一个军团', 'joinGuild', 1, '1,9111,5', 200, 107),
    (2501, 3, 13, '军团建设', '今日向军团捐献1次军令', 'donateToGuild', 1, '2,2,6000', 120, 107);
