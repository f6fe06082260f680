#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The comic that a new player sees first. Its end, or the skip button, leads into the opening battle.
class StartCartoon : public Layer {
public:
    StartCartoon();

protected:
    void onEnter() override;

private:
    void jumpToNext();

    bool inNext_ = false;
};

}  // namespace salient
