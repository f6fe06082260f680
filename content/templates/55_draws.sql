-- The card draws of the supply station.

-- The pools by `cardType`. `costType`: 2 coins, 3 diamonds. `threeCost` is the price of ten draws.
CREATE TABLE TrainMallTemp (
    cardType INTEGER PRIMARY KEY, costType INTEGER, oneCost INTEGER, threeCost INTEGER, tenCost INTEGER AS (threeCost)
);
INSERT INTO TrainMallTemp VALUES (1, 2, 5000, 45000), (2, 3, 200, 1800), (3, 3, 400, 3600);

-- What a pool gives, with the chance of each thing in millionths.
CREATE TABLE DrawChance (pool INTEGER, award TEXT, chance INTEGER);

-- Troops: the share of each quality in thousandths. Pool 1 gives one time in eight, pool 2 in four, pool 3 in three.
WITH Shares(pool, quality, share) AS (VALUES
    (1, 1, 80), (1, 2, 45),
    (2, 2, 60), (2, 3, 110), (2, 4, 60), (2, 5, 20),
    (3, 3, 120), (3, 4, 150), (3, 5, 63))
INSERT INTO DrawChance
SELECT pool, '11,' || tempID || ',1', 1000 * share / count(*) OVER (PARTITION BY pool, quality)
FROM Shares JOIN SoldierTemp ON starLevel = quality;

-- Everything else shares what the troops leave, in these parts.
CREATE TEMP TABLE DrawPart (pool INTEGER, award TEXT, parts REAL);
INSERT INTO DrawPart VALUES
    (1, '1,8001,10', 16), (1, '1,8002,2', 8), (1, '1,8011,3', 5),
    (1, '1,2101,8', 9), (1, '1,2102,4', 7), (1, '1,2111,8', 7), (1, '1,2112,4', 5), (1, '1,2701,3', 6),
    (1, '1,2202,1', 5), (1, '1,2702,1', 5), (1, '1,2211,2', 4), (1, '1,2212,2', 4), (1, '1,2214,2', 4),
    (2, '1,8002,8', 14), (2, '1,8003,2', 9), (2, '1,8012,1', 6),
    (2, '1,2103,5', 7), (2, '1,2113,5', 6), (2, '1,2702,4', 6), (2, '1,2000,2', 7),
    (2, '1,2202,6', 9), (2, '1,2211,6', 3), (2, '1,2212,6', 3), (2, '1,2214,6', 3),
    (3, '1,8003,3', 14), (3, '1,8012,2', 8), (3, '1,2104,4', 8), (3, '1,2703,4', 8), (3, '1,2000,5', 8),
    (3, '1,2203,3', 12);
WITH Fragments(pool, quality, count, parts) AS (VALUES
    (1, 1, 3, 8), (1, 2, 3, 5), (1, 3, 2, 2), (2, 2, 6, 8), (2, 3, 5, 12), (2, 4, 4, 7), (3, 3, 10, 12), (3, 4, 8, 18), (3, 5, 6, 12))
INSERT INTO DrawPart
SELECT pool, '13,' || tempID || ',' || count, 1.0 * parts / count(*) OVER (PARTITION BY pool, quality)
FROM Fragments JOIN SoldierTemp ON starLevel = quality;

-- Equipment for troops.
WITH Pieces(pool, quality, parts) AS (VALUES (1, 2, 4), (2, 3, 6), (2, 4, 4), (3, 4, 10), (3, 5, 4))
INSERT INTO DrawPart
SELECT pool, '1,' || tempID || ',1', 1.0 * parts / count(*) OVER (PARTITION BY pool, quality)
FROM Pieces JOIN EquipTemp ON goodsQuality = quality WHERE occupationLimit <> 16;

INSERT INTO DrawChance
SELECT pool, award, round(parts / sum(parts) OVER (PARTITION BY pool) * (1000000 - troops))
FROM DrawPart JOIN (SELECT pool, sum(chance) AS troops FROM DrawChance GROUP BY pool) USING (pool);

UPDATE VipTemp SET words = words || char(10) || '开放军营补给站的王牌补给' WHERE vip >= 8;

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2301, 3, 5, '请求增援', '今日在军营补给站抽取1次', 'drawCard', 1, '3,1,20', 60, 101);
