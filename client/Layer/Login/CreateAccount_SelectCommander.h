#pragma once

#include <optional>

#include "client/Com/Engine.h"

namespace salient {

/// Lets a new player confirm or change the starting commander, and then enters the game.
class CreateAccount_SelectCommander : public Layer {
public:
    /// `selectedCommander` is a place in `Constant::CreateRole::CommanderIDArray`, counted from 0.
    explicit CreateAccount_SelectCommander(size_t selectedCommander = 0);

private:
    void fillPanel(size_t commander);
    void selectCommander(size_t commander);
    void light(size_t commander, bool isSelected);
    void onOkTouched();

    std::optional<size_t> currentSelected_;
    bool onAct_ = false;  ///< The choice has been sent, and taps do nothing.
};

}  // namespace salient
