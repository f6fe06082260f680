-- Stars and refined properties of troop equipment.

-- What one stone, or 20 diamonds, may add to a star's experience; every row is as likely.
CREATE TABLE StarAddExpRockTemp (addExp INTEGER);
INSERT INTO StarAddExpRockTemp VALUES (10), (15), (20), (30), (40);
CREATE TABLE StarAddExpGoldTemp (addExp INTEGER);
INSERT INTO StarAddExpGoldTemp VALUES (30), (50), (70), (90), (120);

-- The properties that refining can bring. A column is the range of a grade; chances are fractions.
CREATE TABLE MagicPropertyTemp (
    propertyType INTEGER, valueBw1 TEXT, valueBw2 TEXT, valueBw3 TEXT, valueBw4 TEXT, valueBw5 TEXT
);
INSERT INTO MagicPropertyTemp VALUES
    (1,  '20-60',     '61-140',    '141-280',   '281-460',   '461-720'),
    (2,  '5-15',      '16-35',     '36-65',     '66-100',    '101-145'),
    (3,  '6-20',      '21-45',     '46-80',     '81-125',    '126-180'),
    (4,  '1-4',       '5-9',       '10-16',     '17-25',     '26-36'),
    (12, '0.01-0.01', '0.02-0.02', '0.03-0.03', '0.04-0.05', '0.06-0.08'),
    (14, '0.01-0.01', '0.02-0.02', '0.03-0.04', '0.05-0.06', '0.07-0.1'),
    (15, '0.01-0.01', '0.02-0.02', '0.03-0.03', '0.04-0.04', '0.05-0.06');

-- The blueprint that refining a piece takes.
CREATE TABLE MagicTemp (equipTempID INTEGER PRIMARY KEY, needTuZhi INTEGER);
INSERT INTO MagicTemp SELECT tempID, 3000 + occupationLimit FROM EquipTemp WHERE occupationLimit <> 16;

-- The best that a piece can become, as the text of its stars and properties.
CREATE TABLE Preview (EquipId INTEGER PRIMARY KEY, Attribute TEXT);
WITH Best(place, property) AS (VALUES (1, '2,145,5'), (2, '3,180,5'), (3, '1,720,5'), (4, '4,36,5'))
INSERT INTO Preview
SELECT tempID, '10|0#' || group_concat(property, '|') FROM EquipTemp JOIN Best ON place <= goodsQuality
WHERE occupationLimit <> 16 GROUP BY tempID;

-- The two campaign bosses drop the other blueprints.
INSERT INTO StageDrop VALUES (6001, '1,3001,1'), (6011, '1,3001,2');

UPDATE nameContrast SET img = column2
FROM (VALUES (1, 'xueliang.png'), (2, 'gongjili.png'), (3, 'fangyu.png'), (4, 'sudu.png'), (12, 'baoji.png'),
             (14, 'mingzhong.png'), (15, 'shanbi.png'), (21, 'pojia.png'), (22, 'jianshang.png'))
WHERE typeID = column1;
