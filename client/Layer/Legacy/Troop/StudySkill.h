#pragma once

#include "client/Widget/Overlay.h"
#include "common/Data/Id.h"

namespace salient {

/// The skill books of the bag, on a panel about its position. A tap has a troop card study one, and then `onStudied`
/// runs.
class SkillBooks : public Node {
public:
    SkillBooks(Id soldierID, std::function<void()> onStudied);

    bool isEmpty() const { return isEmpty_; }

private:
    bool isEmpty_;
};

/// That panel on a layer. It closes itself, and its host removes it. The top bar's back button closes it too; its host
/// gives the button its former action back.
class StudySkill : public Layer {
public:
    explicit StudySkill(Id soldierID);

    void setOnCloseTap(Owner owner, std::function<void()> callback) {
        onClose_ = {std::move(owner), std::move(callback)};
    }

private:
    void leave();

    OwnedCallback onClose_;
};

}  // namespace salient
