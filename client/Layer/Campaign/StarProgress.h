#pragma once

#include "client/Layer/Campaign/StarChests.h"

namespace salient {

/// The bar of a chapter's stars, with its three chests. A chest shakes while it can be claimed, and a tap on any of
/// them opens `AwardGuanQia`. Its middle lies at its position.
class StarProgress : public StarChests {
public:
    StarProgress();

    void setProgress(int stars, int max);

private:
    void showChests() override;
};

}  // namespace salient
