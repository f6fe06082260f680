-- What players can do something with: wear it, use it, sell it with one tap, or pay with it on a screen that they can
-- reach. Baking refuses rewards and goods of any other kind.
CREATE TEMP TABLE UsefulGoods AS
WITH Needs(list) AS (
    SELECT needMaterial FROM EquipJinJieTemp UNION ALL SELECT needMaterial FROM EquipProductTemp UNION ALL
    SELECT replace(needGoodsTempID, '|', ',1|') FROM SoldierJinJieTemp)
SELECT DISTINCT value ->> 0 AS tempID FROM Needs, json_each('[[' || replace(list, '|', '],[') || ']]')
UNION SELECT tempID FROM EquipTemp
UNION SELECT quickSellGoods FROM quickSell
-- The features themselves take the tickets and tokens.
UNION SELECT tempID FROM SpecialTemp WHERE canUse = 1 OR tempID BETWEEN 9100 AND 9199;
