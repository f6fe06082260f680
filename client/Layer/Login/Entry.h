#pragma once

#include <string>

#include "common/Protocol/Player.h"
#include "common/Protocol/Snapshot.h"
#include "engine/Scene/Ref.h"

/// The last stretch of the login road: from a known role to the town.
namespace salient::Entry {

/// Keeps the account for the requests that follow and for reconnecting. Empty values forget it.
void storeAccount(const std::string& token, const std::string& username);
void storeRole(Id roleID);

/// For a screen between the role query and the snapshot, where there is no login to resume yet: a lost connection leads
/// back to the start screen.
void watchConnection(engine::Owner screen);

/// The pictures of the screens on which a role is made.
void loadCreationSheets();

/// Asks for a role on the chosen server, with what the server wants to know of this device.
CreateRoleRequest createRoleRequest(std::string name, int camp, int leaderTempID);
/// Why it has made none.
const char* refusalText(int result);
/// Keeps the role that it has made.
void roleCreated(const CreateRoleRequest::Reply& reply);

/// Makes the snapshot the player's state.
void begin(const EnterGameRequest::Reply& snapshot);

/// How often the game has been entered on this device.
int loginCount();

/// Changes to the loading scene, which preloads what the town needs and then shows it.
void newLoadResource();

}  // namespace salient::Entry
