#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Logs the skins that monsters wear.
class TestMonster : public Layer {
protected:
    void onEnter() override;
};

}  // namespace salient
