#pragma once

#include <optional>
#include <vector>

#include "client/Com/Listeners.h"
#include "client/Global/CardRows.h"
#include "client/Widget/List/PointCount.h"
#include "client/Widget/Older/MainRotateNode.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {

/// The older main screen: the troops of the saved line-up on the formation wheel. The one in focus has a panel with its
/// numbers, and buttons to merge, advance, replace and remove it.
class MainLayer : public Layer {
public:
    MainLayer();

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    struct Tank {
        int serial;
        CardData card;
        Ref<Node> unit;  ///< None for those beyond the wheel's slots.
    };

    void addTanks();
    void rebuild();

    void wheelTouched(ui::TouchPhase phase, int slot);
    /// The one whose slot was tapped last; null if that is empty.
    const Tank* touched() const;
    void focus();
    void loseFocus();
    void hidePanel();
    void fillPanel(const Tank& tank);
    void aimAt(Node& unit);

    void change();
    void remove();
    /// Puts a card in the place of the one on `serial`, or else on the first free slot.
    void save(Id soldierID, std::optional<int> serial, std::function<void()> done = nullptr);

    void showNotices();

    MainRotateNode* wheel_;
    PointCount* dots_;
    Node* panel_;
    Node* buttons_;
    /// In the order of the saved line-up, which is also that of the wheel's slots.
    std::vector<Tank> tanks_;
    int touchIndex_ = 1;    ///< The slot tapped last.
    int currentIndex_ = 0;  ///< The serial of the unit in focus.
    Ref<SkeletonPlayer> crosshair_;
    Listeners listeners_;
};

}  // namespace salient
