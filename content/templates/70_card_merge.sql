-- Passing the experience of one troop card on to another: what each way costs, and how much of it arrives.
CREATE TABLE kapaichuancheng (inherType INTEGER, consume INTEGER, scale INTEGER, tempID INTEGER);
INSERT INTO kapaichuancheng VALUES
    (1, 2000, 60, 0),
    (2, 10000, 100, 4800);

INSERT INTO SpecialTemp (tempID, name, goodsQuality, saleValue, description, getWay, getWayID) VALUES
    (4800, '合编令', 4, 500, '合编两支部队时出示，被合编部队的经验就能全部保留。', '暂未放出', '');

INSERT INTO words VALUES (3, '部队合编',
    '一、合编会把一支部队的经验传给另一支部队。被合编的部队随后解散，它的装备退回仓库。' || char(10) ||
    '二、接收经验的部队，当前经验必须是0。被合编的部队必须先下阵。' || char(10) ||
    '三、普通合编传承六成经验。使用一枚合编令，可以传承全部经验。' || char(10) ||
    '四、部队的等级不会超过你的等级和它的品阶上限，超出的经验会失去。');
