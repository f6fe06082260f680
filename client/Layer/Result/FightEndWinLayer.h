#pragma once

#include "client/Com/Routes/Result.h"
#include "client/Layer/Result/FinishReport.h"
#include "client/Layer/Result/ResultBar.h"
#include "client/Layer/Result/ResultGuide.h"

namespace salient {

class LuckyDraw;
class ResultCrest;

/// Stages a victory: the stars, the player's experience, that of his troops, the lucky cards with the other rewards,
/// and the buttons that lead on. A step that has nothing to show is left out. It shows nothing until it is started.
class FightEndWinLayer : public Layer {
public:
    /// `growth` must outlive it, and is read as each step comes.
    FightEndWinLayer(const Growth& growth, const ResultActions& actions);

    void startShow(int stars, GuanKaAwardSnap awards, std::vector<RewardEntry> rewards);
    /// A robbery has only the lucky cards, and the fragment that it has or has not brought.
    void showRobbery(const Robbery& robbery);
    /// The server has not accepted the win: there are only the buttons. The show may still follow, and takes their
    /// place.
    void showUnsettled();

private:
    enum class Step { Waiting, Stars, StarsOver, Player, Army, Rewards };

    void hurry();
    void endStars();
    void showPlayerInfo();
    void showLevelUp();
    void showUnlock();
    void offerContinue();
    void goOn();
    void showArmyInfo();
    void showStageRewards();
    /// `prizes` lies under the cards, and shows once one of them is touched.
    void runCardAction(const std::vector<GuanKaRandomSnap>& cards, std::unique_ptr<Node> prizes);
    void showSelectCardUI();
    Node* findControl(ResultGuide::Control control) const;

    const Growth& growth_;
    GuanKaAwardSnap awards_;
    std::vector<RewardEntry> rewards_;
    Step step_ = Step::Waiting;
    bool isHurried_ = false;
    ResultGuide guide_;

    ResultCrest* crest_;
    ResultBar* bar_;
    ui::Button* continueBtn_;
    Ref<Node> page_;  ///< What the paper shows now.
    Ref<Node> share_;
    Ref<Node> prizes_;
    Ref<LuckyDraw> draw_;
};

}  // namespace salient
