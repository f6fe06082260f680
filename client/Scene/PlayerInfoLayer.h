#pragma once

#include "client/Com/Listeners.h"
#include "client/Com/Routes/Bars.h"

namespace salient {

class RunLabel;
class TaskManager;

/// The status bar across the top of the town and of most features: who the player is and what he has, the shortcuts to
/// purchases and activities, and the task tracker. It also opens the task list when a main task has been finished.
///
/// It takes the top 80 points of the panel space. Its host chooses its form and gives the back button an action.
class PlayerInfoLayer : public HeadBar {
public:
    PlayerInfoLayer();

    void useHeadBtn() override;
    void useBackBtn() override;
    void useTaskBtn() override;
    void showNewUI(bool show) override;
    /// Hides them all.
    void useNull();
    ui::Button* backBtn() const override { return backBtn_.get(); }
    std::function<void()> restorer() const override;

    TaskManager* helpTask() const;
    Node* getAddPowerButton() const { return layout_->find("Panel_51"); }

    /// Opens the task list under the bars, once a card's reveal has had its time. Does nothing if one is open or due.
    void showTastWind();
    /// Finished tasks open no list from now until the bar next comes on stage.
    void removeTaskEvent() { taskChanges_.cancel(); }

    /// Buys stamina without asking.
    void network_request();
    /// Asks for the count of unread mail.
    void network_mail();
    /// Shows the first task on the banner tagged `kBannerTag`, if a host has given the bar one: a label "title" and a
    /// "light" that blinks once the task is finished.
    void updateTaskUI();
    static constexpr int kBannerTag = 5555;

protected:
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override;

private:
    RunLabel* addCounter(std::string_view panel);
    void wireControls();
    void addPhyPower();
    void getTask();

    void updatePlayer();
    void updateActivityRed();
    void updateVipNode();
    void checkTask();

    Ref<Node> layout_;
    Ref<Node> selfBtn_;
    Ref<ui::Button> backBtn_;
    Ref<RunLabel> coins_;
    Ref<RunLabel> diamonds_;
    int maxStamina_;
    int vipShown_ = 0;
    Listeners listeners_;
    Subscription taskChanges_;
};

}  // namespace salient
