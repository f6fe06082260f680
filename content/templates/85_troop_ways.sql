-- The ways to get a troop's fragments: every stage that drops them, and the supply station.
UPDATE SoldierTemp
SET getWay = (SELECT group_concat('战役：' || name, '|') FROM GuanKaTemp
              WHERE '|' || mayReward LIKE '%|13,' || SoldierTemp.tempID || ',%') || '|军需站',
    getWayID = (SELECT group_concat('101,' || GuanKaTemp.tempID, '|') FROM GuanKaTemp
                WHERE '|' || mayReward LIKE '%|13,' || SoldierTemp.tempID || ',%') || '|102,101';
