/*
 * Turns a map unit's descriptor into a `Role` and adds what only the map needs: attack tiles,
 * drops, badge, fuel label and shield mark. `argsOf` feeds the base class first, and the rest of
 * the constructor reads the template row through it. Afterwards the methods only answer questions
 * about tiles or change the look of the children made here; timed steps end through `later`.
 */
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "client/Global/PlayerInfo.h"
#include "client/Roles/BuffEff.h"
#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

// Compared with `args().id`, which `argsOf` fills from the template number `desc.name`, not from
// the card's id.
constexpr std::array kSappers{220, 307};
constexpr int kBossType = 2;
/// A round on the map is a single step, so skills take this many times as many to charge as in a battle.
constexpr int kCoolDownFactor = 3;

constexpr float kDigSeconds = 2.2f;
constexpr float kNpcRemovalSeconds = 2.8f;

constexpr Vec2 kOilLabelPosition{-80, 0};
constexpr Vec2 kOilLabelSlide{-50, 0};
constexpr Vec2 kBadgePosition{0, 60};
/// In front of the unit's bars.
constexpr int kBadgeZ = 10;

// The order matters: the card's data comes first and the descriptor's values are written over it,
// so level, stage and star are those of the descriptor even for a card that was found. An enemy
// keeps the defaults of `RoleArgs` for stage and star.
RoleArgs argsOf(const MapUnitDesc& desc) {
    const auto card = PlayerInfo::state.soldierSnapList.find(desc.soldierID);
    const bool isOwnCard = !desc.isMonster && card != PlayerInfo::state.soldierSnapList.end();
    RoleArgs args = isOwnCard ? RoleArgs::ofCard(card->second) : RoleArgs{};
    args.isTacticsFight = true;
    args.id = desc.name;
    args.isMonster = desc.isMonster;
    args.level = desc.level;
    if (!desc.isMonster) {
        args.jieduan = desc.jd;
        args.star = desc.star;
    }
    args.soldierID = args.localId = desc.soldierID;
    return args;
}

// A cooldown of 2 in the table becomes 6 map rounds. A missing row or an empty column counts as 1
// and gives 3.
int mapCoolDownOf(const Skill& skill) {
    const Row* row = DataManager::getSkill(skill.tempID);
    const bool isGiven = row && !row->text("coolDownRoundTotal").empty();
    return kCoolDownFactor * (isGiven ? skill.coolDownRoundTotal : 1);
}

}  // namespace

ExpandNpc::ExpandNpc(const MapUnitDesc& desc)
    : Role(argsOf(desc)),
      range_(AttackRange::parse(p().text("attackRange"), p().text("attackDamageRatio"), desc.isMonster)),
      isBoss_(p().integer("type") == kBossType),
      isStande_(desc.stand) {
    // The new value is computed from the old one, so this must happen once for a unit.
    // `skillRound` is measured against the result.
    combat().s.coolDownRoundTotal = mapCoolDownOf(s());
    setFlipX(most());
    setVisible(!desc.hidden);
    showLampstand();
    if (most()) {
        thearticle_.add(p().text("Thearticlefalls"), p().text("Dropprobability"));
    } else {
        // An enemy gets no label, so `labelOil` is for the player's units only.
        createOilLabel();
    }
    createSup();
}

void ExpandNpc::createOilLabel() {
    label_ =
        add(Label::create({.fontSize = 30, .color = COLOR_RED, .pos = kOilLabelPosition, .ap = Anchor::BottomLeft}));
    label_->setOutline(COLOR_INK, 2);
    label_->setOpacity(0);
}

void ExpandNpc::createSup() {
    auto* badge = add(std::make_unique<SkeletonPlayer>("res/ui_animation/skill_name.json"), kBadgeZ);
    badge->addEventHandler("over", [badge] { badge->setToSetupPose(); });
    badge->setPosition(kBadgePosition);
    // Enemies, who wear it, are mirrored themselves.
    badge->setScaleX(-1);
    badge->setVisible(false);
    kezhi_ = badge;
}

bool ExpandNpc::isToolSol() const {
    return std::ranges::find(kSappers, args().id) != kSappers.end();
}

// For a boss the list is empty, which makes `getInAtk` false for every target.
std::vector<Tile> ExpandNpc::atkTitleDate(Tile tile) const {
    return isBoss_ ? std::vector<Tile>{} : getRect(range_.atkRect, tile, heading());
}

bool ExpandNpc::getInAtk(Tile tile, Tile target) const {
    return std::ranges::count(atkTitleDate(tile), target) > 0;
}

// An absent value leaves the former one in force, as on a tile for which `TitleMap::terrainAt`
// knows no terrain.
void ExpandNpc::resetCurrent(std::optional<Terrain> terrain, std::optional<Weather> weather) {
    if (terrain) combat().current_terrain = *terrain;
    if (weather) combat().current_weather = *weather;
}

void ExpandNpc::updateSuppress(Formula::Restriction activeUnitAgainstThis) {
    using Formula::Restriction;
    kezhi_->setVisible(activeUnitAgainstThis != Restriction::None);
    if (!kezhi_->isVisible()) return;
    // `None` has returned above, so every restriction other than `Counters` shows "youshi".
    kezhi_->setAnimation(activeUnitAgainstThis == Restriction::Counters ? "lueshi" : "youshi", true);
}

void ExpandNpc::labelOil(int amount) {
    // A slide and fade still running from the last step would go on working against the values set
    // below. The opacity must come back too, since each run ends at 0.
    label_->stopAllActions();
    label_->setText(fmt::format(" - {}", amount));
    label_->setOpacity(255);
    // Steps follow each other faster than the label returns, so it would wander off if it went on from where it is.
    label_->setPosition(kOilLabelPosition);
    label_->run(act::sequence({act::moveBy(0.2f, kOilLabelSlide), act::fadeOut(0.3f)}));
}

void ExpandNpc::setShieldMark(bool shown) {
    // The reference to the mark is itself the shielded state that `isShielded` reads. A second
    // call with true finds it and adds no second mark.
    if (shown && !wudiBuff_) wudiBuff_ = emplace<BuffEff>();
    if (!shown && wudiBuff_) wudiBuff_->removeFromParent();
}

// The callback is called without a test, so it must not be empty. It comes after `Stand`, so
// whatever it starts is not overridden by the standing pose.
void ExpandNpc::digWin(std::function<void()> callback) {
    setAnimation("dig_win");
    later(kDigSeconds, [this, callback = std::move(callback)] {
        Stand();
        callback();
    });
}

void ExpandNpc::removeFromP() {
    later(kNpcRemovalSeconds, [this] { removeFromParent(); });
}

}  // namespace salient
