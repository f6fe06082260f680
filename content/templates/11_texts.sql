-- Texts and pictures that many features share.

-- Help pages and other long texts. Each feature inserts its own; docs/ids.md has the ranges.
CREATE TABLE words (tempID INTEGER, title TEXT, words TEXT);

CREATE TABLE loadingwords (tempID INTEGER PRIMARY KEY, loadingwords TEXT);
INSERT INTO loadingwords (loadingwords) VALUES
    ('步兵克制火炮，火炮克制坦克，坦克克制步兵。'),
    ('把坦克放在前排，火炮才能安心开火。'),
    ('部队的等级不会超过你的等级。'),
    ('部队升到等级上限后，进阶可以继续成长。'),
    ('集齐碎片可以招募新部队，也能提升部队的军衔。'),
    ('出战的指挥官会提升每一支部队的属性。'),
    ('特定的部队同时上阵，会激活组合技能。'),
    ('战术地图上每走一步都要消耗行动力，先想好路线。'),
    ('雨天影响命中，雪天影响闪避。'),
    ('打不过的时候，先看看装备是否已经升级。');

-- Type 0 are the players' avatars, type 1 the guilds' emblems.
CREATE TABLE IconTemp (tempID INTEGER, iconType INTEGER, headIcon TEXT);
INSERT INTO IconTemp
SELECT level, 0, 'res/not_package/player_avatar/' || level || '.png' FROM PlayerUpgradeTemp WHERE level <= 12;
INSERT INTO IconTemp
SELECT 100 + level, 1, 'res/not_package/guild_icon/' || level || '.png' FROM PlayerUpgradeTemp WHERE level <= 16;

-- The names of the attribute codes. An empty `img` stands for the default icon.
CREATE TABLE nameContrast (typeID INTEGER, typeName TEXT, img TEXT DEFAULT '');
INSERT INTO nameContrast (typeID, typeName) VALUES
    (1, '血量'), (2, '攻击'), (3, '防御'), (4, '速度'), (11, '治疗量'), (12, '暴击'), (13, '暴击倍率'), (14, '命中'),
    (15, '闪避'), (16, '防爆'), (21, '无视防御'), (22, '伤害减免'), (31, '震荡攻击'), (32, '穿刺攻击'), (33, '爆炸攻击'),
    (34, '震荡防御'), (35, '穿刺防御'), (36, '爆炸防御'), (37, '平原适应'), (38, '山地适应'), (39, '城镇适应'),
    (40, '雨天适应'), (41, '雪天适应'), (42, '晴天适应'), (43, '携带油量');

CREATE TABLE PropertyDesc (tempID INTEGER, "desc" TEXT);
INSERT INTO PropertyDesc SELECT typeID, typeName FROM nameContrast;
