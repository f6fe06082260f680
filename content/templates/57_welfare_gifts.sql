-- Gifts of the activity window for levels, recharges and VIP levels, and the special events.

-- In the order in which they are taken.
CREATE TABLE levelReward (level INTEGER PRIMARY KEY, title TEXT, reward TEXT);
INSERT INTO levelReward
SELECT column1, column1 || '级礼包', '3,1,' || (20 + column1) || '|2,2,' || (1000 * column1) || '|' || column2
FROM (VALUES (5, '1,8001,5'), (10, '1,2201,5'), (15, '1,8301,2'), (20, '13,133,10'), (25, '1,9117,5'),
             (30, '1,2202,5'), (35, '1,8002,5'), (40, '13,403,10'), (45, '1,9117,8'), (50, '1,9116,1'),
             (55, '1,8003,3'), (60, '13,263,15'), (65, '1,2203,3'), (70, '1,9117,10'), (75, '1,9116,2'),
             (80, '13,333,20'), (85, '1,8003,8'), (90, '1,9117,15'), (95, '1,2203,8'), (100, '1,9116,5'));

-- The gift for reaching a VIP level.
ALTER TABLE VipTemp ADD COLUMN vipReward TEXT DEFAULT '';
UPDATE VipTemp SET vipReward = '2,2,' || (20000 * vip) || '|1,9117,' || (2 + 2 * vip) ||
                               iif(vip < 4, '|1,8002,' || (5 * vip), '|1,9116,' || (vip / 2 - 1))
WHERE vip > 0;

-- The continuous recharge runs in rounds of seven days. Row 0 is the reward for several days of one round.
CREATE TABLE ChargeRewardTemp (tempID INTEGER PRIMARY KEY, reward TEXT);
INSERT INTO ChargeRewardTemp VALUES
    (0, '13,403,20'),
    (1, '2,2,20000|1,8002,2|1,9107,5'), (2, '2,2,20000|1,9117,2|1,9119,3'), (3, '2,2,30000|1,8002,3|1,9107,5'),
    (4, '2,2,30000|1,2202,3|1,9119,3'), (5, '2,2,40000|1,8012,1|1,9107,8'), (6, '2,2,40000|1,9117,4|1,9119,5'),
    (7, '2,2,50000|1,8003,1|1,9116,1');

-- Special events. They open `openDay` days after the role was made and last for `days`. Once the `goal` is met (as in
-- TaskTemp; none is never met) the `reward` can be claimed. It holds at most three items.
CREATE TABLE ActivityTemp (
    tempID INTEGER PRIMARY KEY, title TEXT, name TEXT, content TEXT, tip TEXT, openDay INTEGER, days INTEGER,
    goal TEXT, subject INTEGER DEFAULT 0, conditionOne INTEGER DEFAULT 0, reward TEXT
);
INSERT INTO ActivityTemp (tempID, title, name, content, tip, openDay, days, goal, conditionOne, reward) VALUES
    (1, '新兵冲级', '新兵冲级赛', '前线急需能独当一面的指挥官。在活动期间达到10级，即可领取司令部特别拨付的一批补给。',
     '每位指挥官只能领取一次，活动结束后不再发放。', 0, 14, 'level', 10, '3,1,50|1,8002,5|1,9107,10'),
    (2, '战地广播', '基地喇叭修好了', '哑了一个冬天的喇叭终于出了声。炊事班的老班长抢着试音，讲了五十年前的那场大雪，听完的人没有一个敢再嫌他的汤太淡。',
     '这是一则基地新闻，没有奖励。', 0, 30, '', 0, ''),
    (3, '火线推进', '火线推进', '盟军发起了新一轮攻势。活动期间，累计通过30个关卡的指挥官可以领取攻势嘉奖。',
     '每位指挥官只能领取一次，活动结束后不再发放。', 7, 14, 'stages', 30, '3,1,100|1,9117,5|1,2202,5');

UPDATE ChooseZhiHuiGuan SET firstRecharge = firstRecharge || '|1,9117,5|1,9107,10';
