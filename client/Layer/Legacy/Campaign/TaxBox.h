#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"
#include "engine/UI/Button.h"

namespace salient {

/// The box beside a passed barracks that collects the stage's tax, or counts the time until it can. Its lower right
/// corner lies at its position.
class TaxBox : public Node {
public:
    /// `onCollected` runs once the player has the coins. It may remove the box.
    TaxBox(const StageView& stage, std::function<void()> onCollected);

private:
    void show();
    void tap();
    void floatUp(int coins);

    StageView stage_;
    std::function<void()> onCollected_;
    Node* box_;
};

}  // namespace salient
