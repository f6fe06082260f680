#pragma once

#include <optional>
#include <set>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/Bg.h"
#include "engine/UI/Button.h"

namespace salient {

/// The choice of a battlefield and of an opponent to race against.
class BattleFieldLayer : public Layer {
public:
    BattleFieldLayer();

protected:
    void onEnter() override;

private:
    enum class FieldState { Selectable = 1, Closed, Selected };

    void update();
    std::size_t getBattleFieldType() const;
    static void setBtnState(ui::Button* button, FieldState state);
    void onFieldBtnClicked(std::size_t index);

    void showField();
    void showRewards(const std::string& winReward);
    void showOpponent(const std::optional<BgRacerSnap>& opponent);

    void onMatchClicked();
    void enter();
    void getFightTime();
    void onResetClicked();
    void showRuns(int remainTimes);

    int fieldID() const { return static_cast<int>(selected_.value()) + 1; }

    Node* left_;
    Node* right_;
    std::vector<ui::Button*> fields_;
    std::optional<std::size_t> selected_;  ///< Counted from 0.
    std::set<std::size_t> seen_;           ///< The player can come back to them, whatever their threshold.
    std::optional<BgRacerSnap> self_;      ///< The player as a racer, once a field is chosen.
    bool isFightAction_ = false;           ///< An opponent is matched for the selected field.
    bool isEntering_ = false;
    std::vector<Ref<Node>> rewards_;
};

}  // namespace salient
