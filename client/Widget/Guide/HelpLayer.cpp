/*
 * Turns a cue into a `newGuide` row and sets up veil, hole, hand, speaker and skip button from it.
 * `reSetLayer` does this for the first sub-step, called by the constructor, and for later ones.
 * From then on `onUpdate` keeps the hole on its control and measures how long something else has
 * been in the way; past the limit the content is hidden and touches go through. `claims` decides
 * at the start of a touch whether the overlay takes it, and `tapped` acts on those it took.
 * `HelpSlot` makes the overlay on first use and reuses it while it exists.
 */
#include "client/Widget/Guide/HelpLayer.h"

#include <algorithm>

#include "base/Error.h"
#include "client/Global/HelpLogic.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/CircleCoverLayer.h"
#include "client/Widget/Guide/GuideTalk.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Data/DataManager.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/UI/Button.h"

namespace salient {

namespace {

// The talk lies under the hand and the hand under the skip button, so that neither the speaker nor
// the bubble can hide what the player is to press.
constexpr int kTalkZ = 1;
constexpr int kHandZ = 2;
constexpr int kSkipButtonZ = 3;
/// The hand hangs down and to the right from the middle of the hole.
constexpr Size kHandSize{80, 80};
constexpr float kGestureSeconds = 1;
constexpr float kSkipButtonDelay = 0.7f;
// Tag of the delayed action that adds the button, by which `hideButton` can cancel it.
constexpr int kSkipButtonAction = 1;
constexpr Size kSkipButtonSize{90, 56};
constexpr Vec2 kSkipButtonPlace{880, 40};
constexpr Vec2 kSkipButtonOtherPlace{80, 40};
/// What the player has just gained shines this long before the veil falls over it.
constexpr float kShineSeconds = 1.5f;
constexpr float kVeilFallSeconds = 0.3f;
constexpr int kOpaque = 255;
/// A host has this long to point at what it has opened, before the guide steps aside for that.
constexpr float kPatience = 0.7f;

/// Whether a message box waits for an answer.
bool isAsked() {
    // Looks at direct children of the running scene. A box without an OK button, or one already
    // closing, does not count.
    return std::ranges::any_of(runningScene().children(), [](const Node* child) {
        const auto* box = dynamic_cast<const TipsWindow*>(child);
        return box && box->buttonOk() && !box->isClosing();
    });
}

// The cue's own entry wins; failing that, the main step decides. An unlisted cue of
// `Lesson::Supply` gets 120 by 100, any other 100 by 100.
Size holeSize(Cue cue) {
    static const std::map<Cue, Size> helpIndextData{
        {Cue::FirstChapter, {130, 110}},     {Cue::FirstStage, {150, 150}},    {Cue::FirstFight, {120, 60}},
        {Cue::StartBattle, {200, 80}},       {Cue::VictoryContinue, {70, 70}}, {Cue::VictoryArmy, {70, 70}},
        {Cue::VictoryLuckyCard, {120, 125}}, {Cue::Commendation, {180, 47}},   {Cue::FirstClaim, {150, 47}},
        {Cue::FirstTaskDone, {80, 50}},      {Cue::FirstTasksDone, {50, 50}},  {Cue::SecondClaim, {150, 47}},
        {Cue::SecondTaskDone, {80, 50}},
    };
    if (const auto entry = helpIndextData.find(cue); entry != helpIndextData.end()) return entry->second;
    return stepOf(cue) == Lesson::Supply ? Size{120, 100} : Size{100, 100};
}

/// The guide leads on from something that the player has just gained.
bool followsGain(Cue cue) {
    static constexpr Cue kAfterGains[] = {
        Cue::VictoryContinue, Cue::VictoryArmy, Cue::VictoryReturn, Cue::FirstReward, Cue::MapContinue,
        Cue::MapArmy,         Cue::MapReturn,   Cue::SecondReward,  Cue::MeetTroop,   Cue::RobberyReturn,
    };
    return std::ranges::count(kAfterGains, cue) != 0;
}

}  // namespace

// Null is refused here because later it could not be told from a control that has gone, for which
// the overlay steps aside.
GuidePoint::GuidePoint(const Node* control) : control(control) {
    base::require(control, "the guide has no control to point at");
}

struct HelpLayer::Kind {
    Touches touches;
    bool hasBubble;
    /// The hand shows and the hole is open.
    bool points;
};

// `isTalk` is the index into the table: 3 leaves just the hole open and shows a bubble and the
// hand. Values outside 1 to 6 fall back to entry 0, which shows nothing and lets touches pass, so
// an odd or missing row cannot lock the player in.
const HelpLayer::Kind& HelpLayer::kindOf(int isTalk) {
    static constexpr Kind kKinds[] = {
        {Touches::Pass, false, false},      {Touches::TapAnywhere, true, false}, {Touches::HoleOnly, false, true},
        {Touches::HoleOnly, true, true},    {Touches::Pass, false, true},        {Touches::Pass, true, true},
        {Touches::TapAnywhere, true, true},
    };
    return kKinds[isTalk > 0 && isTalk < std::ssize(kKinds) ? isTalk : 0];
}

// Everything drawn hangs under `content_`, so it can be hidden while the layer itself stays
// visible and goes on counting.
HelpLayer::HelpLayer(Cue cue, GuidePoint point, std::optional<Vec2> moveBy)
    : content_(emplace<Node>()), veil_(content_->emplace<CircleCoverLayer>()) {
    auto* hand = content_->add(std::make_unique<engine::Skeleton>("res/ui_animation/tishi.json"), kHandZ);
    hand->setName("shou");
    hand->setAnimation("animation", true);
    hand_ = hand;
    hand_->setName("hand");

    listenToTouches({.swallow = true,
                     .began = [this](const Touch& touch) { return claims(touch.location); },
                     .ended = [this](const Touch&) { tapped(); }});
    enableUpdate();
    // Must come last: it uses the veil and the hand made above.
    reSetLayer(cue, point, moveBy);
}

void HelpLayer::reSetLayer(Cue cue, GuidePoint point, std::optional<Vec2> moveBy) {
    const int step = stepOf(cue);
    const int subStep = subStepOf(cue);
    const Row* row = DataManager::getDataItemByTwoKey("newGuide", "stepNumber", step, "stepNumberTwo", subStep);
    if (!row) base::report("newGuide has no row for step {}, sub-step {}", step, subStep);
    const Kind& kind = kindOf(row ? row->integer("isTalk") : 0);

    hole_.size = holeSize(cue);
    touches_ = kind.touches;
    // Time counted against the previous sub-step must not make the new one step aside early.
    secondsInTheWay_ = 0;
    setGlobalZ(touches_ == Touches::Pass ? 0 : kGlobalZ);
    // A sub-step that does not point gets an empty hole in the veil, while `hole_` keeps the cue's
    // size.
    veil_->setHoleSize(kind.points ? hole_.size : Size{});
    veil_->setVisible(touches_ != Touches::Pass);
    dropVeil(followsGain(cue) ? kShineSeconds : 0);
    hand_->setVisible(kind.points);
    // Needs `hole_.size` from above to centre the hole on a control. The skip button and
    // `keepClear` below in turn read the hole that this places.
    aim(point, moveBy);
    placeSkipButton();

    if (talk_) talk_->removeFromParent();
    if (row) {
        auto* talk = content_->add(std::make_unique<GuideTalk>(*row, kind.hasBubble), kTalkZ);
        // The area to spare is the hole joined with the hand's box. A 100 by 100 hole at (400,
        // 300) has its middle at (450, 350), so the hand covers x 450 to 530 and y 270 to 350, and
        // the bubble keeps clear of x 400 to 530 and y 270 to 400.
        if (kind.points) talk->keepClear(hole_.united({hole_.center() - Vec2{0, kHandSize.height}, kHandSize}));
        talk_ = talk;
    }
    showLayer();
    guideState.HELP_LOCALINDEXT = subStep;
}

void HelpLayer::setOnTap(std::function<void()> callback, bool removeAfter) {
    onTap_ = std::move(callback);
    removeAfterTap_ = removeAfter;
}

// Three cases are covered: the flag stops a button not yet scheduled, `stopAction` one that is
// waiting out its delay, and the removal one already on show.
void HelpLayer::hideButton() {
    maySkip_ = false;
    stopAction(kSkipButtonAction);
    if (skipButton_) skipButton_->removeFromParent();
}

void HelpLayer::save(std::optional<int> step) {
    step ? HelpLogic::sendNewMsg(*step) : HelpLogic::sendNewMsg();
}

void HelpLayer::jumpHelp() {
    HelpLogic::skip();
    hideLayer();
}

// Judged by the sub-step on show at this moment. `reSetLayer` schedules no button; it just places
// or hides an existing one.
void HelpLayer::onEnterTransitionFinish() {
    if (!maySkip_ || touches_ == Touches::Pass || guideState.HELP_TROOP_BTNINDEXT == WeakGuide::AutoPlay) return;
    delay(
        kSkipButtonDelay, [this] { addSkipButton(); }, kSkipButtonAction);
}

void HelpLayer::onUpdate(float seconds) {
    // The hole moves before the check below, which tests its middle against the visible area.
    if (control_) place();
    secondsInTheWay_ = isShown() && isInTheWay() ? secondsInTheWay_ + seconds : 0;
    // Hides the content and not the layer: a hidden layer fails `isShown`, which would reset the
    // count to 0 and bring the guide back in the next frame.
    content_->setVisible(!isAside());
}

// Without a control, a waiting message box or a cover over the overlay counts. With one, its own
// state decides: gone, hidden, covered, or with the middle of the hole off the screen. A hint is
// never in the way, as it blocks nothing.
bool HelpLayer::isInTheWay() const {
    if (touches_ == Touches::Pass) return false;
    if (!control_) return isAsked() || isVeiled(*this);
    const Node* control = control_->get();
    return !control || !control->isShown() || !VisibleRect::getVisibleRect().contains(hole_.center()) ||
           isVeiled(*control);
}

// A story dialogue counts at once; other obstacles must last for `kPatience`, so a brief change of
// screens does not make the guide flicker.
bool HelpLayer::isAside() const {
    return StoryTalkLayer::isPlaying() || secondsInTheWay_ >= kPatience;
}

bool HelpLayer::claims(Vec2 world) {
    if (!isShown() || isAside() || touches_ == Touches::Pass) return false;
    if (!isOpenAt(world)) return true;
    // Pinning ties the touch to the control under it. A drag has to leave the control, so it is
    // not pinned.
    if (!asksForDrag_) Director::get().touches().pin();
    return false;
}

/// The hole may be larger than the control, and lie over its neighbours, too.
bool HelpLayer::isOpenAt(Vec2 world) const {
    // A tap-anywhere sub-step has no opening even where its hole shows. Otherwise the point must
    // lie in the hole and, while the control exists, on the control as well.
    if (touches_ == Touches::TapAnywhere || !hole_.contains(toLocal(world))) return false;
    return !control_ || !*control_ || (*control_)->worldBounds().contains(world);
}

void HelpLayer::tapped() {
    if (touches_ != Touches::TapAnywhere) return;
    // Flag and callback are copied before the call, since the callback may show the next sub-step
    // and so replace `onTap_` while it runs. Unless the flag is set, no member is used afterwards.
    const bool removes = removeAfterTap_;
    if (const auto callback = onTap_) callback();
    if (removes) removeFromParent();
}

void HelpLayer::dropVeil(float delay) {
    // A fade left from the sub-step before would otherwise go on changing the opacity. With a
    // delay of 1.5 the veil is clear at first and fully dark after 1.5 + 0.3 = 1.8 seconds.
    veil_->stopAllActions();
    veil_->setOpacity(delay > 0 ? 0 : kOpaque);
    if (delay > 0) veil_->run(act::sequence({act::delay(delay), act::fadeIn(kVeilFallSeconds)}));
}

void HelpLayer::aim(GuidePoint point, std::optional<Vec2> moveBy) {
    control_ = point.control;
    asksForDrag_ = moveBy.has_value();
    // Holds for a mere place; with a control, `place` overwrites it at once.
    hole_.origin = point.corner;
    place();
    hand_->stopAllActions();
    hand_->setPosition(hole_.center());
    if (!moveBy) return;
    // The hand glides by `moveBy`, jumps back to the middle of the hole and starts again. `place`
    // leaves it alone meanwhile, as it would undo the gesture in each frame.
    hand_->run(act::forever(act::sequence({act::moveBy(kGestureSeconds, *moveBy), act::place(hole_.center())})));
}

void HelpLayer::place() {
    // Centres the hole: a control with its middle at (500, 200) and a 100 by 100 hole give the
    // origin (450, 150). Once the control has gone, the hole stays where it last was.
    if (control_ && *control_) hole_.origin = (*control_)->worldBounds().center() - hole_.size.center();
    veil_->setPosition(hole_.center());
    if (!asksForDrag_) hand_->setPosition(hole_.center());
}

void HelpLayer::addSkipButton() {
    if (skipButton_) return;
    auto* button = content_->add(
        std::make_unique<ui::Button>("res/not_package/xingshouyingdao/tiaoguojiaoxue.png", kSkipButtonSize),
        kSkipButtonZ);
    button->setName("helpJumpButton");
    button->onTap([this] { askToSkip(); });
    skipButton_ = button;
    placeSkipButton();
}

void HelpLayer::placeSkipButton() {
    if (!skipButton_) return;
    skipButton_->setVisible(touches_ != Touches::Pass);
    UIScale::setUIScale(skipButton_.get());
    // Tried at the usual place first, because the overlap test below reads the button's bounds
    // there.
    skipButton_->setPosition(UIScale::changePositionScale(kSkipButtonPlace));
    // It must not take the tap that the hand asks for.
    if (hand_->isVisible() && skipButton_->bounds().intersects(hole_)) {
        skipButton_->setPosition(UIScale::changePositionScale(kSkipButtonOtherPlace));
    }
}

void HelpLayer::askToSkip() {
    // Only one message box may be open. The one that the hand points at can be answered once the guide is gone.
    if (control_ && *control_ && (*control_)->ancestor<TipsWindow>()) return jumpHelp();
    TipsWindow::create({.msg = "确定跳过新手教学么?",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [this] { jumpHelp(); },
                        .owner = this});
    // Steps aside now instead of after `kPatience`, as the overlay would otherwise take the taps
    // meant for the box. `onUpdate` resets the count once nothing is in the way.
    secondsInTheWay_ = kPatience;
}

void HelpSlot::show(SubStep subStep) {
    // An existing overlay stays on its present parent; `subStep.parent` matters just when one has
    // to be made.
    if (layer_) {
        layer_->reSetLayer(subStep.cue, subStep.point, subStep.moveBy);
        layer_->setZ(subStep.z);
    } else if (subStep.parent) {
        layer_ =
            subStep.parent->add(std::make_unique<HelpLayer>(subStep.cue, subStep.point, subStep.moveBy), subStep.z);
    } else {
        return;
    }
    // Set for reused overlays too, so a sub-step without a callback clears the one before it.
    layer_->setOnTap(std::move(subStep.onTap));
}

void HelpSlot::remove() {
    if (layer_) layer_->removeFromParent();
}

}  // namespace salient
