#pragma once

#include "client/Global/GroupSkills.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The tab with the combination skills that a troop gains at a star.
class RightGroupSkillPanle : public Node {
public:
    RightGroupSkillPanle();

    void update(int tempID, int star);

private:
    Ref<ListView1<GroupSkillEntry>> list_;
};

}  // namespace salient
