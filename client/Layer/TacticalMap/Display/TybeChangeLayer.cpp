/*
 * Draws and drives what lies over the tactical map: bars, stars, strips, warnings and talks. The
 * top bar's controls come in through the callbacks of topActions(), which act here or pass the
 * press on to the map panel. Bars and cards hang under one node so that they fade together, while
 * the banner layer and the red rim sit beside it and keep their strength. A talk that is skipped
 * still sends NET_TALK_OVER, so whoever waits for that event isn't left hanging.
 */
#include "client/Layer/TacticalMap/Display/TybeChangeLayer.h"

#include "client/Com/EventHelper.h"
#include "client/Global/RunStanding.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/Display/LabelLayer.h"
#include "client/Layer/TacticalMap/Display/PickupWindow.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "client/Widget/Bar/FightStarUI.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr int kTalkZ = 2000;
constexpr int kBusyOpacity = 100;
constexpr float kDimSeconds = 0.3f;
constexpr float kStripSeconds = 0.2f;
constexpr float kRedDelay = 0.3f;
constexpr float kRedSeconds = 0.2f;
constexpr float kQuitSeconds = 0.5f;
constexpr float kHopelessToastSeconds = 4;

/// Slides a strip to just inside an edge of its parent, or to just outside. `inwards` is 1 for the lower edge and -1
/// for the upper.
void slideStrip(Node& strip, float edge, float inwards, bool shown) {
    // An earlier slide outwards may still be running, and its closing hide would take away a strip
    // that has just been called back.
    strip.stopAllActions();
    strip.setVisible(true);
    // For a strip 80 high at the lower edge, y becomes 40 when shown and -40 when not; at an upper
    // edge of 640 it is 600 or 680.
    const Action slide =
        act::moveTo(kStripSeconds, {strip.x(), edge + (shown ? inwards : -inwards) * strip.height() / 2});
    strip.run(shown ? slide : act::sequence({slide, act::hide()}));
}

}  // namespace

// Members are set in the order of their declaration: bars_ before frame_, and frame_ before
// starUI_, which is placed inside it. The callbacks from topActions() capture only `this`, so they
// may be built before the later members exist, but must not be called until then. The cards are
// made in the body because createUICard() uses the bars, the frame and the top bar.
TybeChangeLayer::TybeChangeLayer(MinMapUIPanel& map)
    : map_(map),
      bars_(emplace<Layer>()),
      frame_(bars_->add(csh::create("res/ncsui/MapDisplay.json"))->child(csh::kRootTag)),
      mapTopUi_(bars_->emplace<MapTopUi>(map.fuel().left(), map.fuel().capacity(), topActions())),
      labelLayer_(emplace<LabelLayer>(map.mapTempData().text("name"), map.goal().words())),
      redFrame_(emplace<engine::NineSlice>("zhanshuditu/deadlight1.png", VisibleRect::size())),
      starUI_(frame_->find("standing")->emplace<FightStarUI>()),
      starCheck_(runState.PLAY_MAPID) {
    bars_->setCascadeOpacity(true);
    redFrame_->setPosition(VisibleRect::center());
    redFrame_->setVisible(false);
    if (map.goal().endCells().empty()) mapTopUi_->showGoal(map.goal().words());
    createUICard();
}

void TybeChangeLayer::onEnter() {
    resetOpactity(true);
    playStageTalk("LeveTalk");
}

// The top bar's controls

MapTopActions TybeChangeLayer::topActions() {
    return {.callBox = [this](bool open) { callBox(open); },
            .callStop = [this] { callStop(); },
            .callNewAuto = [this] { map_.pressAuto(); },
            .callReturn = [this] { callReturn(); },
            .callNext = [this] { map_.showResult(FightOutcome::Won); },
            .autoPressed = [this] { map_.guide().closeLocalHelp(); }};
}

void TybeChangeLayer::callBox(bool open) {
    // Opening also removes the old window first, so two never lie over each other and the list is
    // read afresh.
    if (pickupWindow_) pickupWindow_->removeFromParent();
    if (open) pickupWindow_ = emplace<PickupWindow>();
}

void TybeChangeLayer::callStop() {
    // On the way to the boss the unit can't be halted, and callReturn() refuses to ask about
    // leaving for the same phase.
    if (mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS) return;
    map_.loop().stopMoveAction();
    mapTopUi_->setStopButton(false);
}

void TybeChangeLayer::callReturn() {
    if (mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS) return;
    question_ = TipsWindow::create({.msg = "是否确定退出战斗?",
                                    .style = TipsWindow::Style::OkCancel,
                                    .callBackOk = [this] { map_.replaceToPointScene(kQuitSeconds); },
                                    .owner = this});
}

void TybeChangeLayer::withdrawQuestion() {
    if (question_) question_->removeFromParent();
}

// Looks

void TybeChangeLayer::resetOpactity(bool idle) {
    // A fade still under way would pull the opacity towards its own target.
    bars_->stopAllActions();
    bars_->run(act::fadeTo(kDimSeconds, idle ? 255 : kBusyOpacity));
    mapTopUi_->visiStopButton(!idle);
}

void TybeChangeLayer::setMovieLayer(bool on) {
    mapTopUi_->setVisible(!on);
    bmCard_->setVisible(!on);
    frame_->find("stars")->setVisible(!on);
    slideStrip(*frame_->find("topStrip"), frame_->height(), -1, on);
    slideStrip(*frame_->find("bottomStrip"), 0, 1, on);
}

void TybeChangeLayer::showTurn() {
    labelLayer_->showTurn();
}

void TybeChangeLayer::redBlink() {
    redFrame_->stopAllActions();
    // The rim starts out transparent, so act::show() after the delay doesn't make it jump into
    // view. A new hit within the 0.7 seconds starts the flash over.
    redFrame_->setOpacity(0);
    redFrame_->run(act::sequence(
        {act::delay(kRedDelay), act::show(), act::fadeIn(kRedSeconds), act::fadeOut(kRedSeconds), act::hide()}));
}

void TybeChangeLayer::checkStart(bool isEnd) {
    StarStanding stars = starCheck_.standing(runStanding());
    if (isEnd) stars.open = 0;
    // Comes after the check for the end, so a hopeless run shows an empty standing whether it has
    // ended or not.
    if (map_.isHopeless()) stars = {};
    frame_->find("standing")->setVisible(true);
    starUI_->show(stars);
}

void TybeChangeLayer::tellHopeless(std::string_view why) {
    // The old toast goes in both cases: a new reason replaces it, and an empty one withdraws it
    // along with the words in the top bar.
    if (warning_) warning_->removeFromParent();
    mapTopUi_->showGoal(why.empty() ? map_.goal().words() : "已无法获胜");
    if (!why.empty()) warning_ = ShowText::createAndRun(why, kHopelessToastSeconds);
}

// Talks

void TybeChangeLayer::onEnterEventTalk(int talkID) {
    // A hidden talk could not be tapped through.
    if (talkID == 0 || StoryTalkLayer::wasPlayed(talkID) || !isVisible()) {
        EventHelper::sendEvent(Constant::Event::NET_TALK_OVER);
    } else {
        auto* talk = add(std::make_unique<StoryTalkLayer>(talkID), kTalkZ);
        // It takes every touch, so the player could not stop a unit that he is being warned for.
        mapState.GAME_AOTU_PLAY ? talk->playByItself() : map_.loop().stopMoveAction();
        talk_ = talk;
    }
}

void TybeChangeLayer::afterTalk(std::function<void()> then) {
    if (!talk_) return then();
    // Looks again with a delay of zero until talk_ is empty, so a talk that follows directly on
    // another is waited for too.
    delay(0, [this, then = std::move(then)] { afterTalk(then); });
}

void TybeChangeLayer::onEnterDangerousAreaTalk(std::function<void()> then) {
    // In auto-play the unit walks on under the talk, and its next step must not bring the result up over it.
    if (talk_ && talkOver_.isActive()) return;
    // The listener must stand before the talk is asked for: with no talk to play, or one already
    // seen, onEnterEventTalk() sends NET_TALK_OVER during the call, and a later listener would
    // miss it. Cancelling the old one keeps `then` from being called twice.
    talkOver_.cancel();
    talkOver_ = EventHelper::addListener(this, Constant::Event::NET_TALK_OVER, std::move(then));
    playStageTalk("LevelTalk2");
}

void TybeChangeLayer::playStageTalk(std::string_view column) {
    const Row* talks = DataManager::getDataItem("Talk", "Level", runState.PLAY_MAPID);
    // A stage without a row counts as talk 0, which goes straight to NET_TALK_OVER.
    onEnterEventTalk(talks ? talks->integer(column) : 0);
}

}  // namespace salient
