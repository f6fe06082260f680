#pragma once

#include <optional>

#include "client/Com/Engine.h"
#include "common/Protocol/DuoBao.h"

namespace salient::Routes {

/// Opened on the commander equipment of a body part, 0 to 3, if one is given.
std::unique_ptr<Scene> robberyScene(std::optional<int> bodyPart = {});
/// The same, on the recipe of one piece of it.
std::unique_ptr<Scene> robberySceneForEquipment(int equipTempID);
/// The same, on the recipe that a fragment belongs to.
std::unique_ptr<Scene> robberySceneFor(int splitTempID);

/// The playback of a robbery that the server has fought. `request` is what it was asked for.
std::unique_ptr<Scene> robberyBattle(const BattleRequest& request, const BattleRequest::Reply& reply);

}  // namespace salient::Routes
