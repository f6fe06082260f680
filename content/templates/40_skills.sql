-- Skill effects, the skills of units and the skills of commanders.
-- Each skill is designed once, in a temporary table; its levels, descriptions and animations are derived below.

-- `phrase` describes an effect, with <red> for what it comes to; `grows` says whether the value rises with the skill's
-- level.
CREATE TEMP TABLE EffectDesign (id, type, property, mark, loop, grows, phrase);
INSERT INTO EffectDesign VALUES
    ( 14, 1, NULL, NULL,           NULL,      1, '造成<red>%伤害'),
    (135, 1, NULL, NULL,           NULL,      1, '对步兵追加<red>%伤害'),
    (136, 1, NULL, NULL,           NULL,      1, '对坦克追加<red>%伤害'),
    (137, 1, NULL, NULL,           NULL,      1, '对火炮追加<red>%伤害'),
    (141, 1, NULL, NULL,           NULL,      1, '每击造成至多<red>点伤害'),
    ( 95, 4, NULL, NULL,           NULL,      1, '恢复相当于基础攻击<red>%的血量'),
    (142, 4, NULL, NULL,           NULL,      1, '恢复<red>点血量'),
    ( 21, 6,    2, 'attack_up',    'up',      1, '攻击提高<red>%'),
    ( 22, 6,    3, 'defense_up',   'up',      1, '防御提高<red>%'),
    ( 23, 6,    4, 'speed_up',     'up',      1, '速度提高<red>%'),
    ( 24, 6,   14, 'hit_up',       'up',      1, '命中提高<red>%'),
    (201, 6, 1002, 'attack_up',    'up',      1, '攻击提高<red>点'),
    (202, 6, 1012, 'crit_up',      'up',      1, '暴击提高<red>点'),
    (203, 6, 1015, 'dodge_up',     'up',      1, '闪避提高<red>点'),
    ( 96, 6,   11, 'heal',         'heal',    1, '每回合恢复相当于基础攻击<red>%的血量'),
    (152, 6,   11, 'heal',         'heal',    1, '每回合恢复<red>点血量'),
    (151, 6, NULL, 'reflect',      'reflect', 1, '反弹所受普通攻击伤害的<red>%，技能按普通攻击计'),
    ( 65, 3,    2, 'attack_down',  'down',    1, '其攻击降低<red>%'),
    ( 66, 3,    3, 'defense_down', 'down',    1, '其防御降低<red>%'),
    ( 67, 3,    4, 'speed_down',   'down',    1, '其速度降低<red>%'),
    ( 68, 3,   14, 'hit_down',     'down',    1, '其命中降低<red>%'),
    (211, 3, 1015, 'dodge_down',   'down',    1, '其闪避降低<red>点'),
    ( 15, 3, NULL, 'burn',         'burn',    1, '每回合再受到该伤害<red>%的灼烧'),
    (213, 3, NULL, 'burn',         'burn',    1, '每回合受到<red>点灼烧'),
    ( 86, 2, NULL, 'stun',         'stun',    0, '使其无法攻击'),
    ( 87, 2, NULL, 'root',         'down',    0, '使其在战术地图上无法移动'),
    ( 90, 2, NULL, 'silence',      'silence', 0, '使其无法使用技能'),
    ( 91, 2, NULL, 'stun',         'stun',    0, '使其瘫痪'),
    (138, 7, NULL, 'silence',      'silence', 0, '封锁步兵的技能'),
    (139, 7, NULL, 'silence',      'silence', 0, '封锁坦克的技能'),
    (140, 7, NULL, 'silence',      'silence', 0, '封锁火炮的技能'),
    ( 99, 5, NULL, NULL,           NULL,      1, '自身恢复该伤害<red>%的血量'),
    (103, 5, NULL, NULL,           NULL,      0, '技能提前<red>回合就绪'),
    (108, 5, NULL, NULL,           NULL,      0, '其技能推迟<red>回合就绪'),
    (113, 5, NULL, NULL,           NULL,      0, '清除灼烧与属性减益'),
    (118, 5, NULL, NULL,           NULL,      0, '驱散属性增益、持续恢复与反弹'),
    (125, 5, NULL, 'shield',       'shield',  1, '防御多抵挡<red>%的伤害');

CREATE TABLE SkillEffectTemp (
    tempID INTEGER, effectType INTEGER, harmCalType INTEGER, fightPropertyType INTEGER, effectIcon TEXT,
    effectContinuousEffect TEXT, effectTxtAnimation TEXT
);
INSERT INTO SkillEffectTemp
SELECT id, type, 1, property, mark, 'effects/buff,' || loop, mark FROM EffectDesign;

-- Whom a pattern reaches, and how much of the damage the first, second and third of them take, in per cent. The shares
-- are those of common/Rules/AttackMode.cpp; where there is one, it holds for all.
CREATE TEMP TABLE Reach (code, phrase, share1, share2, share3);
INSERT INTO Reach VALUES
    (101, '前排单体', 100, NULL, NULL), (102, '后排单体', 100, NULL, NULL), (201, '前排及其身后一格', 80, 50, NULL),
    (202, '一行', 80, 50, 20), (203, '十字范围', 30, NULL, NULL), (301, '最前一排', 50, NULL, NULL),
    (302, '最后一排', 50, NULL, NULL), (303, '前两排', 30, NULL, NULL), (304, '后两排', 30, NULL, NULL),
    (305, '全体', 25, NULL, NULL);
INSERT INTO Reach (code, phrase, share1) VALUES
    (401, '自身', 100), (402, '伤势最重的部队', 100), (403, '全体', 100), (404, '坦克', 100), (405, '步兵', 100),
    (406, '火炮', 100), (407, '前排', 100), (408, '中排', 100), (409, '后排', 100), (504, '坦克', 100),
    (505, '步兵', 100), (506, '火炮', 100);

-- `delivery` is how a skill looks: a direct 'shot', a 'support' gesture, a projectile ('shell', 'rocket', 'grenade') or a
-- release effect. `impact` plays on its targets. Its effects follow as id, value, rounds. The hits share the damage. A
-- later damage effect scales the amount of the one before it, and any other reads that of the first hit.
CREATE TEMP TABLE UnitSkill (id, name, icon, delivery, hits, impact, pattern, coolDown,
                              e1, v1, r1, e2, v2, r2, e3, v3, r3);
INSERT INTO UnitSkill VALUES
    -- Infantry
    (1001, '齐射',     'volley',    'shot',      3, 'pierce', 101, 2,  14, 170, 0, NULL, 0, 0, NULL, 0, 0),
    (1002, '手雷投掷', 'grenade',   'grenade',   1, 'fire',   201, 2,  14, 175, 0, NULL, 0, 0, NULL, 0, 0),
    (1003, '压制射击', 'volley',    'shot',      3, 'weaken', 301, 3,  14, 160, 0,   65, 15, 2, NULL, 0, 0),
    (1004, '爆破作业', 'mine',      'grenade',   1, 'fire',   101, 2,  14, 165, 0,   87,  1, 2,   66, 20, 2),
    (1005, '反坦克弹', 'rocket',    'rocket',    1, 'pierce', 101, 2,  14, 150, 0,  136, 60, 0, NULL, 0, 0),
    (1006, '火焰喷射', 'flame',     'flame',     2, 'fire',   202, 3,  14, 140, 0,   15, 40, 2, NULL, 0, 0),
    (1007, '敌后突袭', 'raid',      'shot',      2, 'pierce', 102, 2,  14, 140, 0,  137, 60, 0, NULL, 0, 0),
    (1008, '震撼弹',   'stun',      'grenade',   1, 'shock',  101, 3,  14, 140, 0,   86,  1, 1, NULL, 0, 0),
    (1009, '切断通讯', 'jam',       'shot',      2, 'weaken', 302, 3,  14, 160, 0,   90,  1, 2, NULL, 0, 0),
    (1010, '精准狙击', 'snipe',     'shot',      1, 'pierce', 102, 3,  14, 230, 0, NULL, 0, 0, NULL, 0, 0),
    (1011, '冲锋号',   'bugle',     'support',   1, 'boost',  405, 2,  21,  25, 3,   23, 10, 3, NULL, 0, 0),
    (1012, '以战养战', 'raid',      'shot',      3, 'pierce', 101, 2,  14, 210, 0,   99, 90, 0, NULL, 0, 0),
    (1013, '烟幕掩护', 'smoke',     'support',   1, 'boost',  403, 3, 203, 900, 3,  113,  0, 0, NULL, 0, 0),
    (1014, '炮火校射', 'radar',     'support',   1, 'boost',  406, 2, 103,   1, 0,   24, 15, 3,   21, 15, 3),
    (1015, '交叉火力', 'volley',    'shot',      3, 'pierce', 303, 3,  14, 190, 0,  138,  1, 2, NULL, 0, 0),
    (1016, '战地急救', 'aid',       'support',   1, 'heal',   402, 2,  95, 160, 0,   96, 30, 2, NULL, 0, 0),
    -- Tanks
    (1201, '穿甲弹',   'shell',     'shell',     1, 'pierce', 201, 2,  14, 180, 0, NULL, 0, 0, NULL, 0, 0),
    (1202, '急速射',   'volley',    'shot',      3, 'pierce', 101, 2,  14, 185, 0, NULL, 0, 0, NULL, 0, 0),
    (1203, '高爆弹',   'blast',     'shell',     1, 'fire',   301, 3,  14, 165, 0,  135, 50, 0, NULL, 0, 0),
    (1204, '破甲射击', 'crack',     'shot',      2, 'weaken', 202, 3,  14, 170, 0,   66, 25, 2, NULL, 0, 0),
    (1205, '钢铁壁垒', 'shield',    'support',   1, 'boost',  401, 2, 125,  29, 3,   96, 40, 3, NULL, 0, 0),
    (1206, '反应装甲', 'reflect',   'support',   1, 'boost',  401, 2, 151, 120, 3,  22, 100, 3, NULL, 0, 0),
    (1207, '履带碾压', 'tread',     'shot',      1, 'shock',  101, 3,  14, 165, 0,   91,  1, 1, NULL, 0, 0),
    (1208, '装甲洪流', 'tread',     'support',   1, 'boost',  404, 2,  21,  25, 3,   22, 30, 3, NULL, 0, 0),
    (1209, '烈焰风暴', 'flame',     'flame',     3, 'fire',   301, 3,  14, 175, 0,   15, 60, 2, NULL, 0, 0),
    (1210, '猎杀时刻', 'snipe',     'shot',      2, 'pierce', 101, 2,  14, 190, 0,  139,  1, 2, NULL, 0, 0),
    (1211, '贯穿轰击', 'shell',     'shot',      1, 'pierce', 202, 3,  14, 205, 0,  118,  0, 0, NULL, 0, 0),
    (1212, '雷霆突进', 'raid',      'shot',      2, 'shock',  202, 3,  14, 200, 0,  108,  1, 0,   99, 40, 0),
    -- Artillery
    (1501, '覆盖射击', 'barrage',   'barrage',   2, 'fire',   301, 2,  14, 175, 0, NULL, 0, 0, NULL, 0, 0),
    (1502, '破障炮击', 'crack',     'shot',      2, 'weaken', 202, 2,  14, 160, 0,   66, 20, 2, NULL, 0, 0),
    (1503, '远程打击', 'shell',     'shell',     1, 'fire',   302, 2,  14, 185, 0, NULL, 0, 0, NULL, 0, 0),
    (1504, '徐进弹幕', 'barrage',   'barrage',   3, 'fire',   303, 3,  14, 215, 0, NULL, 0, 0, NULL, 0, 0),
    (1505, '烟雾弹',   'smoke',     'grenade',   1, 'weaken', 303, 3,  14, 170, 0,   68, 20, 2, NULL, 0, 0),
    (1506, '燃烧弹',   'flame',     'rocket',    1, 'fire',   301, 3,  14, 150, 0,   15, 30, 2, NULL, 0, 0),
    (1507, '纵深压制', 'barrage',   'barrage',   2, 'weaken', 304, 3,  14, 195, 0,   67, 15, 2, NULL, 0, 0),
    (1508, '反炮兵',   'radar',     'shell',     1, 'shock',  302, 3,  14, 175, 0,  140,  1, 2, NULL, 0, 0),
    (1509, '火箭齐射', 'rocket',    'barrage',   3, 'fire',   305, 3,  14, 200, 0, NULL, 0, 0, NULL, 0, 0),
    (1510, '平射猎甲', 'snipe',     'shot',      1, 'pierce', 101, 2,  14, 170, 0,  136, 50, 0, NULL, 0, 0),
    (1511, '照明弹',   'flare',     'grenade',   1, 'weaken', 304, 3,  14, 240, 0,  211, 500, 2, NULL, 0, 0),
    (1512, '末日轰鸣', 'airstrike', 'airstrike', 3, 'fire',   305, 4,  14, 270, 0,   66, 15, 2, NULL, 0, 0),
    -- Monsters only
    (1101, '震荡轰击', 'blast',     'shot',      1, 'shock',  203, 3,  14, 240, 0, NULL, 0, 0, NULL, 0, 0),
    (1102, '猎甲行动', 'rocket',    'airstrike', 1, 'pierce', 504, 3,  14,  95, 0, NULL, 0, 0, NULL, 0, 0),
    (1103, '榴霰弹',   'blast',     'barrage',   2, 'fire',   505, 3,  14,  95, 0, NULL, 0, 0, NULL, 0, 0),
    (1104, '拔除炮位', 'airstrike', 'airstrike', 2, 'fire',   506, 3,  14,  95, 0, NULL, 0, 0, NULL, 0, 0),
    (1105, '固守前沿', 'shield',    'support',   1, 'boost',  407, 3, 125,  25, 3, NULL, 0, 0, NULL, 0, 0),
    (1106, '督战',     'bugle',     'support',   1, 'boost',  408, 3,  21,  30, 3, NULL, 0, 0, NULL, 0, 0),
    (1107, '后方补给', 'aid',       'support',   1, 'heal',   409, 3,  95,  90, 0, NULL, 0, 0, NULL, 0, 0),
    (1243, '掠夺炮火', 'raid',      'shot',      1, 'pierce', 101, 2,  14, 220, 0,   99, 30, 0, NULL, 0, 0);

-- A commander learns four skills, each of six levels from 0; `firstID` is the row of level 0. A `fire` above 0 makes
-- it a convergence fire of that percentage. `troops` of `camp` must stand in the line-up; without a camp, each of the
-- troops listed must.
CREATE TEMP TABLE CommanderSkill (firstID, name, icon, cost, fire, troops, camp);
INSERT INTO CommanderSkill VALUES
    (20001, '集中火力', 'snipe',     24, 26, 1, 4), (20007, '紧急救护', 'aid',     30, 0, 2, 4),
    (20013, '步兵反攻', 'bugle',     30,  0, 3, 4), (20019, '钢雨',     'barrage', 45, 0, 4, 4),
    (20025, '空中支援', 'airstrike', 20,  0, 1, 1), (20031, '锁定目标', 'snipe',   30, 48, 2, 1),
    (20037, '空投补给', 'aid',       40,  0, 3, 1), (20043, '电子压制', 'jam',     45, 0, 4, 1),
    (20049, '炮火准备', 'barrage',   24,  0, 1, 3), (20055, '寸土不让', 'shield',  30, 0, 2, 3),
    (20061, '焦土',     'flame',     40,  0, 3, 3), (20067, '万炮齐鸣', 'rocket',  45, 160, 4, 3),
    (20073, '弹道修正', 'radar',     24,  0, 1, 2), (20079, '俯冲轰炸', 'airstrike', 30, 0, 2, 2),
    (20085, '斩首行动', 'snipe',     40, 75, 3, 2), (20091, '闪电攻势', 'raid',    45, 0, '201|220|231|232|261', NULL);

-- The part that acts on the commander's own army (1) and the part that strikes the enemy (2). Each pattern is read on
-- the army that the part reaches.
CREATE TEMP TABLE CommanderPart (firstID, part, delivery, hits, impact, pattern, e1, v1, r1, e2, v2, r2);
INSERT INTO CommanderPart VALUES
    (20001, 2, 'shot',      1, 'pierce', 402,  14, 100, 0, NULL,   0, 0),
    (20007, 1, 'aid',       1, 'heal',   402, 142, 1200, 0, 113,   0, 0),
    (20013, 1, 'rally',     1, 'boost',  405,  21,  50, 2, 202, 1000, 2),
    (20019, 2, 'barrage',   3, 'fire',   305, 141, 270, 0, NULL,   0, 0),
    (20025, 2, 'airstrike', 2, 'fire',   403, 141,  65, 0, NULL,   0, 0),
    (20031, 2, 'shot',      1, 'pierce', 402,  14, 100, 0, NULL,   0, 0),
    (20037, 1, 'aid',       1, 'heal',   403, 142, 260, 0,  152,  90, 2),
    (20043, 2, 'jam',       1, 'weaken', 403,  90,   1, 2,  118,   0, 0),
    (20049, 2, 'barrage',   2, 'fire',   403, 141,  80, 0, NULL,   0, 0),
    (20055, 1, 'rally',     1, 'boost',  404, 125,  18, 3, NULL,   0, 0),
    (20061, 2, 'flame',     1, 'fire',   403, 141, 200, 0,  213, 146, 2),
    (20067, 2, 'shot',      1, 'pierce', 402,  14, 100, 0, NULL,   0, 0),
    (20073, 1, 'rally',     1, 'boost',  406, 201, 300, 2, NULL,   0, 0),
    (20079, 2, 'airstrike', 1, 'fire',   403, 141, 270, 0, NULL,   0, 0),
    (20085, 2, 'shot',      1, 'pierce', 402,  14, 100, 0, NULL,   0, 0),
    (20091, 1, 'rally',     1, 'boost',  403, 103,   1, 0,   23,  15, 2),
    (20091, 2, 'jam',       1, 'weaken', 403, 108,   1, 0, NULL,   0, 0);

CREATE TEMP TABLE SkillLevel AS
WITH RECURSIVE step(level) AS (SELECT 0 UNION ALL SELECT level + 1 FROM step WHERE level < 7) SELECT level FROM step;

-- A unit's skill has a level for each star: the first keeps its id, the others append the star to it. A part of the
-- commander skill 200NN is 30NNP. Shares grow slowly; flat amounts have to keep up with the troops' levels.
CREATE TEMP TABLE LevelledSkill AS
SELECT iif(level = 1, id, id * 10 + level) AS id, name, icon, level, delivery, hits, impact, pattern, coolDown,
       pattern BETWEEN 401 AND 409 AS isFriendly, 0 AS isCommanders,
       1 + 0.06 * (level - 1) AS shareGrowth, 1 + 0.06 * (level - 1) AS flatGrowth,
       e1, v1, r1, e2, v2, r2, e3, v3, r3
FROM UnitSkill, SkillLevel WHERE level >= 1
UNION ALL
SELECT 30000 + (firstID + level - 20000) * 10 + part, name, icon, level, delivery, hits, impact, pattern, NULL,
       part = 1, 1, 1 + 0.2 * level, 1 + 0.5 * level + 0.25 * level * level, e1, v1, r1, e2, v2, r2, NULL, 0, 0
FROM CommanderPart JOIN CommanderSkill USING (firstID), SkillLevel WHERE level <= 5;

-- `told` is what the effect comes to for those it reaches, in the form of the column `number`. The phrase tells the rounds
-- that a unit has of it: one less for the caster, whose turn is ending, and for what counts while others act.
CREATE TEMP TABLE SkillEffect AS
WITH listed(skill, place, effect, value, rounds) AS (
    SELECT id, 1, e1, v1, r1 FROM LevelledSkill UNION ALL
    SELECT id, 2, e2, v2, r2 FROM LevelledSkill UNION ALL
    SELECT id, 3, e3, v3, r3 FROM LevelledSkill),
valued AS (
    SELECT skill, place, effect, rounds, phrase, pattern, hits,
           CAST(round(value * CASE WHEN NOT grows THEN 1 WHEN effect IN (141, 142, 152, 201, 213) THEN flatGrowth
                                   ELSE shareGrowth END) AS INTEGER) AS value
    FROM listed JOIN EffectDesign ON EffectDesign.id = effect JOIN LevelledSkill ON LevelledSkill.id = skill),
scaled AS (
    SELECT *, effect IN (14, 135, 136, 137) AS isDamage,
           rounds - (pattern = 401 OR effect IN (22, 23, 66, 67, 125, 203, 211)) AS roundsTold,
           value * CASE WHEN effect IN (135, 136, 137) THEN first_value(value) OVER (PARTITION BY skill ORDER BY place) / 100.0
                        WHEN effect IN (15, 99) THEN 1.0 / hits ELSE 1 END AS strength
    FROM valued)
SELECT skill, place, effect, value, rounds,
       iif(isDamage AND share2, replace(scaled.phrase, '造成<red>%',
                                        '依次造成<red>%、<red>%' || iif(share3, '、<red>%', '')), scaled.phrase) ||
           iif(rounds > 0, '（' || roundsTold || '回合）', '') AS phrase,
       CASE WHEN scaled.phrase NOT LIKE '%<red>%' THEN NULL
            WHEN isDamage THEN CAST(round(strength * share1 / 100.0) AS INTEGER) ||
                               coalesce('|' || CAST(round(strength * share2 / 100.0) AS INTEGER), '') ||
                               coalesce('|' || CAST(round(strength * share3 / 100.0) AS INTEGER), '')
            ELSE CAST(round(strength) AS INTEGER) END AS told
FROM scaled JOIN Reach ON Reach.code = pattern;

CREATE TABLE SkillTemp (
    tempID INTEGER, name TEXT, img TEXT, level INTEGER, goodsQuality INTEGER,
    fireType INTEGER,  -- 1: an active skill; 2: a passive one, which is only shown
    skillDesc TEXT, number TEXT, skillType INTEGER, battleEffectRange INTEGER,
    effectRange TEXT,  -- on the tactical map; "0,0" is the unit itself
    coolDownRoundTotal INTEGER, fireTimes INTEGER, attackNumber INTEGER,
    effect1TempID INTEGER, effect1Value INTEGER, delayCD1 INTEGER,
    effect2TempID INTEGER, effect2Value INTEGER, delayCD2 INTEGER,
    effect3TempID INTEGER, effect3Value INTEGER, delayCD3 INTEGER,
    effect4TempID INTEGER, effect4Value INTEGER, delayCD4 INTEGER,
    animateFileName TEXT, flyer TEXT,
    flightPath INTEGER,  -- 2: an arc; empty: a straight line
    fireEffect TEXT, releaseEffect TEXT, effectReverse INTEGER, hitAdditionalEffect TEXT, hitWeEffect TEXT,
    hitEffect TEXT, Shake INTEGER, deathEffect TEXT
);
INSERT INTO SkillTemp
WITH look AS (
    SELECT *, delivery IN ('shell', 'rocket', 'grenade') AS flies,
           delivery NOT IN ('shot', 'support', 'shell', 'rocket', 'grenade') AS isReleased
    FROM LevelledSkill)
SELECT id AS tempID, name, icon || '.png' AS img, level, min(5, max(1, level)) AS goodsQuality, 1 AS fireType,
       iif(pattern = 401, '强化', iif(isFriendly, '支援己方', '攻击敌方')) || Reach.phrase || '，' || one.phrase ||
           coalesce('，' || two.phrase, '') || coalesce('，' || three.phrase, '') || '。' AS skillDesc,
       trim(coalesce(one.told, '') || coalesce('|' || two.told, '') || coalesce('|' || three.told, ''), '|') AS number,
       CASE WHEN delivery = 'support' THEN 2 WHEN NOT isReleased THEN 1
            WHEN pattern IN (301, 302) THEN 4 WHEN pattern = 202 THEN 5 ELSE 3 END AS skillType,
       pattern AS battleEffectRange, iif(isFriendly, '0,0', '1,0') AS effectRange, coolDown AS coolDownRoundTotal,
       hits AS fireTimes, hits AS attackNumber,
       one.effect AS effect1TempID, one.value AS effect1Value, one.rounds AS delayCD1,
       two.effect AS effect2TempID, two.value AS effect2Value, two.rounds AS delayCD2,
       three.effect AS effect3TempID, three.value AS effect3Value, three.rounds AS delayCD3,
       NULL AS effect4TempID, NULL AS effect4Value, NULL AS delayCD4,
       CASE WHEN isCommanders THEN NULL WHEN delivery = 'support' THEN 'skill04' WHEN isReleased THEN 'skill01'
            ELSE 'skill0' || hits END AS animateFileName,
       iif(flies, 'effects/flyer,' || delivery, NULL) AS flyer,
       iif(flies AND (delivery = 'grenade' OR pattern > 300), 2, NULL) AS flightPath,
       iif(NOT isFriendly AND NOT isCommanders AND NOT flies, 'effects/muzzle,flash', NULL) AS fireEffect,
       iif(isReleased, 'effects/release,' || delivery || hits, NULL) AS releaseEffect, 1 AS effectReverse,
       'effects/hit,' || impact AS hitAdditionalEffect,
       iif(99 IN (e2, e3), 'effects/hit,heal', NULL) AS hitWeEffect,
       CASE WHEN isFriendly OR delivery = 'jam' THEN NULL WHEN delivery = 'shot' AND hits = 3 THEN 'gun_bomb'
            WHEN impact = 'fire' THEN 'bomb_02' ELSE 'bomb_01' END AS hitEffect,
       impact IN ('fire', 'shock') AS Shake,
       iif(impact = 'fire', '0|death_blast|death_blast', NULL) AS deathEffect
FROM look JOIN Reach ON Reach.code = look.pattern
JOIN SkillEffect AS one ON one.skill = id AND one.place = 1
LEFT JOIN SkillEffect AS two ON two.skill = id AND two.place = 2
LEFT JOIN SkillEffect AS three ON three.skill = id AND three.place = 3
ORDER BY id;

-- Every skill works on the tactical map as it is.
CREATE TABLE StarLevelSkillIDsTemp (
    tempID INTEGER, starLevel INTEGER, starLevelSkillIDs INTEGER, starLevelTacticsSkillIDs INTEGER
);
INSERT INTO StarLevelSkillIDsTemp
SELECT tempID, level AS starLevel, iif(level = 1, skillIDs, skillIDs * 10 + level) AS starLevelSkillIDs,
       iif(level = 1, skillIDs, skillIDs * 10 + level) AS starLevelTacticsSkillIDs
FROM (SELECT tempID, skillIDs FROM SoldierTemp), SkillLevel WHERE level >= 1;

CREATE TABLE ZhiHuiGuanSkillTemp (
    tempID INTEGER, name TEXT, img TEXT, level INTEGER, skillWords TEXT, skillDesc TEXT, number TEXT,
    usePointsCount INTEGER, nextSkill INTEGER, conditionsOne TEXT, conditionsTwo TEXT,
    weReleaseSkill INTEGER, enemyReleaseSkill INTEGER, whetherFire INTEGER, fireCoefficient INTEGER
);
INSERT INTO ZhiHuiGuanSkillTemp
WITH levelled AS (
    SELECT *, firstID + level AS id, CAST(round(fire * (1 + 0.12 * level)) AS INTEGER) AS coefficient
    FROM CommanderSkill, SkillLevel WHERE level <= 5)
SELECT id AS tempID, levelled.name, icon || '.png' AS img, levelled.level, firstID || '.png' AS skillWords,
       iif(fire > 0, '全军向血量最低的敌人齐射，每支部队造成<red>%伤害。',
           coalesce(own.skillDesc, '') || coalesce(foe.skillDesc, '')) AS skillDesc,
       iif(fire > 0, coefficient, trim(coalesce(own.number, '') || '|' || coalesce(foe.number, ''), '|')) AS number,
       cost AS usePointsCount, iif(levelled.level < 5, id + 1, NULL) AS nextSkill,
       troops || '|' || camp AS conditionsOne, iif(camp IS NULL, troops, NULL) AS conditionsTwo,
       coalesce(own.tempID, 0) AS weReleaseSkill, coalesce(foe.tempID, 0) AS enemyReleaseSkill,
       fire > 0 AS whetherFire, coefficient AS fireCoefficient
FROM levelled
LEFT JOIN SkillTemp AS own ON own.tempID = 30000 + (id - 20000) * 10 + 1
LEFT JOIN SkillTemp AS foe ON foe.tempID = 30000 + (id - 20000) * 10 + 2
ORDER BY id;

DROP TABLE EffectDesign;
DROP TABLE Reach;
DROP TABLE UnitSkill;
DROP TABLE CommanderSkill;
DROP TABLE CommanderPart;
DROP TABLE SkillLevel;
DROP TABLE LevelledSkill;
DROP TABLE SkillEffect;
