#pragma once

#include "client/Com/Engine.h"
#include "client/Global/Tutorial.h"

namespace salient {

class CircleCoverLayer;

/// Where a guide's hole lies: its lower left corner in design points, or a control to lie over the middle of, wherever
/// that goes.
struct GuidePoint {
    GuidePoint(Vec2 corner = {}) : corner(corner) {}
    GuidePoint(const Node* control);

    Vec2 corner;
    std::optional<Ref<const Node>> control;
};

/// The tutorial's overlay. It shows one sub-step as its `newGuide` row says: a veil with a hole over the control to
/// press, a hand, a speaker with a bubble, and soon a button that skips the tutorial. It draws above everything, unless
/// it is a mere hint, which blocks no touches: that lies where its z puts it. Its parent must cover the screen. Hosts
/// keep it in a `HelpSlot`.
///
/// Nobody must be locked in: it steps aside while a story dialogue plays, while a message box or anything else that it
/// does not point at waits for the player, and when the control that it points at is gone.
class HelpLayer : public Layer {
public:
    /// Above the tactical map's effects.
    static constexpr int kGlobalZ = 40000;

    /// With `moveBy` the hand shows a drag of that much, again and again.
    explicit HelpLayer(Cue cue, GuidePoint point = {}, std::optional<Vec2> moveBy = {});

    /// Shows another sub-step and notes it in `guideState.HELP_LOCALINDEXT`. One without a row is reported; it shows
    /// nothing and blocks nothing.
    void reSetLayer(Cue cue, GuidePoint point = {}, std::optional<Vec2> moveBy = {});
    /// Moves the hole and the hand of the sub-step on show.
    void aim(GuidePoint point, std::optional<Vec2> moveBy = {});
    /// What a tap does in the sub-steps that go on by a tap anywhere.
    void setOnTap(std::function<void()> callback, bool removeAfter = false);

    /// A hidden overlay takes no touches.
    void hideLayer() { setVisible(false); }
    void showLayer() { setVisible(true); }
    /// Takes the skip button away for good.
    void hideButton();

    /// Reports the next main step, or the step given; see `HelpLogic::sendNewMsg`.
    static void save(std::optional<int> step = {});
    /// Skips the tutorial and hides the overlay.
    void jumpHelp();

    /// What is left open for touches, in design points.
    Rect hole() const { return hole_; }

protected:
    void onEnterTransitionFinish() override;
    void onUpdate(float seconds) override;
    /// The wheel must not scroll the target out from under the hole.
    bool onWheel(Vec2 /*world*/, Vec2 /*notches*/) override { return touches_ != Touches::Pass && !isAside(); }

private:
    /// What a kind of sub-step does with touches.
    enum class Touches { Pass, HoleOnly, TapAnywhere };
    struct Kind;

    static const Kind& kindOf(int isTalk);
    /// Whether to take a touch there. One on the control in the hole is left to that, and goes on meaning it however
    /// far the finger travels.
    bool claims(Vec2 world);
    bool isOpenAt(Vec2 world) const;
    void tapped();
    /// It takes touches at once, even if it darkens the screen only later.
    void dropVeil(float delay);
    void addSkipButton();
    void placeSkipButton();
    void askToSkip();
    void place();
    /// Whether something else waits for the player there.
    bool isInTheWay() const;
    bool isAside() const;

    Node* content_;
    CircleCoverLayer* veil_;
    Node* hand_;
    Ref<Node> talk_;
    Ref<Node> skipButton_;
    Rect hole_;
    std::optional<Ref<const Node>> control_;  ///< What the hole lies over, unless that is a mere place.
    bool asksForDrag_ = false;
    Touches touches_ = Touches::Pass;
    float secondsInTheWay_ = 0;
    bool maySkip_ = true;
    bool removeAfterTap_ = false;
    std::function<void()> onTap_;
};

/// A host's hold on one overlay: made for the first sub-step, and reset for those after it.
///
///     help_.show({.cue = Cue::FieldTank, .point = cell, .parent = parent, .onTap = [this] { showHelpLayer(); }});
class HelpSlot {
public:
    struct SubStep {
        Cue cue{};
        GuidePoint point;
        /// Receives the overlay if there is none yet.
        Node* parent = nullptr;
        int z = 30000;
        std::optional<Vec2> moveBy;
        std::function<void()> onTap;
    };

    /// Does nothing without an overlay and without a parent.
    void show(SubStep subStep);
    void remove();

    explicit operator bool() const { return static_cast<bool>(layer_); }
    HelpLayer* operator->() const { return &*layer_; }
    HelpLayer& operator*() const { return *layer_; }

private:
    Ref<HelpLayer> layer_;
};

}  // namespace salient
