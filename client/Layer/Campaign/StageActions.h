#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"

// What the stage map and the two popups of a stage do alike.

namespace salient {

/// Offers today's attempts back for diamonds. `onReset` runs once the stage's record says so.
void offerAttemptReset(Owner owner, const StageView& stage, std::function<void()> onReset);

/// After a refusal to enter a stage: offers stamina for diamonds, if that is what the player lacks.
void offerStaminaFor(const Row& stage);

/// Closes the clouds, announces the boss of a stage that has been entered and starts the battle against it.
/// `onCovered` runs behind the clouds, and holds nodes only by `Ref`.
void startBossBattle(const Row& stage, std::function<void()> onCovered = nullptr);

}  // namespace salient
