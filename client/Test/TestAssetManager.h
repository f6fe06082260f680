#pragma once

#include "client/Test/GreyLayer.h"

namespace salient {

/// Fetches a package from the developers' own update server, installs it if it is the one that this client trusts, and
/// shows the picture in it. The version of the game's resources stays as it is.
class TestAssetManager : public GreyLayer {
public:
    TestAssetManager();

private:
    void showPackage();
};

}  // namespace salient
