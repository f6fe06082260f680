#pragma once

#include "client/Com/Routes/Result.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The result of an arena battle: the winner above the loser, and the merit beside the player's name. Its button pops
/// the battle.
class JingJiChangEndLayer : public Veil {
public:
    explicit JingJiChangEndLayer(const ArenaEndArgs& args);

protected:
    void onEnter() override;

private:
    void showInfo();
};

}  // namespace salient
