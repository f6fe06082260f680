#pragma once

#include <vector>

#include "client/Widget/Older/GoodsCard1.h"
#include "common/Protocol/Soldier.h"

namespace salient {

struct CardData;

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
    /// Has the card study a skill book for an empty place among its skills, counted from 0. For a locked one, it tells
    /// which stage unlocks it.
    void studyFor(std::size_t place);

private:
    enum class Tab { Equipment, Skills };

    void choose(Tab tab);
    void showEquip(const CardData& card);
    void showSkill(const CardData& card);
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
