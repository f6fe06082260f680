#pragma once

#include "client/Widget/Overlay.h"
#include "common/Data/Id.h"

namespace salient {

class GoodsCard;

/// The skill books of the bag: a tap has a troop card study one. It closes itself, and its host removes it. The top
/// bar's back button closes it too; its host gives the button its former action back.
class StudySkill : public Layer {
public:
    /// The list of books, for a host that wants nothing but that.
    static constexpr int kListTag = 100;

    explicit StudySkill(Id soldierID);

    void setOnCloseTap(Owner owner, std::function<void()> callback) {
        onClose_ = {std::move(owner), std::move(callback)};
    }

private:
    void study(const GoodsCard& book, Id soldierID);
    void leave();

    OwnedCallback onClose_;
};

}  // namespace salient
