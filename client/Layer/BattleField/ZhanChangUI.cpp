/*
 * Shows a race as two lanes that run towards each other along a row of mirrored towers, with a
 * progress bar for each side. The race is read from PlayerInfo on construction, with its winner
 * already known, so the display plays out a settled result. Beaten bosses change the towers, move
 * both portraits and reveal times. Progress can be set directly with showProgress or run on timers
 * with updateProge; both end in show, which keeps bar and percentage together.
 */
#include "client/Layer/BattleField/ZhanChangUI.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "client/Com/Routes/Daily.h"
#include "client/Global/BattleField.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/BattleField/RaceTimes.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/ProgressBarNew.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kTowerY = -10;
constexpr Vec2 kTimeAboveTower{0, 62};
constexpr float kTimeFontSize = 14;
constexpr int kTimeZ = 1000;
constexpr Vec2 kPortraitAboveTower{0, 25};
constexpr float kPortraitBesideRoad = 50;
constexpr float kPortraitScale = 0.7f;

constexpr float kWinnersLead = 0.2f;
constexpr float kProgeStep = 0.02f;
constexpr int kProgeSteps = 100;
constexpr int kProgeAction = 1;

/// How the towers stand, by the number of bosses.
struct TowerRow {
    float first;
    float spacing;
    std::vector<int> kinds;  ///< The towers' guns, which grow towards the middle.
};

// For n bosses there are 2n - 1 towers: each boss has one on either side, and the last shares the
// middle one. Three bosses give five towers at x 40, 110, 180, 250 and 320. For other counts the
// list of kinds is empty, which addTowers and setAction both have to allow for.
TowerRow rowFor(int bossCount) {
    switch (bossCount) {
        case 2: return {60, 125, {4, 1, 4}};
        case 3: return {40, 70, {4, 3, 1, 3, 4}};
        case 4: return {30, 50, {4, 3, 2, 1, 2, 3, 4}};
        default: return {50, 50, {}};
    }
}

const char* nameOf(ZhanChangUI::TowerAction action) {
    switch (action) {
        case ZhanChangUI::TowerAction::Hurt: return "hurt";
        case ZhanChangUI::TowerAction::Die: return "die";
        default: return "idle";
    }
}

EnterBgRequest::Reply runningRace() {
    // An empty race stands in when none is stored, so callers need no test of their own.
    return PlayerInfo::BattleFieldData.value_or(EnterBgRequest::Reply{});
}

/// Of the last card in the line-up.
std::string ownPortrait() {
    std::string icon;
    for (const FormationGridSnap& entry : PlayerInfo::state.formationGridSnapList) {
        // Entries without a card or a matching look are skipped and leave the portrait found so
        // far.
        const SoldierSnap* card = PlayerInfo::findCard(entry.soldierID);
        const auto* look = card ? DataManager::getSoldierJieDuanFusion(card->tempID, card->jieDuan) : nullptr;
        if (look) icon = look->text("headIcon");
    }
    return icon;
}

std::string anyPortrait() {
    // Being static, the list is queried once, at the first call, and reused for later races.
    static const auto looks = DataManager::getDataBySQLString(
        "SELECT headIcon FROM SoldierJieDuanFusion WHERE tempID BETWEEN 101 AND 259 AND jieDuan BETWEEN 1 AND 5");
    return base::Random::cosmetics().pick(looks).text("headIcon");
}

void askToLeave(Owner owner) {
    const auto leave = [] {
        Loading::createAndRun([] {
            Tool::setInitGameSpeed();
            leaveBattleFor(Routes::battlefieldScene());
        });
    };
    TipsWindow::create({.msg = "是否确定退出战场?",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = leave,
                        .owner = std::move(owner)});
}

}  // namespace

ZhanChangUI::ZhanChangUI(int bossCount)
    : own_(runningRace().a.value_or(BgSnap{})),
      opponent_(runningRace().b.value_or(BgSnap{})),
      isWin_(runningRace().isWin),
      num_(bossCount),
      root_(add(csh::createWidget("res/ccsui/ZhanChangTopUI.json"))) {
    UIScale::setUIScale(root_->find("root"), root_->find("root")->size());
    root_->find<ui::Button>("Button_7_0")->onTap([this] { askToLeave(this); });
    left_.bar = root_->find("Panel_2")->emplace<ProgressBarNew>("ZhangChangUIBar");
    left_.percent = root_->find<engine::Label>("Label_5");
    right_.bar = root_->find("Panel_2_0")->emplace<ProgressBarNew>("ZhangChangUIBar2");
    right_.percent = root_->find<engine::Label>("Label_5_0");
    addPlates();
    addTowers();
    // The portraits start beside the first and the last tower, so the towers must stand by now.
    addPortraits();
    show(left_, 0);
    show(right_, 0);
}

std::unique_ptr<RaceBar> Routes::raceBar(int bossCount) {
    return std::make_unique<ZhanChangUI>(bossCount);
}

void ZhanChangUI::addPlates() {
    const auto fill = [this](const char* plate, const BgSnap& side) {
        Node* node = root_->find(plate);
        node->child<engine::Label>("Label_9")->setText(side.name);
        node->child<engine::Label>("Label_9_0")->setText(std::to_string(side.fight));
        Node* frame = node->child("Panel_10");
        auto* icon = frame->emplace<ui::Image>(Tool::getPlayerIcon());
        icon->setSize(frame->size());
        icon->setPosition(frame->size().center());
    };
    fill("Image_7", own_);
    fill("Image_7_0", opponent_);
}

// Towers left of the middle are flipped. Of five, those at index 0 and 1 satisfy 2i + 1 < 5 and
// are turned, while the middle one at index 2 keeps its direction.
void ZhanChangUI::addTowers() {
    const TowerRow row = rowFor(num_);
    // A row without kinds still gets seven towers.
    const std::size_t count = row.kinds.empty() ? 7 : row.kinds.size();
    Node* road = root_->find("Panel_48_1");
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 place{row.first + static_cast<float>(i) * row.spacing, kTowerY};
        auto* tower = towers_.emplace_back(road->emplace<SkeletonPlayer>("res/ui_animation/tower.json"));
        tower->setPosition(place);
        // The guns aim left, and those of the player's half at the opponent's.
        if (2 * i + 1 < count) tower->setScaleX(-1);
        // This gives each tower an animation to start with. The loop over the bosses then replaces
        // it by the idle of the tower's own kind; without kinds it simply remains.
        tower->Play("paotai01_idle");
        auto* time = times_.emplace_back(road->add(
            Label::create(
                {.text = "0:00", .fontSize = kTimeFontSize, .color = COLOR_YELLOW_1, .pos = place + kTimeAboveTower}),
            kTimeZ));
        // The time stays hidden until showTime has a real one for this tower.
        time->setVisible(false);
    }
    for (int boss = 1; boss <= num_; ++boss) setAction(boss, TowerAction::Idle);
}

void ZhanChangUI::addPortraits() {
    Node* road = root_->find("Panel_48_1");
    const auto place = [&](Lane& lane, const std::string& icon, Vec2 start, float facing) {
        // A facing of -1 makes the horizontal scale negative, which turns the right lane's
        // portrait around.
        lane.portrait = road->emplace<ui::Image>(icon + ".png");
        lane.portrait->setScale(facing * kPortraitScale, kPortraitScale);
        lane.portrait->setPosition(start + kPortraitAboveTower);
    };
    place(left_, ownPortrait(), towers_.front()->position() - Vec2{kPortraitBesideRoad, 0}, 1);
    place(right_, anyPortrait(), towers_.back()->position() + Vec2{kPortraitBesideRoad, 0}, -1);
}

void ZhanChangUI::setAction(int bossIndex, TowerAction action) {
    const std::vector<int> kinds = rowFor(num_).kinds;
    // Bosses count from 1. Any number outside the list of kinds is ignored, so with an empty list
    // the call does nothing.
    if (bossIndex < 1 || bossIndex > std::ssize(kinds)) return;
    // Kind 4 with Die gives "paotai04_die". Both towers of a boss share the animation, which
    // relies on the kinds being symmetrical.
    const std::string animation = fmt::format("paotai{:02}_{}", kinds[towerOf(bossIndex)], nameOf(action));
    towers_[towerOf(bossIndex)]->Play(animation);
    // For the middle tower both indices agree, and the animation must not be started twice.
    if (mirrorOf(bossIndex) != towerOf(bossIndex)) towers_[mirrorOf(bossIndex)]->Play(animation);
}

void ZhanChangUI::showBossBeaten(int bossIndex) {
    setAction(bossIndex, TowerAction::Die);
    updateUI(bossIndex);
}

// Both portraits move to the same boss, whichever side is faster. The indices go straight into the
// list of towers, so the boss must have one.
void ZhanChangUI::updateUI(int bossIndex) {
    left_.portrait->setPosition(towers_[towerOf(bossIndex)]->position() + kPortraitAboveTower);
    right_.portrait->setPosition(towers_[mirrorOf(bossIndex)]->position() + kPortraitAboveTower);
    showTime(towerOf(bossIndex), own_, bossIndex);
    showTime(mirrorOf(bossIndex), opponent_, bossIndex);
}

void ZhanChangUI::showTime(std::size_t tower, const BgSnap& side, int bossIndex) {
    // A side with no time recorded for this boss leaves the label as it is.
    if (bossIndex > std::ssize(side.bossTimeMss)) return;
    // The label covers this boss alone: its fight plus a single road, not the sum since the start.
    times_[tower]->setText(raceTimeText(side.bossTimeMss[towerOf(bossIndex)] + roadTimeMs()));
    times_[tower]->setVisible(true);
}

void ZhanChangUI::showProgress(float ratio) {
    // The winner pulls ahead after the first boss and after the second, and stays there.
    const float lead = kWinnersLead * static_cast<float>(std::min(runState.BOSS_INDEXT - 1, 2));
    // At boss index 3 the lead is 0.4, so a ratio of 0.5 shows 90% for the winner and 50% for the
    // loser. The cap keeps the lead from passing the end.
    show(left_, std::min(1.0f, ratio + (isWin_ ? lead : 0)));
    show(right_, std::min(1.0f, ratio + (isWin_ ? 0 : lead)));
}

void ZhanChangUI::show(Lane& lane, float ratio) {
    // An unchanged ratio would only restart the bar. Zero is let through because the constructor
    // needs it to draw the initial state.
    if (ratio == lane.ratio && ratio != 0) return;
    lane.ratio = ratio;
    lane.bar->runTo(ratio);
    // A share that is a whole number of hundredths must not be rounded up for its last bit.
    constexpr float kRoundingError = 1e-3f;
    // Other shares are rounded up, so 0.333 reads 34%.
    lane.percent->setText(fmt::format("{}%", static_cast<int>(std::ceil(ratio * 100 - kRoundingError))));
}

void ZhanChangUI::updateProge() {
    const auto run = [this](Lane& lane, const BgSnap& side) {
        // Each side ticks at its own pace, a hundredth of its total time: 50000 ms gives a tick
        // every 0.5 seconds. The slower side therefore advances more slowly.
        const float interval = static_cast<float>(totalTimeMs(side)) / 1000 / kProgeSteps;
        // The lane captured by reference is a member of this object, not a local, so it is still
        // there when the timer fires.
        every(
            interval, [&lane] { show(lane, std::min(1.0f, lane.ratio + kProgeStep)); }, kProgeAction);
    };
    run(left_, own_);
    run(right_, opponent_);
}

void ZhanChangUI::onExit() {
    // The timers of updateProge run under this number.
    stopAction(kProgeAction);
}

}  // namespace salient
