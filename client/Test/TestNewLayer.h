#pragma once

#include "client/Test/GreyLayer.h"

namespace salient {

/// Shows a picture from its scene's own sheet. A touch leads to `TestNewLayerTwo`.
class TestNewLayer : public GreyLayer {
public:
    static std::unique_ptr<engine::Scene> scene();

    TestNewLayer();
};

/// Shows the same picture a second late, when the sheet that it came from has been unloaded.
class TestNewLayerTwo : public GreyLayer {
public:
    TestNewLayerTwo();

protected:
    void onEnter() override;
};

}  // namespace salient
