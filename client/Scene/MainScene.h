#pragma once

#include "client/Com/Listeners.h"
#include "client/Scene/NewScene.h"
#include "client/Scene/PlayerInfoLayer.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

/// The shell of the older screens: the top bar, the marquee, and a menu of nine entries along the bottom.
class MainScene : public NewScene {
public:
    MainScene();

    /// The top bar.
    PlayerInfoLayer* hand() const { return hand_.get(); }
    /// What the top bar's back button leads to.
    void backTo(SceneMaker next);
    /// Shows or hides the menu.
    void isShowButtom(bool show) { menu_->setVisible(show); }

    /// These two ask the server, and have the entry glitter if a reward waits: a chest of the day's liveness, or that
    /// of a level's goals.
    void network_activity();
    void network_task();

protected:
    // A subclass that overrides these calls them too.
    void onEnter() override;
    void onEnterTransitionFinish() override { playMenuMusic(); }
    void onExit() override { listeners_.clear(); }

private:
    void resetButtonState();
    void showAction(int entry, bool waits);

    Ref<PlayerInfoLayer> hand_;
    Ref<Node> menu_;
    Listeners listeners_;
};

}  // namespace salient
