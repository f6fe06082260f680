/*
 * Builds the panel over a unit from a layout file and keeps it in step with the unit. The
 * constructor looks up the nodes by name once and stores plain pointers, which the other methods
 * use unchecked, so the layout must contain those names. placeOn fits the panel to the unit's
 * scale, and the show methods then update the bars and marks. Floating names and coins are added
 * to the panel as they are needed and remove themselves.
 */
#include "client/Roles/RolePanel.h"

#include <algorithm>

#include "client/Roles/BuffBar.h"
#include "client/Roles/SkillCDBar.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Loops.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/Text/Label.h"
#include "engine/UI/Layout.h"

namespace salient {
namespace {

constexpr std::string_view kNamesSkeleton = "res/ui_animation/skill_name.json";
constexpr std::array kStageColors{"grey", "green", "blue", "purple", "yellow", "orange", "red"};

constexpr float kSideOffset = 75;
constexpr float kHeightInBattle = 70;
constexpr float kHeightOnMap = 100;
constexpr double kLowHp = 0.2;
constexpr float kBlinkSeconds = 0.2f;
constexpr float kSlideSeconds = 0.2f;
// Also the key by which floatEffectName counts the names still rising, so no other child of the
// panel should take this z.
constexpr int kEffectNameZ = 4;
constexpr Vec2 kEffectNamePlace{70, -15};
constexpr Vec2 kEffectNameStep{0, 25};
constexpr Vec2 kCoinsPosition{20, 50};
constexpr int kCoinsZ = 100;

}  // namespace

// Occupations other than tank and artillery share the soldier picture. Stages 1 to 7 pick a color
// and others fall back to grey: a tank at stage 3 gives icon/icon_tank_blue.png.
std::string roleSpritePath(Occupation occupation, int jieDuan) {
    const char* arm = occupation == Occupation::Tank ? "tank" : occupation == Occupation::Artillery ? "pao" : "soldier";
    const bool isKnown = jieDuan >= 1 && jieDuan <= std::ssize(kStageColors);
    return fmt::format("icon/icon_{}_{}.png", arm, kStageColors[isKnown ? static_cast<std::size_t>(jieDuan - 1) : 0]);
}

RolePanel::RolePanel(const Combatant& unit) {
    const Node* layout = add(ui::loadLayout("res/ncsui/rolePanel.json"));
    info_ = layout->find("info");
    redFrame_ = layout->find("red_frame");
    hpTrack_ = layout->find("hp_track");
    hpBar_ = layout->find("hp_bar");
    escapeRounds_ = layout->find<engine::Label>("escape_rounds");
    skillBar_ = layout->find("skill_bar")->emplace<SkillCDBar>();
    buffBar_ = layout->find("buff_bar")->emplace<BuffBar>();
    restrain_ = layout->find("restrain")->emplace<engine::Skeleton>(kNamesSkeleton);
    restrain_->setVisible(false);

    layout->find("class_icon")->emplace<engine::Sprite>(roleSpritePath(unit.occupation, unit.jieDuan));
    layout->find<engine::Label>("unit_name")->setText(unit.p.text(unit.isMonster ? "name" : "title"));
    layout->find<engine::Label>("unit_level")->setText(unit.p.has("level") ? unit.p.text("level") : "");
    layout->find("stars")->emplace<NewStarBar>()->updateStar(unit.starLevel);
}

void RolePanel::placeOn(const Node& unit, bool isTacticsFight) {
    const float facing = unit.scaleX() < 0 ? -1 : 1;
    // Cancels the mirroring and size of the unit across: for a unit scaled (-0.5, 0.5) this gives
    // -2, and -0.5 * -2 is 1. A height scale of zero is skipped, as it cannot be divided by.
    if (unit.scaleY() != 0) setScale(facing / unit.scaleY(), 1);
    // The offset changes sign with the facing, so the panel ends up on the same side of the screen
    // either way.
    setPosition(-facing * kSideOffset, isTacticsFight ? kHeightOnMap : kHeightInBattle);
}

void RolePanel::setInfoVisible(bool visible) {
    info_->setVisible(visible);
    // Showing the plate again does not resume the blinking; the next showHp decides that.
    if (!visible) setBlinking(false);
}

void RolePanel::setHpBarVisible(bool visible) {
    hpTrack_->setVisible(visible);
}

void RolePanel::setSkillBarVisible(bool visible) {
    skillBar_->setVisible(visible);
}

void RolePanel::showHp(double fraction) {
    if (info_->isVisible()) setBlinking(fraction < kLowHp);
    // Values outside 0 to 1 are clamped for the bar. A share of 0.5 halves its width and tints it
    // {255, 127, 127}; full health is white and none is red.
    const auto share = static_cast<float>(std::clamp(fraction, 0.0, 1.0));
    const int paleness = static_cast<int>(255 * share);
    // A slide still running would pull against the new one, so it is stopped and the bar moves on
    // from where it stands.
    hpBar_->stopAllActions();
    hpBar_->run(
        act::spawn({act::scaleTo(kSlideSeconds, share, 1), act::tintTo(kSlideSeconds, {255, paleness, paleness})}));
}

void RolePanel::setBlinking(bool on) {
    // Running actions serve as the record of the blinking state, so repeated low values do not
    // restart it.
    if (on == redFrame_->hasActions()) return;
    redFrame_->stopAllActions();
    redFrame_->setOpacity(0);
    if (on) redFrame_->run(blinking(kBlinkSeconds));
}

void RolePanel::showSkillCharge(double fraction) {
    skillBar_->updateByPercent(fraction);
}

void RolePanel::showEscapeRounds(int rounds) {
    escapeRounds_->setText(std::to_string(rounds));
}

void RolePanel::showRestrain(Formula::Restriction state) {
    // None also hides a mark that is still playing from an earlier hit.
    restrain_->setVisible(state != Formula::Restriction::None);
    if (state == Formula::Restriction::None) return;
    // The mark speaks for the unit that was hit: it is at a disadvantage when the attacker counters it.
    const char* animation = state == Formula::Restriction::Counters ? "lueshi" : "youshi";
    restrain_->whenComplete(animation, [this] { restrain_->setVisible(false); });
    restrain_->setAnimation(animation);
}

void RolePanel::floatEffectName(std::string animation, float seconds) {
    delay(seconds, [this, animation = std::move(animation)] {
        // Each starts below those that still rise, which so stay ahead of it.
        const auto rising = std::ranges::count(children(), kEffectNameZ, &Node::z);
        // Added after the count, so it does not count itself. With two names still rising it
        // starts at {70, -65}.
        auto* name = add(std::make_unique<engine::Skeleton>(kNamesSkeleton), kEffectNameZ);
        name->setPosition(kEffectNamePlace - kEffectNameStep * static_cast<float>(rising));
        name->playAndRemove(animation);
    });
}

void RolePanel::showCoins() {
    auto* coins = add(std::make_unique<engine::ParticleSystem>("res/particle/gold/gold.plist"), kCoinsZ);
    coins->setPosition(kCoinsPosition);
    coins->removeWhenDone();
}

}  // namespace salient
