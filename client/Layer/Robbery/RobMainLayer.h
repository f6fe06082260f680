#pragma once

#include <functional>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/PlayerRecords.h"
#include "engine/UI/Button.h"

namespace salient {

/// The window of the five who hold a fragment, for a popup host. Each can be looked at and robbed.
class RobMainLayer : public Node {
public:
    RobMainLayer(const std::vector<PlayerVsSnap>& opponents, int fragmentID);

    /// The button of the weakest, whom the guide points at.
    ui::Button* help_btn_rob() const { return help_btn_rob_.get(); }

protected:
    /// Also after a battle, in which the player may have reached a level.
    void onEnter() override { askLivePoints(); }

private:
    void showFragment();
    void updatePlayerInfo(const std::vector<PlayerVsSnap>& opponents);
    void showOpponent(int place, const PlayerVsSnap& opponent);
    void lookAt(int place) const;
    void askToFight(int place);
    void sendToFight(int place);

    void askOpponents(std::function<void()> done);
    void changeOpponents();
    void changeTimeUp();

    void askLivePoints();
    void offerLivePoints();
    void updateHuoLi(int livePoints);
    void showOwn();

    int cardID_;  ///< The fragment.
    std::vector<PlayerVsSnap> snap_;
    std::optional<int> curHuoLi_;  ///< The live points; empty until the server has told them.
    int changeTime_ = 0;           ///< Seconds until the list may be changed again.
    Subscription changeHand_;
    Ref<ui::Button> changeBtn_;
    Ref<Node> changeTimeLabel_;
    Ref<ui::Button> help_btn_rob_;
};

}  // namespace salient
