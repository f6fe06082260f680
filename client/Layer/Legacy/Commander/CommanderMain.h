#pragma once

#include <vector>

#include "client/Com/Listeners.h"
#include "client/Layer/Legacy/Commander/CommanderPages.h"
#include "client/Layer/Legacy/Commander/OfficerPanel.h"

namespace salient {

/// The older screen of the commanders: all of them in pages, and the selected one's papers.
class CommanderMain : public Layer {
public:
    explicit CommanderMain(std::vector<SplitSnap> fragments);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    const CommanderEntry& selected() const;
    void showSelected();

    void onUnlockOrAdvanceBtnClicked();
    void unlock(int leaderTempID);
    void unlocked(int leaderTempID);
    void advance(const CommanderEntry& commander);
    void advanced(const CommanderEntry& commander);
    void setSelectedCardFight();

    CommanderFragments fragments_;
    Ref<OfficerPanel> panel_;
    Ref<CommanderPages> pages_;
    bool isAsking_ = false;  ///< An unlocking or a promotion is on its way.
    Listeners listeners_;
};

}  // namespace salient
