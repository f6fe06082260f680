#pragma once

#include <memory>

#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "client/Layer/TacticalMap/Board/TitledConfig.h"
#include "common/Data/Row.h"
#include "common/Rules/AttackRange.h"
#include "common/Rules/MapObject.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

class ProgressBar;

/// The figure of an obstacle, from res/mapitem.
class TrapSkeleton : public engine::Skeleton {
public:
    explicit TrapSkeleton(std::string_view id, float scale = 1);

    void Adle() { setAnimation("adle", true); }
    /// Flinches and idles again.
    void Hurt();
    void Die() { setAnimation("die"); }
    void Skill() { setAnimation("skill01"); }
};

/// What an obstacle does to the enemies around it. Its reach and strength are those of the player's level.
class BlockSkill {
public:
    enum class Style { None, Blast, Shield };

    /// Without a row for the player's level it has no style.
    explicit BlockSkill(Style style);

    Style atkStyle() const { return style_; }
    /// Whether an obstacle on `tile` reaches `target`.
    bool getInAtk(Tile tile, Tile target) const;
    /// Hurts a unit, or shields it for a round.
    void toAtk(ExpandNpc& unit) const;

private:
    Style style_;
    std::vector<RangeOffset> dataRect_;
    double damage_ = 0;
};

/// An obstacle that blocks its tile until it is shot down. The shield obstacle protects the enemies around it, and the
/// oil drum blows up among them.
class Block : public TrapSkeleton, public MapTarget {
public:
    /// Takes its place and depth from its object; add it to the board. Null if `zhangAiTEMP` does not know it.
    static std::unique_ptr<Block> create(const MapObject& object, const TitledConfig& config, MapHost& mapLayer);

    int itemID() const { return itemID_; }
    double hp() const { return hp_; }
    /// Whether it protects a unit.
    bool shields(const ExpandNpc& unit) const { return isShield() && !isDown() && reaches(unit); }

    /// Loses the attacker's plain attack value: nothing misses, and nothing is absorbed.
    void Damage(const Role& attacker);
    /// The shield is renewed for one round. Call it before the enemies' buffs start theirs.
    void roundStart();
    /// Falls or explodes, and leaves the board a little later, telling the host.
    void removeFromP();

    Node& node() override { return *this; }
    Occupation occupation() const override { return Occupation::Tank; }
    bool isDown() const override { return hp_ <= 0; }
    bool isShielded() const override { return false; }
    void takeHit(Role& attacker, const salient::Skill*, const HitArgs&) override { Damage(attacker); }

private:
    Block(const Row& row, const TitledConfig& config, MapHost& mapLayer);

    bool isShield() const { return skill_.atkStyle() == BlockSkill::Style::Shield; }
    bool reaches(const ExpandNpc& unit) const;
    void updateShieldMark(ExpandNpc& enemy) const;
    void palyEff();
    void skillEnd();
    void createUI();
    void updateUI();

    MapHost& mapLayer_;
    TitledConfig config_;
    int itemID_;
    double hpMax_;
    double hp_;
    BlockSkill skill_;
    Ref<ProgressBar> titlebar_;
};

}  // namespace salient
