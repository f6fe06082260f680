#pragma once

#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Protocol/Vip.h"

namespace salient {

/// The popup that sells coins for diamonds, so many times a day as the player's VIP level allows. It lists what the
/// purchases have brought, since luck may multiply them.
class HandMidas : public CoverLayerManager {
public:
    HandMidas();

protected:
    void onExit() override;

private:
    void createList();
    /// Asks how often it has been used today.
    void network_times();
    void refresh();
    void resetButtom(bool hasResults);
    void askForFive();
    void buy(int number);
    /// The price of the next `usesAtOnce_` uses.
    int getFiveDia(int next) const;

    std::optional<int> times_;  ///< The uses made today; empty until the server has told them.
    int usesAtOnce_ = 0;        ///< What the second button buys: five, or what is left of today's.
    Subscription asked_;
    Ref<Node> panel_;
    Ref<ListView1<FingerSnap>> results_;  ///< Newest first.
};

}  // namespace salient
