-- What the game gives for commanders: medals for new ones, merit for their ranks, experience, and their equipment.

INSERT INTO ChestGift SELECT DISTINCT chapterID, 3, '1,9117,5' FROM StarsAwardTemp;
INSERT INTO StageDrop SELECT tempID, iif(guanKaDiff = 2, '1,8011,2', '1,8012,1')
FROM GuanKaTemp WHERE guanKaDiff IN (2, 3) AND tempID < 7000;

INSERT INTO TaskTemp (tempID, Tasktype, level, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI) VALUES
    (2101, 3, 5, '点将台', '今日通关任意关卡3次', 'winStage', 3, '1,9117,1', 60, 114),
    (2102, 3, 5, '论功行赏', '今日通关任意关卡8次', 'winStage', 8, '6,3,50', 120, 114);
INSERT INTO TaskChain VALUES
    (2110, 5, '平步青云', '任意指挥官晋升为', '', 'rank', '[2,3,4,5,6,7,8,9]', '1,9117,', 1, 109);

INSERT INTO MailTemp VALUES
    (16, 0, '后勤处', '指挥官的佩枪', '1,30003,1',
     '司令部为你的指挥官配发了一把佩枪，请到指挥官页面替他佩上。其余的装备，要靠“夺宝”从别人手里夺。');
