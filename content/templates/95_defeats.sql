-- What the defeat panel recommends for each stage. It follows from the level that the stage asks for.
CREATE TABLE ShiBaiJieSuanTemp (
    tempID INTEGER PRIMARY KEY,
    troopsNumber INTEGER, playerLevel INTEGER, troopsStar INTEGER,
    equipNumber INTEGER,  -- over the whole line-up
    militaryRank INTEGER, zhiHuiGuanEquip INTEGER
);
WITH stages(tempID, level, troops) AS (
    SELECT tempID, levelLimit + 1,
           (SELECT max(formationNumber) FROM FunctionOpen WHERE functionID = 1 AND openlevel <= levelLimit + 1)
    FROM GuanKaTemp)
INSERT INTO ShiBaiJieSuanTemp
SELECT tempID, troops, level, 2 + level / 20, troops * min(6, 1 + level / 6), 1 + level / 12, min(5, 3 + level / 40)
FROM stages;
