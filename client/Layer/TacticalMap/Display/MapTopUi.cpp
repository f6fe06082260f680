/*
 * Binds the controls of a loaded layout to the map's callbacks and shows fuel, progress, speed and
 * tickets in it. The constructor finds the widgets, fills in the first values and connects the
 * buttons; after that the map pushes changes through the update methods. Most button taps pass
 * through bindControl(), which drops them while the map is locked. The fuel bar serves two
 * purposes, the present fuel and the blinking forecast of a move, so resetOilFor() has to end what
 * updateOilFor() began.
 */
#include "client/Layer/TacticalMap/Display/MapTopUi.h"

#include <fmt/format.h>

#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/UI/Button.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kPortraitScale = 0.45f;
constexpr float kLowFuelPercent = 30;
constexpr float kLastFuelPercent = 10;
constexpr float kSlowBlinkSeconds = 0.2f;
constexpr float kFastBlinkSeconds = 0.1f;
constexpr int kForecastOpacity = 100;
constexpr float kTipSeconds = 3;
constexpr float kProgressMarkLag = 5;
constexpr Vec2 kAutoButtonDrop{0, -10};
constexpr float kAutoButtonDropSeconds = 0.1f;
/// The ticket has left the bag by then.
constexpr float kTicketRecountSeconds = 0.5f;

// Fades out and in without end; a full blink takes twice the time given, so 0.2 makes 0.4 seconds.
Action blinking(float halfPeriod) {
    return act::forever(act::sequence({act::fadeOut(halfPeriod), act::fadeIn(halfPeriod)}));
}

}  // namespace

// Members are initialised in the order of their declaration, so root_, fuelBar_ and progressFlag_
// must be declared ahead of those that are derived from them.
MapTopUi::MapTopUi(int curOil, int maxOil, MapTopActions actions)
    : actions_(std::move(actions)),
      maxOil_(maxOil),
      root_(add(csh::create("res/ncsui/fightLayer.json"))),
      fuelBar_(root_->find<ui::LoadingBar>("oilProgressBar")),
      forecastBar_(fuelBar_->parent()->add(csh::createNormal("res/ncsui/MapOilBar.json"))->as<ui::LoadingBar>()),
      forecastText_(root_->find<engine::Label>("oilForLabel")),
      progressBar_(root_->find<ui::LoadingBar>("battleBarFgSprite")),
      progressFlag_(root_->find("battleBarFlag")),
      progressText_(root_->find<engine::Label>("battleBarLabel")),
      progressStart_(progressFlag_->x()) {
    forecastBar_->setPosition(fuelBar_->position());
    forecastText_->run(blinking(kSlowBlinkSeconds));
    showFuel(curOil);
    addPortrait();
    addStopControl();
    bindControls();
    updateAotuItemNum();
}

void MapTopUi::onEnter() {
    Tool::setSaveGameSpeed();
    showSpeed();
}

void MapTopUi::addPortrait() {
    portrait_ = root_->find("portrait")
                    ->emplace<CommanderAvatar>(AvatarDesc{.id = CommanderAvatar::inUse(), .scale = kPortraitScale});
    if (PlayerInfo::state.currentLeader)
        root_->find<engine::Label>("Label_50")->setText(PlayerInfo::state.currentLeader->name);
}

void MapTopUi::showMood(Mood mood) {
    // Indexed by the value of Mood, so the order here must match the enum; a value past the end
    // throws.
    static constexpr std::array kAnimations{"happy", "shock", "die"};
    portrait_->PlayByName(kAnimations.at(static_cast<std::size_t>(mood)));
}

// Fuel and progress

void MapTopUi::showFuel(int curOil) {
    // The 100.0 keeps the division from being done in integers, and a maximum of 0 gives an empty
    // bar.
    fuelBar_->setPercent(maxOil_ > 0 ? 100.0 * curOil / maxOil_ : 0);
    root_->find<engine::Label>("oilProgressLabel")->setText(fmt::format("{}/{}", curOil, maxOil_));
}

// While fuel is low, the alarm is set only when its level changes, so that updates do not restart
// the blinking. With a maximum of 100, fuel of 25 starts the slow alarm and 8 the fast one; back
// at 20 it stays fast, and only above 30 does it stop.
void MapTopUi::updateOil(int curOil) {
    showFuel(curOil);
    const float percent = fuelBar_->percent();
    if (percent > kLowFuelPercent) {
        setAlarm(FuelAlarm::Off);
    } else if (alarm_ == FuelAlarm::Off) {
        setAlarm(FuelAlarm::Slow);
    } else if (alarm_ == FuelAlarm::Slow && percent <= kLastFuelPercent) {
        setAlarm(FuelAlarm::Fast);
    }
}

void MapTopUi::setAlarm(FuelAlarm alarm) {
    alarm_ = alarm;
    Node* glow = root_->find("oilSpriteBg");
    glow->stopAllActions();
    glow->setVisible(alarm != FuelAlarm::Off);
    if (glow->isVisible()) glow->run(blinking(alarm == FuelAlarm::Fast ? kFastBlinkSeconds : kSlowBlinkSeconds));
}

void MapTopUi::updateOilFor(float percent, int cost) {
    fuelBar_->stopAllActions();
    fuelBar_->setOpacity(kForecastOpacity);
    fuelBar_->run(blinking(kSlowBlinkSeconds));
    forecastBar_->setVisible(true);
    forecastBar_->setPercent(percent);
    forecastText_->setText(fmt::format("-{}", cost));
    forecastText_->setVisible(cost > 0);
}

void MapTopUi::resetOilFor() {
    fuelBar_->stopAllActions();
    // The blinking may have been stopped halfway through a fade, so full opacity has to be
    // restored.
    fuelBar_->setOpacity(255);
    forecastBar_->setVisible(false);
    forecastText_->setVisible(false);
}

void MapTopUi::GetOilTips(int amount) {
    Node* tip = root_->find("oilGetTipsBg");
    tip->find<engine::Label>("oilGetLabel")->setText(fmt::format("你获得了行动力{}", amount));
    tip->stopAllActions();
    // An earlier tip may have been cut off while fading, or have faded out entirely.
    tip->setOpacity(255);
    tip->run(act::sequence({act::show(), act::fadeOut(kTipSeconds), act::hide()}));
}

void MapTopUi::updateBattleBar(float percent) {
    progressBar_->setPercent(percent);
    progressText_->setText(fmt::format("{}%", static_cast<int>(percent)));
    // Measured from the flag's place in the layout, so calls do not add up. With a start of 50, a
    // width of 200 and 45.6 percent, the mark stands at 50 - 5 + 91 = 136 and the text says 45%.
    const float x = progressStart_ - kProgressMarkLag + std::floor(progressBar_->width() * percent / 100);
    progressFlag_->setX(x);
    progressText_->setX(x);
}

void MapTopUi::showGoal(const std::string& words) {
    root_->find("battleBar")->setVisible(false);
    root_->find<engine::Label>("goalLabel")->setText(words);
}

// Controls

void MapTopUi::bindControl(ui::Button* button, std::function<void()> action) {
    button->onTap([action = std::move(action)] {
        // Checked at each tap and not when binding, so a lock takes effect at once and lifts by
        // itself.
        if (!guideState.HELP_LOCK_MAP && mapState.PLAY_ACTION != MapPhase::PLAY_TOBOSS) action();
    });
}

void MapTopUi::bindControls() {
    const auto button = [this](std::string_view name) { return root_->find<ui::Button>(name); };
    button("boxBgSprite")->onTouch([this](ui::TouchPhase phase, const Touch&) {
        // Only the opening touch heeds the lock. Any later phase but a move reports false even
        // when locked, so a box already opened can still be closed.
        if (phase != ui::TouchPhase::Moved)
            actions_.callBox(phase == ui::TouchPhase::Began && !guideState.HELP_LOCK_MAP);
    });
    bindControl(button("messageButton"), [this] {
        Tool::setGameSpeed();
        showSpeed();
    });
    bindControl(button("backButton"), actions_.callReturn);
    bindControl(button("autoButton"), [this] {
        actions_.autoPressed();
        actions_.callNewAuto();
    });
    bindControl(button("nextButton"), actions_.callNext);

    button("autoButton")->run(act::moveBy(kAutoButtonDropSeconds, kAutoButtonDrop));
    button("nextButton")->setVisible(!Config::mapDebug);
    root_->find("controls")->setVisible(!MainMapLayer::isGuided());
}

void MapTopUi::updateAotuItemNum() {
    root_->find<engine::Label>("Label_14")->setText(std::to_string(Tool::getItemNum(Constant::kAutoFightTicketID)));
}

void MapTopUi::showSpeed() {
    root_->find<ui::Image>("Image_38")->setImage(Tool::gameSpeedIcon());
}

Node* MapTopUi::aotuImg() const {
    return root_->find("Image_36");
}

void MapTopUi::setAotuImg(bool isOn) {
    aotuImg()->as<ui::Image>()->setImage(isOn ? "icon/jiqiren2.png" : "icon/jiqiren.png");
    if (isOn) delay(kTicketRecountSeconds, [this] { updateAotuItemNum(); });
}

void MapTopUi::addStopControl() {
    Node* control = add(csh::create("res/ncsui/FightMoveStopButton.json"));
    stopActive_ = control->find<ui::Button>("stop_2");
    stopPressed_ = control->find("stop_1");
    // One button serves both modes; which callback runs is decided at the tap.
    bindControl(stopActive_, [this] { mapState.GAME_AOTU_PLAY ? actions_.callNewAuto() : actions_.callStop(); });
}

void MapTopUi::setStopButton(bool isActive) {
    stopActive_->setVisible(isActive);
    stopPressed_->setVisible(!isActive);
}

// Both faces get the text, so that it stays the same when setStopButton() swaps them. During
// automatic play the button shows even if `show` is false; otherwise false hides both faces.
void MapTopUi::visiStopButton(bool show) {
    const char* text = mapState.GAME_AOTU_PLAY ? "取消托管" : "取消行动";
    stopActive_->find<engine::Label>("Label_3")->setText(text);
    stopPressed_->find<engine::Label>("Label_3")->setText(text);
    stopActive_->setVisible(show || mapState.GAME_AOTU_PLAY);
    stopPressed_->setVisible(false);
}

}  // namespace salient
