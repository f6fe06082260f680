-- Equipment of troops and commanders: levels, advances, stars and recipes.

CREATE TABLE EquipTemp (
    tempID INTEGER, name TEXT, goodsQuality INTEGER, occupationLimit INTEGER, bodypart INTEGER, saleValue INTEGER,
    description TEXT, getWay TEXT, getWayID TEXT, goodsType INTEGER DEFAULT 2, saleType INTEGER DEFAULT 2,
    isFristEquip INTEGER AS (goodsQuality = 1),  -- the piece that an empty slot points to
    isRare INTEGER AS (goodsQuality >= 4), img TEXT AS (tempID || '.png')
);

-- Troop equipment: six pieces for each occupation, each in five qualities that advance into one another.
WITH Pieces(occupation, part, name, description) AS (VALUES
    (1, 0, '步枪', '步兵最可靠的伙伴。'), (1, 1, '防弹衣', '沉是沉了点，没人舍得脱。'), (1, 2, '钢盔', '挡得住弹片，也煮得了汤。'),
    (1, 3, '军靴', '仗是用脚打赢的。'), (1, 4, '手榴弹', '拉环，数到二，扔。'), (1, 5, '急救包', '但愿永远用不上。'),
    (2, 0, '主炮', '坦克说话的方式。'), (2, 1, '装甲板', '倾斜一点，炮弹就会改主意。'), (2, 2, '炮塔', '车组的第二个家。'),
    (2, 3, '履带', '它走过的地方就是路。'), (2, 4, '穿甲弹', '专治各种厚脸皮。'), (2, 5, '发动机', '钢铁巨兽的心脏。'),
    (4, 0, '炮管', '口径就是道理。'), (4, 1, '防盾', '炮手唯一的屋檐。'), (4, 2, '炮架', '站得稳，才打得准。'),
    (4, 3, '牵引车', '打完就走，绝不恋战。'), (4, 4, '高爆弹', '轻拿轻放，重重落下。'), (4, 5, '测距仪', '先看见的人先开火。')),
Grades(quality, prefix) AS (VALUES (1, '制式'), (2, '改良'), (3, '精工'), (4, '特制'), (5, '王牌'))
INSERT INTO EquipTemp (tempID, name, goodsQuality, occupationLimit, bodypart, saleValue, description, getWay, getWayID)
SELECT 10000 + 1000 * occupation + 100 * part + quality, prefix || name, quality, occupation, part,
       100 * quality * quality, description, '战役关卡|军火贩', '102,114|102,5'
FROM Pieces, Grades ORDER BY 1;

-- Commander equipment: four pieces in the qualities 3 to 5, put together from robbed fragments.
WITH Pieces(part, name, description) AS (VALUES
    (0, '佩枪', '很少开火，但人人都看得见。'), (1, '大衣', '披上它，再冷的前线也站得住。'),
    (2, '望远镜', '比敌人早一分钟看清战场。'), (3, '怀表', '总攻的时刻，一秒也不能差。')),
Grades(quality, prefix) AS (VALUES (3, '校官'), (4, '将军'), (5, '元帅'))
INSERT INTO EquipTemp (tempID, name, goodsQuality, occupationLimit, bodypart, saleValue, description, getWay, getWayID)
SELECT 30000 + 100 * part + quality, prefix || name, quality, 16, part, 500 * quality * quality, description,
       '夺宝', '102,126'
FROM Pieces, Grades ORDER BY 1;

WITH Shards(number, mark) AS (VALUES (1, '甲'), (2, '乙'), (3, '丙'), (4, '丁'))
INSERT INTO MaterialTemp (tempID, name, goodsQuality, childType, saleValue, description, getWay, getWayID, composeEquip)
SELECT 40000 + 100 * bodypart + 10 * goodsQuality + number, name || '·' || mark, goodsQuality, 4, 0,
       name || '的一块碎片，集齐一套即可合成。', '夺宝', '102,126', tempID
FROM EquipTemp, Shards WHERE occupationLimit = 16 AND number <= min(4, goodsQuality) ORDER BY 1;

-- Only the four main stats count in battle; the screens list the other columns when they are not 0.
CREATE TABLE EquipLevelTemp (
    tempID INTEGER, equipLevel INTEGER, hp INTEGER, physicAttack INTEGER, physicDefense INTEGER, attackSpeed INTEGER,
    upStarProperty TEXT,  -- the attribute that its stars raise
    hit INTEGER DEFAULT 0, dodge INTEGER DEFAULT 0, criticalGaiLv INTEGER DEFAULT 0, DefenseCrit INTEGER DEFAULT 0,
    criticalBeiLv INTEGER DEFAULT 0, puncture INTEGER DEFAULT 0, shock INTEGER DEFAULT 0, explosion INTEGER DEFAULT 0,
    meiLi INTEGER DEFAULT 0, yongQi INTEGER DEFAULT 0, mouLue INTEGER DEFAULT 0, yiZhi INTEGER DEFAULT 0,
    buBingQinHeLi INTEGER DEFAULT 0, tankQinHeLi INTEGER DEFAULT 0, huoPaoQinHeLi INTEGER DEFAULT 0
);
-- The highest level of a troop's piece, at which it can advance. A commander's piece goes to level 10.
CREATE TEMP TABLE LevelCap AS SELECT column1 AS quality, column2 AS cap FROM (VALUES (1, 10), (2, 25), (3, 45), (4, 70), (5, 100));
WITH Shares(forCommander, bodypart, hp, attack, defense, speed) AS (VALUES
    (0, 0, 0, 4, 0, 0), (0, 1, 0, 0, 5, 0), (0, 2, 20, 0, 0, 0), (0, 3, 0, 0, 0, 1), (0, 4, 0, 2, 0, 0), (0, 5, 10, 0, 2, 0),
    (1, 0, 0, 5, 0, 0), (1, 1, 0, 0, 6, 0), (1, 2, 25, 0, 0, 0), (1, 3, 10, 0, 0, 1)),
Steps AS (
    SELECT *, (level + 4) * (0.75 + 0.25 * goodsQuality) AS factor
    FROM EquipTemp JOIN Shares USING (bodypart) JOIN LevelCap ON quality = goodsQuality,
         (SELECT level FROM PlayerUpgradeTemp)
    WHERE forCommander = (occupationLimit = 16) AND level <= iif(forCommander, 10, cap))
INSERT INTO EquipLevelTemp (tempID, equipLevel, hp, physicAttack, physicDefense, attackSpeed, upStarProperty)
SELECT tempID, level, round(hp * factor), round(attack * factor), round(defense * factor), round(speed * factor),
       iif(attack > 0, 21, 22)
FROM Steps ORDER BY tempID, level;

-- The coins that raise any equipment to a level.
CREATE TABLE LevelConsumeMoneyTemp (level INTEGER, costMoney INTEGER);
INSERT INTO LevelConsumeMoneyTemp SELECT level, 30 * level + 2 * level * level FROM PlayerUpgradeTemp;

CREATE TABLE EquipJinJieTemp (
    mEquipID INTEGER, tarEquipID INTEGER, needMaterial TEXT, money INTEGER, gold INTEGER, levelLimit INTEGER
);
INSERT INTO EquipJinJieTemp
SELECT tempID, tempID + 1, (2700 + goodsQuality) || ',' || (1 + goodsQuality) || '|' ||
           CASE goodsQuality WHEN 3 THEN '2103,3|2000,2' WHEN 4 THEN '2105,1|' || (3000 + occupationLimit) || ',1|9117,2'
                             ELSE (2100 + goodsQuality) || ',3' END,
       1500 * goodsQuality * goodsQuality, 0, cap
FROM EquipTemp JOIN LevelCap ON quality = goodsQuality WHERE occupationLimit <> 16 AND goodsQuality < 5;
DROP TABLE LevelCap;

-- An equipment's stars. The bonuses are in thousandths; `upgradeExp` leads to the next star.
CREATE TABLE StarUpgradeTemp (star INTEGER, upgradeExp INTEGER, ignoringDefense INTEGER, damageReduction INTEGER);
INSERT INTO StarUpgradeTemp VALUES
    (0, 50, 0, 0), (1, 100, 20, 10), (2, 200, 45, 25), (3, 400, 75, 45), (4, 800, 110, 70), (5, 1200, 150, 100),
    (6, 1700, 185, 125), (7, 2300, 215, 145), (8, 3000, 240, 165), (9, 4000, 265, 180), (10, 0, 300, 200);

-- Recipes. `proType`: 1 troop equipment, 2 material, 3 commander equipment. A robbery recipe with `isShow` 1 is listed
-- even without any of its fragments.
CREATE TABLE EquipProductTemp (equipTempID INTEGER, proType INTEGER, needMaterial TEXT, money INTEGER, isShow INTEGER);
INSERT INTO EquipProductTemp
SELECT tempID, 1, (2100 + goodsQuality) || ',4|' || (2110 + goodsQuality) || ',2', 500 * goodsQuality * goodsQuality, 1
FROM EquipTemp WHERE occupationLimit <> 16 AND goodsQuality <= 3;
INSERT INTO EquipProductTemp
SELECT tempID, 2, (tempID - 1) || ',3', 200 * goodsQuality, 1 FROM MaterialTemp WHERE childType = 2 AND goodsQuality > 1;
INSERT INTO EquipProductTemp
SELECT composeEquip, 3, group_concat(tempID || ',1', '|'), 0, goodsQuality = 3
FROM MaterialTemp WHERE childType = 4 GROUP BY composeEquip;

-- Commander equipment levels up by devouring its like: `equipLevelExp` leads to the next level, `valueExp` and
-- `swallowGold` are what a piece gives and costs as fodder. The commander `activationConditions` activates a bonus.
CREATE TABLE zhiHuiGuanEquipLevelTemp (
    tempID INTEGER, equipLevel INTEGER, equipLevelExp INTEGER, valueExp INTEGER, swallowGold INTEGER,
    activationConditions INTEGER, activationAttributes INTEGER, activationNumber INTEGER,
    unlockAttribute TEXT, unlockNumber TEXT
);
WITH Owners(bodypart, commander, attribute, amount) AS (VALUES
    (0, 115, 2, 3), (1, 105, 3, 4), (2, 101, 2, 3), (3, 120, 1, 15))
INSERT INTO zhiHuiGuanEquipLevelTemp
SELECT tempID, level, 50 * level * (goodsQuality - 1), 50 * (goodsQuality - 1) * (1 + level * (level - 1) / 2),
       500 * goodsQuality * level, iif(goodsQuality = 5, 114, commander), attribute, amount * goodsQuality * level,
       CASE level WHEN 5 THEN 3 WHEN 10 THEN 1 ELSE '' END,
       CASE level WHEN 5 THEN 10 * goodsQuality WHEN 10 THEN 100 * goodsQuality ELSE '' END
FROM EquipTemp JOIN Owners USING (bodypart), (SELECT level FROM PlayerUpgradeTemp WHERE level <= 10)
WHERE occupationLimit = 16 ORDER BY tempID, level;
