/*
 * Builds obstacles from their data rows and runs them from the first hit to their removal. A hit
 * lowers the hit points and the bar; once they are used up, removal sets off the blast or
 * withdraws the shield marks, and the node goes after a delay. A shield also acts at the start of
 * a round. Blast and shield share one path: the block finds the enemies in reach, and its skill
 * decides what happens to them.
 */
#include "client/Layer/TacticalMap/Board/Block.h"

#include <algorithm>

#include "client/Effect/ItemSkeleton.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/TacticalMap/Board/DanKeng.h"
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"
#include "client/Widget/Bar/ProgressBar.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr int kShieldObstacle = 1005;
constexpr int kOilDrum = 1007;
/// Plus the player's level.
constexpr int kSkillRowBase = 20000;
constexpr double kShieldPercent = 100;
constexpr int kShieldRounds = 1;
constexpr float kRemovalSeconds = 2;

BlockSkill::Style styleOf(int itemID) {
    switch (itemID) {
        case kOilDrum: return BlockSkill::Style::Blast;
        case kShieldObstacle: return BlockSkill::Style::Shield;
        default: return BlockSkill::Style::None;
    }
}

}  // namespace

TrapSkeleton::TrapSkeleton(std::string_view id, float scale) : Skeleton(ItemSkeleton::fileOf(id), scale) {}

void TrapSkeleton::Hurt() {
    setAnimation("hurt");
    addAnimation("adle", true);
}

BlockSkill::BlockSkill(Style style) : style_(Style::None) {
    // The row is chosen by level: at level 12 it is 20012. The style is set only once the row is
    // found, so a missing row leaves a skill that does nothing.
    const Row* row =
        DataManager::getDataItem("ZhangAiSkillTemp", "tempID", kSkillRowBase + PlayerInfo::state.player.level);
    if (!row) return;
    style_ = style;
    dataRect_ = parseOffsets(row->text("effectRange"));
    damage_ = row->number("effect1Value");
}

bool BlockSkill::getInAtk(Tile tile, Tile target) const {
    return std::ranges::count(getRect(dataRect_, tile), target) > 0;
}

// Does not check the reach; the caller asks `getInAtk` first.
void BlockSkill::toAtk(ExpandNpc& unit) const {
    if (style_ == Style::Blast) unit.OnNormalDamage(damage_);
    if (style_ == Style::Shield) {
        unit.combat().buff.addBuff(EffectTemplate::load(EffectId::kReduceHurt), kShieldRounds, kShieldPercent);
    }
}

std::unique_ptr<Block> Block::create(const MapObject& object, const TitledConfig& config, MapHost& mapLayer) {
    // An object without an item ID takes the same way out as one with an unknown ID.
    const Row* row = object.itemID ? DataManager::getDataItem("zhangAiTEMP", "itemID", *object.itemID) : nullptr;
    if (!row) return nullptr;
    std::unique_ptr<Block> block(new Block(*row, config, mapLayer));
    block->setVisible(!object.hidden);
    block->setPosition(config.obstaclePos(object.cell));
    // The depth comes from y, so the position has to be set first.
    block->setZ(MapDepth::standing(block->y()));
    return block;
}

// Members are initialised in the order of their declaration, so `hpMax_` must stay ahead of `hp_`,
// and `itemID_` ahead of `skill_`.
Block::Block(const Row& row, const TitledConfig& config, MapHost& mapLayer)
    : TrapSkeleton(row.text("res"), ItemSkeleton::kFieldScale),
      mapLayer_(mapLayer),
      config_(config),
      itemID_(row.integer("itemID")),
      hpMax_(row.number("hpMax")),
      hp_(hpMax_),
      skill_(styleOf(itemID_)) {
    Adle();
    createUI();
}

void Block::createUI() {
    titlebar_ =
        emplace<ProgressBar>(ProgressBarDesc{.img = "tongyong/xuetiao.png",
                                             .size = {90, 9},
                                             .pos = {0, 70},
                                             .percent = 100,
                                             .name = "change_type_tili",
                                             .bmg = {{.img = "tongyong/xuetiaodikuang.png", .pos = {{45, 4}}}}});
    titlebar_->setScaleY(0.5f);
}

void Block::updateUI() {
    if (!titlebar_) return;
    if (isDown()) return titlebar_->removeFromParent();
    // With 30 of 120 points left, the bar shows 25 percent.
    titlebar_->setP(hp_ / hpMax_ * 100);
}

void Block::Damage(const Role& attacker) {
    Hurt();
    // The result is not clamped: 30 points less an attack of 50 leave -20, which `isDown` treats
    // like zero.
    hp_ -= attacker.p().number("physicAttack");
    updateUI();
}

bool Block::reaches(const ExpandNpc& unit) const {
    return skill_.getInAtk(config_.getTankInTitle(position()), config_.getTankInTitle(unit.position()));
}

void Block::palyEff() {
    for (const Ref<ExpandNpc>& enemy : mapLayer_.pieces().npclist) {
        if (reaches(*enemy)) skill_.toAtk(*enemy);
    }
}

// All of the map's shields are asked, or each would take away the marks that the others have given.
void Block::updateShieldMark(ExpandNpc& enemy) const {
    enemy.setShieldMark(std::ranges::any_of(mapLayer_.pieces().blocklist,
                                            [&](const Ref<Block>& block) { return block && block->shields(enemy); }));
}

// Relies on the hit points being used up already: this block then no longer counts as a shield,
// and an enemy keeps its mark only if another shield reaches it.
void Block::skillEnd() {
    if (!isShield()) return;
    for (const Ref<ExpandNpc>& enemy : mapLayer_.pieces().npclist) {
        if (enemy->isShielded() && reaches(*enemy)) updateShieldMark(*enemy);
    }
}

void Block::roundStart() {
    if (!isShield()) return;
    palyEff();
    // All enemies are updated, not just those in reach, so that one that has walked out of the
    // shield loses its mark.
    for (const Ref<ExpandNpc>& enemy : mapLayer_.pieces().npclist) updateShieldMark(*enemy);
}

void Block::removeFromP() {
    if (itemID_ == kOilDrum) {
        palyEff();
        // The crater is added to the parent, so the block must still be on the board here.
        parent()->emplace<DanKeng>(position());
        Skill();
    } else {
        skillEnd();
        Die();
    }
    delay(kRemovalSeconds, [this] {
        // The host is told first, because leaving the parent may destroy this block.
        mapLayer_.dropItem();
        removeFromParent();
    });
    updateUI();
}

}  // namespace salient
