/*
 * Binds both names to values made by `LoginState`; the field's number starts at 1.
 */
#include "client/Global/BattleField.h"

#include "client/Global/LoginState.h"

namespace salient::PlayerInfo {

std::optional<EnterBgRequest::Reply>& BattleFieldData = LoginState::make<std::optional<EnterBgRequest::Reply>>();
int& BattleFieldID = LoginState::make<int>(1);

}  // namespace salient::PlayerInfo
