#pragma once

#include "client/Com/Engine.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {

/// Works a victory's share button: it shares, or offers to buy off the cool-down that follows a share.
class ShareButton : public Node {
public:
    /// The widgets are its siblings. `coolDownTime` is in seconds; the label shows it only after a share from here.
    ShareButton(ui::Button* button, engine::Label* coolDownLabel, int coolDownTime);

private:
    void share();
    void offerReset();
    void reset();
    void setCoolDown(int seconds);

    Ref<engine::Label> label_;
    int coolDownTime_ = 0;
};

}  // namespace salient
