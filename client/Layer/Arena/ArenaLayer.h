#pragma once

#include <optional>

#include "client/Com/Engine.h"
#include "client/Com/Listeners.h"
#include "common/Protocol/Qualifying.h"
#include "engine/Text/Label.h"

namespace salient {

class FormationControlThree;

/// The arena's screen: the player's rank and line-up, three opponents, and the cool-down between challenges. Everything
/// is loaded anew whenever it comes on stage, as after a battle.
class ArenaLayer : public Layer {
public:
    ArenaLayer();

protected:
    void onEnter() override;
    void onExit() override;

private:
    void wireButtons();
    void wireOpponent(int index);

    /// Asks for the state of the arena, with other opponents, and for today's purchases of attempts.
    void sendInitPack();
    void sendCountMsg();

    void updateRightView();
    void showOwn();
    void updateTimeLabel();
    void showHistory();
    void tick();

    void changeOpponents();
    void clearCoolDown();
    void sendBuyMsg();
    void editLineUp();
    void challenge(int index);

    /// Diamonds for clearing the cool-down now.
    int cdMoney() const;

    Node* root_;
    FormationControlThree* lineUp_;
    engine::Label* power_;
    GetQualifyingRequest::Reply state_;  ///< As last loaded; the cool-down runs on.
    std::optional<int> jingjiCount_;     ///< Today's purchases of attempts, once known.
    Ref<Node> history_;
    Subscription timer_;
    Subscription loaded_;
    Listeners listeners_;
};

}  // namespace salient
