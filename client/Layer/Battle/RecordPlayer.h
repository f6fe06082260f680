#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "client/Layer/Battle/CommanderStrike.h"
#include "common/Protocol/BattleRecord.h"

namespace salient {

/// Plays the orders of a battle record, one at a time. No formula runs: every amount and every death is the record's.
/// An order that cannot be played is reported and passed over, so the end is always reached.
class RecordPlayer : public Node {
public:
    struct Ending {
        std::optional<Side> winner;  ///< Absent when the record has no end order.
        bool reachRoundLimit = false;
    };
    /// Gets the playing of a commander's order, to run when it sees fit.
    using Gate = std::function<void(std::function<void()> play)>;

    RecordPlayer(Battlefield& field, FightHud& hud, std::vector<VOrder> orders, Gate commanderGate,
                 std::function<void(const Ending&)> ended);

    void RecordStart();

private:
    /// The targets of an order, which all stand on one side.
    struct Aim {
        Side side = Side::Right;
        std::vector<HitTarget> targets;
    };

    void RecordLoopStart();
    /// False if the order ends its step itself, as those with animations do, or ends the playback.
    bool RecordPlay(const VOrder& order);
    void RecordLoopEnd();

    void playAttack(const VValue4& attack);
    void playBuffTick(const VValue3& tick);
    void playBuffRemoval(const VValue3& removal);
    void playNewRound(const VValue1& round);
    void playCommanderOrder(const VValue4& order);
    void recordReleaseCommanderSkill(Side caster, const Aim& aim, std::function<void()> strike);

    /// `attacker` is null for a commander.
    void RoleDamageCallback(BattleUnit* attacker, Side struck, bool isHeal, const HitRecord& hit);
    void applyEffect(BattleUnit& target, BattleUnit* attacker, const RecordedEffect& effect, const HitRecord& hit,
                     bool isdead);

    /// The unit that began the battle at a place, while it is in the scene, dead or alive.
    BattleUnit* unitAt(Place place) const { return roster_[static_cast<std::size_t>(place.side)][place.slot].get(); }
    /// The same for a flag; null, and reported, when it names none.
    BattleUnit* unitOf(const std::string& flag) const;
    Aim aimOf(const VValue4& order) const;

    Battlefield& field_;
    FightHud& hud_;
    CommanderStrike& strike_;
    std::vector<VOrder> orders_;
    Gate commanderGate_;
    std::function<void(const Ending&)> ended_;

    std::array<SlotMap<Ref<BattleUnit>>, kSides.size()> roster_;
    std::size_t next_ = 0;
    std::size_t convergeFireIndex_ = 0;
    Ending ending_;
};

}  // namespace salient
