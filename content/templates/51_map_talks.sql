-- The talks on the cells of the tactical maps.
INSERT INTO Duihua (ID, Position, Head, action, Content) VALUES
    (150101, 1, 199, 'point', '长官，红色斜线是敌人的射程。停在外面开火，它就打不到我们。'),
    (150102, 0, 0, 'speak', '不过挨了打的敌人会追上来。长按它，先看看是什么来头。'),
    (150103, 1, 199, 'speak', '还有，部队只进不退。绕过去的敌人留在身后，就打不到了。'),
    (150104, 1, 199, 'point', '地上的物资一件也别落下，全部拾取才有三颗星。'),
    (150201, 1, 199, 'shock', '停车！前面的土是新翻过的，有地雷！'),
    (150202, 0, 0, 'point', '工兵上前。没有工兵就绕着走。看到油桶就开火，让他们自己尝尝。'),
    (150301, 1, 199, 'speak', '那座发光的塔是护盾发生器，守在旁边的敌人刀枪不入。'),
    (150302, 0, 0, 'angry', '那就先拆了它。'),
    (150401, 1, 199, 'speak', '前面的路被堵死了。不过游击队说，地道可以通到另一头。'),
    (150402, 0, 0, 'point', '找到入口，全队下去！'),
    (150501, 1, 199, 'depress', '援军还在路上。司令部要我们拖住敌人，直到行动力耗尽。'),
    (150502, 0, 0, 'speak', '那就让他们每走一步都付出代价。'),
    (150601, 1, 90, 'happy', '欢迎来到我的要塞。这里的每一道墙，都是替你们立的碑。'),
    (150602, 0, 0, 'angry', '全军听令：一道墙一道墙地拆过去！'),
    (170101, 1, 199, 'speak', '长官，这里没有终点可冲。敌人一个不剩，才算拿下这里。'),
    (170102, 0, 0, 'point', '那就一个也别绕过去。部队只进不退，留在身后的敌人再也打不到。'),
    (170201, 1, 199, 'speak', '敌人散在各处，不必赶尽杀绝。打垮足够多的部队，剩下的就会溃退。'),
    (170202, 0, 0, 'point', '见一支打一支，别让他们从身边溜过去。');

-- On entering a stage's map, and in its end area.
INSERT INTO Duihua (ID, Position, Head, action, Content) VALUES
    (160101, 1, 199, 'speak', '长官，敌人撤走时没来得及炸掉油库，守军也不多。'),
    (160102, 0, 0, 'point', '趁他们还没回过神来，一口气冲到油库门口！'),
    (160201, 1, 199, 'happy', '油库到手了，储罐都是满的！'),
    (160202, 0, 0, 'speak', '全部加满。后面的路还长着呢。');
INSERT INTO Talk (Level, LeveTalk, LevelTalk2) VALUES (6, 1601, 1602)
ON CONFLICT (Level) DO UPDATE SET LeveTalk = excluded.LeveTalk, LevelTalk2 = excluded.LevelTalk2;

-- A map without an end area says on entering what wins it.
INSERT INTO Talk (Level, LeveTalk)
SELECT tempID, CASE winCondition WHEN 3 THEN 1701 WHEN 4 THEN 1702 ELSE 1505 END
FROM GuanKaTemp WHERE mapID <> '' AND winCondition BETWEEN 3 AND 5
ON CONFLICT (Level) DO UPDATE SET LeveTalk = excluded.LeveTalk;
