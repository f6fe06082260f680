#pragma once

#include <optional>

#include "common/Protocol/Bg.h"

namespace salient::PlayerInfo {

/// The battlefield race that was entered last: both sides' battles, and its outcome.
extern std::optional<EnterBgRequest::Reply>& BattleFieldData;

}  // namespace salient::PlayerInfo
