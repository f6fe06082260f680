#pragma once

#include <optional>

#include "client/Global/LoginState.h"
#include "common/Protocol/Bg.h"

namespace salient::PlayerInfo {

/// The battlefield race that was entered last: both sides' battles, and its outcome.
inline auto& BattleFieldData = LoginState::make<std::optional<EnterBgRequest::Reply>>();

}  // namespace salient::PlayerInfo
