/*
 * Sets up three units and three buttons: one makes the attacker shoot, one makes it use its skill,
 * and one puts a random buff on the target. The end of a shot also ends a buff round on the target
 * and logs whether a silence is left, so adding a buff and then shooting shows how it runs down.
 */
#include "client/Test/TestRole.h"

#include "base/Log.h"
#include "base/Random.h"
#include "client/Test/Sheets.h"
#include "client/Test/TestUnits.h"
#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr int kLevel = 20;
constexpr Size kTrialButton{100, 50};
constexpr float kTrialsDrop = 150;
constexpr int kBuffRounds = 3;

}  // namespace

// The base layer is complete when these initialisers run, so the units can already be added to it
// as children.
TestRole::TestRole() : attacker_(place(262, {150, 250}, false)), target_(place(232, {450, 250}, true)) {
    loadInstalledSheets({"res/ui_img/ui_b_01.plist"});
    place(231, {700, 250}, true);
    attacker_->Run();
    base::log("血量{}", attacker_->getHP());

    addButton("普通攻击", -100, [this] { shoot(); });
    addButton("技能", 100, [this] { useSkill(); });
    addButton("测试", 300, [this] { addBuff(); });
}

Role* TestRole::place(int troop, Vec2 position, bool facesLeft) {
    RoleArgs args;
    args.id = troop;
    args.jieduan = 1;
    args.level = kLevel;
    // The troop number doubles as the tag by which hits find their target, so two units of the
    // same troop on this stage would be confused.
    Role* unit = placeUnit(*this, std::make_unique<Role>(args), troop, position, facesLeft);
    // Any state other than standing, not just running, turns into standing.
    unit->setTouchBegan([unit](const Touch&) { unit->ani_state() == AniState::Stand ? unit->Run() : unit->Stand(); });
    return unit;
}

void TestRole::addButton(std::string title, float x, std::function<void()> action) {
    const Vec2 position = VisibleRect::center() + Vec2{x, -kTrialsDrop};
    add(Button::create({.title = {std::move(title)}, .size = kTrialButton, .pos = position}))->onTap(std::move(action));
}

void TestRole::shoot() {
    attacker_->Shoot(attackOn(*target_, *this, [this] {
        base::log("shootcallback");
        // The round ends before the lookup, so the log shows what remains after this shot.
        target_->BuffRoundEnd();
        if (const Buff* silence = target_->combat().buff.getBuff(EffectId::kSilence)) {
            base::log("有沉默buff {} {}", silence->round, silence->effectValue);
        } else {
            base::log("没有沉默buff");
        }
    }));
}

void TestRole::useSkill() {
    attacker_->UseSkill(attackOn(*target_, *this, [] { base::log("skilldone"); }));
}

void TestRole::addBuff() {
    // A draw of 51 gives paralysis, a draw of 50 gives silence.
    const bool isParalysis = base::Random::cosmetics().between(1, 100) > 50;
    const int id = isParalysis ? EffectId::kParalysis : EffectId::kSilence;
    target_->combat().buff.addBuff(EffectTemplate::load(id), kBuffRounds, 0);
    // The buff went straight into the combat state, so the bar is refreshed separately.
    target_->updateBuffBar();
}

}  // namespace salient
