/*
 * Sets slots round a disc, turns the disc with the finger and brings it to rest after a drag or
 * tap. A touch runs through `grab` and `follow` to `release`, which chooses `finishTap` or
 * `finishDrag`; a cancelled one counts as a drag. `busy_` refuses further touches until the wheel
 * has settled. A slot is at the front when the disc's rotation is minus its index times the pitch.
 */
#include "client/Widget/Older/MainRotateNode.h"

#include <cmath>

#include "client/Com/Constant.h"
#include "client/Com/Routes/Toast.h"
#include "client/Global/OpenControl.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"

namespace salient {

namespace {

/// Degrees from slot to slot, and how many a drag must turn to count.
constexpr float kPitch = 25;
constexpr float kLeastDrag = 5;
/// How far the centre lies below that of the screen, in radii.
constexpr float kCentreDepth = 1.15f;
constexpr float kTurnSeconds = 0.2f;
constexpr int kUnitTag = 1;
constexpr int kFrameTag = 5;
constexpr Vec2 kUnitPlace{1, 1};

}  // namespace

MainRotateNode::MainRotateNode() : disc_(emplace<Node>()) {
    const float radius = VisibleRect::size().height;
    // With a screen 640 high the radius is 640 and the centre lies 736 below the middle, so the
    // front slot sits 96 below the middle.
    disc_->setPosition(VisibleRect::center() - Vec2{0, kCentreDepth * radius});
    for (int index = 0; index < kSlots; ++index) {
        const float angle = kPitch * static_cast<float>(index);
        Node* slot = slots_[index] = disc_->add(std::make_unique<Node>(), 0, index);
        // Angles run clockwise from the top, hence sine for x and cosine for y. Index 2 leans at
        // 50 degrees and stands upright once the disc is at -50.
        slot->setPosition(Vec2{std::sin(engine::toRadians(angle)), std::cos(engine::toRadians(angle))} * radius);
        slot->setRotation(angle);
        Node* frame = slot->add(csh::createNormal("res/ccsui/vwk_main_item.json")->child("bg")->detach(), 0, kFrameTag);
        frame->setAnchor(Anchor::Bottom);
    }
    resetAll();

    disc_->listenToTouches({.began = [this](const Touch&) { return grab(); },
                            .moved = [this](const Touch& touch) { follow(touch); },
                            .ended = [this](const Touch& touch) { release(touch); },
                            .cancelled = [this](const Touch&) { finishDrag(); }});
}

void MainRotateNode::insert(std::unique_ptr<Node> unit, int slot) {
    if (slot < 1 || slot > kSlots) return;
    Node* place = slots_[slot - 1];
    place->removeChild(kUnitTag);
    place->add(std::move(unit), 0, kUnitTag)->setPosition(kUnitPlace);
    place->child(kFrameTag)->child("add_bg")->setVisible(false);
    snaps_ = true;
}

void MainRotateNode::resetAll() {
    const int open = OpenControl::getFormationCount().count;
    for (int index = 0; index < kSlots; ++index) {
        slots_[index]->removeChild(kUnitTag);
        const Node* frame = slots_[index]->child(kFrameTag);
        // With three open slots, indices 0 to 2 show the add mark and 3 to 5 the lock.
        frame->child("add_bg")->setVisible(index < open);
        frame->child("lock_bg")->setVisible(index >= open);
    }
}

void MainRotateNode::onExit() {
    // A finger that is still down will never be heard of again.
    if (busy_ && !disc_->hasActions()) finishDrag();
}

bool MainRotateNode::grab() {
    // The order matters: a hidden wheel must refuse the touch before `busy_` is set, since no
    // release would follow to clear it.
    if (!isShown() || std::exchange(busy_, true)) return false;
    startRotation_ = disc_->rotation();
    tell(ui::TouchPhase::Began);
    return true;
}

void MainRotateNode::follow(const Touch& touch) {
    const float distance = (touch.start - disc_->worldPosition()).length();
    // The sideways step becomes the angle seen from the disc's centre, so the wheel keeps pace
    // with the finger: 100 points at a distance of 1000 turn it by about 5.7 degrees.
    disc_->setRotation(disc_->rotation() + engine::toDegrees(std::atan2(touch.delta().x, distance)));
    tell(ui::TouchPhase::Moved);
}

void MainRotateNode::release(const Touch& touch) {
    const bool isTap = std::max(std::abs(touch.travel().x), std::abs(touch.travel().y)) < Constant::MOVED_EVENT_FIXED;
    isTap ? finishTap(touch.location) : finishDrag();
}

void MainRotateNode::finishTap(Vec2 world) {
    const auto tapped =
        std::ranges::find_if(slots_, [world](const Node* slot) { return slot->child(kFrameTag)->hitTest(world); });
    if (tapped == slots_.end()) {
        disc_->setRotation(startRotation_);  // a trembling finger must not leave the wheel askew
        busy_ = false;
        return;
    }
    // A locked slot comes to the front as well, but then shows its opening level instead of
    // telling the listener.
    turnTo((*tapped)->tag(), [this, slot = *tapped] {
        const int number = slot->tag() + 1;
        if (!slot->child(kFrameTag)->child("lock_bg")->isVisible()) {
            tell(ui::TouchPhase::Ended, slot->tryChild(kUnitTag), number);
        } else if (const auto level = OpenControl::getOpenLevel(number)) {
            Routes::showToast(fmt::format("此格位{}级开启", *level));
        }
    });
}

void MainRotateNode::finishDrag() {
    // Without snapping no turn follows that could clear `busy_`, so it is cleared here and the
    // wheel stays where it was left.
    busy_ = snaps_;
    if (!snaps_) return;
    const float dragged = disc_->rotation() - startRotation_;
    const int steps = std::abs(dragged) <= kLeastDrag ? 0 : dragged > 0 ? -1 : 1;
    // From index 2 the drag starts at -50. Ending at -62 it has turned by -12, which steps to
    // index 3 and reports slot 4; a turn of 3 degrees falls back to index 2. At either end the
    // clamp holds the wheel.
    const int front = std::clamp(static_cast<int>(std::lround(-startRotation_ / kPitch)) + steps, 0, kSlots - 1);
    turnTo(front, [this, front] {
        if (const auto listener = scollListener_) listener(front + 1);
    });
}

void MainRotateNode::turnTo(int index, std::function<void()> then) {
    const auto arrive = [this, then = std::move(then)] {
        // Cleared before the callback, so a listener finds the wheel ready for touches.
        busy_ = false;
        then();
    };
    disc_->run(act::sequence({act::rotateTo(kTurnSeconds, -kPitch * static_cast<float>(index)), act::call(arrive)}));
}

void MainRotateNode::tell(ui::TouchPhase phase, Node* unit, int slot) const {
    // Calls a copy, so that a listener may replace `listener_` while it runs.
    if (const ItemListener listener = listener_) listener(phase, unit, slot);
}

}  // namespace salient
