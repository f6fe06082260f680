#pragma once

#include <functional>
#include <string_view>

#include "client/Com/Engine.h"
#include "common/Protocol/ActivityCopy.h"

/// What the screens of the endless challenge ask of the server, and the way back to the hub.
namespace salient::WuXianLogic {

using PassState = GetUnlimitedPassRequest::Reply;

/// The state of the player's run. It waits behind the overlay.
void getPass(Owner owner, std::function<void(const PassState&)> callback);
/// Ends the run.
void giveup();
/// Leaves for the hub's endless tab, which tells `notice` unless that is empty.
void toTaskLayer(std::string_view notice = {});

}  // namespace salient::WuXianLogic
