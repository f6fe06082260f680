-- The ways to get a troop's fragments: every stage that drops them, and the supply station.
UPDATE SoldierTemp
SET getWay = (SELECT group_concat('关卡：' || name, '|') FROM GuanKaTemp
              WHERE '|' || mayReward LIKE '%|13,' || SoldierTemp.tempID || ',%') || '|军营补给站',
    getWayID = (SELECT group_concat('101,' || GuanKaTemp.tempID, '|') FROM GuanKaTemp
                WHERE '|' || mayReward LIKE '%|13,' || SoldierTemp.tempID || ',%') || '|102,101';
