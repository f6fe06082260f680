-- The goals of the older level tasks. A level's reward is claimed once all its goals are finished.
WITH Goals(level, text, goal, subject, target) AS (VALUES
    (10, '攻克12个关卡', 'stages', 0, 12), (10, '任意部队达到10级', 'troopLevel', 0, 10),
    (10, '为部队穿戴3件装备', 'equipment', 0, 3),
    (15, '攻克20个关卡', 'stages', 0, 20), (15, '任意部队达到15级', 'troopLevel', 0, 15),
    (15, '关卡累计获得45颗星', 'stars', 0, 45), (15, '为部队穿戴6件装备', 'equipment', 0, 6),
    (20, '攻克28个关卡', 'stages', 0, 28), (20, '任意部队达到20级', 'troopLevel', 0, 20),
    (20, '任意部队进阶到第3阶', 'troopAdvance', 0, 3), (20, '4支部队同时上阵', 'fielded', 0, 4),
    (30, '攻克36个关卡', 'stages', 0, 36), (30, '任意部队达到30级', 'troopLevel', 0, 30),
    (30, '拥有3支A级以上部队', 'troops', 4, 3), (30, '关卡累计获得90颗星', 'stars', 0, 90),
    (30, '拥有3位指挥官', 'commanders', 0, 3),
    (40, '攻克48个关卡', 'stages', 0, 48), (40, '任意部队达到40级', 'troopLevel', 0, 40),
    (40, '任意部队达到4级军衔', 'troopStar', 0, 4), (40, '战斗力达到30000', 'fightValue', 0, 30000),
    (40, '任意指挥官晋升为少校', 'rank', 0, 4),
    (50, '攻克60个关卡', 'stages', 0, 60), (50, '任意部队达到50级', 'troopLevel', 0, 50),
    (50, '任意部队进阶到第5阶', 'troopAdvance', 0, 5), (50, '战斗力达到60000', 'fightValue', 0, 60000),
    (50, '关卡累计获得150颗星', 'stars', 0, 150), (50, '为部队穿戴24件装备', 'equipment', 0, 24))
INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, subject, conditionOne, reward, addPlayerExp)
SELECT 2800 + row_number() OVER (), 4, level, level || '级目标', text, goal, subject, target, '0', 0 FROM Goals;
