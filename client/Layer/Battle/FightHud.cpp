// How the HUD is built, comes in and follows the battle.

#include "client/Layer/Battle/FightHud.h"

#include <fmt/format.h>

#include "client/Global/BattleOptions.h"
#include "client/Global/HelpLogic.h"
#include "client/Layer/Battle/Banners.h"
#include "client/Layer/Battle/BossBars.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Loops.h"
#include "client/Widget/csh.h"
#include "engine/Text/BitmapLabel.h"

namespace salient {
namespace {

// All four groups are hidden at first, but prepareUI moves just the two that slideIn brings back
// with a slide; the other two simply appear.
constexpr std::array kCornerGroups{"leftTopNode", "rightTopNode", "leftBottomNode", "rightBottomNode"};
constexpr float kStartDrop = 150;
constexpr float kStartSeconds = 0.2f;
/// The sides' panels come from the middle of the screen's height, and rebound from their corners.
constexpr Vec2 kPanelSlide{0, 270};
constexpr Vec2 kPanelRebound{0, 10};
constexpr float kPanelSlideSeconds = 0.25f;
constexpr float kReboundSeconds = 0.07f;

constexpr double kLowShare = 0.2;
constexpr float kBlinkSeconds = 0.2f;

constexpr float kPopScale = 1.75f;
constexpr float kPopSeconds = 0.125f;
constexpr float kHurtFadeSeconds = 0.3f;

/// `direction` is 1 for up and -1 for down.
Action slideToCorner(float direction) {
    // The three moves add up to 270 points, as the rebound of 10 is taken back: 270 - 10 + 10.
    // That is the distance by which prepareUI displaces a panel, so it ends exactly on its layout
    // position, after 0.25 + 0.07 + 0.07 = 0.39 seconds. Change kPanelSlide and both ends follow.
    return act::sequence({act::moveBy(kPanelSlideSeconds, kPanelSlide * direction),
                          act::moveBy(kReboundSeconds, -kPanelRebound * direction),
                          act::moveBy(kReboundSeconds, kPanelRebound * direction)});
}

/// A full bar stands for the units' full health in a simulated battle, and for what they bring in playback.
double totalHpOf(const BattleHalf& half, HudOptions::Kind kind) {
    if (kind != HudOptions::Kind::Simulated) return half.totalHP();
    double total = 0;
    for (const BattleUnit* unit : half.army()) total += unit->combat().maxhp;
    return total;
}

}  // namespace

// The full length of the bars is taken from the armies here, so they must be in place before the
// HUD is built. The skills are moved out of options_ into the skill bar; read them from there
// afterwards.
FightHud::FightHud(Battlefield& field, HudOptions options)
    : field_(field),
      options_(std::move(options)),
      root_(add(csh::create("res/ncsui/fightLayerUI.json"))->child(csh::kRootTag)),
      panels_{SidePanel(*root_->find("selfContainer"), Side::Left, options_.player,
                        totalHpOf(field.half(Side::Left), options_.kind)),
              SidePanel(*root_->find("enemyContainer"), Side::Right, options_.enemy,
                        totalHpOf(field.half(Side::Right), options_.kind))},
      skillBar_(emplace<CommanderSkillBar>(*root_->find("commanderSkillContainer"), std::move(options_.skills),
                                           options_.pointsPerAction)),
      fightStar_(root_->find("stars")->emplace<FightStarUI>()) {
    fightStar_->setVisible(false);
    // The right army alone reports to the counter, so damage to the player's own units is not
    // added.
    for (BattleUnit* unit : field_.half(Side::Right).army()) {
        unit->showHurtUI = [this](double damage) { showHurtUI(damage); };
    }
    initButtons();
    prepareUI();
    showRound(1);
    UpdataCurrentHP();
}

void FightHud::onEnter() {
    // The opening battle leaves the game speed as it finds it.
    if (options_.kind != HudOptions::Kind::Opening) Tool::setSaveGameSpeed();
    showSpeed();
}

void FightHud::prepareUI() {
    const auto shift = [this](const char* name, Vec2 distance) {
        Node* group = root_->child(name);
        group->setPosition(group->position() + distance);
    };
    for (const char* name : kCornerGroups) {
        UIScale::setUIScale(root_->child(name));
        root_->child(name)->setVisible(false);
    }
    UIScale::setUIScale(root_->child("startFightNode"));
    shift("startFightNode", {0, -kStartDrop});
    shift("leftTopNode", -kPanelSlide);
    shift("rightBottomNode", kPanelSlide);
}

void FightHud::createBossUI(BattleUnit& boss, int bloodNumber) {
    Node* container = root_->find("bossContainer");
    container->setVisible(true);
    // The bars live inside the frame, and bossBars_ merely points to them. It stays null in a
    // battle without a boss, which UpdataCurrentHP checks.
    Node* frame = container->child("bg");
    bossBars_ = frame->emplace<BossBars>(*frame, boss, bloodNumber);
}

void FightHud::makeRoomAtLeft(float width) {
    Node* own = root_->find("selfContainer");
    own->setX(own->x() + width);
    root_->find("groupSkillContainer")->setVisible(false);
}

void FightHud::showStartButton(std::function<void()> arrived) {
    // Makes up for the drop in prepareUI and adds half the background's height. With a background
    // 80 high the node rises 190 and ends 40 above its layout position.
    const float rise = kStartDrop + root_->find("startFightBg")->height() / 2;
    root_->child("startFightNode")
        ->run(act::sequence({act::moveBy(kStartSeconds, {0, rise}),
                             act::call([this] { startFightBtn().setTouchEnabled(true); }),
                             act::call(std::move(arrived))}));
}

void FightHud::hideStartButton() {
    // Touches end at once, not after the fade, so a second tap during those 0.2 seconds cannot
    // start the battle again.
    startFightBtn().setTouchEnabled(false);
    root_->find("startFightBg")->run(act::sequence({act::fadeOut(kStartSeconds), act::hide()}));
}

void FightHud::runActionUI(std::function<void()> callback) {
    playVersusBanner(*this, leader(Side::Left), leader(Side::Right),
                     [this, callback = std::move(callback)] { slideIn(callback); });
}

void FightHud::slideIn(std::function<void()> callback) {
    // Shows all groups first; the exception below then hides the top right one again.
    for (const char* name : kCornerGroups) root_->child(name)->setVisible(true);
    // A new player may neither change the speed nor leave.
    if (!HelpLogic::isBeyond(Lesson::FirstVictory) || options_.kind == HudOptions::Kind::Opening) {
        root_->child("rightTopNode")->setVisible(false);
    }
    root_->child("leftTopNode")->run(slideToCorner(1));
    const auto settle = [this] {
        if (options_.kind != HudOptions::Kind::Simulated) skillBar_->showSkillReady();
        enableButtons();
    };
    // Both slides last equally long, so this one alone carries what follows. The buttons are freed
    // before the callback runs.
    root_->child("rightBottomNode")
        ->run(act::sequence({slideToCorner(-1), act::call(settle), act::call(std::move(callback))}));
}

void FightHud::showRound(int round) {
    root_->find<engine::Label>("roundLabel")->setText(fmt::format("回合 {}/{}", round, options_.maxRound));
}

void FightHud::UpdataCurrentHP() {
    const auto ownShare = panel(Side::Left).showHP(field_.half(Side::Left).totalHP());
    panel(Side::Right).showHP(field_.half(Side::Right).totalHP());
    // Blinks below a fifth of the full health: a share of 0.19 turns the frame on, exactly 0.2
    // does not. If showHP returns no share, the frame goes off.
    redLoopBlink(ownShare && *ownShare < kLowShare);
    if (bossBars_) bossBars_->refresh();
}

void FightHud::redLoopBlink(bool on) {
    Node* frame = root_->child("redFrame");
    // The frame's visibility serves as the state. Health updates come again and again, and without
    // this return each would restart the blinking from zero opacity.
    if (frame->isVisible() == on) return;
    frame->setVisible(on);
    frame->setOpacity(0);
    frame->stopAllActions();
    if (on) frame->run(blinking(kBlinkSeconds));
}

void FightHud::showHurtUI(double damage) {
    Node* counter = root_->child("hurtAddUI");
    // Also cancels a fade that hideHurtUI has begun, together with the reset at its end. After 300
    // damage, a hit of 50 during the fade therefore shows 350, and one after the fade shows 50.
    counter->stopAllActions();
    counter->setVisible(true);
    counter->setOpacity(255);
    damageDealt_ += damage;
    auto* number = counter->child<engine::BitmapLabel>("hurtNum");
    // Rounded for display alone, so fractions are not lost on the way: two hits of 10.4 show 21,
    // not 20.
    number->setText(fmt::format("{:.0f}", damageDealt_));
    // A hit may come in the middle of the last pop. The scales are absolute, so the number still
    // settles at 1 and does not grow from hit to hit.
    number->stopAllActions();
    number->run(act::sequence({act::scaleTo(kPopSeconds, kPopScale), act::scaleTo(kPopSeconds, 1)}));
}

void FightHud::hideHurtUI() {
    // The total is cleared after the fade, when the counter is out of sight.
    root_->child("hurtAddUI")->run(act::sequence({act::fadeOut(kHurtFadeSeconds), act::hide(), act::call([this] {
                                                      damageDealt_ = 0;
                                                  })}));
}

void FightHud::showCommanderSKillClickUI(int tempID, Side side) {
    if (side == Side::Left) skillBar_->pay(tempID);
    // Set before the banner starts, because the banner's callback is what clears it. The other
    // order could leave the flag on if the callback came at once.
    field_.isInCommanderFeature = true;
    playCommanderBanner(field_.half(side), leader(side), tempID, [this] { field_.isInCommanderFeature = false; });
}

}  // namespace salient
