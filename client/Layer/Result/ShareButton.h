#pragma once

#include "client/Com/Engine.h"
#include "engine/Text/Label.h"

namespace salient {

/// A victory's share button: it shares, or offers to buy off the cool-down that follows a share.
class ShareButton : public Node {
public:
    /// `coolDownTime` is in seconds; it shows only after a share from here.
    explicit ShareButton(int coolDownTime);

private:
    void share();
    void offerReset();
    void reset();
    void setCoolDown(int seconds);

    engine::Label* label_;
    int coolDownTime_ = 0;
};

}  // namespace salient
