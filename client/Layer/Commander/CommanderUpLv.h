#pragma once

#include "client/Com/Engine.h"
#include "client/Global/Commanders.h"
#include "engine/UI/Button.h"

namespace salient {

/// The popup that promotes a commander by one rank: both ranks side by side, and what the step takes.
/// It is empty until `update` is called.
class CommanderUpLv : public Node {
public:
    CommanderUpLv();

    void update(int leaderTempID);
    /// The promote button, for a hint to point at.
    ui::Button* btn_up() const { return panel_->find<ui::Button>("btn_up"); }

private:
    struct Cost;

    void showRanks(const CommanderRow& current, const CommanderRow* next);
    void showCosts(const CommanderRow& current);
    void showCost(const Cost& cost);
    void promote();

    Ref<Node> panel_;
    int leaderTempID_ = 0;
    bool isAsking_ = false;
};

}  // namespace salient
