#pragma once

#include "client/Layer/Daily/WuXianLogic.h"
#include "client/Widget/Overlay.h"

namespace salient {

class WuXianShuxingLayer;

/// The choice of a floor's difficulty, which begins the fight. Before a bonus floor it opens the bonuses on offer.
class WuXianPopLayer : public Veil {
public:
    explicit WuXianPopLayer(const std::optional<WuXianLogic::PassState>& pass = {});

    /// Over the hub it may be closed. Over a finished battle the only ways out are the next one and the hub.
    void setCanClose(bool canClose);
    void update(const WuXianLogic::PassState& pass);
    /// Asks for the run's state and shows it.
    void getOpen();
    /// Asks what the floor has brought. The result of the battle before it shows that.
    void JiangLi();

    /// The floor to fight.
    int mPass() const { return WuXianLogic::floorOf(pass_); }

protected:
    void onVeilTouched(Vec2 world) override;

private:
    void toFightScene(int difficulty);
    void beginBattle(int difficulty);
    void plusPot();
    void updateShuXinLayer(std::vector<int> tempIds);
    void onGiveupButtonClicked();

    Node* root_;
    WuXianLogic::PassState pass_;
    GetUnlimitedRewardRequest::Reply reward_;
    Ref<Node> offer_;
    bool isOpen_ = false;  ///< A state is shown.
    bool canClose_ = false;
    bool isAsking_ = false;  ///< Leave to fight has been asked for.
};

}  // namespace salient
