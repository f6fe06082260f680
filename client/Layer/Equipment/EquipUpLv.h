#pragma once

#include <functional>
#include <vector>

#include "client/Com/Engine.h"
#include "client/Com/Listeners.h"
#include "client/Widget/SkeletonPlayer.h"
#include "common/Protocol/GoodsRecords.h"
#include "engine/UI/Button.h"

namespace salient {

struct EquipCritSnap;

/// The level-up side of the equipment popup. It raises the piece by one step, or by as many as the coins allow, and
/// then plays those one after another.
class EquipUpLv : public Node {
public:
    /// `onStep` gets the piece as each step of a one-key run leaves it. `onEnd` runs when what the server says of the
    /// piece counts again.
    EquipUpLv(const GoodsSnap& piece, std::function<void(const GoodsSnap&)> onStep, std::function<void()> onEnd);

    void update(const GoodsSnap& piece);

    /// A one-key run has been asked for, or is being played.
    bool isOneKey() const { return isOneKey_; }
    void endOneKey();

    /// The button that raises it by one step.
    ui::Button* helpBtn1() const { return root_->find<ui::Button>("btn_confirm_2"); }

    /// What a one-key run is likely to cost: the prices that the coins cover, and the first one in any case.
    static int estimate(const GoodsSnap& piece);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void raiseOnce();
    void raiseToTheLimit();
    void play(const std::vector<EquipCritSnap>& steps, std::size_t next);
    void celebrate(int levels);
    void allowTouches();
    /// Says why the next level is not for sale, in place of the prices.
    void showCap(bool isReached);

    GoodsSnap snap_;
    std::function<void(const GoodsSnap&)> onStep_;
    std::function<void()> onEnd_;
    Ref<Node> root_;
    Ref<SkeletonPlayer> flash_;
    bool isOneKey_ = false;
    Listeners listeners_;
};

}  // namespace salient
