-- The rewards that every day brings: the monthly sign-in, the time online, the first eight days, and liveness.
-- Together they are worth about a hundred diamonds a day to somebody who never pays.

-- A row for each day of a month; the rows are signed in order. From `vipLevel` on the reward comes twice. `img` and
-- `imgGrey` name a badge in qiandao/.
CREATE TABLE SignTemp (
    month INTEGER, tempID INTEGER, reward TEXT, vipLevel TEXT, isShow INTEGER,
    img TEXT AS (iif(vipLevel = '', '', 'vip_' || vipLevel)),
    imgGrey TEXT AS (iif(vipLevel = '', '', 'vip_' || vipLevel || '_grey'))
);
-- Each month has a troop, whose fragments come every seventh day.
WITH Months(month, days, troop) AS (VALUES
    (1, 31, 132), (2, 29, 202), (3, 31, 363), (4, 30, 433), (5, 31, 163), (6, 30, 301), (7, 31, 103), (8, 31, 262),
    (9, 30, 132), (10, 31, 202), (11, 30, 363), (12, 31, 433))
INSERT INTO SignTemp (month, tempID, reward, vipLevel, isShow)
SELECT month, level,
       CASE WHEN level % 5 = 0 THEN CASE level WHEN 5 THEN '3,1,60' WHEN 10 THEN '1,9116,1' WHEN 15 THEN '3,1,80'
                                               WHEN 20 THEN '1,9117,3' WHEN 25 THEN '3,1,100' ELSE '1,9116,1' END
            WHEN level % 7 = 0 THEN '13,' || troop || ',4'
            ELSE CASE (level + month) % 6 WHEN 0 THEN '2,2,' || (6000 + 500 * level) WHEN 1 THEN '1,9107,3'
                                          WHEN 2 THEN '1,8002,2' WHEN 3 THEN '3,1,40' WHEN 4 THEN '1,2202,2'
                                          ELSE '1,8201,1' END END,
       iif(level % 5 = 0, level / 5, ''), level % 5 = 0
FROM Months JOIN PlayerUpgradeTemp ON level <= days ORDER BY month, level;

CREATE TABLE OnlineTemp (tempID INTEGER, time INTEGER, reward TEXT);  -- `time`: seconds in the game today
INSERT INTO OnlineTemp VALUES
    (1, 300, '2,2,3000|1,9119,1'), (2, 600, '1,8001,5|1,9107,5'), (3, 1200, '2,2,6000|1,9107,8'),
    (4, 1800, '3,1,10|1,8002,2'), (5, 3600, '3,1,10|1,9107,5');

CREATE TABLE keepLoginTemp (tempID INTEGER, reward TEXT, time TEXT);
INSERT INTO keepLoginTemp VALUES
    (1, '3,1,50|2,2,10000', '第一天登录'), (2, '1,9116,1|1,8001,10', '第二天登录'),
    (3, '1,9107,10|2,2,20000', '第三天登录'), (4, '13,132,10|1,8202,1', '第四天登录'),
    (5, '1,9116,1|1,9117,3', '第五天登录'), (6, '3,1,100|1,8002,5', '第六天登录'),
    (7, '13,132,15|2,2,30000', '第七天登录'), (8, '11,233,1|3,1,150|2,2,50000', '第八天登录');

-- `goal` is as in TaskTemp. Everybody has level 1, so whoever logs in has done the first.
CREATE TABLE HuoYueTemp (
    tempID INTEGER, isUse INTEGER, title TEXT, goal TEXT, totalNumber INTEGER, score INTEGER,
    subject INTEGER DEFAULT 0, conditionOne INTEGER AS (totalNumber)
);
INSERT INTO HuoYueTemp (tempID, isUse, title, goal, totalNumber, score) VALUES
    (101, 1, '登录游戏', 'level', 1, 10), (102, 1, '升级装备', 'levelEquipment', 3, 10),
    (103, 1, '使用经验药水', 'feedTroop', 3, 10), (104, 0, '通关', 'winStage', 3, 10),
    (105, 0, '部队进阶', 'advanceTroop', 1, 10), (106, 0, '扫荡关卡', 'sweepStage', 3, 10),
    (107, 1, '军营补给站抽取', 'drawCard', 3, 15), (108, 1, '竞技场对战', 'fightArena', 2, 15),
    (109, 1, '购买体力', 'buyStamina', 1, 10), (110, 1, '使用点金手', 'buyCoins', 1, 10),
    (111, 1, '无限挑战', 'fightEndless', 1, 10), (112, 0, '进入战场', 'race', 1, 10),
    (113, 1, '通关或扫荡', 'winStage|sweepStage', 5, 20), (114, 0, '夺宝', 'rob', 1, 10),
    (115, 1, '派出佣兵', 'postMercenary', 1, 15), (116, 0, '军团捐献', 'donateToGuild', 1, 10);

CREATE TABLE RewardTemp (rewardLevel INTEGER, rewardItems TEXT);  -- a single one, and no troop
INSERT INTO RewardTemp VALUES
    (1, '2,2,5000'), (2, '1,9111,2'), (3, '1,9108,1'), (4, '3,1,30'), (5, '1,9115,1'), (6, '3,1,40');

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2450, 3, 8, '按时报到', '今日签到1次', 'signIn', 1, '2,2,3000', 80, 119),
    (2451, 3, 9, '张弛有度', '今日领取1次活跃度奖励', 'claimLiveness', 1, '1,9107,5', 100, 113);

INSERT INTO words VALUES
    (15, '在线奖励', '每天在游戏中停留的时间达到要求，就能领取奖励。' || char(10) ||
         '奖励要按顺序领取。离开游戏后不再计时，下次登录时接着计算。' || char(10) || '每天0点重新开始。'),
    (16, '登录奖励', '前八个登录日，每天可以领取一份奖励。' || char(10) ||
         '错过的日子不会作废，下次登录时接着领取。' || char(10) || '第八天的奖励是一支强大的部队。'),
    (17, '签到规则', '每天可以签到一次，奖励按顺序领取，每月1日重新开始。' || char(10) ||
         '带有VIP标记的日子，达到该VIP等级的玩家获得双倍奖励。' || char(10) ||
         '签到后才达到VIP等级的，当天可以补领另一份奖励。');
