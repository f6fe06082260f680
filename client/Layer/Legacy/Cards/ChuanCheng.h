#pragma once

#include "client/Com/Listeners.h"
#include "client/Global/CardRows.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// The window that merges one troop card, the source, into another, the target. The source is used up, and the target
/// gains its experience, or part of it. The server's pushes say that it has happened.
class ChuanCheng : public Window {
public:
    explicit ChuanCheng(const CardData& target);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void fillModes();
    void showTarget(const CardData& target);
    void showSource(const CardData& source);
    void resetLeftUI();
    void updateBottomUI();

    void pickSource();
    void pickTarget();
    /// Opens the card list with those cards that `fits` says, but for the two in the window.
    void pickCard(std::function<bool(const SoldierSnap&)> fits, std::function<void(const CardData&)> picked);

    void confirmMerge(int inherType);
    void sendMsg(int inherType);
    void cardsChanged(const std::optional<AttributeChangeNotify>& change);
    void dropLostSource();
    void createOKLayer(int levelBefore, const SoldierSnap& target);

    Id cardId_;               ///< The target.
    Id leftCardId_;           ///< The source; none before a pick and after a merge.
    std::string lastSource_;  ///< The name of the source picked last; empty before the first.
    /// The target's level when the merge under way was sent.
    std::optional<int> levelBefore_;
    Listeners listeners_;
};

}  // namespace salient
