#pragma once

#include <array>

#include "client/Com/Listeners.h"
#include "client/Widget/Older/LeaderCard.h"
#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/Older/OlderPanel.h"

namespace salient {

struct CardData;

/// The older advance: a troop card at its stage and at the next, and the materials of the step.
class TroopAdvanced : public OlderPanel {
public:
    explicit TroopAdvanced(Id soldierID);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void update();
    void showStage(std::size_t side, const CardData& card, const Row& stage);
    /// Whether the player has them all.
    bool showMaterials(const Row& stage);
    void advance();

    Id cardId_;
    std::array<Ref<LeaderCard>, 2> mainCards_;
    std::array<Ref<MiniCard>, 2> materials_;
    Listeners listeners_;
};

}  // namespace salient
