#pragma once

#include "client/Com/Routes/Result.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The result of an arena battle: the winner above the loser, and beside the player's name the merit, unless he was
/// attacked. Its button pops the battle.
class JingJiChangEndLayer : public Veil {
public:
    explicit JingJiChangEndLayer(const ArenaEndArgs& args);

protected:
    void onEnter() override;

private:
    void showInfo();
};

}  // namespace salient
