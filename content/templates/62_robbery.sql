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

-- Nobody can rob for a recipe that he has never heard of, so stages drop the first fragment of each: every other one of
-- the campaign from its third chapter on, and all of the elite chapter, in turn.
INSERT INTO StageDrop
SELECT stage.tempID, '1,' || (40001 + 100 * bodypart + 10 * goodsQuality) || ',1'
FROM GuanKaTemp AS stage JOIN EquipTemp
    ON occupationLimit = 16 AND (goodsQuality = 4 AND stage.tempID BETWEEN 26 AND 60 AND stage.tempID % 2 = 0 AND bodypart = stage.tempID / 2 % 4
                                 OR goodsQuality = 5 AND guanKaDiff = 2 AND bodypart = stage.tempID % 4);
INSERT INTO MailTemp VALUES
    (25, 0, '后勤处', '将军的装备', '1,8011,5',
     '雾松峡谷往后的关卡会掉落将军装备的碎片。捡到一片，就能靠“夺宝”去抢其余的。元帅装备的碎片，要到赤岩禁区去找。');
UPDATE MaterialTemp SET getWay = '战役关卡|' || getWay, getWayID = '102,114|' || getWayID
WHERE childType = 4 AND '1,' || tempID || ',1' IN (SELECT award FROM StageDrop);

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2650, 3, 16, '虎口夺食', '今日夺宝3次', 'rob', 3, '1,8011,3', 150, 126);
INSERT INTO AchievementLine VALUES
    (2650, 4, '掠夺者', '夺宝获胜', '次', 'winRobbery', 0, '[5,50,300]', 'chest', 0, 0, '', '战场大盗');
