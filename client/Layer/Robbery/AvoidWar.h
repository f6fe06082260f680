#pragma once

#include <functional>

#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Protocol/Basepack.h"

namespace salient {

/// The popup that offers a truce, for an item or for diamonds. `runningScene().emplace<AvoidWar>(...)` opens it.
class AvoidWar : public CoverLayerManager {
public:
    /// `endCall` is told the seconds of truce that the player has then.
    explicit AvoidWar(std::function<void(int seconds)> endCall);

private:
    void buy(Byte isGold);

    std::function<void(int)> endCall_;
};

}  // namespace salient
