#pragma once

#include <vector>

#include "client/Com/Listeners.h"
#include "client/Widget/Overlay.h"
#include "common/Data/Row.h"

namespace salient {

/// The shop that takes renown. It lies over whatever opened it, and sells at a tap.
class PrestigeShopLayer : public Veil {
public:
    PrestigeShopLayer();

protected:
    void onEnter() override;
    void onExit() override;

private:
    void createView();
    void showRenown();

    Node* root_;
    Listeners listeners_;
};

}  // namespace salient
