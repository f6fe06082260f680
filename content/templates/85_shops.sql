-- What the arms dealer and the black market sell. It follows every file that adds items or tells where to get them.

CREATE TABLE MallTemp (
    maillID INTEGER PRIMARY KEY,
    shop INTEGER,                      -- 1 arms dealer, 2 black market
    part INTEGER,                      -- the dealer always has one each of 1 tickets, 2 advance materials, 3 fragments
    level INTEGER, lastLevel INTEGER,  -- the players who find it on sale
    goods TEXT, sellType INTEGER,      -- 2 coins, 3 diamonds
    price INTEGER, name TEXT
);

-- Troop fragments are goods like any other: `worth` is what one piece sells for, or would.
CREATE TEMP TABLE Ware AS
SELECT 1 AS type, tempID, name, goodsQuality AS quality, saleValue AS worth, getWayID,
       iif(childType = 3, 2, 0) AS part, 1 AS stacks FROM MaterialTemp
UNION ALL
SELECT 1, tempID, name, goodsQuality, CASE tempID WHEN 8301 THEN 1200 WHEN 8302 THEN 800 ELSE saleValue END, getWayID,
       tempID BETWEEN 9100 AND 9199, 1 FROM SpecialTemp
UNION ALL SELECT 1, tempID, name, goodsQuality, saleValue, getWayID, 0, 0 FROM EquipTemp
UNION ALL SELECT 13, tempID, title, starLevel, 60 * starLevel * starLevel, iif(starLevel < 4, '102,5', ''), 3, 1 FROM SoldierTemp;

-- The dealer has whatever leads to him, for coins. The purse holds coins itself, so he wants diamonds for it. His food is no
-- bargain beside the stamina that diamonds buy.
INSERT INTO MallTemp
SELECT iif(type = 13, 180000, 100000) + tempID, 1, part,
       CASE quality WHEN 3 THEN 8 WHEN 4 THEN 25 WHEN 5 THEN 45 ELSE 1 END, iif(type = 13, CASE quality WHEN 1 THEN 30 WHEN 2 THEN 60 ELSE 100 END, 100),
       type || ',' || tempID || ',' || count, iif(tempID = 8301, 3, 2),
       iif(tempID = 8301, 60, iif(tempID BETWEEN 8201 AND 8203, 40, 5) * worth * count), name
FROM (SELECT *, iif(stacks, CASE quality WHEN 1 THEN 10 WHEN 2 THEN 5 WHEN 3 THEN 3 ELSE 2 END, 1) AS count FROM Ware)
WHERE '|' || getWayID || '|' LIKE '%|102,5|%';
-- Tickets are for everybody.
UPDATE MallTemp SET level = 1, lastLevel = 100 WHERE part = 1;

-- The black market has rare things, for diamonds. A diamond buys at least a hundred coins.
INSERT INTO MallTemp
SELECT iif(type = 13, 280000, 200000) + tempID, 2, 0, CASE WHEN type = 1 AND NOT stacks THEN 40 ELSE 1 END, 100,
       type || ',' || tempID || ',' || count, 3,
       CASE tempID WHEN 9116 THEN 160 WHEN 9117 THEN 300 ELSE (5 * worth * count + 99) / 100 END, name
FROM (SELECT *, iif(stacks, iif(type = 13 OR tempID = 9117, 10, CASE quality WHEN 4 THEN 5 ELSE 3 END), 1) / iif(tempID = 9116, 3, 1) AS count
      FROM Ware)
WHERE quality >= 4 AND tempID > 3 AND tempID NOT BETWEEN 40000 AND 49999 AND (type = 13 OR stacks OR quality = 5)
      AND (type = 13 OR getWayID <> '');

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2302, 3, 7, '互通有无', '今日在军火贩或黑市购买1件商品', 'buyGoods', 1, '1,9107,2', 80, 117);
