#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Rules/Skill.h"
#include "engine/Render/Sprite.h"

namespace salient {

/// The icons of a unit's four newest buffs, two by two, the newest at the node's position. An effect without an icon
/// is left out. In a played-back battle this is all that is kept of the buffs.
class BuffBar : public Node {
public:
    BuffBar();

    /// Shows these effects, the last being the newest, instead of all others.
    void setBuffs(const std::vector<int>& ids);
    /// Does nothing if the effect is there already.
    void addBuff(int id);
    void removeBuff(int id);
    /// Removes every icon of an effect of that type, and returns the effects.
    std::vector<int> removeAllOfType(EffectType type);

private:
    void redraw();

    std::vector<EffectTemplate> buffs_;
    std::array<engine::Sprite*, 4> icons_{};
};

}  // namespace salient
