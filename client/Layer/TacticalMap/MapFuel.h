#pragma once

#include "client/Com/Engine.h"

namespace salient {

class MinMapUIPanel;

/// The tactical map's clock: every round costs the active unit's share of fuel. In a race it only spaces the battles,
/// and nobody sees it.
class MapFuel {
public:
    explicit MapFuel(MinMapUIPanel& map);

    int capacity() const { return oil_; }
    int left() const { return m_oil_; }
    /// Whether some fuel would be left after another round.
    bool canPay() const { return m_oil_ > oilSize(); }

    /// Pays for a round. If it cannot, the tank is empty and the fuel-out boss comes. False too once the run is over.
    bool oilReduce();
    /// Never beyond the capacity.
    void oilPlus(int amount);
    /// Cans fly from a place to the gauge.
    void showCans(int count, Vec2 place) const;
    /// Shows on the top bar what so many steps would cost.
    void forecast(int steps) const;

private:
    int oilSize() const;

    MinMapUIPanel& map_;
    int oil_;
    int m_oil_;
};

}  // namespace salient
