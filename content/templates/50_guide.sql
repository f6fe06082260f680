-- What the tutorial guide shows at each sub-step. The screen that hosts a sub-step says where the hole lies.
CREATE TABLE newGuide (
    stepNumber INTEGER, stepNumberTwo INTEGER, isTalk INTEGER, talkWords TEXT,
    headType TEXT, img TEXT, isImage INTEGER, talkDirection TEXT,
    PRIMARY KEY (stepNumber, stepNumberTwo));

WITH
-- How a sub-step ends must match how its host moves on: by a tap anywhere, or by the real control in the hole.
kinds(kind, isTalk) AS (VALUES
    ('talk', 1),       -- a bubble; any tap goes on
    ('press', 2),      -- only the control in the hole takes taps
    ('ask', 3),        -- the same, with a bubble
    ('hint', 4),       -- a hand alone; nothing is blocked
    ('advise', 5),     -- the same, with a bubble
    ('point', 6),      -- a bubble about what is in the hole; any tap goes on
    ('close', 0)),     -- the host takes its overlay down here; one that it makes by accident shows nothing
-- Who speaks, and where. Choose the side that keeps the speaker off the hole.
speakers(speaker, headType, img, isImage, talkDirection) AS (VALUES
    ('',          '3', '',             0, ''),
    ('left',      '1', '',             0, '1'),
    ('right',     '1', '',             1, '2'),
    ('still',     '2', '',             0, '1'),
    ('adjutant',  '4', '',             1, '2'),
    ('nobody',    '3', '',             0, '3'),  -- a bubble alone, where a speaker would hide what it is about
    ('counters',  '1', 'kezhi.png',    1, '3'),
    ('formation', '1', 'zhenxing.png', 1, '3')),
script(step, sub, kind, speaker, words) AS (VALUES
    -- The town, the chapter selection and the way into the first stage. The opening battle borrows 1/4.
    (1, 1, 'talk', 'left', '长官，欢迎来到基地！从今天起，这支部队就交给你了。'),
    (1, 2, 'talk', 'adjutant', '报告！敌军先头部队越过了边境，正向我方哨所逼近。'),
    (1, 3, 'talk', 'left', '来不及休整了。运输机已经发动，立刻出发！'),
    (1, 4, 'press', '', ''),
    (1, 5, 'talk', 'right', '这里是战区总图，每场战役都有十二个关卡。'),
    (1, 6, 'talk', 'right', '打通一场战役，就能推进到下一片战区。'),
    (1, 7, 'press', '', ''),
    (1, 8, 'ask', 'right', '敌人就在前面。点哪里，卡车就开到哪里！'),
    (1, 9, 'talk', 'left', '开战之前，先挑选出战的部队。'),
    (1, 10, 'press', '', ''),
    (1, 11, 'ask', 'still', '坦克已经就位，出击！'),
    (1, 12, 'close', '', ''),
    -- The first battle's line-up.
    (2, 1, 'ask', 'nobody', '按住部队，把它拖到空着的阵位上。'),
    (2, 2, 'talk', 'formation', '前排最先挨打。让坦克顶在前面，把火炮留在后排。'),
    (2, 3, 'talk', 'counters', '记住：坦克克制步兵，步兵克制火炮，火炮克制坦克。'),
    (2, 4, 'talk', 'left', '布阵完毕以后，部队会自动交战。'),
    (2, 5, 'press', '', ''),
    (2, 6, 'close', '', ''),
    -- The first victory.
    (3, 1, 'press', '', ''),
    (3, 2, 'press', '', ''),
    (3, 3, 'press', '', ''),
    (3, 4, 'press', '', ''),
    -- The first task and its reward.
    (4, 1, 'talk', 'left', '首战告捷！司令部发来了嘉奖，去任务列表看看吧。'),
    (4, 2, 'ask', 'still', '任务已经完成，点击领取奖励。'),
    (4, 3, 'close', '', ''),
    (5, 1, 'press', '', ''),
    (5, 3, 'talk', 'left', '后方还配给你一门火炮，快把它编入队伍。'),
    (5, 4, 'press', '', ''),
    -- The artillery joins the line-up.
    (6, 1, 'ask', 'still', '点击菜单，展开功能列表看看吧。'),
    (6, 2, 'press', '', ''),
    (6, 3, 'press', '', ''),
    (6, 4, 'press', '', ''),
    (6, 5, 'press', '', ''),
    (6, 6, 'ask', 'right', '三个兵种都齐了。返回基地，准备下一仗！'),
    (6, 8, 'close', '', ''),
    -- The way into the second stage.
    (7, 1, 'ask', 'still', '敌军正在重新集结，别给他们喘息的机会！'),
    (7, 2, 'press', '', ''),
    (7, 3, 'talk', 'adjutant', '侦察兵回报：敌人分散在前方的村庄一带。'),
    (7, 4, 'talk', 'left', '这一次要靠你在战术地图上调动部队，逐个击破。'),
    (7, 5, 'press', '', ''),
    (7, 6, 'press', '', ''),
    (7, 7, 'close', '', ''),
    -- The tactical map and its result.
    (8, 1, 'talk', 'left', '这就是战术地图。我军每走一格，敌军也会行动一次。'),
    (8, 2, 'talk', 'counters', '交火之前先看清对手，派出克制它的兵种。'),
    (8, 3, 'press', '', ''),
    (8, 4, 'ask', 'still', '点击敌人，先看一看我们的进攻路线。'),
    (8, 5, 'ask', 'still', '再点一次，发起进攻！'),
    (8, 6, 'press', '', ''),
    (8, 7, 'ask', 'still', '那边有一瓶经验药水，点击它看看路线。'),
    (8, 8, 'ask', 'still', '再点一次，开过去把它收下。'),
    (8, 9, 'point', 'right', '每次移动都要消耗行动力。行动力耗尽，敌人的追兵就会赶到。'),
    (8, 10, 'talk', 'left', '前方已经没有敌人了，换步兵上前。'),
    (8, 11, 'press', '', ''),
    (8, 12, 'talk', 'left', '撤离点就在东边，到达那里就是胜利。'),
    (8, 13, 'ask', 'still', '连点两次这里，向目标前进！'),
    (8, 14, 'press', '', ''),
    (8, 15, 'press', '', ''),
    (8, 16, 'press', '', ''),
    (8, 17, 'press', '', ''),
    -- The second task.
    (9, 1, 'ask', 'still', '又完成了一项任务，这次的奖励是装备。'),
    (10, 1, 'press', '', ''),
    (10, 2, 'press', '', ''),
    -- Equipment is put on and levelled up.
    (11, 1, 'talk', 'left', '好装备不能躺在仓库里，给我们的坦克装上吧。'),
    (11, 2, 'press', '', ''),
    (11, 3, 'press', '', ''),
    (11, 4, 'press', '', ''),
    (11, 5, 'press', '', ''),
    (11, 6, 'press', '', ''),
    (12, 1, 'talk', 'left', '装备还可以升级，花一点金币就能提高战斗力。'),
    (12, 2, 'press', '', ''),
    (12, 3, 'press', '', ''),
    (12, 4, 'press', '', ''),
    (12, 5, 'press', '', ''),
    (13, 1, 'talk', 'left', '火力强多了！不过兵力还不够，回基地请求增援吧。'),
    (13, 2, 'press', '', ''),
    -- The supply station.
    (14, 1, 'ask', 'adjutant', '军营补给站每天都有免费补给，说不定就有新的部队。'),
    (14, 2, 'press', '', ''),
    (14, 3, 'press', '', ''),
    (14, 4, 'press', '', ''),
    (14, 5, 'press', '', ''),
    -- Stamina.
    (15, 1, 'talk', 'left', '每次出征都会消耗体力。体力会慢慢恢复，也可以马上补充。'),
    (15, 2, 'press', '', ''),
    (15, 3, 'press', '', ''),
    (15, 4, 'talk', 'left', '该教的都教给你了。长官，跟着任务的指引，去赢得这场战争吧！'),
    (15, 5, 'close', '', ''),
    -- The weak guides are offers: they block nothing, bar a first word of explanation.
    (90, 1, 'hint', '', ''),
    (90, 2, 'hint', '', ''),
    (90, 3, 'hint', '', ''),
    (90, 4, 'advise', 'still', '材料齐了，这支部队可以进阶！'),
    (90, 5, 'hint', '', ''),
    (91, 1, 'hint', '', ''),
    (91, 2, 'hint', '', ''),
    (91, 3, 'hint', '', ''),
    (91, 4, 'advise', 'still', '碎片够了，给这支部队提升军衔吧！'),
    (91, 5, 'hint', '', ''),
    (92, 1, 'hint', '', ''),
    (92, 2, 'hint', '', ''),
    (92, 3, 'hint', '', ''),
    (92, 4, 'hint', '', ''),
    (92, 5, 'hint', '', ''),
    (92, 6, 'hint', '', ''),
    (94, 1, 'hint', '', ''),
    (94, 2, 'hint', '', ''),
    (94, 3, 'hint', '', ''),
    (94, 4, 'hint', '', ''),
    (95, 1, 'hint', '', ''),
    (95, 2, 'hint', '', ''),
    (95, 3, 'hint', '', ''),
    (95, 4, 'hint', '', ''),
    (95, 5, 'hint', '', ''),
    (95, 6, 'hint', '', ''),
    (96, 1, 'talk', 'left', '仓库里有托管券，可以让副官替你指挥这一关。'),
    (96, 2, 'hint', '', ''),
    (97, 1, 'talk', 'left', '夺宝开放了！从别的指挥官手里夺来碎片，就能合成指挥官装备。'),
    (97, 2, 'hint', '', ''),
    (97, 3, 'hint', '', ''),
    (97, 4, 'hint', '', ''),
    (97, 5, 'hint', '', ''),
    (97, 6, 'hint', '', ''),
    (98, 1, 'hint', '', ''),
    (98, 2, 'hint', '', ''),
    (99, 1, 'talk', 'left', '仓库里有一件指挥官装备，去给他配上吧。'),
    (99, 2, 'hint', '', ''),
    (99, 3, 'hint', '', ''),
    (99, 4, 'hint', '', ''))
INSERT INTO newGuide
SELECT step, sub, isTalk, words, headType, img, isImage, talkDirection
FROM script LEFT JOIN kinds USING (kind) LEFT JOIN speakers USING (speaker);
