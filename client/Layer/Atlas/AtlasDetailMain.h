#pragma once

#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Protocol/Soldier.h"

namespace salient {

class RightGroupSkillPanle;
class RightSkillPanle;
class TroopWays;

/// The encyclopedia's detail of a troop, as a new card of it would be: its attributes and ranges, its skill, its
/// combination skills, and the ways to get it. A closed one stays on its scene, unseen, to be opened again.
class AtlasDetailMain : public CoverLayerManager {
public:
    AtlasDetailMain();

    /// Opens it for a troop template, on the first tab.
    void updateLayer(int tempID);

private:
    enum class Tab { None, Attributes, Skill, Combinations };

    void fill();
    void showUnit();
    void showAttributes();
    void changeRight(Tab tab);
    void closeScale();

    int id_ = 0;
    int star_ = 0;  ///< The player's card's, or else the template's.
    Tab tab_ = Tab::None;
    Ref<Node> window_;
    float fullSize_;
    Ref<TroopWays> ways_;
    Ref<RightSkillPanle> skill_;
    Ref<RightGroupSkillPanle> combinations_;
};

}  // namespace salient
