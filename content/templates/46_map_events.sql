-- The events on the chapters' maps.

-- What beating another player's army brings, by its level: from the first bound up to, but without, the second.
CREATE TABLE FuckVsTemp (levelBet TEXT, winAwards TEXT);
INSERT INTO FuckVsTemp VALUES
    ('1-10', '2,2,1500|6,3,10|1,8001,2'), ('10-25', '2,2,4000|6,3,20|1,8002,1'),
    ('25-50', '2,2,9000|6,3,35|1,8002,3|1,9108,1'), ('50-101', '2,2,20000|6,3,60|1,8003,1|1,9108,1');

CREATE TABLE WarGameTemp (oneStarAward TEXT, twoStarAward TEXT, threeStarAward TEXT);
INSERT INTO WarGameTemp VALUES ('2,2,2000', '2,2,3000|1,8001,3', '3,1,10|2,2,5000|1,8001,5|1,9107,1');

-- The stages from which a field battle is drawn, by the player's level. Both pairs include their bounds.
CREATE TABLE WarGameMapTemp (levelBet TEXT, RandomMaps TEXT);
INSERT INTO WarGameMapTemp VALUES ('1|19', '8001|8001'), ('20|100', '8001|8003');

-- A field battle's map takes the player's level by itself, and with it the army 8000LL for when the fuel is gone.
INSERT INTO GuanKaBOSS (bossID, bossName, bossLevel, bossPosition, position5, position7)
SELECT 800000 + level, '死神', level, 5, 555000 + level * 10, 521000 + level * 10
FROM PlayerUpgradeTemp WHERE level < 100;
INSERT INTO GuanKaTemp (tempID, name, guanKaDiff, opensAfter, decTiLi, mapID, mapType, winCondition, winDemand,
                        loseCondition, loseDemand, oil, oilBOSS, guanKaWeather, greasyWeather, evaluationConditions,
                        evaluationParameters)
SELECT column1, column2, 0, -1, 0, 'field-' || column3 || '-1', mapType, winCondition, winDemand, loseCondition,
       loseDemand, oil, 800001, column4, greasyWeather, evaluationConditions, evaluationParameters
FROM (VALUES (8001, '旷野野战', 'plain', 1), (8002, '城镇野战', 'town', 2), (8003, '雪原野战', 'snow', 3))
JOIN TacticalMap ON mapID = 'field';

-- An investigation finds one of these.
CREATE TABLE InvestigationTemp (awards TEXT);
INSERT INTO InvestigationTemp VALUES
    ('2,2,2000|1,8001,3'), ('1,2101,4|1,2111,4|1,2102,2'), ('3,1,15|1,9107,2'), ('1,8201,1|1,8001,2'),
    ('1,9108,1|2,2,1000|1,2201,2');

-- What is said before an investigation, and after it.
INSERT INTO words (tempID, title, words) VALUES
    (100, '', '路边有一座被炮火掀掉屋顶的农舍，地窖的门却锁得好好的。'),
    (101, '', '侦察兵发现了一串新鲜的车辙，一直通向村子后面。'),
    (102, '', '一位老乡说，敌人撤退前连夜在钟楼下面埋了些什么。'),
    (103, '', '废墟里传来断断续续的电台杂音，要不要过去看看？'),
    (104, '', '哨兵报告：昨夜有一顶降落伞落在了这附近。'),
    (110, '', '撬开木板，下面整整齐齐码着几只箱子。'),
    (111, '', '敌人走得太急，连封条都没来得及撕。'),
    (112, '', '挖了半天，铁锹终于碰到了硬东西。没白忙！'),
    (113, '', '军需官清点完毕，笑得合不拢嘴。'),
    (114, '', '虚惊一场，不过倒是捡到了些有用的东西。');
