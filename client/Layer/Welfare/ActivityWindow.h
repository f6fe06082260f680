#pragma once

#include <cstdint>
#include <vector>

#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/Window.h"
#include "common/Data/ActivityTab.h"

namespace salient {

/// The window where the player collects the welfare rewards: a list of tabs, and the panel of one of them.
class ActivityWindow : public Window {
public:
    ActivityWindow();

    /// Asks the server which tabs are closed, and shows the others.
    void sendListMsg();

    /// Whether a tap on a tab or on a day counts: of those within one second of the clock, only the first does.
    bool acceptsTap();
    /// Lets the next tap count in any case.
    void forgetTap() { lastTouchTime_ = 0; }

private:
    struct Tab;
    static const Tab kTabs[];

    void build();
    void createListView();
    void showTabs(const std::vector<int>& closeData);
    void fillRow(Cell& row, const Tab* tab);
    void choose(Cell& row, const Tab* tab);
    void updateRightPanel(const Tab* tab);

    Ref<ListView1<const Tab*>> list_;
    Ref<ui::Image> rightBg_;
    Subscription asked_;
    const Tab* shown_ = nullptr;      ///< The lit one, whose panel is shown.
    std::int64_t lastTouchTime_ = 0;  ///< Seconds since the epoch.
};

}  // namespace salient
