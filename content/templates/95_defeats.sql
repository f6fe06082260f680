-- What the defeat panel recommends for each stage and each daily copy. It follows from the level that they ask for.
CREATE TABLE ShiBaiJieSuanTemp (
    tempID INTEGER PRIMARY KEY,
    troopsNumber INTEGER, playerLevel INTEGER, troopsStar INTEGER,
    equipNumber INTEGER,  -- over the whole line-up
    militaryRank INTEGER, zhiHuiGuanEquip INTEGER
);
WITH Fights(id, level) AS (
         SELECT tempID, levelLimit + 1 FROM GuanKaTemp UNION ALL SELECT fuBenID, openLevel + 1 FROM dailyFuben),
     Armies(id, level, troops) AS (
         SELECT id, level,
                (SELECT max(formationNumber) FROM FunctionOpen WHERE functionID = 1 AND openlevel <= level) FROM Fights)
INSERT INTO ShiBaiJieSuanTemp
SELECT id, troops, level, 2 + level / 20, troops * min(6, 1 + level / 6), 1 + level / 12, min(5, 3 + level / 40)
FROM Armies;
