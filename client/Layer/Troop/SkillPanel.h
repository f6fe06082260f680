#pragma once

#include "client/Global/GroupSkills.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The second tab of the troop panel: the combination skills that the card gains at its star, with the troops that each
/// needs. It shows the line-up as of its last update.
class SkillPanel : public Node {
public:
    SkillPanel();

    /// For one of the player's cards.
    void update(Id soldierID);

private:
    Id shown_;
    Ref<ListView1<GroupSkillEntry>> list_;
};

}  // namespace salient
