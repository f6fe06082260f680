-- The endless challenge: its floors, the troops that its enemies are drawn from, and the bonuses that stars buy.

CREATE TABLE ShuJuKu (
    tempID INTEGER, starLevel INTEGER, occupation INTEGER,
    -- What the stats are divided by, in ten-thousandths.
    renewCoefficient INTEGER DEFAULT 10000, attackCoefficient INTEGER DEFAULT 10000,
    defenseCoefficient INTEGER DEFAULT 10000, speedCoefficient INTEGER DEFAULT 10000
);
INSERT INTO ShuJuKu (tempID, starLevel, occupation) SELECT tempID, starLevel, occupation FROM SoldierTemp;

-- The odds are "quality,weight" for each of the three difficulties. A draw is one of 101 numbers, so weights of 101
-- always give a troop. The last four columns are the share of its hit points, attack, defence and speed that an enemy
-- has, in per cent. It grows by 6 per cent a floor, so that a first run ends between the floors 10 and 15. From the
-- thirtieth on it grows slowly: the last floor is hard for an army that has all it can have, but not out of its reach.
CREATE TABLE WuXianTiaoZhanTemp (
    tempID INTEGER PRIMARY KEY,
    guanKaEvent INTEGER,  -- 1: a bonus is on offer before the floor
    item TEXT,            -- the awards for reaching the floor, or 0
    easyStarOdds TEXT, normalStarOdds TEXT, hardStarOdds TEXT,
    weakenCoefficient INTEGER, weakenCoefficient2 INTEGER, weakenCoefficient3 INTEGER, weakenCoefficient4 INTEGER
);
WITH RECURSIVE Strength(floor, share) AS (
    SELECT 1, 58.0 UNION ALL SELECT floor + 1, iif(floor < 30, share * 1.06, share + 2.6) FROM Strength
    WHERE floor < 100),
Odds(grade, easy, normal, hard) AS (VALUES
    (0, '1,41|2,40|3,20', '1,21|2,50|3,30', '2,21|3,50|4,30'),
    (1, '1,21|2,50|3,30', '2,31|3,50|4,20', '3,41|4,40|5,20'),
    (2, '2,31|3,50|4,20', '3,51|4,40|5,10', '4,61|5,40'),
    (3, '3,51|4,40|5,10', '4,61|5,40',      '4,21|5,80'))
INSERT INTO WuXianTiaoZhanTemp
SELECT floor, floor % 5 = 3,
       iif(floor % 5 = 1 AND floor > 1,
           '2,2,' || (500 * floor) || '|1,' || CASE WHEN floor < 25 THEN 8001 WHEN floor < 60 THEN 8002 ELSE 8003 END ||
               ',' || (2 + floor / 5) || '|1,' || iif(floor < 40, 2201, 2202) || ',' || (1 + floor / 5) || '|1,9115,1',
           '0'),
       easy, normal, hard, round(share), round(share), round(share), 100
FROM Strength JOIN Odds ON grade = min(3, floor / 15);

-- What a bonus adds to a stat of every unit, in per cent. `prop`: 1 hit points, 2 attack, 3 defence, 4 speed.
CREATE TABLE Jiacheng (tempID INTEGER PRIMARY KEY, prop INTEGER, propNum INTEGER, costStar INTEGER);
INSERT INTO Jiacheng VALUES
    (1, 1, 5, 3),  (2, 1, 12, 7),  (3, 1, 30, 15),
    (4, 2, 5, 3),  (5, 2, 12, 7),  (6, 2, 30, 15),
    (7, 3, 5, 3),  (8, 3, 12, 7),  (9, 3, 30, 15),
    (10, 4, 5, 3), (11, 4, 12, 7), (12, 4, 30, 15);

INSERT INTO words VALUES (13, '无限挑战',
    '一、防线共有一百关，一关比一关坚固。每天可以挑战三轮，战败后本轮结束。' || char(10) ||
    '二、每一关都可以选择难度。难度越高，敌人越精锐，获得的星星也成倍增加。' || char(10) ||
    '三、第3、8、13……关前可以用星星换取全军加成，加成在本轮内一直有效。' || char(10) ||
    '四、到达第6、11、16……关时发放阶段奖励。' || char(10) ||
    '五、中途离开不会丢失进度，下次从同一关继续。最好的一轮成绩会计入闯关排行。');

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2700, 3, 14, '层层推进', '今日在无限挑战中战斗3次', 'fightEndless', 3, '1,8001,8', 200, 105);
INSERT INTO AchievementLine VALUES
    (2700, 2, '攻坚不辍', '在无限挑战中攻克', '关', 'winEndlessFloor', 0, '[10,60,300]', 'target', 0, 0, '攀登者', '云端之上');
