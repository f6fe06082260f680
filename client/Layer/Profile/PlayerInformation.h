#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The player's profile, a panel of a popup host.
class PlayerInformation : public Node {
public:
    PlayerInformation();

    /// "40", or "100 + 30" for stamina beyond the cap.
    static std::string staminaText(int total, int cap);

    /// Changes the avatar. The panel offers no control for this yet.
    void change_icon_request(const std::string& icon);

private:
    void fill();
    void openSettings();

    Ref<Node> root_;
};

}  // namespace salient
