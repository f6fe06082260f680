-- Puts the features' additions into the campaign's rewards, and tells where things drop.

-- They come first, because a stage's panel shows only five awards.
UPDATE GuanKaTemp SET mayReward = added || mayReward
FROM (SELECT stageID, group_concat(award || '|', '') AS added FROM StageDrop GROUP BY stageID) WHERE tempID = stageID;

WITH Added AS (SELECT chapterID, chest, group_concat('|' || award, '') AS gifts FROM ChestGift GROUP BY chapterID, chest)
UPDATE StarsAwardTemp AS chapter
SET awardItem1 = awardItem1 || ifnull((SELECT gifts FROM Added WHERE chapterID = chapter.chapterID AND chest = 1), ''),
    awardItem2 = awardItem2 || ifnull((SELECT gifts FROM Added WHERE chapterID = chapter.chapterID AND chest = 2), ''),
    awardItem3 = awardItem3 || ifnull((SELECT gifts FROM Added WHERE chapterID = chapter.chapterID AND chest = 3), '');

-- What stages drop leads to the first of them, in place of the campaign as a whole.
CREATE TEMP TABLE FirstStage AS
SELECT ('[' || award.value || ']') ->> 0 AS kind, ('[' || award.value || ']') ->> 1 AS thing, min(tempID) AS stageID,
       '关卡：' || name AS way
FROM GuanKaTemp, json_each('["' || replace(mayReward, '|', '","') || '"]') AS award
WHERE guanKaDiff < 3 AND tempID < 7000 GROUP BY kind, thing;

UPDATE MaterialTemp
SET getWay = replace(getWay, '战役关卡', way), getWayID = replace(getWayID, '102,114', '101,' || stageID)
FROM FirstStage WHERE kind = 1 AND thing = tempID;
UPDATE EquipTemp
SET getWay = replace(getWay, '战役关卡', way), getWayID = replace(getWayID, '102,114', '101,' || stageID)
FROM FirstStage WHERE kind = 1 AND thing = tempID;
-- Potions and books drop in so many stages that these are named as a whole, before the shops.
UPDATE SpecialTemp SET getWay = '战役关卡|' || getWay, getWayID = '102,114|' || getWayID
WHERE EXISTS (SELECT 1 FROM GuanKaTemp WHERE tempID < 7000 AND '|' || mayReward LIKE '%|1,' || SpecialTemp.tempID || ',%');
-- A material that no stage drops is only for sale.
UPDATE MaterialTemp SET getWay = '军火贩', getWayID = '102,5' WHERE getWayID = '102,114|102,5';
