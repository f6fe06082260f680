#pragma once

#include "client/Layer/Result/ResultBar.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The defeat panel. It measures the army against what the stage recommends, and leads to the screens that make it
/// stronger. A lost robbery gets only a line and the way back.
class FightLostEndNode2 : public Veil {
public:
    FightLostEndNode2(const ResultActions& actions, bool isRobResource);

private:
    void showStrength();
    void wireJumps();
    void showAnimation();

    Node* lostText_;
    Node* root_;
    ResultBar* bar_;
};

}  // namespace salient
