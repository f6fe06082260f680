#pragma once

#include <functional>
#include <vector>

#include "client/Widget/Overlay.h"
#include "common/Data/Row.h"

namespace salient {

/// The three bonuses that stand before a floor of the endless challenge.
struct BonusOffer {
    std::vector<int> tempIds;  ///< In `Jiacheng`.
    int totalStar = 0;         ///< The stars that can be spent.
    int floorsWon = 0;
    /// Hears of the bonus bought, unless its owner is gone.
    Owner owner = Owner::none();
    std::function<void(const Row& bonus)> onBought;
};

/// Sells one of the bonuses on offer. It can be closed after that, or when the player can afford none.
class WuXianShuxingLayer : public Veil {
public:
    explicit WuXianShuxingLayer(BonusOffer offer);

private:
    void update();
    void selectPro(std::size_t index);
    void showBought(std::size_t index);
    void allowTaps(bool allowed);
    void offerClose();

    BonusOffer offer_;
    Node* root_;
};

}  // namespace salient
