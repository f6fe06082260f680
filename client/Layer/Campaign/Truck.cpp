/*
 * Moves a truck over a map by one tagged action at a steady speed, and marks where it is heading.
 * Both follow() and driveTo() first aim, which stores the target and sets facing, line and ring,
 * and then start a move that replaces the one before. The line and the ring are children of the
 * map, not of the truck, so they keep to map points while it moves. The target outlives the move
 * until clearTarget().
 */
#include "client/Layer/Campaign/Truck.h"

#include "client/Global/PlayerInfo.h"
#include "client/Widget/Loops.h"
#include "client/Widget/csh.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/Render/DrawNode.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Vec2 kStart{150, 200};
constexpr Vec2 kNose{0, 16};
constexpr Vec2 kPlatePlace{0, 80};
/// Over the truck. Elsewhere the plate lies in front of it, but that is where the first stage stands.
constexpr Vec2 kPlateAtStart{0, -24};
constexpr float kPointsPerSecond = 500;
constexpr float kAimSeconds = 0.1f;
constexpr float kLandingSeconds = 1.5f;
constexpr float kPulseSeconds = 0.6f;
constexpr float kPulseScale = 0.8f;
constexpr float kPathWidth = 8;
constexpr int kMoveTag = 1;

std::unique_ptr<Node> namePlate() {
    auto plate = csh::createNormal("res/ncsui/Guanka1P.json");
    plate->setPosition(kPlatePlace);
    plate->find<engine::Label>("Label_2")->setText(PlayerInfo::state.player.name);
    PlayerInfo::keepShown(plate.get(), [level = plate->find<engine::Label>("Label_3")] {
        level->setText(std::to_string(PlayerInfo::state.player.level));
    });
    plate->find("Image_7")->run(pulsing(kPulseSeconds, kPulseScale));
    return plate;
}

}  // namespace

Truck::Truck(Node& map)
    : figure_(emplace<engine::Skeleton>("res/CheckPointAnima/truck.json")),
      trail_(add(std::make_unique<engine::ParticleSystem>("res/particle/steplizi/steplizi_tank.plist"), -1)),
      pathLine_(map.emplace<engine::DrawNode>()) {
    plate_ = add(namePlate())->find("Image_1");
    plateMark_ = plate_->find("Image_7");
    platePlace_ = plate_->position();
    auto* focus = map.emplace<engine::Skeleton>("res/CheckPointAnima/focus.json");
    focus->setAnimation("animation", true);
    focus->setVisible(false);
    focus_ = focus;

    setPosition(kStart);
    figure_->setAnimation("skill_05");
    // Plate and dust stay hidden for the 1.5 s set aside for the landing, while skill_05 plays.
    for (Node* part : {plate_, static_cast<Node*>(trail_)}) {
        part->setVisible(false);
        delay(kLandingSeconds, [part] { part->setVisible(true); });
    }
    enableUpdate();
}

Vec2 Truck::nose() const {
    return position() + kNose;
}

void Truck::onUpdate(float seconds) {
    sinceAimed_ += seconds;
    // Equal only while the truck stands on kStart itself; the first step of a move ends it.
    const bool isAtStart = position() == kStart;
    plate_->setPosition(isAtStart ? kPlateAtStart : platePlace_);
    plateMark_->setVisible(!isAtStart);
}

void Truck::follow(Vec2 target) {
    aim(target);
    // Calls less than 0.1 s after the last move shift the marks at once, but leave the truck on
    // its earlier course.
    if (sinceAimed_ >= kAimSeconds) move(target, [this] { focus_->setVisible(false); });
}

void Truck::driveTo(Vec2 target, std::function<void()> arrived) {
    aim(target);
    move(target, std::move(arrived));
}

void Truck::aim(Vec2 target) {
    target_ = target;
    face(x() < target.x);
    drawPathLine(target);
    focus_->setPosition(target);
    focus_->setVisible(true);
}

void Truck::move(Vec2 target, std::function<void()> arrived) {
    // From (150, 200) the nose is at (150, 216), so a target at (650, 216) is 500 points off and
    // takes 1 s.
    const float seconds = (target - nose()).length() / kPointsPerSecond;
    // Stopping the old sequence also drops its callback, so an `arrived` that is overtaken never
    // runs.
    stopAction(kMoveTag);
    run(act::sequence({act::moveTo(seconds, target), act::call(std::move(arrived))}), kMoveTag);
    if (figure_->animation() != "run") figure_->setAnimation("run", true);
    sinceAimed_ = 0;
}

void Truck::face(bool right) {
    // The plate is left out, so that it is never mirrored.
    figure_->setScaleX(right ? 1 : -1);
    trail_->setScaleX(figure_->scaleX());
}

void Truck::drawPathLine(Vec2 to) {
    pathLine_->clear();
    // The segment takes a radius, hence half the width.
    pathLine_->addSegment(nose(), to, kPathWidth / 2);
}

void Truck::refreshMarks() {
    if (target_) return drawPathLine(*target_);
    focus_->setVisible(false);
}

void Truck::clearTarget() {
    target_.reset();
    pathLine_->clear();
}

void Truck::idle() {
    figure_->setAnimation("adle", true);
}

}  // namespace salient
