-- The commanders, their ranks and levels, and what a new player starts with.

CREATE TABLE ZhiHuiGuanTemp (
    leaderTempID INTEGER, name TEXT, camp INTEGER, star INTEGER,
    isOpen INTEGER,  -- 1: players can have him
    initSkills TEXT, summary TEXT,
    medal INTEGER DEFAULT 30,  -- his own fragments that unlock him
    getWay TEXT DEFAULT '竞技场', getWayID TEXT DEFAULT '102,104', getWay2 TEXT DEFAULT '',
    img TEXT AS (leaderTempID || '.png')
);
INSERT INTO ZhiHuiGuanTemp (leaderTempID, name, camp, star, isOpen, initSkills, summary) VALUES
    (120, '陆远山', 4, 3, 1, '20001,20007,20013,20019', '教书先生出身的步兵名将，记得手下每一个兵的名字。'),
    (115, '卡特赖特', 3, 3, 1, '20049,20055,20061,20067', '当过赛车手的装甲指挥官，认为刹车是多余的零件。'),
    (101, '别洛娃', 2, 3, 1, '20073,20079,20085,20091', '天文台的计算员，如今用算星星的本事算弹道。'),
    (105, '格罗莫夫', 2, 4, 1, '20073,20031,20061,20091', '在三个冬天里守住同一座城的老兵。'),
    (114, '林德曼', 1, 5, 1, '20025,20031,20037,20043', '拒绝向平民开火而倒戈的老将，盟军的第一位教官。'),
    (90, '黑鸦元帅', 1, 5, 0, '20073,20079,20085,20091', '没有人见过他的笑容，也没有人见过他撤退。');

-- A rank's row holds what it takes to leave it: merit (`needCount`), coins or diamonds, and the player level
-- `maxLevel`, which also caps the commander's own level.
CREATE TABLE ZhiHuiGuanJinJieTemp (
    leaderTempID INTEGER, pingJie INTEGER, pingJieName TEXT, maxLevel INTEGER, needCount INTEGER, money INTEGER,
    gold INTEGER
);
WITH Ranks(rank, name, maxLevel, merit, money, gold) AS (VALUES
    (1, '少尉', 5, 50, 2000, 0), (2, '中尉', 10, 150, 6000, 0), (3, '上尉', 20, 400, 15000, 0),
    (4, '少校', 30, 800, 35000, 0), (5, '中校', 40, 1500, 70000, 0), (6, '上校', 50, 2500, 120000, 0),
    (7, '少将', 60, 4000, 200000, 0), (8, '中将', 70, 6500, 320000, 0), (9, '上将', 85, 10000, 0, 1500),
    (10, '元帅', 100, 0, 0, 0))
INSERT INTO ZhiHuiGuanJinJieTemp
SELECT leaderTempID, rank, Ranks.name, maxLevel, merit, money, gold FROM ZhiHuiGuanTemp, Ranks
ORDER BY ZhiHuiGuanTemp.rowid, rank;

-- What the commander in use adds to every troop: flat amounts, despite the names. `img` numbers the rank's medal, and
-- `skillPoint` is what reaching the rank gives.
CREATE TABLE ZhiHuiGuanPinJieProperty (
    leaderTempID INTEGER, pingJie INTEGER, img INTEGER, skillPoint INTEGER,
    hpMaxPer INTEGER, physicAttackPer INTEGER, physicDefensePer INTEGER, attackSpeedPer INTEGER
);
WITH Talents(leaderTempID, hp, attack, defense, speed) AS (VALUES
    (120, 60, 10, 9, 2), (115, 50, 10, 8, 4), (101, 45, 13, 7, 2), (105, 65, 10, 13, 2), (114, 60, 13, 10, 3),
    (90, 60, 14, 10, 3))
INSERT INTO ZhiHuiGuanPinJieProperty
SELECT leaderTempID, pingJie, pingJie, iif(pingJie = 1, 0, 2), hp * steps, attack * steps, defense * steps, speed * pingJie
FROM Talents JOIN (SELECT *, pingJie * (pingJie + 1) / 2 AS steps FROM ZhiHuiGuanJinJieTemp) USING (leaderTempID);

CREATE TABLE ZhiHuiGuanLevelProperty (leaderTempID INTEGER, level INTEGER, exp INTEGER);
INSERT INTO ZhiHuiGuanLevelProperty
SELECT leaderTempID, level, 40 + 20 * level + 2 * level * level FROM ZhiHuiGuanTemp, PlayerUpgradeTemp;

-- By the commander that the player started with (the player's `credit`): the first troops, the gifts for a first
-- recharge, and the other commanders as "template|medals that unlock him".
CREATE TABLE ChooseZhiHuiGuan (
    tempID INTEGER, initSoldiers TEXT,
    medalCountOne TEXT, medalCountTwo TEXT, medalCountThree TEXT, medalCountFour TEXT,
    firstRecharge TEXT, firstMonthRecharge TEXT
);
INSERT INTO ChooseZhiHuiGuan VALUES
    (120, '401|431|461', '115|10', '101|20', '105|40', '114|80', '11,433,1|2,2,50000|1,8002,10', '13,403,20|1,9117,10'),
    (115, '331|300|361', '101|10', '120|20', '105|40', '114|80', '11,301,1|2,2,50000|1,8002,10', '13,333,20|1,9117,10'),
    (101, '261|201|231', '120|10', '115|20', '105|40', '114|80', '11,233,1|2,2,50000|1,8002,10', '13,263,20|1,9117,10'),
    (105, '261|201|231', '120|10', '115|20', '101|40', '114|80', '11,233,1|2,2,50000|1,8002,10', '13,263,20|1,9117,10');
