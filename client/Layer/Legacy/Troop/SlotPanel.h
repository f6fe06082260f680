#pragma once

#include <vector>

#include "client/Widget/Card/GoodsCard1.h"
#include "common/Protocol/Soldier.h"

namespace salient {

/// The left part of the older troop screen: two tabs, with what a troop card wears and with its skills.
class SlotPanel : public Node {
public:
    SlotPanel();

    /// Shows a card on the chosen tab; no card leaves the places empty.
    void show(Id soldierID);
    /// Draws the tab again.
    void resetLeft();

    /// Opens the small popup of a worn piece beside its place, counted from 0.
    void openActions(int bodyPart);

private:
    enum class Tab { Equipment, Skills };

    void choose(Tab tab);
    void showEquip(const SoldierSnap& card);
    void showSkill(const SoldierSnap& card);
    void tapEquip(int bodyPart);
    void tapSkill(std::size_t place);
    void closeActions();
    const GoodsSnap* wornOn(int bodyPart) const;

    Tab tab_ = Tab::Equipment;
    Id cardID_;
    std::vector<Ref<GoodsCard1>> equips_;
    std::vector<Ref<GoodsCard1>> skills_;
    Ref<Node> chang_UI_;
};

}  // namespace salient
