-- What real money buys. `gold` counts towards the VIP level. With `firstDouble` the first purchase brings as much again;
-- `days` are those of a month card.
CREATE TABLE PayList (
    shopID INTEGER PRIMARY KEY, ptID TEXT, money TEXT, gold INTEGER, description TEXT, doubleDesc TEXT, extraDesc TEXT,
    firstDouble INTEGER, isRecommend INTEGER, days INTEGER, priceImg TEXT AS ('price_' || money || '.png'),
    img TEXT DEFAULT 'diamonds_1.png', extraGold INTEGER DEFAULT 0, isShow INTEGER DEFAULT 1,
    preCondition INTEGER DEFAULT 0, show INTEGER DEFAULT 0
);
INSERT INTO PayList (shopID, ptID, money, gold, description, doubleDesc, extraDesc, firstDouble, isRecommend, days, img)
SELECT column1, 'salient.gold.' || column3, column2, column3, column3 || '钻石',
       '首购再送' || column3 || '钻石', '立即获得' || column3 || '钻石', 1, column1 = 5, 0,
       'diamonds_' || column1 || '.png'
FROM (VALUES (1, 6, 60), (2, 30, 300), (3, 68, 680), (4, 128, 1280), (5, 328, 3280), (6, 648, 6480));
INSERT INTO PayList (shopID, ptID, money, gold, description, doubleDesc, extraDesc, firstDouble, isRecommend, days, img)
VALUES (7, 'salient.month', '25', 300, '月卡', '', '立得300，每天再领100钻', 0, 1, 30, 'month_card.png');
