#pragma once

#include <vector>

#include "client/Layer/TacticalMap/Board/MapPieces.h"

namespace salient {

class MinMapUIPanel;
class NpcAtkFrame;
class TankAtkFrame;

/// Who can hit whom on the tactical map, and the frames on the board that show it.
class MapRanges {
public:
    explicit MapRanges(MinMapUIPanel& map);

    /// The enemies that the active unit would hit from where `stand` is: itself or its ghost. They show how `stand`
    /// fares against them, and all others hide that mark. Auto-play passes over the shielded.
    std::vector<ExpandNpc*> checkAtkInHero(const ExpandNpc& stand) const;
    /// All that the active unit hits from its tile: those enemies, then the obstacles.
    std::vector<TargetRef> targets() const;
    /// Whether an enemy can fire at the active unit.
    bool checkAtkInNpcOne(const ExpandNpc& enemy) const;

    /// A new frame for the active unit, around it.
    void createAtkFrame();
    /// Moves that frame to where a unit stands, and shows it.
    void showAtkFrame(const Node& stand);
    void hideAtkFrame();
    /// Brings the frames of the enemies nearby up to date.
    void updateNpcFrames();
    void removeFrame(const ExpandNpc& enemy);

private:
    MinMapUIPanel& map_;
    NpcAtkFrame* npcFrames_;
    Ref<TankAtkFrame> atkFrame_;
};

}  // namespace salient
