#pragma once

#include <functional>

#include "client/Widget/Overlay.h"
#include "common/Data/Row.h"

namespace salient {

class SweepPanel;

/// The popup of a passed stage: its stars, cost, attempts and possible rewards, beside the panel that sweeps it.
/// The fight is its opener's business.
class GuanqiaDetail : public Veil {
public:
    /// Its tag on the scene.
    static constexpr int kTag = 2009;

    GuanqiaDetail();

    void setFightCallBack(Owner owner, std::function<void()> callback) { onFight_ = {owner, std::move(callback)}; }

    /// Shows a `GuanKaTemp` row. For a stage that is not passed yet it goes straight to the fight.
    void show(const Row& stage);

private:
    void drawCard();
    void drawRewards(const Row& stage);
    void fight();

    const Row* stage_ = nullptr;  ///< Null before the first passed one.
    Ref<Node> card_;
    Ref<SweepPanel> sweeps_;
    OwnedCallback onFight_;
};

}  // namespace salient
