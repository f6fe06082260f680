-- The player: start values, levels, what opens when, VIP levels and the prices of repeated purchases.

CREATE TABLE PlayerTemp (
    tempID INTEGER,
    maxRecoveryTiLi INTEGER,  -- stamina recovers by itself up to this
    recoverySeconds INTEGER,  -- for one point of stamina
    money INTEGER, gold INTEGER, bagSize INTEGER,
    initGoods TEXT            -- award string
);
INSERT INTO PlayerTemp VALUES (1, 120, 360, 10000, 300, 80, '1,8001,5|1,9107,5|1,9119,3');

CREATE TABLE PlayerUpgradeTemp (
    level INTEGER,
    exp INTEGER,            -- from this level to the next
    levelPointInc INTEGER,  -- command points gained on reaching the level
    levelPoint INTEGER,     -- command points in all
    tiLi INTEGER,           -- stamina given on reaching the level
    goldCount INTEGER       -- coins for one purchase with diamonds
);
WITH RECURSIVE Levels(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM Levels WHERE n < 100),
     Gains(n, points) AS (SELECT n, CASE WHEN n = 1 THEN 24 WHEN n <= 40 AND n % 2 = 0 THEN 2 ELSE 1 END FROM Levels)
-- The tutorial's levels pass in minutes; from the thirteenth on there are about three a day.
INSERT INTO PlayerUpgradeTemp
SELECT n, 15 + 15 * n + n * n + 400 * max(0, min(n - 5, 8)), points, sum(points) OVER (ORDER BY n), 5, 5000 + 250 * n
FROM Gains;

CREATE TABLE FunctionOpen (
    functionID INTEGER, openlevel INTEGER, openingFunction1 TEXT, icon TEXT, formationNumber INTEGER DEFAULT 0
);
-- Function 1 is the line-up: one row for each number of open slots, by rising level.
INSERT INTO FunctionOpen
SELECT 1, column2, '上阵部队增至' || column1 || '支', 'open_troop.png', column1
FROM (VALUES (1, 1), (2, 1), (3, 1), (4, 20), (5, 25), (6, 30), (7, 40), (8, 50), (9, 60));

-- The unlock notice has room for two features, so no level above 1 names more. It passes over those without a text: that
-- level alone doesn't let the player use them.
INSERT INTO FunctionOpen (functionID, openlevel, openingFunction1, icon)
SELECT column1, column2, column3, 'open_' || column4 || '.png' FROM (VALUES
    (2, 1, '设置', 'town'), (3, 1, '邮件', 'town'), (4, 1, '部队', 'troop'), (6, 1, '任务', 'town'),
    (8, 1, '指挥官', 'troop'), (9, 1, '军营补给站', 'shop'), (12, 1, '装备合成', 'equip'), (13, 1, '装备升级', 'equip'),
    (110, 1, '购买体力', 'shop'), (111, 1, '仓库', 'town'), (112, 1, '兵营', 'troop'), (114, 1, '战役', 'battle'),
    (115, 1, '充值', 'shop'), (116, 1, 'VIP', 'shop'), (119, 1, '签到', 'gift'), (121, 1, '等级礼包', 'gift'),
    (122, 1, '首充礼包', 'gift'), (123, 1, '月卡', 'gift'), (124, 1, '在线奖励', 'gift'), (125, 1, '补充体力', 'gift'),
    (29, 3, '两倍速战斗', 'speed'), (28, 4, '托管战斗', 'speed'), (120, 5, '成就', 'trophy'), (113, 6, '每日活跃', 'gift'),
    (23, 7, '军火贩', 'shop'), (10, 8, '竞技场', 'trophy'), (5, 8, '排行榜', 'trophy'), (27, 11, '战场', 'battle'),
    (22, 11, '', 'battle'), (21, 13, '军团', 'troop'), (18, 14, '无限挑战', 'battle'), (30, 15, '三倍速战斗', 'speed'),
    (31, 16, '夺宝', 'battle'), (16, 10, '', 'battle'), (17, 12, '', 'battle'), (19, 17, '', 'battle'),
    (20, 18, '', 'battle'), (24, 19, '', 'shop'), (14, 22, '', 'equip'), (15, 24, '', 'equip'));

CREATE TABLE VipTemp (
    vip INTEGER,
    payGold INTEGER,  -- diamonds bought in all that reach the level
    buyPhysical INTEGER, buyMoney INTEGER, guildMobaiTimes INTEGER, resetUnLimitedTimes INTEGER,  -- times a day
    clearJingji INTEGER,     -- 1: may clear the arena's cool-down
    vipAddVitality INTEGER,  -- most live points for robberies
    vipDay TEXT,             -- the daily award
    words TEXT
);
INSERT INTO VipTemp
SELECT column1, column2, 2 + column1, 5 + 4 * column1, 1 + column1 / 4, column1 / 3, column1 >= 3, 20 + 2 * column1,
       '2,2,' || (2000 + 2000 * column1) || '|1,9107,' || (5 + 2 * column1) || '|1,9119,' || (1 + column1), ''
FROM (VALUES (0, 0), (1, 60), (2, 300), (3, 600), (4, 1000), (5, 2000), (6, 3500), (7, 5000), (8, 8000), (9, 12000),
             (10, 20000), (11, 35000), (12, 60000));
UPDATE VipTemp SET words =
    '每日可购买体力' || buyPhysical || '次' || char(10) ||
    '每日可使用点金手' || buyMoney || '次' || char(10) ||
    '每日可在军团膜拜' || guildMobaiTimes || '次' || char(10) ||
    '夺宝活力上限' || vipAddVitality || '点' || char(10) ||
    '每日礼包：金币、扫荡券、托管券' ||
    iif(clearJingji, char(10) || '可清除竞技场冷却时间', '') ||
    iif(resetUnLimitedTimes, char(10) || '每日可重置无限挑战' || resetUnLimitedTimes || '次', '') ||
    iif(vip >= 9, char(10) || '可永久解锁黑市', '');

-- What the n-th purchase of a day costs, in diamonds.
CREATE TABLE BuyNumberCost (
    number INTEGER, buyPhysical INTEGER, buyMoney INTEGER, resetPlot INTEGER, resetArenaNumber INTEGER,
    shopResetCost INTEGER, blackMarketResetCost INTEGER
);
INSERT INTO BuyNumberCost
SELECT n, min(400, 50 * ((n + 1) / 2)), min(100, 10 * ((n + 1) / 2)), min(200, 20 * n), min(300, 50 * n),
       min(200, 20 * ((n + 1) / 2)), min(400, 50 * ((n + 1) / 2))
FROM (SELECT level AS n FROM PlayerUpgradeTemp WHERE level <= 60);

-- Single prices, in diamonds: a begun minute of a sweep's cool-down; taking back a commander's skill points.
CREATE TABLE OtherConfigure (sweepCost INTEGER, cleanSkillPointCost INTEGER);
INSERT INTO OtherConfigure VALUES (2, 100);

-- `unlockShop` is the black market's price in diamonds.
CREATE TABLE FirstRecharge (unlockShop INTEGER);
INSERT INTO FirstRecharge VALUES (1000);
