-- Tasks. The main line follows the campaign, so this file runs after every file that adds stages.

-- A main task has the id of its stage: each of the first six, then every third. The tutorial has the player put the
-- tank gun of the second to use, and the merit of the fourth promotes his commander.
WITH Gifts(stage, reward) AS (VALUES
    (1, '1,8001,3'), (2, '1,12001,1'), (3, '2,2,3000'), (4, '6,3,50'), (5, '3,1,50'), (6, '1,2201,3'), (12, '0'), (24, '0'))
INSERT INTO TaskTemp (tempID, Tasktype, previous, title, "describe", goal, subject, conditionOne, reward, addPlayerExp,
                      jump, isJumpUI)
SELECT tempID, 1, lag(tempID, 1, 0) OVER (ORDER BY tempID), '攻占' || name, '攻克关卡“' || name || '”', 'stage', tempID, 1,
       ifnull(reward, CASE tempID / 3 % 4 WHEN 0 THEN '3,1,150' WHEN 1 THEN '1,8002,' || (tempID / 6)
                                          WHEN 2 THEN '2,2,' || (800 * tempID) ELSE '1,9107,5' END),
       iif(tempID <= 6, 5 + 5 * tempID, 12 * tempID), bigChapterID || ',' || chapterID || ',' || tempID, 1
FROM GuanKaTemp LEFT JOIN Gifts ON stage = tempID
WHERE guanKaDiff = 1 AND tempID < 500 AND (tempID <= 6 OR tempID % 3 = 0) ORDER BY tempID;

-- A task whose `reward` is 0 gives a troop of the player's own camp. The other rows are the rewards for a level's goals,
-- four at most.
CREATE TABLE TaskReward (
    taskTempID INTEGER, campReward1 TEXT, campReward2 TEXT, campReward3 TEXT, campReward4 TEXT,
    campReward5 TEXT AS (campReward1), campReward6 TEXT AS (campReward1), level INTEGER, reward TEXT
);
INSERT INTO TaskReward (taskTempID, campReward1, campReward2, campReward3, campReward4) VALUES
    (12, '11,102,1', '11,232,1', '11,332,1', '11,432,1'), (24, '11,132,1', '11,202,1', '11,363,1', '11,462,1');
INSERT INTO TaskReward (level, reward) VALUES
    (10, '3,1,50|2,2,5000|1,8001,5|1,9107,3'), (15, '3,1,80|2,2,10000|1,8001,8|1,9107,5'),
    (20, '3,1,100|2,2,20000|1,8002,5|1,2201,5'), (30, '3,1,150|2,2,40000|1,8002,10|1,2202,5'),
    (40, '3,1,200|2,2,80000|1,8003,6|1,2203,3'), (50, '3,1,300|2,2,150000|1,8003,10|1,2203,6');

-- Side tasks open after the tutorial, which expects the main task in the first row.
INSERT INTO TaskChain VALUES
    (500, 5, '步步高升', '玩家等级达到', '级', 'level', '[8,12,16,20,30,40]', '3,1,', 30, 114),
    (510, 5, '厉兵秣马', '任意部队达到', '级', 'troopLevel', '[6,10,15,20,30,45]', '1,8001,', 4, 103),
    (520, 6, '完美作战', '关卡累计获得', '颗星', 'stars', '[15,27,42,60,80,100]', '2,2,', 4000, 114),
    (530, 7, '兵强马壮', '战斗力达到', '', 'fightValue', '[5000,8000,12000,20000,40000,80000]', '6,3,', 50, 103);
INSERT INTO TaskTemp (tempID, Tasktype, level, previous, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI)
SELECT base + key + 1, 2, level, iif(key = 0, 0, base + key), title || '·' || substr('一二三四五六七八九', key + 1, 1),
       before || ifnull(TargetName.name, value) || after, TaskChain.goal, value, reward || (amount * (key + 1)),
       40 * (key + 1) * (key + 1), screen
FROM TaskChain, json_each(targets)
LEFT JOIN TargetName ON TargetName.goal = TaskChain.goal AND target = value;

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (1001, 3, 5, '每日出击', '今日通关任意关卡5次', 'winStage', 5, '1,8001,5', 100, 114),
    (1002, 3, 6, '肃清残敌', '今日进行2次扫荡', 'sweepStage', 2, '1,9107,5', 80, 114),
    (1003, 3, 7, '养精蓄锐', '今日购买1次体力', 'buyStamina', 1, '2,2,5000', 120, 110);
