#pragma once

#include "client/Com/Army.h"
#include "client/Layer/TacticalMap/Board/MapPieces.h"

namespace salient {

class MinMapUIPanel;

/// The boss who comes when the fuel has run out. He rises beside the active unit, and the battle against his army is
/// pushed over the map.
class OilBoss {
public:
    explicit OilBoss(MinMapUIPanel& map) : map_(map) {}

    /// Halts the run, sounds the alarm, and begins the battle a little later.
    void summon();
    /// After a won battle: the line-up is back on its tile with the health that it has left, and the boss falls and
    /// gives up his fuel.
    void returnFromBattle();

private:
    void createOilBoss();
    void toFightScence(int bossID);
    void deleteOilBoss();
    PlayCard woundedArmy() const;
    std::vector<Survivor> lineUpHealth() const;

    MinMapUIPanel& map_;
    Ref<ExpandNpc> boss_;
};

}  // namespace salient
