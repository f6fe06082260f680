-- The battlefields: two players race along one road, past the same bosses.

CREATE TABLE BattleGroundTemp (
    bGTempID INTEGER PRIMARY KEY, bGName TEXT,
    limitLevel INTEGER,  -- the player must be below it
    winReward TEXT,      -- items as "id,count,chance". Those of chance 100 are for every boss beaten, the others for a won race
    bgmap TEXT, roadTimeMs INTEGER,
    bosses TEXT          -- the armies on the road, in GuanKaBOSS
);
CREATE TEMP TABLE Field AS
WITH Design(id, name, level, limitLevel, bosses, theme, grade) AS (VALUES
    (1, '麦田公路', 11,  30, 2, 'plain', 1), (2, '河谷公路', 30,  40, 2, 'plain', 2),
    (3, '旧城大道', 40,  50, 3, 'town',  2), (4, '工厂大道', 50,  60, 3, 'town',  3),
    (5, '雪松公路', 60,  70, 3, 'snow',  3), (6, '冰湖公路', 70,  80, 4, 'snow',  4),
    (7, '要塞环路', 80,  90, 4, 'town',  4), (8, '鸦巢大道', 90, 101, 4, 'snow',  5))
SELECT * FROM Design;

INSERT INTO BattleGroundTemp
SELECT id, name, limitLevel,
       printf('%d,%d,100|%d,%d,100|2000,%d,60|%d,%d,30', iif(grade < 3, 8002, 8003), iif(grade < 3, 3 + id, 1 + id / 2),
              iif(grade = 1, 2201, 2100 + grade), 2 + id, 1 + id / 2, iif(grade < 4, 2700 + grade, 2704), 1 + id / 4),
       9000 + id, 15000,
       (SELECT group_concat(9000 + 10 * id + level, '|') FROM PlayerUpgradeTemp WHERE level <= bosses)
FROM Field;

-- Each boss is a little stronger than the one before. On the higher fields they are ahead of the player's level, because
-- his equipment counts for more there.
INSERT INTO GuanKaBOSS (bossID, bossName, bossLevel, bossPosition, playerScene, MonsterScene,
                        position1, position3, position5, position7, position9)
SELECT 9000 + 10 * id + boss, name || '守军', strength, 5, theme, theme,
       501000 + strength * 10, iif(level >= 30, 502000 + strength * 10, NULL),
       iif(boss = bosses, 551, 512) * 1000 + strength * 10, 521000 + strength * 10,
       iif(level >= 40, 522000 + strength * 10, NULL)
FROM (SELECT Field.*, number.level AS boss, min(99, Field.level + (Field.level - 11) / 2 + 3 * number.level) AS strength
      FROM Field JOIN PlayerUpgradeTemp AS number ON number.level <= bosses);

-- The map of field N is the stage 900N. Its fuel brings a boss each time that it is used up, spread over the road.
INSERT INTO GuanKaTemp (tempID, name, guanKaDiff, opensAfter, levelLimit, decTiLi, mapID, mapType, winCondition,
                        winDemand, loseCondition, loseDemand, oil, oilBOSS, guanKaWeather, greasyWeather,
                        evaluationConditions, evaluationParameters)
SELECT 9000 + id, Field.name, 0, -1, Field.level, 0, printf('front-%s-%d', theme, Field.level), mapType, winCondition,
       winDemand, loseCondition, loseDemand, 50 / bosses, 9001 + 10 * id, iif(theme = 'snow', 3, 1), greasyWeather,
       evaluationConditions, evaluationParameters
FROM Field JOIN TacticalMap ON mapID = 'front';
DROP TABLE Field;

INSERT INTO words VALUES (14, '战场',
    '一、在战场上，你和对手沿着同一条路推进，先击破全部守军的一方获胜。' || char(10) ||
    '二、每天可以参加五次，每次消耗一张战场通行证。次数用完后，每天可以免费重置一次。' || char(10) ||
    '三、只有阵容中的前六支部队参战，为这场竞速雇来的佣兵也算其中一支。匹配对手时，以你最强的六支部队为准。' || char(10) ||
    '四、击破全部守军就能得到基本奖励，抢先到达还有机会得到更多。' || char(10) ||
    '五、级别越高的战场，奖励越丰厚，守军也越难对付。');
INSERT INTO MailTemp VALUES
    (11, 0, '作战处', '战场通行证', '1,9115,5', '前线公路已经向你部开放。随信附上五张通行证，去和友军比一比，看谁先打到终点。');
INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2701, 3, 11, '整装待发', '今日给部队使用3瓶经验药水', 'feedTroop', 3, '1,9107,5', 60, 111),
    (2702, 3, 11, '争分夺秒', '今日进入1次战场', 'race', 1, '2,2,6000', 150, 106);
INSERT INTO AchievementLine VALUES
    (2710, 2, '兵贵神速', '进入', '次战场', 'race', 0, '[5,30,100]', 'tank', 0, 0, '急先锋', '闪电将军');
