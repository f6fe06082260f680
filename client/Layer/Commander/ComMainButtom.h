#pragma once

#include <functional>

#include "client/Global/Commanders.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The strip of all commanders at the foot of their page. One of them is always selected.
class ComMainButtom : public Node {
public:
    using Listener = std::function<void(const CommanderEntry& selected)>;

    ComMainButtom();

    /// Hears of each choice, and of the commander who stays selected after each redraw.
    void setListener(Listener listener) { call_back_ = std::move(listener); }
    /// Shows the player's commanders as they are now. The first time it selects the first of them.
    void update();
    /// Selects one of them, and brings him into view.
    void select(int leaderTempID);

    /// The templates of the commanders in the order of the strip: those owned, those who can be unlocked, the latest of
    /// them first, and those who cannot be had yet.
    static std::vector<int> getData();

private:
    void choose(int leaderTempID);
    void tellListener();

    ListView1<int>* listView_;
    int selected_ = 0;
    Listener call_back_;
};

}  // namespace salient
