#pragma once

#include <vector>

#include "client/Layer/Battle/BattleUnit.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {

/// A boss's health as bars of different colours that lie on top of one another and drain in turn.
class BossBars : public Node {
public:
    /// Fills `frame`, the layout's box with the labels "num" and "name", and marks the boss. There is at least one bar,
    /// and a bar stands for at least one hit point.
    BossBars(Node& frame, BattleUnit& boss, int bloodNumber);

    /// Sets the bars running to the boss's present health.
    void refresh();
    /// The top one first.
    const std::vector<ui::LoadingBar*>& bars() const { return bars_; }

protected:
    void onUpdate(float seconds) override;

private:
    Ref<BattleUnit> boss_;
    engine::Label* number_;
    std::vector<ui::LoadingBar*> bars_;
    double hpPerBar_ = 1;
    /// What the boss has lost and what the bars show of that, in per cent of one bar.
    double lost_ = 0;
    double drained_ = 0;
};

}  // namespace salient
