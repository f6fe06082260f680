#pragma once

#include "common/Rules/FightStarCheck.h"

namespace salient {

/// How the stage that is being played stands, for its star conditions.
StarCheckInput runStanding();

}  // namespace salient
