#pragma once

#include "client/Global/CardRows.h"
#include "client/Roles/UIRole.h"

// What the older windows about troop cards share.

namespace salient::CardViews {

/// Shows the card's unit in `place`, in place of the one before.
UIRole* showUnit(Node& place, const SoldierSnap& card);

/// Shows a result over `host`, in front of turning light, until the next tap. Gives the layout's root.
Node* showResult(Node& host, int z, std::string_view layout);

}  // namespace salient::CardViews
