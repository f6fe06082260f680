-- The story. A talk is a run of lines: line n of talk t has the ID 100 t + n, so a feature adds a talk just by adding
-- its lines to Duihua. Talks 1 to 4 are the opening battle's, 100 to 599 belong to the moments of npcTalk; battles
-- and tactical maps take theirs from 1000 up.
--
-- `Position` 0 is the player's commander on the left, 1 is `Head` on the right. With `isEffects` the speaker is
-- animated and plays `action`: speak, happy, angry, depress, shock, point or nothing.
CREATE TABLE Duihua (
    ID INTEGER PRIMARY KEY, Position INTEGER, Head INTEGER, action TEXT, Content TEXT, isEffects INTEGER DEFAULT 1);
CREATE VIEW Duihualiu AS
SELECT ID / 100 AS TalkId, group_concat(ID) AS Talks FROM (SELECT ID FROM Duihua ORDER BY ID) GROUP BY 1;

INSERT INTO Duihua (ID, Position, Head, action, Content) VALUES
    (101, 1, 90, 'happy', '林德曼，你的防线已经被我撕开了。放下武器，我可以让你体面地退休。'),
    (102, 0, 0, 'angry', '黑鸦！只要还有一发炮弹，你就别想踏过这条河。'),
    (103, 0, 0, 'point', '年轻人，看好了，这是我给你上的最后一课。全军进攻！'),
    (201, 0, 0, 'speak', '敌人的阵形挤在一起了，正是呼叫火力支援的时候。'),
    (202, 0, 0, 'point', '指挥官技能已经就绪，由你来下令！'),
    (301, 1, 90, 'shock', '好一轮齐射……看来我小看了你的学生。'),
    (302, 1, 90, 'angry', '不过，到此为止了。重炮群，把这片阵地抹平！'),
    (401, 0, 0, 'depress', '阵地守不住了。我留下断后，你带着剩下的人撤回基地。'),
    (402, 0, 0, 'speak', '重建部队，然后打回来。从现在起，你就是指挥官。'),

    (11201, 1, 199, 'happy', '长官，司令部对这次战役非常满意，特地调来了一支精锐部队！'),
    (11202, 0, 0, 'speak', '来得正好。让他们尽快编入队伍，后面的仗只会更难打。'),
    (12401, 1, 199, 'speak', '又有援军到了。听说他们是主动要求调到您麾下的。'),
    (12402, 0, 0, 'happy', '那就别让他们失望。'),

    (20201, 1, 199, 'speak', '长官，我们已经越过旧国境线。从这里往前，地图上的每条路都在敌人手里。'),
    (20202, 0, 0, 'point', '那就一条一条夺回来。通知各连，按计划推进！'),

    (30201, 1, 199, 'speak', '截获敌军电报：他们正把装甲部队调往前方的交通线。'),
    (30202, 0, 0, 'speak', '把火炮带上。对付坦克，没有比它更好的东西。'),
    (30301, 1, 199, 'shock', '前面的天气越来越糟，侦察机已经无法起飞了！'),
    (30302, 0, 0, 'point', '敌人同样看不见我们。抓紧时间，继续前进。'),
    (30601, 1, 114, 'speak', '好久不见，年轻人。我在敌后转了几个月，带回来一张布防图。'),
    (30602, 0, 0, 'happy', '教官！我就知道您还活着。这一仗，我们一起打。'),

    (40601, 1, 199, 'speak', '俘虏交代，这一带的敌军都听命于一个叫“黑鸦元帅”的人。'),
    (40602, 0, 0, 'angry', '我记得这个名字。河边的那笔账，迟早要和他算。'),
    (41201, 1, 90, 'angry', '几个哨所而已，不要以为你赢得了这场战争。'),
    (41202, 0, 0, 'speak', '战争就是一个哨所一个哨所赢下来的。'),
    (42401, 1, 199, 'happy', '铁路线拿下来了！补给列车明天一早就能开到前线。'),
    (42402, 0, 0, 'point', '让大家吃顿热的。下一站，雾松峡谷。'),
    (43601, 1, 199, 'speak', '峡谷的出口已经打通，前面就是旧国境线的界碑。'),
    (43602, 0, 0, 'speak', '失去的都夺回来了。现在，该去敲敲黑鸦的门了。'),
    (44801, 1, 114, 'point', '翻过这道山口就是鸦巢。他把最后的家底都押在了那里。'),
    (44802, 0, 0, 'speak', '正好，省得我们到处去找。'),
    (45901, 1, 90, 'happy', '能走到这里，你比你的老师强。可惜，这里就是终点。'),
    (45902, 0, 0, 'angry', '你说得对，黑鸦。这里是你的终点。'),
    (46001, 1, 90, 'depress', '我的要塞……我的军团……竟然输给了一个学生。'),
    (46002, 1, 114, 'happy', '他早就不是学生了。指挥官，下令吧。'),
    (46003, 0, 0, 'happy', '全军停火。我们回家。'),

    (50301, 1, 199, 'speak', '打过仗的地方并不太平。看到地图上的标记，就把卡车开过去瞧瞧。'),
    (50302, 0, 0, 'speak', '也许是残敌，也许是好东西。总之不能放着不管。'),
    (51501, 1, 199, 'shock', '后方又有动静！敌人的散兵比我们想的多。'),
    (51502, 0, 0, 'point', '加派巡逻队。补给线一步也不能断。');
-- Words over the radio come with a still portrait.
UPDATE Duihua SET isEffects = 0 WHERE ID IN (45901, 41201);

-- The talk of a moment. `type`: 1 a task's reward is taken, 2 a big chapter is picked, 3 a chapter's map opens,
-- 4 a stage has been passed, 5 a map event closes. `condition` is that task, chapter, stage or event.
-- The tutorial's own stages have none: the guide does the talking there.
CREATE TABLE npcTalk (type INTEGER, condition INTEGER, talkAbout INTEGER, PRIMARY KEY (type, condition));
INSERT INTO npcTalk SELECT TalkId / 100, TalkId % 100, TalkId FROM Duihualiu WHERE TalkId >= 100;
