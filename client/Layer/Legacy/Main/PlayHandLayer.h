#pragma once

#include "client/Com/Listeners.h"
#include "common/Data/Id.h"
#include "common/Data/Row.h"

namespace salient {

/// The older header bar: who the player is, what he has, and a button that buys stamina.
class PlayHandLayer : public Layer {
public:
    PlayHandLayer();

    void updateAll();

    void addTili();
    /// Buys stamina without asking.
    void network_request();

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    const Row& palyTemp_;
    Node* root_;
    Listeners listeners_;
};

/// A portrait for the map, which knows whose it is.
class PlayerIcon : public Layer {
public:
    explicit PlayerIcon(Id id, Vec2 pos = {});

    const Id playerID;
};

}  // namespace salient
