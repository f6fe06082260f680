#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "client/Layer/Battle/BattleHalf.h"

namespace salient {

/// The two halves of a battle and their armies: all that looks the same whether the battle is simulated or played back.
class Battlefield : public Node {
public:
    /// Seconds from `marchIn` until the armies stand ready.
    static constexpr float kReadySeconds = 1.9f;

    Battlefield(std::string_view leftScenery, std::string_view rightScenery);

    BattleHalf& half(Side side) const { return *halves_[static_cast<std::size_t>(side)]; }
    BattleUnit* at(Place place) const { return half(place.side).at(place.slot); }
    /// Both armies, the left one first.
    std::vector<BattleUnit*> units() const;
    /// Those that stand at the targets' slots.
    UnitList unitsAt(Side side, const std::vector<HitTarget>& targets) const;
    /// The rules' live view of both armies.
    const Armies& armies() const { return armies_; }
    /// Where a pattern of a unit reaches from a slot.
    std::vector<HitTarget> targetsOf(AttackMode pattern, Place from) const;

    /// Hears of each unit that has died, once, when it has left its army.
    std::function<void(BattleUnit&)> onFallen;

    // The opening

    /// The armies run in from the edges; runaways drop in.
    void marchIn();
    /// The ground begins to pass, and every unit runs on the spot.
    void startAdvance();
    void stopScrolling();

    // The fight

    void clearArmyBeatState();
    /// Has a unit use its skill on slots of one side. `done` runs when its animation is over.
    void castSkill(BattleUnit& caster, Side struck, std::vector<HitTarget> targets, std::function<void()> done);
    /// Knocks back the target of a damaging hit. Its side walks up again after the attack's last hit.
    void beatBack(BattleUnit& target, const HitRecord& hit);
    /// The burst of a hit on a slot, occupied or not. `attacker` is null for a commander.
    void showHitEffect(const BattleUnit* attacker, const HitRecord& hit, Place place);
    /// Rings the acting units and their targets.
    static void showUserAndTarget(const UnitList& users, const UnitList& targets);
    void hideUserAndTarget();
    /// Dims both halves but for some units, and brightens them again.
    void spotlight(const UnitList& units);
    void endSpotlight(const UnitList& units);
    /// Slows the units and the ground, on top of the game speed. Delays do not follow it.
    void setTimeScale(float scale);

    // The end

    /// The winners run off across the screen, and once all is quiet their half pushes the other out by `pushStep`
    /// points a frame. At the round limit the losers are bombed first. `closeOut` runs when they fall, else at once.
    void playEnding(Side winner, bool byRoundLimit, float pushStep, std::function<void()> closeOut);
    /// A commander's banner is playing, for which the push waits.
    bool isInCommanderFeature = false;

protected:
    void onUpdate(float seconds) override;

private:
    struct Push {
        Side winner;
        float step;
        float distance = 0;
    };

    void reachRoundAnimation(Side falling, std::function<void()> callback);
    void dropBombs(Side falling, std::function<void()> callback);
    void marchOff(Side winner);
    void push();

    std::array<BattleHalf*, kSides.size()> halves_;
    Armies armies_;
    std::optional<Push> push_;
    bool isBombing_ = false;
};

/// The side that a unit's hit lands on.
inline Side struckBy(const BattleUnit& attacker, const HitRecord& hit) {
    return hit.isHeal() ? attacker.side() : opposite(attacker.side());
}

}  // namespace salient
