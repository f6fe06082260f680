#pragma once

#include <vector>

#include "client/Widget/Overlay.h"

namespace salient {

/// The shop that takes renown. It lies over whatever opened it, and sells at a tap.
class PrestigeShopLayer : public Veil {
public:
    PrestigeShopLayer();

private:
    void createView();

    Node* root_;
};

}  // namespace salient
