-- What only the older screens tell of commanders: the command points that he costs, his qualities, bare and with the
-- best piece for each, his affinity with the arms (1 to 5), and the items that unlock him.
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN consumeLevelPoint INTEGER DEFAULT 0;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN yongQi INTEGER DEFAULT 0;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN mouLue INTEGER DEFAULT 0;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN meiLi INTEGER DEFAULT 0;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN yiZhi INTEGER DEFAULT 0;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN allYongQi INTEGER AS (yongQi + 16);
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN allMouLue INTEGER AS (mouLue + 16);
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN allMeili INTEGER AS (meiLi + 16);
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN allYiZhi INTEGER AS (yiZhi + 16);
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN buBing INTEGER DEFAULT 1;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN tank INTEGER DEFAULT 1;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN huoPao INTEGER DEFAULT 1;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN itemid INTEGER DEFAULT 9117;
ALTER TABLE ZhiHuiGuanTemp ADD COLUMN itemcount INTEGER DEFAULT 80;

WITH Papers(id, cost, courage, strategy, charm, will, infantry, tanks, artillery, medals) AS (VALUES
    (120, 12, 62, 70, 88, 76, 5, 2, 3, 10), (115, 12, 86, 58, 74, 60, 2, 5, 2, 10),
    (101, 12, 60, 90, 66, 72, 2, 3, 5, 20), (105, 16, 80, 68, 58, 94, 4, 3, 4, 40),
    (114, 18, 84, 92, 80, 86, 4, 5, 4, 80), (90, 20, 90, 95, 40, 98, 5, 5, 5, 80))
UPDATE ZhiHuiGuanTemp SET consumeLevelPoint = cost, yongQi = courage, mouLue = strategy, meiLi = charm, yiZhi = will,
    buBing = infantry, tank = tanks, huoPao = artillery, itemcount = medals
FROM Papers WHERE id = leaderTempID;

-- A pistol gives courage, a coat charm, binoculars strategy and a watch will.
UPDATE EquipLevelTemp SET
    yongQi = iif(bodypart = 0, gain, 0), meiLi = iif(bodypart = 1, gain, 0), mouLue = iif(bodypart = 2, gain, 0),
    yiZhi = iif(bodypart = 3, gain, 0)
FROM (SELECT tempID AS piece, bodypart, 4 * goodsQuality - 4 AS gain FROM EquipTemp WHERE occupationLimit = 16)
WHERE piece = EquipLevelTemp.tempID;
