#pragma once

#include <functional>

#include "client/Scene/NewScene.h"
#include "client/Scene/PlayerInfoLayer.h"
#include "client/Scene/addCardManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

class FunctionBar;

struct HubOptions {
    SheetList uifiles;
    std::vector<std::string> disbtn;  ///< The entries that the function bar leaves out.
};

/// The hub shell, which the town and most features stand on: the top bar, the marquee, the function bar, the popups of
/// cards gained, and the part of the tutorial that points at the bars.
///
///     auto scene = std::make_unique<NewMainScene>(HubOptions{.uifiles = {"res/package/note_1.plist"}});
///     scene->emplace<NoteLayer>();
///     scene->backToTown();
class NewMainScene : public NewScene, public GuideHost {
public:
    /// The numbers of `getHelpLayerButton`.
    enum HelpButton { kTask = 1, kTaskAgain, kMenu, kEncyclopedia, kTroops, kAddStamina, kCommander = 8 };

    explicit NewMainScene(HubOptions options = {});

    PlayerInfoLayer* topBar() const { return topBar_.get(); }
    /// Made when the scene first comes on stage; null before.
    FunctionBar* functionBar() const;

    /// Replaces what the top bar's back button does.
    void setBack(std::function<void()> action) { topBar_->backBtn()->onTap(std::move(action)); }
    /// Shows the back button, and has it lead to the town through a fade.
    void backToTown(float fadeSeconds = 0.2f);
    /// Shows or hides the top bar's activity buttons and its task tracker.
    void showNewUI(bool show) { topBar_->showNewUI(show); }

    /// The card popups are on whenever the scene comes on stage.
    void addCardListener() { cards_.start(this); }
    void removeCardListener() { cards_.stop(); }

    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    void menuClosed() override;
    Node* getHelpLayerButton(int number) override;

protected:
    // A subclass that overrides these calls them too.
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override;
    void onUpdate(float seconds) override;

private:
    void reloadData();
    void checkHelp();
    void checkTastReward();

    FunctionBarOptions functionBarOptions_;
    Ref<PlayerInfoLayer> topBar_;
    HelpSlot help_;
    Subscription guideKnown_;
    addCardManager cards_;
};

}  // namespace salient
