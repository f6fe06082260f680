#pragma once

#include <optional>

#include "client/Com/Routes/Result.h"

namespace salient {

/// Where the two buttons of the common result screen lead. The first way taken is final.
class ResultExits {
public:
    ResultExits(Owner screen, bool isWin, std::optional<Robbery> robbery)
        : screen_(std::move(screen)), isWin_(isWin), robbery_(std::move(robbery)) {}

    /// Into the battle or the map again.
    void replayFight();
    /// Back to where the battle came from.
    void leaveFight();

    /// An encounter that takes place before the player is back on the stage map.
    std::optional<FuckVsSnap> offer;

private:
    void enterMapAgain();
    void robAgain() const;

    Owner screen_;
    bool isWin_;
    std::optional<Robbery> robbery_;
    bool isBusy_ = false;
};

}  // namespace salient
