-- The resource robbery: its settings, where the first fragments come from, and its goals.

CREATE TABLE DuoBaoTemp (
    fbcNeedGold INTEGER, goldFbcMin INTEGER,  -- a truce: its price in diamonds, and its minutes
    recoverLiveValue INTEGER, recoverLiveValueMin INTEGER,  -- live points that come back, and in how many minutes
    needLiveValuePer INTEGER,  -- live points for a robbery
    luckyCards TEXT  -- what a win may bring
);
INSERT INTO DuoBaoTemp VALUES (20, 240, 1, 20, 2, '2,2,3000|1,8011,2|1,2102,3|1,2103,2|1,2112,2|1,2701,1');

-- What the n-th ten live points of a day cost.
ALTER TABLE BuyNumberCost ADD COLUMN buyVitality INTEGER;
UPDATE BuyNumberCost SET buyVitality = min(200, 10 + 10 * number);

-- Nobody can rob for a recipe that he has never heard of, so the campaign drops the first fragment of each.
WITH Places(quality, firstStage, gap) AS (VALUES (4, 30, 6), (5, 603, 3))
INSERT INTO StageDrop
SELECT firstStage + gap * bodypart, '1,' || (40001 + 100 * bodypart + 10 * quality) || ',1'
FROM Places JOIN EquipTemp ON goodsQuality = quality AND occupationLimit = 16;
UPDATE MaterialTemp SET getWay = '战役关卡|' || getWay, getWayID = '102,114|' || getWayID
WHERE childType = 4 AND '1,' || tempID || ',1' IN (SELECT award FROM StageDrop);

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2650, 3, 16, '虎口夺食', '今日夺宝3次', 'rob', 3, '1,8011,3', 150, 126);
INSERT INTO AchievementLine VALUES
    (2650, 4, '掠夺者', '夺宝获胜', '次', 'winRobbery', 0, '[5,50,300]', 'chest', 0, 0, '', '战场大盗');
