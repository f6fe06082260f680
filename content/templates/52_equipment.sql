-- What the equipment and warehouse screens add: trophies, where equipment drops, and tasks.

-- What a piece of an item brings the guild that it is given to.
CREATE TABLE GuildMaterial (tempID INTEGER, contribution INTEGER);
INSERT INTO GuildMaterial VALUES (9111, 10);

-- Trophies are only for sale, all at once. Each won stage gives the one whose value comes nearest to a fifth of its coins.
CREATE TABLE quickSell (quickSellGoods INTEGER);
INSERT INTO quickSell VALUES (4001), (4002), (4003), (4004), (4005), (4006), (4007);
INSERT INTO MaterialTemp (tempID, name, goodsQuality, childType, saleValue, description, getWay, getWayID) VALUES
    (4001, '弹壳',     1, 6, 60,  '废品站按斤收。', '战役关卡', '102,114'),
    (4002, '缴获皮靴', 1, 6, 110, '左右脚不是同一双。', '战役关卡', '102,114'),
    (4003, '缴获军刀', 2, 6, 190, '开罐头很顺手。', '战役关卡', '102,114'),
    (4004, '旧怀表',   2, 6, 300, '停在开战的那一刻。', '战役关卡', '102,114'),
    (4005, '密码本',   3, 6, 450, '情报处早就破译了，收藏家还没有。', '战役关卡', '102,114'),
    (4006, '将军勋章', 3, 6, 640, '授勋理由：从未后退。', '战役关卡', '102,114'),
    (4007, '元帅奖杯', 3, 6, 880, '据说是他自己颁给自己的。', '战役关卡', '102,114');

-- Every piece of troop equipment of the first three qualities drops somewhere, and the elite stages have better ones.
-- The pieces come by body part, and within it by arm.
WITH Places(quality, firstStage, stages) AS (VALUES (1, 4, 18), (2, 25, 18), (3, 43, 18), (4, 601, 12))
INSERT INTO StageDrop
SELECT firstStage + number, '1,' || tempID || ',1'
FROM (SELECT *, row_number() OVER (PARTITION BY goodsQuality ORDER BY bodypart, occupationLimit) - 1 AS number
      FROM EquipTemp WHERE occupationLimit <> 16)
JOIN Places ON quality = goodsQuality AND number < stages;
-- The rest is only for sale.
UPDATE EquipTemp SET getWay = '军火贩', getWayID = '102,5'
WHERE getWayID = '102,114|102,5' AND '1,' || tempID || ',1' NOT IN (SELECT award FROM StageDrop);

INSERT INTO ChestGift
SELECT tempID, chest, award FROM ChapterTemp, (SELECT 1 AS chest, '1,8301,1' AS award UNION ALL SELECT 2, '1,8302,1')
WHERE difficulty < 3;

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2001, 3, 5, '磨砺兵刃', '今日将装备提升3级', 'levelEquipment', 3, '1,2701,2', 80, 103);
-- The compose browser opens from here alone, so the last target is far off.
INSERT INTO TaskChain VALUES
    (2010, 5, '能工巧匠', '合成', '件物品', 'composeItem', '[1,5,20,60,200,3000]', '1,2101,', 6, 108);
