-- The troops, and how they grow by level, star and advance stage.

CREATE TEMP TABLE Roster (
    id INTEGER UNIQUE, title TEXT, occupation INTEGER, quality INTEGER, skill INTEGER, actionWay INTEGER,
    bulk REAL,  -- above 1 tougher and weaker than its class, below 1 the other way round
    summary TEXT
);
INSERT INTO Roster VALUES
    (101, '灰鹰步兵', 1, 1, 1001, 101, 1.00, '操典背得滚瓜烂熟，连挖的散兵坑都一样深。'),
    (102, '山地猎兵', 1, 3, 1005, 102, 0.92, '猎户出身，专挑没有路的地方绕到敌后。'),
    (103, '铁砧掷弹兵', 1, 4, 1009, 101, 1.10, '敌人是锤，他们是砧，先碎的总是锤。'),
    (131, '獾式轻坦', 2, 2, 1204, 101, 0.95, '个头不大，咬住了就不松口。'),
    (132, '野牛中坦', 2, 4, 1208, 201, 1.00, '成群冲锋时，十里外的茶杯都在抖。'),
    (133, '猛犸重坦', 2, 5, 1211, 202, 1.10, '过桥之前，工兵要先把桥重修一遍。'),
    (161, '短号步兵炮', 4, 1, 1501, 301, 1.00, '两个人就能推着跑的小炮。'),
    (162, '长矛榴弹炮', 4, 3, 1506, 302, 0.95, '越过前线，直取敌人的后排。'),
    (163, '雷锤臼炮', 4, 4, 1508, 303, 1.05, '装填要五分钟，敌人后悔要一辈子。'),
    (201, '白桦步兵', 1, 1, 1002, 101, 1.08, '像白桦一样，风雪越大站得越直。'),
    (220, '冻土工兵', 1, 2, 1004, 101, 1.05, '在冻土里排过雷，别处都算休假。'),
    (202, '雪原狙击手', 1, 4, 1010, 102, 0.85, '你看见的那片雪，也正在看着你。'),
    (231, '雪貂轻坦', 2, 1, 1201, 101, 0.95, '宽履带在雪地上跑得比雪橇还快。'),
    (232, '棕熊中坦', 2, 3, 1205, 201, 1.05, '一把锤子就能修好，一炮却打不坏。'),
    (233, '冰川重坦', 2, 4, 1209, 201, 1.15, '走得很慢，但从来没有后退过。'),
    (261, '寒鸦野炮', 4, 2, 1504, 301, 1.00, '炮弹的啸声像鸦群掠过头顶。'),
    (262, '暴雪火箭炮', 4, 4, 1509, 305, 0.92, '不必瞄得太准，整片阵地都是目标。'),
    (263, '极光巨炮', 4, 5, 1511, 303, 1.00, '开火的那一刻，极夜也会亮起来。'),
    (300, '草原步兵', 1, 1, 1003, 101, 1.00, '农场里长大的小伙子，枪法和胃口一样好。'),
    (307, '海狸工兵', 1, 3, 1006, 101, 1.05, '逢山开路，遇水架桥，见雷就拆。'),
    (301, '猎隼伞兵', 1, 4, 1011, 102, 0.92, '落地就被包围，他们早就习惯了。'),
    (331, '郊狼轻坦', 2, 2, 1203, 101, 0.95, '打了就跑，跑了再回来打。'),
    (332, '野马中坦', 2, 3, 1206, 201, 0.97, '可靠、顺手，坏一辆就再送来三辆。'),
    (333, '雷鸟重坦', 2, 5, 1212, 202, 1.00, '先看见闪光，再听见雷声，然后就没有然后了。'),
    (361, '响尾迫击炮', 4, 1, 1502, 301, 0.95, '听见那声轻响时，最好已经趴下。'),
    (362, '峡谷榴弹炮', 4, 2, 1505, 302, 1.00, '隔着一座山，也能把炮弹送到门口。'),
    (363, '飓风自行炮', 4, 4, 1510, 304, 1.05, '打完一轮就转移，只给敌人留下车辙。'),
    (401, '青松步兵', 1, 2, 1007, 101, 1.05, '一双草鞋走千里，守住的山头从没丢过。'),
    (402, '杏林卫生队', 1, 3, 1016, 101, 1.10, '背着药箱冲在最前面的人。'),
    (403, '苍龙突击队', 1, 5, 1012, 101, 0.95, '夜里出发，天亮时敌人的指挥部已经换了主人。'),
    (431, '飞燕轻坦', 2, 1, 1202, 101, 0.92, '田埂、窄巷、独木桥，没有它过不去的。'),
    (432, '磐石中坦', 2, 3, 1207, 201, 1.10, '往路口一停，就是一座碉堡。'),
    (433, '玄武重坦', 2, 4, 1210, 201, 1.15, '装甲上的每一道弹痕都有一个故事。'),
    (461, '竹节山炮', 4, 1, 1503, 301, 1.00, '拆成八块，人背马驮也能翻过大山。'),
    (462, '惊雷野炮', 4, 3, 1507, 301, 0.97, '炮弹金贵，所以每一发都不落空。'),
    (463, '朱雀火箭炮', 4, 5, 1512, 305, 0.92, '齐射时尾焰展开，像一只火鸟腾空。');

-- What an occupation's troop of quality 1 is at level 1. Ranges are tile offsets on the tactical map.
CREATE TEMP TABLE Class (
    occupation INTEGER, rig TEXT, hp INTEGER, attack INTEGER, defense INTEGER, speed INTEGER, dodge INTEGER,
    crit INTEGER, damageType INTEGER, hits INTEGER, oil INTEGER, sight INTEGER, reach TEXT, bestReach TEXT
);
INSERT INTO Class VALUES
    (1, 'soldier', 1000, 210, 140, 120, 450, 400, 32, 3, 1, 4, '1,0|2,0|1,1|1,-1', '2,0#100'),
    (2, 'tank', 1300, 195, 230, 100, 250, 300, 31, 1, 2, 3, '1,0|2,0|3,0', '2,0#100'),
    (4, 'cannon', 850, 250, 110, 80, 200, 500, 33, 1, 2, 5, '2,0|3,0|4,0|3,1|3,-1', '3,0#100');

-- A troop's `starLevel` is its quality and the star of a new card. The hundreds of its id are its camp.
CREATE TABLE SoldierTemp (
    tempID INTEGER UNIQUE, title TEXT, summary TEXT, camp INTEGER, occupation INTEGER, starLevel INTEGER, cid TEXT,
    skillIDs TEXT, actionWay INTEGER, attackNumber INTEGER, damageType INTEGER,
    attackRange TEXT, attackDamageRatio TEXT, decOil INTEGER, "view" INTEGER,
    levelPoint INTEGER,  -- command points that it takes up in the line-up
    splitCount INTEGER,  -- fragments that recruit it
    valueExp INTEGER,    -- experience that a card gives when it is devoured
    saleValue INTEGER, zhanli INTEGER,
    getWay TEXT, getWayID TEXT,  -- filled in once all stages are known
    saleType INTEGER DEFAULT 2,
    scale INTEGER DEFAULT 100, entourageSize INTEGER DEFAULT 70, plurality INTEGER DEFAULT 1,
    type INTEGER DEFAULT 1, dropOil INTEGER DEFAULT 0,
    name TEXT AS (title), img TEXT AS (cid || '.png'), abilityToFight INTEGER AS (zhanli),
    groupSkill TEXT, tempTotalID INTEGER AS (tempID),
    fragmentSummary TEXT AS ('集齐' || splitCount || '个可以招募' || title || '，也可用于提升军衔。')
);
INSERT INTO SoldierTemp (tempID, title, summary, camp, occupation, starLevel, cid, skillIDs, actionWay, attackNumber,
                         damageType, attackRange, attackDamageRatio, decOil, "view", levelPoint, splitCount, valueExp,
                         saleValue)
SELECT id, title, summary, id / 100, occupation, quality, rig || '_' || (id / 100) || '_' || quality, skill, actionWay,
       hits, damageType, reach, bestReach, oil, sight, 2 + 2 * quality, 10 + 5 * quality * (quality - 1) / 2,
       100 * quality * quality, 500 * quality * quality
FROM Roster JOIN Class USING (occupation) ORDER BY Roster.rowid;

CREATE TABLE SoldierLevelProperty (
    soldierTempID INTEGER, level INTEGER,
    exp INTEGER,  -- from this level to the next
    hpMax INTEGER, physicAttack INTEGER, physicDefense INTEGER, attackSpeed INTEGER,
    hit INTEGER, dodge INTEGER, criticalGaiLv INTEGER, criticalBeiLv INTEGER,
    shock INTEGER, puncture INTEGER, explosion INTEGER,
    shockDefense INTEGER, punctureDefense INTEGER, explosionDefense INTEGER,
    plain INTEGER, mountain INTEGER, thetown INTEGER, rainyDay INTEGER, snowyDay INTEGER,
    DefenseCrit INTEGER DEFAULT 0, attachOil INTEGER DEFAULT 0
);
-- Level 10 is 1.9 times level 1, level 30 is 4.1 times, level 100 is 15.8 times. Each quality adds 12 per cent.
WITH Growth AS (
    SELECT *, id / 100 AS camp, 10 + 4 * quality + level / 5 AS special,
           (1 + 0.09 * (level - 1) + 0.0006 * (level - 1) * (level - 1)) * (0.88 + 0.12 * quality) AS factor
    FROM Roster JOIN Class USING (occupation), (SELECT level FROM PlayerUpgradeTemp)
)
INSERT INTO SoldierLevelProperty
SELECT id, level, 10 + 10 * level + level * level,
       round(hp * factor * bulk), round(attack * factor / bulk), round(defense * factor * bulk),
       round((speed + 4 * quality + 2 * (level - 1)) / bulk),
       4900 + 20 * quality, dodge + 20 * quality, crit + 30 * quality, 30 * quality,
       iif(damageType = 31, special, 0), iif(damageType = 32, special, 0), iif(damageType = 33, special, 0),
       special / 2, special / 2, special / 2,
       iif(occupation = 2, 50, 10), iif(occupation = 2, 10, 50), iif(occupation = 1, 80, 20),
       iif(camp = 4, 50, 25), iif(camp = 2, 60, 30), 0, 0
FROM Growth ORDER BY id, level;

-- The bonuses of a star are flat and in all. The price is that of the step to the next star.
CREATE TABLE SoldierStar (
    starLevel INTEGER, chipNumber INTEGER, money INTEGER, gold INTEGER,
    infantryAttack INTEGER, infantryDefense INTEGER, infantryHp INTEGER, infantrySpeed INTEGER,
    tankAttack INTEGER, tankDefense INTEGER, tankHp INTEGER, tankSpeed INTEGER,
    artilleryAttack INTEGER, artilleryDefense INTEGER, artilleryHp INTEGER, artillerySpeed INTEGER,
    attackStarRatio INTEGER, defenseStarRatio INTEGER, hpStarRatio INTEGER, speedStarRatio INTEGER  -- per cent
);
WITH Stars(star, chips, money, bonus) AS (VALUES
    (1, 10, 2000, 0), (2, 20, 8000, 20), (3, 30, 20000, 50), (4, 50, 50000, 90), (5, 80, 120000, 150),
    (6, 120, 300000, 320), (7, 0, 0, 600))
INSERT INTO SoldierStar
SELECT star, chips, money, 0,
       bonus, bonus * 7 / 10, bonus * 5, 4 * (star - 1),
       bonus * 9 / 10, bonus * 11 / 10, bonus * 6, 3 * (star - 1),
       bonus * 12 / 10, bonus / 2, bonus * 4, 2 * (star - 1),
       5 * (star - 1), 5 * (star - 1), 5 * (star - 1), 2 * (star - 1)
FROM Stars;

-- The fight value of a new card, weighted as in common/Stats/CardStats.cpp.
UPDATE SoldierTemp SET zhanli = (
    SELECT (2 * hpMax + 10 * physicAttack + 8 * physicDefense + 5 * attackSpeed + CASE occupation
        WHEN 1 THEN 2 * infantryHp + 10 * infantryAttack + 8 * infantryDefense + 5 * infantrySpeed
        WHEN 2 THEN 2 * tankHp + 10 * tankAttack + 8 * tankDefense + 5 * tankSpeed
        ELSE 2 * artilleryHp + 10 * artilleryAttack + 8 * artilleryDefense + 5 * artillerySpeed END) / 10
    FROM SoldierLevelProperty, SoldierStar
    WHERE soldierTempID = tempID AND level = 1 AND SoldierStar.starLevel = SoldierTemp.starLevel);

-- An advance stage caps the level. The price is that of the step into the stage.
CREATE TABLE SoldierJinJieTemp (
    occupation INTEGER, jieDuan INTEGER, maxLevel INTEGER, skillGridCount INTEGER,
    needGoodsTempID TEXT, needGoodsCount TEXT, money INTEGER, gold INTEGER
);
CREATE TEMP TABLE Stage (
    jieDuan INTEGER, mark TEXT, maxLevel INTEGER, book INTEGER, books INTEGER, badges INTEGER, money INTEGER
);
-- Five is a letter, since the font's numeral U+2164 is blank.
INSERT INTO Stage VALUES
    (1, '', 10, 0, 0, 0, 0), (2, 'Ⅱ', 20, 2201, 3, 1, 2000), (3, 'Ⅲ', 30, 2201, 10, 4, 8000),
    (4, 'Ⅳ', 45, 2202, 6, 10, 25000), (5, 'V', 60, 2202, 15, 20, 60000), (6, 'Ⅵ', 80, 2203, 10, 35, 150000),
    (7, 'Ⅶ', 100, 2203, 25, 60, 400000);
INSERT INTO SoldierJinJieTemp
SELECT occupation, jieDuan, maxLevel, min(4, jieDuan - 1), iif(book, book || '|' || (2210 + occupation), '0'),
       iif(book, books || '|' || badges, '0'), money, 0
FROM Class, Stage ORDER BY occupation, jieDuan;

-- A troop's name and look at each stage. `cid` names its rig; `cid` and `headIcon`, with ".png", its portrait.
CREATE TABLE SoldierJieDuanFusion (tempID INTEGER, jieDuan INTEGER, jieDuanName TEXT, cid TEXT, headIcon TEXT);
INSERT INTO SoldierJieDuanFusion
SELECT tempID, jieDuan, title || mark, cid, cid FROM SoldierTemp, Stage ORDER BY tempID, jieDuan;

DROP TABLE Roster;
DROP TABLE Class;
DROP TABLE Stage;
