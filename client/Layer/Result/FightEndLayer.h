#pragma once

#include "client/Layer/Result/FinishReport.h"
#include "client/Layer/Result/ResultBar.h"
#include "client/Layer/Result/ResultExits.h"

namespace salient {

/// The common result screen of stages, tactical maps, daily copies, robberies, field battles and races. It picks the
/// panel that fits the mode and the outcome, reports a win, and leads on. Its parent must cover the screen.
class FightEndLayer : public Layer {
public:
    explicit FightEndLayer(const FightEndArgs& args);

protected:
    void onEnter() override;
    void onExit() override;

private:
    void showVictory(const std::optional<Robbery>& robbery);
    void showDefeat(bool isRobResource);
    void askToReplay(bool isRobResource);
    ResultActions actionsWith(std::function<void()> retry);

    ResultExits exits_;
    Growth growth_ = Growth::fromNow();
};

}  // namespace salient
