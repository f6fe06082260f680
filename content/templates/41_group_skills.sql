-- Combinations. Every troop belongs to a squad of its own camp, under its own id, and to a pair across the camps,
-- under its id plus 5000. The first member of each has it under 3000 plus its number instead, by which the encyclopedia
-- lists it once. The bonuses are percentages at the star that unlocks them, and grow with each further star.

CREATE TEMP TABLE Combination (name, members, icon, grade, unlockStar, attack, defense, hp, speed, hit, dodge, crit);
INSERT INTO Combination VALUES
    ('灰色纵队', '101|131|161', 'bugle',     1, 2,  6,  6, 0, 0, 0,  0,  0),
    ('山地猎群', '102|132|162', 'snipe',     3, 3,  9,  0, 0, 5, 5,  0,  0),
    ('铁砧战群', '103|133|163', 'tread',     5, 4, 10, 15, 0, 0, 0,  0,  0),
    ('白桦防线', '201|231|261', 'shield',    1, 2,  4, 12, 0, 0, 0,  0,  0),
    ('冻土铁流', '220|232|262', 'tread',     3, 3,  8, 12, 0, 0, 0,  0,  0),
    ('极夜猎手', '202|233|263', 'flare',     5, 4, 14,  0, 0, 0, 0,  0, 20),
    ('草原快车', '300|331|361', 'raid',      1, 2,  6,  0, 0, 6, 0,  0,  0),
    ('开路先锋', '307|332|362', 'mine',      3, 3,  8,  8, 0, 5, 0,  0,  0),
    ('雷霆空降', '301|333|363', 'airstrike', 5, 4, 13,  0, 0, 9, 0,  0,  0),
    ('青山不改', '401|431|461', 'smoke',     1, 2,  6,  0, 0, 0, 0, 20,  0),
    ('同舟共济', '402|432|462', 'aid',       3, 3,  6, 18, 0, 0, 0,  0,  0),
    ('龙腾虎跃', '403|433|463', 'flame',     6, 4, 15, 10, 0, 5, 0,  0,  0),
    ('堑壕弟兄', '101|201', 'volley',  2, 3,  8, 10, 0, 0, 0,  0,  0),
    ('远道而来', '300|401', 'bugle',   2, 3,  8,  0, 0, 6, 0,  0,  0),
    ('排雷专家', '220|307', 'mine',    2, 3,  6, 16, 0, 0, 0,  0,  0),
    ('弹无虚发', '102|202', 'snipe',   4, 5, 10,  0, 0, 0, 5,  0, 25),
    ('生死相托', '103|402', 'aid',     4, 5,  6, 24, 0, 0, 0,  0,  0),
    ('神兵天降', '301|403', 'raid',    6, 6, 16,  0, 0, 8, 0, 20,  0),
    ('轻骑竞速', '231|431', 'raid',    2, 3,  6,  0, 0, 9, 0,  0,  0),
    ('狡兽出穴', '131|331', 'smoke',   2, 3,  8,  0, 0, 0, 0, 25,  0),
    ('中流砥柱', '232|432', 'shield',  3, 4,  6, 20, 0, 0, 0,  0,  0),
    ('万马奔腾', '132|332', 'tread',   4, 5, 11,  0, 0, 7, 0,  0,  0),
    ('铜墙铁壁', '233|433', 'reflect', 4, 5,  6, 28, 0, 0, 0,  0,  0),
    ('巨兽咆哮', '133|333', 'blast',   6, 6, 16, 16, 0, 0, 0,  0,  0),
    ('随叫随到', '161|361', 'shell',   2, 3,  8,  0, 0, 6, 0,  0,  0),
    ('翻山越岭', '261|461', 'radar',   2, 3,  9,  0, 0, 0, 4,  0,  0),
    ('隔山打牛', '162|362', 'shell',   3, 4, 11,  0, 0, 0, 0,  0, 15),
    ('雷声滚滚', '163|462', 'barrage', 4, 5, 13,  8, 0, 0, 0,  0,  0),
    ('狂风暴雪', '262|363', 'rocket',  4, 5, 12,  0, 0, 7, 0,  0,  0),
    ('天火燎原', '263|463', 'flame',   6, 6, 18,  0, 0, 0, 0,  0, 25);

-- `img` has no ending; the picture also goes by the row's id.
CREATE TABLE GroupSkillTemp (
    tempID INTEGER, starSoldier INTEGER, benefitSoldier INTEGER, needSoldier TEXT, unlockStar INTEGER,
    skillName TEXT, img TEXT, skillStarLevel INTEGER,
    physicAttackPer INTEGER, physicDefensePer INTEGER, hpMaxPer INTEGER, attackSpeedPer INTEGER,
    hitPer INTEGER, dodgePer INTEGER, criticalGaiLvPer INTEGER,
    defenseCritPer INTEGER DEFAULT 0, criticalBeiLvPer INTEGER DEFAULT 0, skillDesc TEXT
);
WITH Member AS (
    SELECT Combination.*, Combination.rowid AS number, tempID AS troop, star, 5 + max(0, star - unlockStar) AS fifths
    FROM Combination JOIN SoldierTemp ON instr(members, tempID), (SELECT starLevel AS star FROM SoldierStar))
INSERT INTO GroupSkillTemp (tempID, starSoldier, benefitSoldier, needSoldier, unlockStar, skillName, img, skillStarLevel,
                            physicAttackPer, physicDefensePer, hpMaxPer, attackSpeedPer, hitPer, dodgePer, criticalGaiLvPer)
SELECT CASE WHEN members LIKE troop || '|%' THEN 3000 + number WHEN members LIKE '%|%|%' THEN troop ELSE 5000 + troop END, star, troop, members, unlockStar, name, icon, grade,
       attack * fifths / 5, defense * fifths / 5, hp * fifths / 5, speed * fifths / 5, hit * fifths / 5,
       dodge * fifths / 5, crit * fifths / 5
FROM Member ORDER BY 1, 2;

UPDATE GroupSkillTemp SET skillDesc =
    '与' || (SELECT group_concat(title, '、') FROM SoldierTemp
            WHERE instr(needSoldier, SoldierTemp.tempID) AND SoldierTemp.tempID != benefitSoldier) || '同时上阵' ||
    iif(physicAttackPer, '，攻击+' || physicAttackPer || '%', '') ||
    iif(physicDefensePer, '，防御+' || physicDefensePer || '%', '') ||
    iif(hpMaxPer, '，血量+' || hpMaxPer || '%', '') || iif(attackSpeedPer, '，速度+' || attackSpeedPer || '%', '') ||
    iif(hitPer, '，命中+' || hitPer || '%', '') || iif(dodgePer, '，闪避+' || dodgePer || '%', '') ||
    iif(criticalGaiLvPer, '，暴击+' || criticalGaiLvPer || '%', '') || '。';

UPDATE SoldierTemp SET groupSkill = (
    SELECT group_concat(skill) FROM (SELECT DISTINCT GroupSkillTemp.tempID AS skill FROM GroupSkillTemp
                                     WHERE benefitSoldier = SoldierTemp.tempID ORDER BY length(needSoldier) DESC));

DROP TABLE Combination;
