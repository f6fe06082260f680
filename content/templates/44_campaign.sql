-- The campaign: its chapters, stages, enemy armies and star chests.

CREATE TABLE BigChapterTemp (tempID INTEGER, bigChapterName TEXT, img TEXT);
INSERT INTO BigChapterTemp VALUES (1, '收复失地', 'chapter_bg/map01.jpg'), (2, '直捣鸦巢', 'chapter_bg/map02.jpg');

-- A chapter's `chapter` and `chapterID` are both its `tempID`. `imgTwo` is laid over the map `img`.
CREATE TABLE ChapterTemp (
    tempID INTEGER, bigChapterID INTEGER, difficulty INTEGER, chapterName TEXT, img TEXT, imgTwo TEXT,
    guanKaWeather INTEGER, isOpen INTEGER DEFAULT 1
);
INSERT INTO ChapterTemp (tempID, bigChapterID, difficulty, chapterName, img, imgTwo, guanKaWeather) VALUES
    (1, 1, 1, '边境烽火', 'border.jpg',   '',         1),
    (2, 1, 1, '金穗平原', 'plains.jpg',   '',         1),
    (3, 1, 1, '雾松峡谷', 'valley.jpg',   '',         2),
    (4, 1, 2, '赤岩禁区', 'badlands.jpg', 'dusk.png', 1),
    (5, 1, 3, '铁颚巢穴', '',             '',         1),
    (6, 2, 1, '冰封山口', 'snow.jpg',     '',         3),
    (7, 2, 1, '鸦巢要塞', 'citadel.jpg',  'dusk.png', 1),
    (8, 2, 3, '丧钟阵地', '',             '',         1);

-- The chapters of twelve stages. The enemy's level rises evenly from `firstLevel` to `lastLevel`. The elite chapter's
-- ids lie apart, so that it is nobody's next chapter. `troops` has the troop whose fragments each stage drops, or 0: the
-- grades D and C in the first two chapters, B and A in the others, and S in the elite one.
-- `maps` has each stage's `TacticalMap` and its theme, or 0 for a battle.
CREATE TEMP TABLE Stage AS
WITH Design(chapter, firstID, firstLevel, lastLevel, grade, boss, scene, troops, maps, names) AS (VALUES
    (1,   1,  1,  7, 1, 551, 'plain', '[0,0,431,300,231,461,361,201,401,331,261,131]',
     '[0,"guided","meadow-forest",0,"river-plain","meadow-depot","farm-plain",0,"minefield-heights","convoy-camp","outskirts-works",0]',
     '["边境哨所","麦田村","林间小道","河湾碉堡","木桥渡口","废弃油库","磨坊镇","十字路口","风车高地","弹药堆栈","前沿工厂","边防要塞"]'),
    (2,  13,  8, 18, 2, 552, 'plain', '[101,161,220,362,431,300,231,461,361,201,401,331]',
     '["meadow-wheat","farm-plain","river-heights",0,"convoy-camp","outskirts-rail","streets-town",0,"minefield-canyon","depot-depot","holdout-works",0]',
     '["谷仓哨卡","丰收农庄","灌渠防线","麦浪伏击","粮站","铁路道口","集市镇","水塔阵地","编组场","机车油库","修车厂","中央车站"]'),
    (3,  25, 19, 30, 2, 553, 'forest', '[102,432,162,232,307,462,332,402,132,202,103,163]',
     '["pass-heights","farm-forest","tunnels-canyon",0,"river-plain","depot-forest","lake-camp",0,"minefield-canyon","convoy-depot","holdout-works",0]',
     '["峡口瞭望塔","伐木村","雨中栈道","鹰嘴崖","吊桥","林场仓库","猎人营地","回声隘口","瀑布暗堡","山腰油站","水电站","界碑关"]'),
    (6,  37, 31, 39, 3, 552, 'snow',  '[233,262,301,363,433,102,232,332,432,162,307,402]',
     '["meadow-snow","farm-taiga","river-snow",0,"lake-taiga","depot-frost","outskirts-snow",0,"pass-snow","tunnels-taiga","holdout-frost",0]',
     '["雪线哨所","驯鹿村","冰河浅滩","白桦林","冻湖","越冬仓库","矿工镇","雪崩谷","风口暗堡","缆车站","冶炼厂","山口要塞"]'),
    (7,  49, 40, 47, 3, 554, 'town',  '[462,132,202,103,163,233,262,301,363,433,232,307]',
     '["outskirts-camp","convoy-ash","minefield-canyon",0,"river-town","tunnels-depot","streets-town",0,"holdout-camp","depot-rail","fortress-works",0]',
     '["外围岗楼","焦土郊区","反坦克壕","护城河","断桥","地下油库","旧城区","钟楼广场","近卫兵营","军械库","兵工总厂","元帅官邸"]'),
    (4, 601, 38, 49, 4, 554, 'desert', '[133,403,263,333,463,133,403,263,333,463,133,403]',
     '["pass-desert","streets-desert","convoy-desert",0,"minefield-desert","depot-depot","lake-ash",0,"tunnels-desert","holdout-works","fortress-rail",0]',
     '["禁区岗哨","无人村","风蚀台地","试验靶场","枯河床","秘密油库","幽灵镇","响尾蛇谷","赤岩暗堡","原型车库","地下车间","零号基地"]'))
SELECT firstID + key AS id, value AS name, chapter, bigChapterID, difficulty, key + 1 AS number, grade, boss, scene,
       firstLevel + key * (lastLevel - firstLevel) / 11 AS level, troops ->> key AS troop, maps ->> key AS look
FROM Design JOIN ChapterTemp ON tempID = chapter, json_each(names) ORDER BY id;

-- Every stage has an army under its own id: the enemy of its battle, or on a map the one that comes when the fuel is
-- gone, led by Death. It grows as the player's line-up does. The tutorial's escort faces the player's tank, which counters it.
INSERT INTO GuanKaBOSS (bossID, bossName, bossLevel, bossPosition, bloodNumber, whetherMissCrit, playerScene,
                        MonsterScene, position1, position2, position3, position4, position5, position7, position9)
SELECT id, name, level, 5, 1 + (number = 12), id > 1, scene, scene,
       CASE WHEN id = 1 THEN 501010 WHEN level >= 16 THEN (511 + id % 4) * 1000 + level * 10 END,
       iif(level >= 7, (511 + id % 2) * 1000 + level * 10, NULL),
       iif(level >= 24, (501 + id % 3) * 1000 + level * 10, NULL),
       iif(look = 0 AND (id > 1 AND level < 7 OR level >= 12), (501 + (id - 1) % 2) * 1000 + level * 10, NULL),
       CASE WHEN number = 12 THEN boss WHEN look <> 0 THEN 555 WHEN id = 1 OR number = 4 THEN 551 ELSE 512 END * 1000 + level * 10,
       iif(id > 4, (521 + id % 2) * 1000 + level * 10, NULL),
       iif(level >= 32, (523 + id % 2) * 1000 + level * 10, NULL)
FROM Stage;

INSERT INTO GuanKaTemp (tempID, name, bigChapterID, chapter, chapterID, guanKa, guanKaDiff, opensAfter, afterGuanka,
                        building, TVPicture, levelLimit, decTiLi, numberLimit, mapType, winDemand, evaluationConditions,
                        evaluationParameters, addPlayerExp, addSoldierExp, addMoney, mayReward, intervalHour,
                        recoveryMoney)
SELECT id, name, bigChapterID, chapter, chapter, number, difficulty, iif(id = 1, 0, NULL),
       iif(number < 12, id + 1, NULL),
       '["outpost","village","outpost","bunker","outpost","depot","village","bunker","bunker","depot","factory","fortress"]'
           ->> (number - 1),
       position5, max(1, level - 1), iif(chapter = 1, 6, 12) * difficulty, iif(difficulty = 2, 3, iif(number % 4 = 0, 6, 20)),
       iif(number = 12, 6, 4), id, '1|7|3', '1|1|' || iif(number = 12, 12, 10),
       iif(difficulty = 2, 400, 25 + 12 * min(id, 12) + max(id - 12, 0)), iif(difficulty = 2, 500, 20 + 10 * min(id, 12) + 2 * max(id - 12, 0)), 200 + 100 * level,
       iif(troop, '13,' || troop || ',' || iif(chapter < 3, 5, 3) || '|', '') ||
           '1,' || iif(grade < 3, 8001, 8002) || ',' || (3 - grade % 2) ||
           '|1,' || iif(number % iif(difficulty = 2, 2, 4), ('[0,2211,2212,2214]' ->> (number % 4)) || ',' || min(1 + grade, 3),
                        CASE WHEN difficulty = 2 THEN 2203 WHEN bigChapterID = 2 THEN 2202 ELSE 2201 END || ',' || (2 * grade)) ||
           '|1,' || (2100 + grade) || ',2|1,' || iif(number % 2, 2110 + min(grade, 3), 2700 + grade) || ',1',
       CASE number WHEN 3 THEN 2 WHEN 6 THEN 4 WHEN 12 THEN 8 END,
       CASE number WHEN 3 THEN 50 WHEN 6 THEN 120 WHEN 12 THEN 300 END * level
FROM Stage JOIN GuanKaBOSS ON bossID = id ORDER BY id;

-- A closed chapter speaks only of the stages before it, so its first stage asks for no higher level than they do.
UPDATE GuanKaTemp AS first
SET levelLimit = (SELECT max(levelLimit) FROM GuanKaTemp
                  WHERE guanKaDiff = 1 AND tempID < first.tempID AND bigChapterID <= first.bigChapterID)
WHERE guanKa = 1 AND tempID > 1 AND tempID IN (SELECT id FROM Stage);

-- A stage with a map plays a copy of its design in the look of its place and at its own level, which the baker makes
-- from the name (docs/tactical-maps.md). The tutorial's map stays as it is.
UPDATE GuanKaTemp
SET mapID = iif(instr(look, '-'), printf('%s-%d', look, Stage.level), look)
FROM Stage WHERE tempID = id AND look <> 0;
UPDATE GuanKaTemp
SET (mapType, winCondition, winDemand, loseCondition, loseDemand, oil, oilBOSS, greasyWeather, guanKaWeather,
     evaluationConditions, evaluationParameters, TVPicture) =
    (map.mapType, map.winCondition,
     map.winDemand, map.loseCondition, map.loseDemand, map.oil, id, map.greasyWeather,
     CASE WHEN map.guanKaWeather = 1 THEN 1 WHEN scene = 'snow' THEN 3 ELSE 2 END,
     map.evaluationConditions, map.evaluationParameters, NULL)
FROM Stage JOIN TacticalMap AS map ON look || '-' LIKE map.mapID || '-%' WHERE tempID = id;

-- The boss chapters. Their ids are not neighbours, so that neither is the other's next stage.
INSERT INTO GuanKaBOSS (bossID, bossName, bossLevel, bossPosition, bloodNumber, MonsterScene, Thearticlefalls,
                        EscapeBlameGold, position1, position3, position5, position7, position5_color) VALUES
    (6001, '铁颚', 14, 5, 3, 'town', '1,2000,2', 500, '501120|511120', NULL, '552120', '501120|531120,3,50', '255,150,130'),
    (6011, '丧钟', 46, 5, 3, 'snow', '1,2000,6', 3000, '513460', '503460|514460', '553480', '504460|531460,3,50', '200,170,255');
INSERT INTO GuanKaTemp (tempID, name, bigChapterID, chapter, chapterID, guanKa, guanKaDiff, opensAfter, TVPicture,
                        monsterID, levelLimit, decTiLi, numberLimit, mapType, winDemand, evaluationParameters,
                        addPlayerExp, addSoldierExp, addMoney, mayReward) VALUES
    (6001, '铁颚', 1, 5, 5, 1, 3, 12, 552120, 552120, 12, 12, 3, 6, '6001', '1|1|12', 170, 200, 2000,
     '13,133,3|1,2000,3|1,2201,2|1,3002,1|1,8002,1'),
    (6011, '丧钟', 2, 8, 8, 1, 3, 48, 553480, 553480, 45, 12, 3, 6, '6011', '1|1|12', 700, 900, 8000,
     '13,463,3|13,333,3|1,2000,8|1,2203,1|1,3004,2|1,2104,2|1,8003,1');

-- The chests at 12, 24 and 36 stars, and the small ones at 6 and 18.
CREATE TABLE StarsAwardTemp (
    chapterID INTEGER, chapterDiff INTEGER, awardItem1 TEXT, awardItem2 TEXT, awardItem3 TEXT,
    smallItem1 TEXT, smallItem2 TEXT
);
INSERT INTO StarsAwardTemp
SELECT chapter, 1, '2,2,' || (1000 * level) || '|1,9107,3', '1,9108,3|1,8002,' || (2 * grade) || '|1,8100,1',
       '3,1,' || (100 * grade) || '|13,' || troop || ',10|1,8101,1',
       '2,2,' || (300 * level) || '|1,8001,2', '3,1,' || (20 * grade) || '|1,9107,2'
FROM Stage WHERE number = 12;

DROP TABLE Stage;
