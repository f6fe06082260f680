#pragma once

#include <functional>

#include "client/Com/Engine.h"

/// The popups that celebrate a gain come one after another: rewards, new troops, a new level and the talks that follow.
namespace salient::Celebrations {

/// Each of them calls this as it comes on stage. Whatever waits then goes on waiting until it has gone.
void begin(Node& popup);

/// Calls `show` when none is on stage, and after the one that the reply to the player's tap may bring: the server tells
/// of gains before it. It is dropped if the scene changes first, or if the node given, which waits on the scene, is
/// removed.
Node* queue(std::function<void()> show);

}  // namespace salient::Celebrations
