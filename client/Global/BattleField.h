#pragma once

#include <optional>

#include "common/Protocol/Bg.h"

namespace salient::PlayerInfo {

/// The battlefield race that was entered last: both sides' battles, and its outcome.
extern std::optional<EnterBgRequest::Reply>& BattleFieldData;
/// The field that it is run on, 1 to 8.
extern int& BattleFieldID;

}  // namespace salient::PlayerInfo
