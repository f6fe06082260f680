-- The tactical maps, and what lies and stands on them. See docs/tactical-maps.md.

-- A map's design: the columns of GuanKaTemp that go with its file. `level` is that of its enemies and mines.
CREATE TABLE TacticalMap (
    mapID TEXT, name TEXT, level INTEGER, mapType INTEGER, winCondition INTEGER, winDemand TEXT,
    loseCondition INTEGER, loseDemand TEXT, oil INTEGER, guanKaWeather INTEGER, greasyWeather INTEGER,
    evaluationConditions TEXT, evaluationParameters TEXT
);
INSERT INTO TacticalMap VALUES
    ('guided',    '初次出击',    1, 1, 2, '9,2|12,6',  0, '',    60,  1, 0, '1|7|5', '1|1|1'),
    ('meadow',    '牧场小道',    2, 1, 2, '20,3|21,5', 1, '70',  50,  1, 0, '1|7|4', '1|1|1'),
    ('river',     '双桥渡口',    3, 1, 2, '24,3|25,5', 1, '80',  55,  1, 0, '1|7|6', '1|1|1'),
    ('minefield', '雾中雷区',    5, 1, 2, '26,3|27,5', 1, '90',  60,  1, 1, '1|8|5', '1|1|1'),
    ('farm',      '雨中农庄',    6, 1, 3, '',          1, '90',  60,  2, 0, '1|7|3', '1|1|50'),
    ('convoy',    '截击运钞队',  8, 2, 2, '28,3|29,5', 1, '90',  60,  1, 0, '1|5|6', '1|1|1'),
    ('outskirts', '城郊路障',   10, 1, 2, '26,3|27,5', 1, '90',  60,  1, 0, '1|7|2', '1|1|50'),
    ('streets',   '巷战',       12, 1, 4, '50',        1, '100', 65,  2, 0, '1|8|3', '1|1|55'),
    ('depot',     '燃料仓库',   14, 3, 3, '',          1, '110', 70,  1, 0, '1|7|5', '1|1|1'),
    ('tunnels',   '地道',       16, 1, 2, '30,3|31,5', 1, '100', 60, 10, 1, '1|8|5', '1|1|1'),
    ('pass',      '风雪山口',   18, 1, 2, '30,3|31,5', 1, '100', 65,  3, 0, '1|7|5', '1|1|1'),
    ('lake',      '冰湖',       20, 1, 4, '60',        1, '110', 70, 10, 0, '1|8|2', '1|1|60'),
    ('holdout',   '坚守待援',   22, 1, 5, '',          0, '',    30,  3, 0, '1|7|2', '1|1|50'),
    ('fortress',  '黑鸦要塞',   25, 3, 2, '44,3|45,5', 1, '160', 90,  3, 1, '1|8|5', '1|1|1'),
    ('field',     '遭遇战',      1, 7, 3, '',          1, '90',  60, 10, 0, '1|7|5', '1|1|1'),
    ('front',     '前线公路',    1, 5, 1, '',          0, '',    12,  1, 0, '1|1|1', '1|1|1');

-- What lies and stands on each map, by the names of its file. The baker fills it in, for the server.
CREATE TABLE TacticalMapObject (mapID TEXT, name TEXT, itemID INTEGER);

-- Pickups. The id's band gives the kind. `relationID` is the award "type,id" that is taken home, one for each pickup.
CREATE TABLE MapFunction01 (
    itemID INTEGER, name TEXT, res TEXT, small INTEGER, "max" INTEGER, relationID TEXT, words INTEGER,
    round INTEGER DEFAULT 0,  -- the moves after which it collects itself; 0 for never
    display INTEGER DEFAULT 1
);
INSERT INTO MapFunction01 (itemID, name, res, small, "max", relationID, words) VALUES
    (   1, '零钱',     'coins',    30,  60, '',       201),
    ( 101, '军需箱',   'chest',     1,   1, '1,8301', 202),
    ( 201, '遗落的勋章', 'medal',   1,   1, '',       203),
    ( 301, '油桶',     'fuel',     12,  12, '',       204),
    (1001, '金币',     'coins',    80, 150, '',       201),
    (1002, '钱袋',     'purse',   250, 400, '',       201),
    (5001, '经验药水', 'potion',    1,   1, '1,8001', 207),
    (5002, '金属',     'metal',     1,   1, '1,2101', 207),
    (5003, '手册',     'manual',    1,   1, '1,2201', 207),
    (5004, '打磨石',   'stone',     1,   1, '1,2000', 207);
INSERT INTO MapFunction01 VALUES (302, '空投油料', 'airdrop', 12, 12, '', 205, 4, 1);
-- The mine 6LL takes about an eighth of the hit points of infantry at level L.
INSERT INTO MapFunction01 (itemID, name, res, small, "max", relationID, words)
SELECT 600 + level, '地雷', 'mine', hpMax / 10, hpMax / 7, '', 206
FROM SoldierLevelProperty WHERE soldierTempID = 101 AND level < 100;

-- Groups of random pickups and of random enemies. A roll is one of 101 numbers, so weights of 101 always give something.
-- The last lies where coins alone are paid.
CREATE TABLE MapFunction02 (itemID INTEGER, list TEXT, random TEXT);
INSERT INTO MapFunction02 VALUES (11, '1001|301|5001', '45|31|25'), (12, '1002|5002|5003', '40|30|21'), (12, '5004', '10'),
    (13, '1001|301', '70|31');

-- An enemy group's id is its level.
CREATE TABLE MapFunction03 (itemID INTEGER, list TEXT, random TEXT);
INSERT INTO MapFunction03
SELECT level, printf('541%02d0|543%02d0|545%02d0', level, level, level), '41|35|25' FROM PlayerUpgradeTemp WHERE level < 100;

-- Obstacles. A hit takes the attacker's plain attack value from them.
CREATE TABLE zhangAiTEMP (itemID INTEGER, res TEXT, hpMax INTEGER, words INTEGER);
INSERT INTO zhangAiTEMP VALUES
    (1004, 'sandbags', 380, 211), (1005, 'generator', 900, 212), (1006, 'bunker', 1500, 213), (1007, 'drums', 150, 214);

-- The reach of shields and blasts, and the blast's damage, at 20000 plus the player's level.
CREATE TABLE ZhangAiSkillTemp (tempID INTEGER, effectRange TEXT, effect1Value INTEGER);
INSERT INTO ZhangAiSkillTemp
SELECT 20000 + level, '-1,-1|0,-1|1,-1|-1,0|1,0|-1,1|0,1|1,1', hpMax * 6 / 10
FROM SoldierLevelProperty WHERE soldierTempID = 101;

INSERT INTO words VALUES
    (201, '金币', '敌人来不及带走的军饷。开过去就能收下，获胜后带回基地。'),
    (202, '军需箱', '封条完好的军需箱，获胜后可以带回基地打开。'),
    (203, '遗落的勋章', '某位战友留下的纪念。它换不来什么，但不该留给敌人。'),
    (204, '油料', '拾取后恢复12点行动力，不会超过上限。'),
    (205, '空投油料', '恢复12点行动力。不必绕路：四次行动之后，它会自动送到。'),
    (206, '地雷', '踩上去的部队会受到伤害。派工兵上前，可以安全地排除它。'),
    (207, '物资', '前线急需的物资，获胜后会放进仓库。'),
    (211, '路障', '沙袋和铁丝网堆成的路障。绕过去，或者开火打掉它。'),
    (212, '护盾发生器', '紧挨着它的敌人不会被炮火所伤。先摧毁它！'),
    (213, '废弃碉堡', '里面已经没有守军，但混凝土依然很结实。'),
    (214, '油桶', '一打就炸，会重创紧挨着它的敌人，却伤不到我军。');
