-- The arena: its settings, the rewards of its ranks, and what renown buys.

-- One row.
CREATE TABLE PaiWeiSaiTemp (
    winReward TEXT, failReward TEXT,  -- the merit for a challenge, as one award each,
    winRenown INTEGER, failRenown INTEGER,
    attempts INTEGER,                 -- a day
    coolDown INTEGER,                 -- the seconds after each of them,
    clearCost INTEGER                 -- and the diamonds for clearing a begun minute
);
INSERT INTO PaiWeiSaiTemp VALUES ('6,3,20', '6,3,10', 30, 15, 5, 300, 5);

-- The tiers cover every rank.
CREATE TABLE PaiWeiSaiRewardTemp (
    lowerRank INTEGER, highRank INTEGER,  -- the best and the worst rank of the tier
    rankReward TEXT,                      -- mailed every evening
    newBestGold INTEGER                   -- the diamonds for a new best rank
);
INSERT INTO PaiWeiSaiRewardTemp VALUES
    (1, 1,       '3,1,120|1,9117,8|2,2,60000', 60),
    (2, 2,       '3,1,100|1,9117,7|2,2,50000', 50),
    (3, 3,       '3,1,80|1,9117,6|2,2,45000',  40),
    (4, 10,      '3,1,60|1,9117,5|2,2,40000',  30),
    (11, 20,     '3,1,50|1,9117,4|2,2,35000',  20),
    (21, 50,     '3,1,40|1,9117,3|2,2,30000',  15),
    (51, 100,    '3,1,30|1,9117,3|2,2,25000',  12),
    (101, 300,   '3,1,25|1,9117,2|2,2,20000',  10),
    (301, 1000,  '3,1,20|1,9117,2|2,2,15000',  8),
    (1001, 5000, '3,1,15|1,9117,1|2,2,10000',  5);

-- Type 7 is the prestige shop, which takes renown.
CREATE TABLE Store (shopId INTEGER PRIMARY KEY, shopType INTEGER, tempID INTEGER, primePrice INTEGER);
INSERT INTO Store VALUES
    (701, 7, 9117, 120), (702, 7, 9118, 60),  (703, 7, 9115, 60),  (704, 7, 2000, 90),
    (705, 7, 8201, 60),  (706, 7, 8003, 150), (707, 7, 8012, 150), (708, 7, 2203, 120),
    (709, 7, 2703, 100), (710, 7, 2704, 240), (711, 7, 2105, 240), (712, 7, 9116, 600);

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2600, 3, 8, '一决高下', '今日在竞技场挑战3次', 'fightArena', 3, '6,3,30', 120, 104),
    (2601, 3, 9, '声名在外', '今日用声望购买1件商品', 'buyWithRenown', 1, '2,2,6000', 80, 102);
-- Only the tasks lead to the prestige shop, so the last target is far off.
INSERT INTO TaskChain VALUES
    (2610, 9, '声名远播', '用声望购买', '件商品', 'buyWithRenown', '[1,5,20,60,200,3000]', '2,2,', 3000, 102);
INSERT INTO AchievementLine VALUES
    (2600, 2, '竞技新星', '在竞技场获胜', '次', 'winArena', 0, '[5,50,300]', 'medal', 0, 0, '擂台常客', '百胜擂主');
