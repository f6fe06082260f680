#pragma once

#include <functional>
#include <memory>

#include "client/Com/Routes/Battle.h"
#include "client/Layer/Battle/FightHud.h"

namespace salient {

class GroupSkillShow;

/// Every battle of the game: a `Battlefield` under a `FightHud`, and above them the result screen once it is over.
/// The two kinds, `SimulatedBattle` and `RecordedBattle`, put the armies on the field and run the fight.
class FightLayer : public Layer {
public:
    /// A scene with the kind of battle that the arguments ask for. Throws when they lack what it needs.
    static std::unique_ptr<Scene> scene(FightArgs args);

    const FightArgs& args() const { return args_; }
    Battlefield& field() const { return *field_; }
    FightHud& hud() const { return *hud_; }
    /// Null for an empty slot.
    BattleUnit* getArmyByPos(Slot slot, Side side) const { return field_->at({side, slot}); }
    ui::Button* getStartFightBtn() const { return &hud_->startFightBtn(); }

    /// When set, it hears the outcome in place of the result screen: for battles that no server knows of.
    std::function<void(FightOutcome)> onResult;

protected:
    /// The seconds from the end of a fight to its result screen.
    static constexpr float kResultDelay = 3.5f;

    /// The halves show the sceneries of `bossdata`, or random ones without it.
    FightLayer(FightArgs args, const Row* bossdata);

    /// Builds the HUD and collects the group skills; for when the armies stand.
    void CreateUI(HudOptions options);
    void FightGroupSkillBegin(std::function<void()> done);
    /// The fanfare of a battle that the left side has won.
    void celebrate();
    void showResult(FightOutcome outcome, const std::function<std::unique_ptr<Node>()>& makeScreen);
    /// Gives the battle up, and goes to the screen that its mode is played from.
    void leave() const;

    virtual bool hasBoss() const { return false; }
    void onEnterTransitionFinish() override;

private:
    FightArgs args_;
    Battlefield* field_;
    FightHud* hud_ = nullptr;
    GroupSkillShow* groupSkills_ = nullptr;
};

inline FightOutcome outcomeOf(bool won) {
    return won ? FightOutcome::Won : FightOutcome::Lost;
}

}  // namespace salient
