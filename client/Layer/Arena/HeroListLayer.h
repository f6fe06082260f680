#pragma once

#include "client/Layer/Arena/ArenaWindow.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Qualifying.h"

namespace salient {

/// The leading players of the arena. A tap on one shows his line-up.
class HeroListLayer : public ArenaWindow {
public:
    HeroListLayer();

private:
    static void fillLeader(Cell& cell, const QualifyingSnap& leader);
};

}  // namespace salient
