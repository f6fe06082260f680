/*
 * Puts two units face to face on either side of the centre, with a row of buttons that act on the
 * left one. Shots and skills name the right unit by its tag, and this layer is the stage on which
 * that tag is looked up. The buttons hold plain pointers to the units, which belong to the layer
 * as its children, so a unit must not be removed while its buttons remain.
 */
#include "client/Test/TestAvatarLayer.h"

#include "base/Log.h"
#include "client/Test/TestUnits.h"
#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr float kUnitScale = 0.35f;
constexpr float kUnitDistance = 200;
constexpr int kFirstTag = 101;
constexpr int kSecondTag = 102;
constexpr Size kMoveButton{80, 40};
constexpr float kMovesHeight = 0.3f;

Role* placeStanding(Node& stage, int troop, int tag, float x, bool facesLeft) {
    RoleArgs args;
    args.id = troop;
    args.jieduan = 1;
    const Vec2 position = VisibleRect::center() + Vec2{x, 0};
    Role* unit = placeUnit(stage, std::make_unique<Role>(args, kUnitScale), tag, position, facesLeft);
    unit->setTouchBegan([](const Touch&) { base::log("touched"); });
    return unit;
}

}  // namespace

std::unique_ptr<Scene> TestAvatarLayer::scene() {
    auto scene = std::make_unique<Scene>();
    scene->emplace<TestAvatarLayer>();
    return scene;
}

TestAvatarLayer::TestAvatarLayer() {
    Role* unit = placeStanding(*this, 101, kFirstTag, -kUnitDistance, false);
    Role* other = placeStanding(*this, 201, kSecondTag, kUnitDistance, true);

    // The attacks are built inside the actions, so each tap takes the position that the target has
    // at that moment.
    const std::pair<const char*, std::function<void()>> buttons[] = {
        {"站立", [unit] { unit->Stand(); }},
        {"跑步", [unit] { unit->Run(); }},
        {"跑步射击", [unit] { unit->setAnimation(UnitAnimation::kRunShoot); }},
        {"射击", [=, this] { unit->Shoot(attackOn(*other, *this)); }},
        {"受伤", [unit] { unit->Hurt(); }},
        {"受伤2", [unit] { unit->setAnimation(UnitAnimation::kHurt2); }},
        {"死亡", [unit] { unit->Dead(); }},
        {"skill1", [=, this] { unit->UseSkill(attackOn(*other, *this)); }},
        {"send", [] {}},
        {"recive", [] {}},
    };
    // Ten buttons give a pitch of 0.1. The first centre lies half a pitch in, so they stand at
    // 0.05, 0.15 and so on up to 0.95 of the width.
    constexpr float kPitch = 1.0f / std::size(buttons);
    for (float share = kPitch / 2; const auto& [title, action] : buttons) {
        const Vec2 position = VisibleRect::getVisibleRect().at({share, kMovesHeight});
        add(Button::create({.title = {title}, .size = kMoveButton, .pos = position}))->onTap(action);
        share += kPitch;
    }
}

}  // namespace salient
