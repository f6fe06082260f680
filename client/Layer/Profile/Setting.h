#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The settings, a panel of a popup host: the music and sound switches, and the redemption of gift codes.
class Setting : public Node {
public:
    Setting();

private:
    void wireSwitch(const char* name, bool (*isOn)(), void (*setOn)(bool));
    void redeem();
    void showGift(const std::string& awards);

    Ref<Node> root_;
};

}  // namespace salient
