#pragma once

#include <array>

#include "client/Widget/Older/ManoeuveringCard.h"
#include "client/Widget/Older/OlderPanel.h"
#include "engine/UI/Button.h"

namespace salient {

/// The older editor of the line-up's first six slots. The player drags the troops about and fills the empty slots from
/// the list of his cards. A troop that he has picked is saved at once, the rest with the button "确认".
class Manoeuvering : public OlderPanel {
public:
    struct Slot {
        Ref<ManoeuveringCard> card;
        int serial;  ///< Where its troop is saved.
        Vec2 home;
    };

    using Slots = std::array<Slot, 6>;

    explicit Manoeuvering(std::function<void()> onSaved = nullptr);

    /// Saves the line-up and leaves the editor open. `done` is told whether it was saved.
    void network_request(std::function<void(bool isSaved)> done = nullptr);

    Slots& slots() { return slots_; }

private:
    Slot* slotAt(Vec2 world, const Slot* other = nullptr);
    bool grab(const Touch& touch);
    void release(const Touch& touch);
    void putBack();
    void exchange(Slot& other);

    void choose(Slot& slot);
    bool resetCard(Slot& slot, Id soldierID);
    void setFightValue();
    void confirm();

    Slots slots_;
    std::function<void()> onSaved_;
    ui::Button* confirm_;
    Slot* held_ = nullptr;
    bool isDropping_ = false;
};

}  // namespace salient
