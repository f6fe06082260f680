#pragma once

#include "client/Layer/Battle/FightLayer.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

class Deployment;
class RoundLoop;
struct Verdict;

/// A battle that the client fights itself: a stage, a battle of a tactical map, a daily copy or the endless challenge.
/// The armies march in, the player deploys and starts, the rounds run, and the outcome goes to a result screen.
class SimulatedBattle : public FightLayer, public GuideHost {
public:
    explicit SimulatedBattle(FightArgs fight);

    /// The stars of an endless battle: one each for winning, for being quick and for losing no unit.
    int CheckWuXianStar(bool won) const;

    /// The guide of the player's first battle.
    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    /// 1 is the unit to drag, 2 the start button.
    Node* getHelpLayerButton(int number) override;

protected:
    bool hasBoss() const override { return hasBoss_; }
    void onEnter() override;
    void onExit() override;

private:
    SimulatedBattle(FightArgs& fight, const Row* bossdata);

    void CreateRoles();
    HudOptions hudOptions();
    void createRoundLoop();
    void createWuxianPanel();

    void beginDeployment();
    void onStartTapped();
    void start();
    void saveLineUp() const;
    void onFallen(BattleUnit& unit);
    void dropItem(const BattleUnit& runaway);

    void onDecided(const Verdict& verdict);
    void closeOut(const Verdict& verdict);
    int endlessStars(bool won, int rounds) const;
    void finishEndless(bool won);
    void showStageResult(bool won);
    /// Plays the talk that a column of the stage's `Talk` row names, unless there is none or it is not due.
    bool playTalk(std::string_view column);
    void reStart();

    const Row* bossdata_;  ///< Null in the endless challenge.
    Ref<BattleUnit> boss_;
    bool hasBoss_ = false;
    Ref<Deployment> deployment_;
    RoundLoop* rounds_ = nullptr;
    Ref<Node> wuxianPanel_;
    HelpSlot help_;
    bool isPerfect_ = true;
    Subscription restartListener_;
    Subscription talkListener_;
};

}  // namespace salient
