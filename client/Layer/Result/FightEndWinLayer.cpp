/*
 * Runs the victory show as a chain of steps kept in step_. Timers and the panels' callbacks carry
 * it from the stars through the player's gains until offerContinue shows the button; goOn then
 * swaps the page for the army or the rewards. startShow begins the chain, showRobbery jumps
 * straight to the rewards, and showUnsettled offers just the button bar. The rewards step ends in
 * showSelectCardUI, where the prizes and the bar appear. growth_ is read as late as possible, so
 * pushes that arrive during the show still count.
 */
#include "client/Layer/Result/FightEndWinLayer.h"

#include "client/Com/SoundEffects.h"
#include "client/Global/LevelUp.h"
#include "client/Global/OpenControl.h"
#include "client/Layer/Result/ArmyGainPanel.h"
#include "client/Layer/Result/LuckyDraw.h"
#include "client/Layer/Result/PlayerGainPanel.h"
#include "client/Layer/Result/ResultCrest.h"
#include "client/Layer/Result/ShareButton.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Popup/OpenLockNode.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr float kStarSeconds = 2;
// Equals kStarSeconds / kHurriedTimeScale, 2 / 4 = 0.5, so that the hurried wait fits the sped-up
// stars. The three belong together when one is changed.
constexpr float kHurriedStarSeconds = 0.5f;
constexpr float kHurriedTimeScale = 4;
constexpr float kLevelUpDelay = 0.7f;
constexpr float kUnlockSeconds = 1.5f;
constexpr float kDrawDelay = 0.3f;
constexpr float kPrizeFadeSeconds = 0.5f;
constexpr float kBarSeconds = 0.2f;
constexpr float kGuideAfterPick = 0.6f;
/// Moves the share button from beside the army's figures to below the middle card.
constexpr float kShareShift = -49;

/// The notice of the last two functions that a level opens; null if it opens none. Line-up slots do not count, nor does
/// what has no text, because the level alone is not enough to use it.
std::unique_ptr<OpenLockNode> unlockNotice(int level) {
    std::vector<OpenLockNode::Cell> cells;
    for (const Row* row : DataManager::getDataInsertTable("FunctionOpen", "openlevel", level)) {
        const std::string& text = row->text("openingFunction1");
        const bool isSlot = OpenControl::func{row->integer("functionID")} == OpenControl::func::formation;
        // Each find goes to the front, so the rows end up in reverse: A, B, C become C, B, A, and
        // the notice takes C and B.
        if (!isSlot && !text.empty()) cells.insert(cells.begin(), {text, row->text("icon")});
    }
    // Level 1 and below never give a notice, even if the table has rows for them.
    if (level <= 1 || cells.empty()) return nullptr;
    if (cells.size() == 1) return std::make_unique<OpenLockNode>(cells[0]);
    return std::make_unique<OpenLockNode>(cells[0], cells[1]);
}

std::unique_ptr<Node> stagePrizes(std::vector<RewardEntry> rewards) {
    auto prizes = csh::createNormal("res/ncsui/FightEndRewards.json");
    prizes->find("strip")->emplace<FightEndLayerPickupPanel>(std::move(rewards));
    return prizes;
}

std::unique_ptr<Node> robberyPrizes(int splitTempID) {
    auto prizes = csh::createNormal("res/ncsui/FightEndLoot.json");
    // A splitTempID of 0 means that no fragment was brought: the "won" part is hidden and no card
    // is made. Otherwise "missed" is hidden and the card shows one piece.
    prizes->child(splitTempID == 0 ? "won" : "missed")->setVisible(false);
    if (splitTempID != 0) {
        prizes->find("card")->add(Tool::createGoodsCard({.id = splitTempID, .num = 1}))->showClickTips();
    }
    return prizes;
}

}  // namespace

// The guide gets a callback instead of the controls, since bar_ and continueBtn_ are set only in
// the body. It must not ask for a control before that.
FightEndWinLayer::FightEndWinLayer(const Growth& growth, const ResultActions& actions)
    : growth_(growth),
      guide_(*this, [this](ResultGuide::Control control) { return findControl(control); }),
      crest_(emplace<ResultCrest>(true)) {
    se::PlayMusic("res/sound/win_bgm.mp3", true);
    // Leaving from the rewards first moves the guide on; this has to happen before leave, which
    // takes the player away from the screen. In the other steps the guide is left alone.
    const auto leave = [this, leave = actions.leave] {
        if (step_ == Step::Rewards) guide_.showHelpLayer();
        leave();
    };
    bar_ = emplace<ResultBar>(ResultActions{actions.retry, leave});
    continueBtn_ =
        crest_->paper()->add(csh::createNormal("res/ncsui/FightEndWin.json"))->find<ui::Button>("continueBtn");
    continueBtn_->onTap([this] { goOn(); });
    listenToTouches({.ended = [this](const Touch&) { hurry(); }});
}

void FightEndWinLayer::startShow(int stars, GuanKaAwardSnap awards, std::vector<RewardEntry> rewards) {
    awards_ = std::move(awards);
    rewards_ = std::move(rewards);
    step_ = Step::Stars;
    // Clears what showUnsettled may have put up, since a late answer can start the show after it.
    bar_->hide();
    crest_->paper()->find("unsettled")->setVisible(false);
    crest_->showStars(stars);
    delay(kStarSeconds, [this] { endStars(); });
}

void FightEndWinLayer::showRobbery(const Robbery& robbery) {
    crest_->showStars(0);
    // Robbing again is offered only if this robbery brought no fragment.
    bar_->offerRobbingAgain(robbery.splitTempID == 0);
    runCardAction(robbery.randomList, robberyPrizes(robbery.splitTempID));
}

void FightEndWinLayer::showUnsettled() {
    if (bar_->isVisible()) return;
    crest_->showEnd();
    crest_->paper()->find("unsettled")->setVisible(true);
    bar_->rise(0, kBarSeconds);
}

// A touch during the stars speeds them up. In the short StarsOver step it is remembered in
// isHurried_ for the player's panel, and in the other steps it does nothing.
void FightEndWinLayer::hurry() {
    if (step_ == Step::Stars) {
        crest_->setTimeScale(kHurriedTimeScale);
        delay(kHurriedStarSeconds, [this] { endStars(); });
    } else if (step_ == Step::StarsOver) {
        isHurried_ = true;
    }
}

void FightEndWinLayer::endStars() {
    // The timer of startShow and one for each hurried touch all end here; the first moves the step
    // on and the later ones stop. After a touch at 1 s the stars end at 1.5 s, and the timer due
    // at 2 s finds another step.
    if (step_ != Step::Stars) return;
    step_ = Step::StarsOver;
    crest_->loop();
    delay(0, [this] { showPlayerInfo(); });
}

void FightEndWinLayer::showPlayerInfo() {
    step_ = Step::Player;
    if (!awards_.playerExpSnap) {
        // Called although there is no page to wait on, because it begins the guide that
        // showArmyInfo uses next. goOn hides the button again at once.
        offerContinue();
        return goOn();
    }
    page_ = crest_->paper()->emplace<PlayerGainPanel>(*awards_.playerExpSnap, isHurried_, [this] {
        // Tested when the panel has finished, not when it opens, so a level-up pushed in between
        // is still shown.
        if (!growth_.levelUp) return offerContinue();
        delay(kLevelUpDelay, [this] { showLevelUp(); });
    });
}

void FightEndWinLayer::showLevelUp() {
    PlayerInfo::showLvUpLayer(*this, *growth_.levelUp, [this] { showUnlock(); });
}

void FightEndWinLayer::showUnlock() {
    // levelUp is read without a test, as this is reached only through showLevelUp, which
    // showPlayerInfo calls once it is set.
    auto notice = unlockNotice(growth_.levelUp->curlv);
    if (!notice) return offerContinue();
    add(std::move(notice))->run(act::sequence({act::delay(kUnlockSeconds), act::removeSelf()}));
    delay(kUnlockSeconds, [this] { offerContinue(); });
}

void FightEndWinLayer::offerContinue() {
    continueBtn_->setVisible(true);
    guide_.begin();
    guide_.setVisible(true);
}

void FightEndWinLayer::goOn() {
    continueBtn_->setVisible(false);
    if (page_) page_->removeFromParent();
    // Player leads to the army and Army to the rewards. step_ must therefore still name the page
    // being left.
    step_ == Step::Player ? showArmyInfo() : showStageRewards();
}

void FightEndWinLayer::showArmyInfo() {
    step_ = Step::Army;
    guide_.showHelpLayer();
    guide_.setVisible(false);
    // Without an army there is neither a page nor a share button, which is why share_ is tested
    // later on.
    if (!ArmyGainPanel::hasArmy()) return showStageRewards();
    page_ = crest_->paper()->add(std::make_unique<ArmyGainPanel>(growth_, [this] { offerContinue(); }), -1);
    share_ = crest_->paper()->emplace<ShareButton>(awards_.shareTime);
}

void FightEndWinLayer::showStageRewards() {
    runCardAction(awards_.guanKaRandomSnapList, stagePrizes(rewards_));
}

void FightEndWinLayer::runCardAction(const std::vector<GuanKaRandomSnap>& cards, std::unique_ptr<Node> prizes) {
    step_ = Step::Rewards;
    guide_.setVisible(false);
    if (share_) share_->setX(kShareShift);
    prizes_ = crest_->paper()->add(std::move(prizes));
    prizes_->setVisible(false);
    const auto guideOn = [this] { delay(kGuideAfterPick, [this] { guide_.showHelpLayer(); }); };
    // With no cards to touch, the prizes appear at once, moved by half the height that the cards
    // would have taken.
    if (cards.empty()) {
        prizes_->setY(prizes_->y() + LuckyDraw::kHeight / 2);
        showSelectCardUI();
        return guideOn();
    }
    // The caller's list may be gone when the delay ends, so the lambda keeps its own copy of
    // cards.
    delay(kDrawDelay, [this, cards, guideOn] {
        // The first touch uncovers the prizes and the bar; the guide goes on only after the pick,
        // 0.6 s later.
        draw_ = crest_->paper()->emplace<LuckyDraw>(
            cards, LuckyDraw::Events{.touched = [this] { showSelectCardUI(); }, .picked = guideOn});
        guide_.showHelpLayer();
    });
}

void FightEndWinLayer::showSelectCardUI() {
    if (share_) share_->removeFromParent();
    bar_->rise(0, kBarSeconds);
    prizes_->setVisible(true);
    prizes_->setOpacity(0);
    prizes_->run(act::fadeIn(kPrizeFadeSeconds));
}

Node* FightEndWinLayer::findControl(ResultGuide::Control control) const {
    switch (control) {
        case ResultGuide::Control::Continue: return continueBtn_;
        // There is no middle card until the draw has been laid out, and none at all if the list of
        // cards was empty.
        case ResultGuide::Control::LuckyCard: return draw_ ? draw_->middleCard() : nullptr;
        case ResultGuide::Control::Return: return bar_->returnBtn();
        case ResultGuide::Control::None: break;
    }
    return nullptr;
}

}  // namespace salient
