#pragma once

#include "common/Data/RedPoint.h"

/// The red points that are raised. The server raises most; each feature's screen clears its own.
namespace salient::CommonRedPoint {

void add(Type id);
void remove(Type id);
bool has(Type id);
/// The player is in no guild any more.
void removeGuild();

}  // namespace salient::CommonRedPoint
