-- Achievements and the titles they grant.

CREATE TABLE leixing (tempID INTEGER, conditionID TEXT);
INSERT INTO leixing VALUES (1, '成长'), (2, '战役'), (3, '部队'), (4, '指挥官'), (5, '后勤');

INSERT INTO AchievementLine VALUES
    (100, 1, '久经沙场', '玩家等级达到', '级', 'level', 0, '[5,25,70]', 'exp', 1, 0, '老班长', '军中柱石'),
    (110, 1, '锐不可当', '战斗力达到', '', 'fightValue', 0, '[6000,30000,150000]', 'sword', 2, 0, '尖刀连长', '国士无双'),
    (200, 2, '收复失地', '攻克', '个关卡', 'stages', 0, '[3,12,36]', 'target', 3, 0, '开路先锋', '光复者'),
    (210, 2, '将星闪耀', '关卡累计获得', '颗星', 'stars', 0, '[12,45,100]', 'star', 0, 333, '', '常胜将军'),
    (220, 2, '百战不殆', '通关任意关卡', '次', 'winStage', 0, '[10,50,200]', 'shield', 0, 403, '', '战争之王'),
    (300, 3, '招兵买马', '拥有', '支部队', 'troops', 1, '[5,12,30]', 'infantry', 0, 0, '', '大军统帅'),
    (310, 3, '王牌之师', '拥有', '支A级以上部队', 'troops', 4, '[1,5,12]', 'tank', 0, 133, '装甲之魂', ''),
    (320, 3, '百炼成钢', '任意部队达到', '级', 'troopLevel', 0, '[10,30,60]', 'artillery', 4, 0, '', '铁血教官'),
    (400, 4, '群英荟萃', '拥有', '位指挥官', 'commanders', 0, '[2,3,5]', 'person', 0, 0, '', '伯乐'),
    (410, 4, '加官晋爵', '任意指挥官晋升为', '', 'rank', 0, '[3,6,10]', 'medal', 0, 263, '', '元帅之师'),
    (500, 5, '家底殷实', '同时持有', '金币', 'coins', 0, '[50000,500000,5000000]', 'coin', 0, 0, '军需官', '富可敌国'),
    (510, 5, '全副武装', '部队共穿戴', '件装备', 'equipment', 0, '[6,24,54]', 'chest', 0, 0, '', '武装到牙齿');
WITH Tiers(tier, mark, points) AS (VALUES (1, 'Ⅰ', 10), (2, 'Ⅱ', 20), (3, 'Ⅲ', 50))
INSERT INTO ChengJiu (tempID, type, title, "describe", icons, goal, subject, conditionOne, reward, reward2, rewardPoints,
                      name, attributeType, attributeNumber)
SELECT base + tier, line.type, title || mark, before || ifnull(TargetName.name, value) || after, icon || '_' || tier,
       line.goal, subject, value, iif(tier = 2, '2,2,20000', '3,1,' || (3 * points)),
       CASE WHEN attribute THEN '1,' || attribute || ',' || points || ',0'
            WHEN troop THEN '2,13,' || troop || ',' || (points / 2) ELSE '' END,
       points, CASE tier WHEN 2 THEN silver WHEN 3 THEN gold ELSE '' END, attribute, iif(attribute, points, 0)
FROM AchievementLine AS line, json_each(targets) JOIN Tiers ON tier = key + 1
LEFT JOIN TargetName ON TargetName.goal = line.goal AND target = value
ORDER BY base, tier;

INSERT INTO words VALUES (39, '成就说明',
    '一、达成条件后即可领取成就奖励，并获得成就点。' || char(10) ||
    '二、部分成就会提升全军的属性。同一种属性的加成不叠加，只取最高的一项。' || char(10) ||
    '三、部分成就会授予称号。在称号栏中选择并启用后，称号会显示在个人信息中。' || char(10) ||
    '四、成就点越多，在成就排行榜上的名次越靠前。');
