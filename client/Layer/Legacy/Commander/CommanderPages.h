#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Layer/Legacy/Commander/CommanderCard.h"
#include "engine/UI/PageView.h"

namespace salient {

/// All commanders in pages of five, the best of those owned first. One of them is always selected.
class CommanderPages : public Node {
public:
    /// Hears of the player's choices.
    explicit CommanderPages(std::function<void()> onSelected);

    /// Sorts and builds the pages anew, and selects that commander or else the one in use, whose page shows.
    void initCommanderList(std::optional<int> leaderTempID = {});

    /// His template.
    int selected() const { return selected_; }
    void redrawSelected() const { card(selected_)->updateUI(); }
    void redrawAll() const;

private:
    void onSelectedCard(int leaderTempID);
    older::CommanderCard* card(int leaderTempID) const;

    std::function<void()> onSelected_;
    Ref<ui::PageView> pages_;
    std::vector<Ref<older::CommanderCard>> cards_;
    int selected_ = 0;
};

}  // namespace salient
