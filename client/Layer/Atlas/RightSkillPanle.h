#pragma once

#include "client/Com/Engine.h"

namespace salient {

class SkillBlock;

/// The tab with a troop's skill and what it reaches in battle.
class RightSkillPanle : public Node {
public:
    RightSkillPanle();

    void update(int tempID);

private:
    Ref<SkillBlock> block_;
};

}  // namespace salient
