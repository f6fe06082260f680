-- The daily copies: battles that pay troop experience, or what troops need to advance.

CREATE TABLE dailyFuben (
    fuBenID INTEGER PRIMARY KEY, fuBenName TEXT,
    openLevel INTEGER,       -- the player must be above it
    boss INTEGER,            -- the army, in GuanKaBOSS
    kind INTEGER,            -- the copies of one kind share their attempts
    attempts INTEGER,        -- a day
    days TEXT,               -- the weekdays on which it is open; 0 is Sunday
    reward TEXT
);
WITH Copies(id, name, openLevel, kind, days, reward) AS (VALUES
    (101, '火炮考核', 11, 1, '1', '1,2214,1|1,2201,2'),
    (102, '火炮演习', 24, 1, '1', '1,2214,2|1,2202,1'),
    (103, '火炮比武', 39, 1, '1', '1,2214,4|1,2202,2'),
    (104, '步兵考核', 11, 2, '1', '1,2211,1|1,2201,2'),
    (105, '步兵演习', 24, 2, '1', '1,2211,2|1,2202,1'),
    (106, '步兵比武', 39, 2, '1', '1,2211,4|1,2202,2'),
    (107, '坦克考核', 11, 3, '1', '1,2212,1|1,2201,2'),
    (108, '坦克演习', 24, 3, '1', '1,2212,2|1,2202,1'),
    (109, '坦克比武', 39, 3, '1', '1,2212,4|1,2202,2'),
    (110, '新兵训练营', 9, 4, '2,4,6', '1,8001,12'),
    (111, '合成演习场', 19, 4, '3,5,0', '1,8002,6'),
    (112, '实弹靶场',   29, 4, '1,3,5', '1,8002,12'))
INSERT INTO dailyFuben
SELECT id, name, openLevel, 6900 + id, kind, iif(kind = 4, 1, 20), days, reward FROM Copies;

-- An army is as strong as the copy's first level asks for.
INSERT INTO GuanKaBOSS (bossID, bossName, bossLevel, bossPosition, playerScene, MonsterScene,
                        position1, position3, position5, position7, position9)
SELECT boss, fuBenName || '守军', level, 5, scene, scene,
       501000 + level * 10, iif(level >= 25, 503000 + level * 10, NULL), (511 + fuBenID % 2) * 1000 + level * 10,
       521000 + level * 10, iif(level >= 40, 522000 + level * 10, NULL)
FROM (SELECT *, openLevel + 1 AS level, '["plain","forest","town","desert"]' ->> (fuBenID % 4) AS scene FROM dailyFuben);
