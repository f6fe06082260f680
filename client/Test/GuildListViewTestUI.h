#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A list whose rows differ in height, as the guild's log needs them.
class GuildListViewTestUI : public Layer {
public:
    GuildListViewTestUI();
};

}  // namespace salient
