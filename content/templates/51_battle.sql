-- The talks of battles.

-- The opening battle's: before the fight, before each of its two commander skills, and at its end.
CREATE TABLE KaiChangTalk (tempID INTEGER PRIMARY KEY, talkAbout INTEGER);
INSERT INTO KaiChangTalk VALUES (1, 1), (2, 2), (3, 3), (4, 4);

-- A stage's talks, each played once; 0 is none.
CREATE TABLE Talk (
    Level INTEGER PRIMARY KEY,
    LeveTalk INTEGER DEFAULT 0, LevelTalk2 INTEGER DEFAULT 0,  -- on entering its tactical map, and at the map's end area
    BossTalk INTEGER DEFAULT 0, BossTalk2 INTEGER DEFAULT 0, BossTalk3 INTEGER DEFAULT 0);  -- before its battle; won; lost
INSERT INTO Talk (Level, BossTalk, BossTalk2, BossTalk3) VALUES (6001, 1001, 1002, 1003);

INSERT INTO Duihua (ID, Position, Head, action, Content) VALUES
    (100101, 1, 199, 'shock', '长官，那就是“铁颚”！它的正面装甲挡下过我们一整个炮兵连的齐射。'),
    (100102, 0, 0, 'point', '那就打到它挡不住为止。各单位，进入阵位！'),
    (100201, 1, 199, 'happy', '铁颚熄火了！敌人正在全线后撤！'),
    (100202, 0, 0, 'happy', '再硬的装甲，也硬不过我们的人。'),
    (100301, 1, 199, 'depress', '我们的炮弹啃不动它……长官，先撤吧。'),
    (100302, 0, 0, 'angry', '回去整训部队，换上更好的装备。下一次，倒下的会是它。');
