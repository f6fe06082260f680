-- Materials and special items. An item's picture is itemico_s/<tempID>.png.

-- `childType`: 0 currency, 1 blueprint, 2 for crafting, 3 for a troop's advance, 4 fragment of commander equipment,
-- 5 for tasks, 6 other, 7 for an equipment's advance.
CREATE TABLE MaterialTemp (
    tempID INTEGER, name TEXT, goodsQuality INTEGER, childType INTEGER, saleValue INTEGER, description TEXT,
    getWay TEXT DEFAULT '战役关卡|军火贩', getWayID TEXT DEFAULT '102,114|102,5',
    composeEquip INTEGER DEFAULT 0,  -- the equipment that a fragment belongs to
    goodsType INTEGER DEFAULT 1, occupationLimit INTEGER DEFAULT 0, saleType INTEGER DEFAULT 2,
    isRare INTEGER AS (goodsQuality >= 4), img TEXT AS (tempID || '.png')
);

-- The currencies have rows only so that cards can draw them; they never lie in the bag.
INSERT INTO MaterialTemp (tempID, name, goodsQuality, childType, saleValue, description, getWay, getWayID) VALUES
    (1, '钻石', 4, 0, 0, '硬通货，在哪条战线上都好使。', '充值', '102,115'),
    (2, '金币', 3, 0, 0, '升级、进阶和提升军衔都少不了它。', '战役关卡', '102,114'),
    (3, '功勋', 3, 0, 0, '记在档案里的功劳，用于晋升指挥官的军衔。', '竞技场', '102,104');

INSERT INTO MaterialTemp (tempID, name, goodsQuality, childType, saleValue, description) VALUES
    (2000, '打磨石', 3, 7, 300, '精工装备要仔细打磨，才能改成特制装备。'),
    (2101, '废铁', 1, 2, 20, '战场上捡回来的铁片，回炉就能用。'),
    (2102, '钢锭', 2, 2, 60, '规规矩矩的一块好钢。'),
    (2103, '合金板', 3, 2, 180, '又轻又硬，军械师的最爱。'),
    (2104, '淬火钢', 4, 2, 540, '反复淬火，敲起来像钟一样响。'),
    (2105, '陨铁', 5, 2, 1620, '据说是从天上掉下来的，只有王牌装备配得上它。'),
    (2111, '螺栓', 1, 2, 15, '少了它，什么都装不起来。'),
    (2112, '齿轮', 2, 2, 45, '咬合严密的传动件。'),
    (2113, '轴承', 3, 2, 135, '转起来没有一点声音。'),
    (2201, '新兵教范', 1, 3, 50, '部队进阶用的入门教材。'),
    (2202, '战术手册', 3, 3, 200, '写满批注的手册，用于部队进阶。'),
    (2203, '战役纲要', 5, 3, 800, '参谋部的心血，用于部队的高阶进阶。'),
    (2211, '步兵臂章', 2, 3, 100, '步兵进阶所需的臂章。'),
    (2212, '坦克臂章', 2, 3, 100, '坦克进阶所需的臂章。'),
    (2214, '火炮臂章', 2, 3, 100, '火炮进阶所需的臂章。'),
    (2701, '简易工具', 2, 7, 60, '把制式装备改成改良装备。'),
    (2702, '维修工具', 3, 7, 180, '把改良装备改成精工装备。'),
    (2703, '精密工具', 4, 7, 540, '把精工装备改成特制装备。'),
    (2704, '大师工具', 5, 7, 1620, '把特制装备改成王牌装备。'),
    (3001, '步兵图纸', 3, 1, 200, '把特制步兵装备改成王牌装备所需的图纸。'),
    (3002, '坦克图纸', 3, 1, 200, '把特制坦克装备改成王牌装备所需的图纸。'),
    (3004, '火炮图纸', 3, 1, 200, '把特制火炮装备改成王牌装备所需的图纸。');

-- `childType`: 1 skill book, 2 experience, 3 other. `useType`: 1 on a troop, 2 on a commander, 0 at once.
-- `abilities` is "(effect,0,0,0,amount)": 1 troop experience, 2 commander experience, 3 stamina, 4 and 5 seconds of the
-- experience and the coin bonus, 6 gives `reward`, 7 teaches a troop that skill.
CREATE TABLE SpecialTemp (
    tempID INTEGER, name TEXT, goodsQuality INTEGER, saleValue INTEGER, description TEXT,
    childType INTEGER DEFAULT 3, canUse INTEGER DEFAULT 0, useType INTEGER DEFAULT 0,
    abilities TEXT DEFAULT '', reward TEXT DEFAULT '', getWay TEXT DEFAULT '军火贩', getWayID TEXT DEFAULT '102,5',
    goodsType INTEGER DEFAULT 3, occupationLimit INTEGER DEFAULT 0, saleType INTEGER DEFAULT 2,
    isRare INTEGER AS (goodsQuality >= 4), img TEXT AS (tempID || '.png')
);

INSERT INTO SpecialTemp (tempID, name, goodsQuality, saleValue, childType, canUse, useType, abilities, reward, description)
VALUES
    (8001, '初级经验药水', 2, 50, 2, 1, 1, '(1,0,0,0,100)', '', '使一支部队获得100点经验。'),
    (8002, '中级经验药水', 3, 250, 2, 1, 1, '(1,0,0,0,500)', '', '使一支部队获得500点经验。'),
    (8003, '高级经验药水', 4, 1250, 2, 1, 1, '(1,0,0,0,2500)', '', '使一支部队获得2500点经验。'),
    (8011, '作战笔记', 2, 100, 2, 1, 2, '(2,0,0,0,200)', '', '使一位指挥官获得200点经验。'),
    (8012, '名将回忆录', 4, 1000, 2, 1, 2, '(2,0,0,0,2000)', '', '使一位指挥官获得2000点经验。'),
    (8100, '经验加成令', 3, 500, 3, 1, 0, '(4,0,0,0,1800)', '', '30分钟内，关卡给予玩家的经验增加50%。'),
    (8101, '金币加成令', 3, 500, 3, 1, 0, '(5,0,0,0,1800)', '', '30分钟内，关卡给予的金币增加50%。'),
    (8201, '面包', 3, 300, 3, 1, 0, '(3,0,0,0,30)', '', '刚出炉，恢复30点体力。'),
    (8202, '沙拉', 3, 600, 3, 1, 0, '(3,0,0,0,60)', '', '炊事班难得见到绿叶，恢复60点体力。'),
    (8203, '牛排', 4, 1200, 3, 1, 0, '(3,0,0,0,120)', '', '打了胜仗才有，恢复120点体力。'),
    (8301, '军饷袋', 2, 0, 3, 1, 0, '(6,0,0,0,0)', '2,2,5000', '打开可获得5000金币。'),
    (8302, '补给箱', 3, 0, 3, 1, 0, '(6,0,0,0,0)', '1,8001,5|1,2101,5|1,2201,3', '装着经验药水、废铁和新兵教范。');

-- Tickets and tokens, which the features spend themselves.
INSERT INTO SpecialTemp (tempID, name, goodsQuality, saleValue, description, getWay, getWayID) VALUES
    (9107, '扫荡券', 2, 50, '扫荡一次已经通过的关卡。', '军火贩|签到', '102,5|102,119'),
    (9108, '首领挑战券', 3, 100, '挑战一次首领关卡。', '军火贩|每日活跃', '102,5|102,113'),
    (9111, '军令', 3, 100, '捐献给军团，可以获得军团贡献。', '军火贩|每日活跃', '102,5|102,113'),
    (9115, '战场通行证', 3, 100, '进入一次战场。', '军火贩|每日活跃', '102,5|102,113'),
    (9116, '圣杯', 5, 0, '可在军营补给站代替钻石抽取一次。', '签到', '102,119'),
    (9117, '指挥官勋章', 4, 0, '集齐足够的勋章，就能请来新的指挥官。王牌装备也要用它授勋。', '章节36星宝箱|竞技场|签到', '102,114|102,104|102,119'),
    (9118, '免战牌', 3, 100, '4小时内不会被其他玩家掠夺。', '军火贩', '102,5'),
    (9119, '托管券', 2, 50, '让副官替你指挥一场战斗。', '在线奖励|VIP礼包', '102,124|102,116');
