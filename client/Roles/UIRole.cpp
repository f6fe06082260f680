/*
 * Keeps a menu unit busy: each round draws a stunt, plays it after a random pause and books the
 * next round for twice that pause.
 */
#include "client/Roles/UIRole.h"

#include "base/Random.h"
#include "common/Protocol/Soldier.h"

namespace salient {
namespace {

// Tenths of a second.
constexpr int kShortestPause = 15;
constexpr int kLongestPause = 30;

using Stunt = void (*)(Role&);
constexpr Stunt kShootStunt = [](Role& unit) { unit.Shoot(); };
constexpr Stunt kStandStunt = [](Role& unit) { unit.Stand(); };
// Shooting and standing fill two of the seven places each, so they come up twice as often as the
// rest.
constexpr std::array<Stunt, 7> kStunts{
    [](Role& unit) { unit.Run(); },
    [](Role& unit) { unit.FastRun(); },
    [](Role& unit) { unit.UseSkill(); },
    kShootStunt,
    kShootStunt,
    kStandStunt,
    kStandStunt,
};

}  // namespace

UIRole::UIRole(const SoldierSnap& card, std::optional<float> scale) : UIRole(RoleArgs::ofCard(card), scale) {}

UIRole::UIRole(const RoleArgs& args, std::optional<float> scale) : Role(args, scale) {
    HideUI();
    rondomAction();
}

void UIRole::rondomAction() {
    auto& random = base::Random::cosmetics();
    const float pause = static_cast<float>(random.between(kShortestPause, kLongestPause)) / 10;
    later(pause, [this, stunt = random.pick(kStunts)] { stunt(*this); });
    // A draw of 20 gives the stunt at 2 s and a new round at 4 s.
    later(2 * pause, [this] { rondomAction(); });
}

}  // namespace salient
