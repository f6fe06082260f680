#pragma once

#include <string_view>

#include "client/Com/Engine.h"
#include "common/Data/Occupation.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// What a unit or a follower is doing.
enum class AniState { None = -1, Stand = 1, Run, Shoot, RunShoot, Hurt, Dead, Win, Skill, Landing };

/// The animations that every unit rig has, besides those of skills.
namespace UnitAnimation {
inline constexpr std::string_view kIdle = "adle";
inline constexpr std::string_view kRun = "run";
inline constexpr std::string_view kRunStop = "run_stop";
inline constexpr std::string_view kDash = "skill_06";
inline constexpr std::string_view kShoot = "shoot";
inline constexpr std::string_view kRunShoot = "run_shoot";
inline constexpr std::string_view kHurt = "hurt";
inline constexpr std::string_view kHurt2 = "hurt2";
inline constexpr std::string_view kLanding = "skill_05";
inline constexpr std::string_view kWin = "win";
}  // namespace UnitAnimation

/// What a unit and its followers have in common: a rig that goes back to idling or running by itself after every
/// one-shot animation, and the way it is wounded and falls.
class UnitFigure : public engine::Skeleton {
public:
    AniState ani_state() const { return state_; }
    /// Whether it runs, also while it shoots on the move.
    bool isRun() const { return running_; }

    /// Stops every action of the node. With a colour other than white it then pulses in that colour.
    void pulse(Color color);

    /// The look of being below half health: smoke on a vehicle, a stain on the ground beside infantry.
    void showWeakened();
    void hideWeakened();
    void removeWeakened();
    /// Moves that stain with the ground, which the figure itself does not follow.
    void driftStain(float distance);

protected:
    /// The sizes of what goes with a figure, which are smaller on a follower.
    struct EffectScales {
        float weakened;
        float wreck;
        float ghost;
    };

    UnitFigure(std::string_view file, float scale, Occupation occupation, EffectScales effectScales);

    void setState(AniState state) { state_ = state; }
    void setRunning(bool running) { running_ = running; }
    /// The running twin of an animation while the figure runs.
    std::string onTheMove(std::string_view animation) const;

    /// Comes to a halt, or idles after what it is doing now.
    void settle();
    /// Plays one of the two deaths.
    void fall();
    /// The wreck of a vehicle, and the ghost.
    void showRemains();
    static void playDeathSound();

    /// The node on whose ground it stands; null while there is none.
    virtual Node* ground() const { return parent(); }
    /// Whether it should go back to idling or running after a one-shot animation.
    virtual bool isActive() const { return state_ != AniState::Win && state_ != AniState::Dead; }
    void onSignal(const engine::SkeletonEvent& event) override;

private:
    Occupation occupation_;
    EffectScales effectScales_;
    AniState state_ = AniState::None;
    bool running_ = false;
    Ref<Skeleton> weakened_;
};

}  // namespace salient
