#pragma once

#include <string_view>

#include "server/Frame/Visit.h"

namespace salient::server {

/// Creates the role of the ready-made account of that name. Throws when there is none.
void makeReadyRole(Visit& visit, std::string_view account);

}  // namespace salient::server
