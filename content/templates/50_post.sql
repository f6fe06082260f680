-- What the server tells and gives unasked: notices, mail and gift codes.

-- `login` is shown on the start screen and `update` in the town. The others run through the marquee, with a value at
-- each "&&".
CREATE TABLE Notice (place TEXT, content TEXT);
INSERT INTO Notice VALUES
    ('login', '指挥官，欢迎来到前线！\n\n黑鸦军团已经越过边境，盟军正在集结。训练部队，任命指挥官，一座城一座城地夺回失地。\n\n' ||
              '初到基地，请先查看邮箱里的补给。\n在设置中输入礼包码 SALIENT，可领见面礼。'),
    ('update', '基地通讯' || char(10) || char(10) ||
               '一、战役已经打响，跟随任务推进即可获得补给。' || char(10) ||
               '二、每日任务在零点刷新，体力每' || (SELECT printf('%g', recoverySeconds / 60.0) FROM PlayerTemp) ||
               '分钟恢复一点。' || char(10) ||
               '三、达成成就可以获得称号，并提升全军的属性。' || char(10) ||
               '四、礼包码 SALIENT 长期有效，每位指挥官限领一次。'),
    ('greeting', '指挥官&&已抵达基地，全体立正！'),
    ('title', '指挥官&&功勋卓著，荣获称号&&！');

-- Each mail is sent on reaching its level; those of level 1 wait for a new player. `mailType` 2 is listed first.
CREATE TABLE MailTemp (level INTEGER, mailType INTEGER, sender TEXT, title TEXT, mailItem TEXT, content TEXT);
INSERT INTO MailTemp VALUES
    (1, 2, '司令部', '任命状', '3,1,100|2,2,5000|1,8001,5|1,8201,1',
     '即日起，由你接管前线基地。这里的人不多，炮也不多，但身后已经无路可退。随信拨付第一批补给，望妥善使用。'),
    (1, 0, '后勤处', '首批装备已送达', '1,11001,1|1,14001,1|1,9107,3',
     '步枪和炮管各一件，都是刚从厂里出来的。请到部队页面为士兵们配发，别让它们在仓库里生锈。'),
    (1, 1, '后勤处', '林德曼留下的笔记', '',
     '撤退的卡车上找到了教官的笔记，最后一页写着：“步兵克制火炮，火炮克制坦克，坦克克制步兵。把坦克放在前面，把火炮藏在后面。打不过就回来练兵，这不丢人。”'),
    (5, 0, '司令部', '嘉奖令', '3,1,50|1,8002,2', '你的部队已经在前线站稳了脚跟。特此嘉奖，再接再厉。'),
    (6, 0, '作战处', '日程表', '1,9107,2', '活动里的“每日活跃”列着一天该做的事。不必件件都做，做得越多，奖励越好。'),
    (7, 0, '后勤处', '门口的军火贩', '2,2,3000', '有个商人在基地门口支起了摊子，货色一天三换。他爱收金币，从不问来路。'),
    (8, 0, '司令部', '竞技场的请柬', '6,3,30', '友军的指挥官们在竞技场切磋，每晚按名次发放奖励。你的名字已经登记在册，排在最后一位。'),
    (10, 0, '司令部', '增援已在路上', '3,1,100|1,2201,6|2,2,10000', '部队到了十级就该进阶了。所需的教材随信附上。'),
    (13, 0, '司令部', '各军团招募新人', '1,9111,3', '从今天起，你可以加入一个军团：一起讨伐首领，也能派出部队当佣兵。军令可以捐给军团，随信附上三枚。'),
    (14, 0, '作战处', '没有尽头的防线', '1,8001,5', '侦察队发现了一条一眼望不到头的防线。去战场参加“无限挑战”，看看你能走多远。'),
    (15, 0, '作战处', '加快节奏', '1,9107,3', '你的士兵已经不需要一步一步教了。从今天起，战斗可以用三倍速进行。'),
    (20, 0, '司令部', '扩编通知', '3,1,200|1,8003,2|1,9117,5', '经研究决定，你部可以增编一支部队。相应的给养一并下拨。'),
    (30, 0, '司令部', '教官的勋章', '3,1,300|1,9117,10', '林德曼教过很多学生，能走到这里的没有几个。这些勋章是他托人转交给你的。');

-- The letter of level 20 tells of the fourth place in the line-up; these tell of the others.
INSERT INTO MailTemp
SELECT openlevel, 0, '司令部', '第' || number || '支部队', '2,2,' || (1000 * openlevel),
       '编队栏里又多了一个空位，从今天起可以有' || number || '支部队同时上阵。' ||
           iif(formationNumber > 7, '向左拖动编队栏，就能看到它。', '别让它空着。')
FROM (SELECT *, substr('一二三四五六七八九', formationNumber, 1) AS number FROM FunctionOpen WHERE formationNumber > 4);

-- Codes are written in capitals. Each can be redeemed once by each role.
CREATE TABLE GiftCode (code TEXT UNIQUE, reward TEXT);
INSERT INTO GiftCode VALUES ('SALIENT', '3,1,200|2,2,20000|1,8002,3');
