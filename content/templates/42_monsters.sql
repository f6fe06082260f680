-- Monsters. Each is modelled on a troop, whose look, ranges and level rows it takes, with its own shares of that
-- troop's hit points and attack.

CREATE TEMP TABLE MonsterDesign (id, level, name, troop, skill, hp, attack, scale, des);

-- A kind exists at every level to 99, under the id kind, two digits of level, 0: 501070 is the kind 501 at level 7.
-- Field battles rely on this form. Kinds from 551 are bosses. Those from 541 are for the tactical maps, where one unit
-- meets many of them in a row.
WITH Kind(kind, name, troop, skill, hp, attack, scale, des) AS (VALUES
    (501, '黑鸦列兵',   101, 1001, 0.70, 0.70, 100, '刚刚征来的新兵，胜在人多。'),
    (502, '黑鸦猎兵',   102, 1007, 0.65, 0.70, 100, '专打后排的冷枪手。'),
    (503, '黑鸦近卫',   103, 1015, 0.75, 0.70, 100, '元帅亲手挑选的卫队。'),
    (504, '黑鸦军医',   101, 1107, 0.80, 0.60, 100, '不先解决他，后排就总也打不完。'),
    (505, '黑鸦督战队', 102, 1106, 0.70, 0.65, 100, '枪口有一半时间朝着自己人。'),
    (506, '黑鸦掷弹兵', 103, 1008, 0.70, 0.65, 100, '扔出的震撼弹能让人愣上半天。'),
    (511, '巡逻战车',   131, 1201, 0.65, 0.65, 100, '在占领区来回巡逻的轻型战车。'),
    (512, '突击战车',   132, 1204, 0.70, 0.65, 100, '装甲矛头的主力。'),
    (513, '堡垒战车',   133, 1105, 0.80, 0.55, 100, '为整条前沿挡下炮火。'),
    (514, '喷火战车',   132, 1209, 0.65, 0.65, 100, '所过之处只剩焦土。'),
    (521, '黑鸦野炮',   161, 1501, 0.70, 0.70, 100, '随步兵推进的轻炮。'),
    (522, '黑鸦榴弹炮', 162, 1103, 0.65, 0.70, 100, '榴霰弹是步兵的噩梦。'),
    (523, '黑鸦重炮',   163, 1104, 0.70, 0.70, 100, '专门搜寻对手的炮位。'),
    (524, '反坦克炮',   162, 1102, 0.65, 0.70, 100, '藏在草丛里等着坦克上门。'),
    (531, '军饷押运车', 131, 1205, 0.90, 0.30, 100, '一听见枪声就想跑，别让它跑了。'),
    (541, '黑鸦哨兵',   101, 1001, 0.68, 0.62, 100, '守着路口打瞌睡的哨兵。'),
    (542, '黑鸦斥候',   102, 1007, 0.71, 0.77, 100, '挨了一枪就会咬住你不放。'),
    (543, '侦察车',     131, 1201, 0.51, 0.67, 100, '装甲很薄，油箱倒是满的。'),
    (544, '守备战车',   132, 1204, 0.54, 0.77, 100, '把守要道的中型战车。'),
    (545, '路障炮',     161, 1501, 0.71, 0.62, 100, '架在路边的轻炮，近了反而打不着。'),
    (546, '要塞炮',     162, 1103, 0.71, 0.77, 100, '埋在工事里的重炮。'),
    (547, '运钞车',     131, 1205, 0.48, 0.36, 100, '车上装的是整个师的军饷。'),
    (551, '哨所队长',   101, 1003, 1.50, 0.85, 115, '守着边境哨所的老兵油子。'),
    (552, '铁颚',       133, 1101, 2.40, 0.85, 120, '黑鸦军的试验型重坦克，一炮能掀翻半个阵地。'),
    (553, '丧钟',       163, 1504, 2.20, 0.95, 120, '它每响一次，地图上就少一个村庄。'),
    (554, '死神',       133, 1243, 3.00, 1.00, 125, '专门猎杀耗尽行动力的孤军。'),
    (555, '死神',       133, 1243, 1.10, 0.65, 125, '专门猎杀耗尽行动力的孤军。'))
INSERT INTO MonsterDesign
SELECT kind * 1000 + level * 10, level, name, troop, iif(level < 20, skill, skill * 10 + 1 + level / 20), hp, attack,
       scale, des
FROM Kind, PlayerUpgradeTemp WHERE level < 100;

-- The two armies of the opening battle.
INSERT INTO MonsterDesign
SELECT column1, 70, column2, column3, column4, 1, 1, 100, column5 FROM (VALUES
    (115, '盟军重坦',   433, 1210, '盟军的精锐。'), (116, '盟军突击坦克', 233, 1209, '盟军的精锐。'),
    ( 35, '盟军先锋',   333, 1212, '盟军的精锐。'), ( 37, '盟军重炮',     263, 1243, '盟军的精锐。'),
    ( 64, '盟军突击队', 403, 1015, '盟军的精锐。'), ( 79, '盟军火箭炮',   463, 1509, '盟军的精锐。'),
    ( 41, '魔化突击炮', 132, 1502, '被改造过的战争机器。'), (42, '魔化喷火坦克', 132, 1209, '被改造过的战争机器。'),
    ( 82, '魔化近卫',   103, 1001, '被改造过的士兵。'),     (86, '巨鼠',         133, 1101, '大得不像一辆坦克。'));

-- The two enemies of the guided map.
INSERT INTO MonsterDesign VALUES
    (701, 1, '掉队的哨兵', 101, 1001, 0.30, 0.10, 100, '他的连队早就跑了。'),
    (702, 1, '抛锚的战车', 131, 1201, 0.22, 0.10, 100, '履带断了，炮还能响。');

CREATE TABLE MonsterTemp (
    tempID INTEGER, name TEXT, des TEXT, level INTEGER, jieDuan INTEGER, starLevel INTEGER, camp INTEGER,
    occupation INTEGER, cid TEXT, scale INTEGER, skillIDs INTEGER, actionWay INTEGER, attackNumber INTEGER,
    damageType INTEGER, attackRange TEXT, attackDamageRatio TEXT,
    tempTotalID INTEGER,  -- the troop that it counts as in combinations
    hpMax INTEGER, physicAttack INTEGER, physicDefense INTEGER, attackSpeed INTEGER,
    hit INTEGER, dodge INTEGER, criticalGaiLv INTEGER, criticalBeiLv INTEGER,
    shock INTEGER, puncture INTEGER, explosion INTEGER,
    shockDefense INTEGER, punctureDefense INTEGER, explosionDefense INTEGER,
    plain INTEGER, mountain INTEGER, thetown INTEGER, rainyDay INTEGER, snowyDay INTEGER,
    plurality INTEGER,  -- 0: never has followers
    -- On the tactical map: 2 in `type` is a boss, which does not shoot; fuel and items that it leaves, with their chances.
    type INTEGER DEFAULT 1, dropOil INTEGER DEFAULT 2, Thearticlefalls TEXT DEFAULT '', Dropprobability TEXT DEFAULT '',
    decOil INTEGER DEFAULT 0, entourageSize INTEGER DEFAULT 70, groupSkill TEXT DEFAULT '',
    title TEXT AS (name), headIcon TEXT AS (cid),
    abilityToFight INTEGER AS ((2 * hpMax + 10 * physicAttack + 8 * physicDefense + 5 * attackSpeed) / 10)
);
INSERT INTO MonsterTemp (
    tempID, name, des, level, jieDuan, starLevel, camp, occupation, cid, scale, skillIDs, actionWay, attackNumber,
    damageType, attackRange, attackDamageRatio, tempTotalID, hpMax, physicAttack, physicDefense, attackSpeed, hit, dodge,
    criticalGaiLv, criticalBeiLv, shock, puncture, explosion, shockDefense, punctureDefense, explosionDefense, plain,
    mountain, thetown, rainyDay, snowyDay, plurality)
SELECT id, design.name, des, design.level,
       (SELECT min(jieDuan) FROM SoldierJinJieTemp WHERE maxLevel >= design.level), starLevel, camp, occupation, cid,
       design.scale, skill, actionWay, attackNumber, damageType, attackRange, attackDamageRatio, troop,
       round(hpMax * hp), round(physicAttack * attack), physicDefense, attackSpeed, hit, dodge, criticalGaiLv,
       criticalBeiLv, shock, puncture, explosion, shockDefense, punctureDefense, explosionDefense, plain, mountain,
       thetown, rainyDay, snowyDay, design.scale = 100
FROM MonsterDesign AS design JOIN SoldierTemp ON tempID = troop
JOIN SoldierLevelProperty AS stats ON soldierTempID = troop AND stats.level = design.level
ORDER BY id;

UPDATE MonsterTemp SET dropOil = 5 WHERE tempID / 1000 IN (543, 544);
UPDATE MonsterTemp SET Thearticlefalls = '1|301', Dropprobability = '25|10' WHERE tempID / 1000 IN (542, 544, 546);
UPDATE MonsterTemp SET Thearticlefalls = '1002', Dropprobability = '101' WHERE tempID / 1000 = 547;
-- The two of everybody's first battle, which cannot be sped up.
UPDATE MonsterTemp SET hpMax = hpMax / 2 WHERE tempID IN (501010, 551010);
-- What carries money looks like it.
UPDATE MonsterTemp SET cid = 'mob_van' WHERE tempID / 1000 IN (531, 547);

DROP TABLE MonsterDesign;
