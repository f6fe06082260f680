#pragma once

#include <array>

#include "client/Com/Engine.h"
#include "engine/UI/Widget.h"

namespace salient {

/// The formation wheel of the older main screen: six slots on the upper arc of a disc whose centre lies far below the
/// screen. A drag anywhere turns it by one slot, and a tap brings a slot to the front. Slots count from 1.
class MainRotateNode : public Layer {
public:
    static constexpr int kSlots = 6;

    /// Hears `Began` and `Moved` of every touch that it takes, without unit or slot, and `Ended` once a tapped open
    /// slot is at the front, with its unit if it has one.
    using ItemListener = std::function<void(ui::TouchPhase phase, Node* unit, int slot)>;

    MainRotateNode();

    /// Puts a unit into a slot, in place of any other. A slot that does not exist takes nothing.
    void insert(std::unique_ptr<Node> unit, int slot);
    /// Empties the slots, and opens as many as the player's level allows.
    void resetAll();

    void setOnItemClickListener(ItemListener listener) { listener_ = std::move(listener); }
    /// Hears the slot at the front when a drag has come to rest.
    void setScollListener(std::function<void(int slot)> listener) { scollListener_ = std::move(listener); }

protected:
    void onExit() override;

private:
    bool grab();
    void follow(const Touch& touch);
    void release(const Touch& touch);
    void finishTap(Vec2 world);
    void finishDrag();
    void turnTo(int index, std::function<void()> then);
    void tell(ui::TouchPhase phase, Node* unit = nullptr, int slot = 0) const;

    Node* disc_;
    std::array<Node*, kSlots> slots_{};
    ItemListener listener_;
    std::function<void(int)> scollListener_;
    /// Drags only snap once a unit has been inserted.
    bool snaps_ = false;
    /// From the touch until the wheel is at rest.
    bool busy_ = false;
    float startRotation_ = 0;
};

}  // namespace salient
