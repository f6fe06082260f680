#pragma once

#include "client/Layer/Campaign/StageView.h"
#include "client/Widget/SkeletonPlayer.h"
#include "engine/Text/Label.h"

namespace salient {

/// A chest that opens on a tap once a stage's tax is ready, under a plate that counts the time until then.
class TaxChest : public Node {
public:
    /// `isCollecting` is shared by the chests of a screen, and outlives them.
    TaxChest(const StageView& stage, bool& isCollecting);

private:
    void countDown();
    void show();
    void tap();
    void open(int coins);

    StageView stage_;
    bool& isCollecting_;
    bool isReady_ = false;
    Ref<engine::Label> time_;
    Ref<SkeletonPlayer> chest_;
};

}  // namespace salient
