/*
 * Lists the ways to get a troop, each with a button that leads there through `JumpRouter`. `show`
 * reads the troop's row and refills the list, and a text takes its place when no way is left.
 * `spent_` remembers the one-shot jumps already used, so that their buttons stay disabled until
 * the next `show`.
 */
#include "client/Widget/List/TroopWays.h"

#include "client/Widget/Factories.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Vec2 kRowPlace{3, 2};

}  // namespace

TroopWays::TroopWays(const ListOptions& options) : ListView1(options) {
    setAdapter({.build =
                    [](Cell& cell) {
                        const auto sheet = csh::createNormal("res/ncsui/cardSplitItem.json");
                        cell.add(sheet->child("getTipsItemContainer")->detach())->setPosition(kRowPlace);
                    },
                .fill = [this](Cell& cell, const GetWay& way) { fill(cell, way); }});
    none_ = add(Label::create({.text = "暂未放出",
                               .fontSize = 24,
                               .color = COLOR_GREY,
                               .pos = Vec2{options.size.width / 2, options.size.height / 2}}));
}

void TroopWays::show(int tempID) {
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", tempID);
    // Cleared before `setArray`, because `fill` reads it for the new rows.
    spent_.clear();
    setArray(JumpRouter::orderData(troop.text("getWay"), troop.text("getWayID")));
    none_->setVisible(getCount() == 0);
}

void TroopWays::fill(Cell& cell, const GetWay& way) {
    cell.find<engine::Label>("label")->setText(way.des);
    auto* button = cell.find<ui::Button>("goBtn");
    // Stages and ways without a target count as 0, which never enters `spent_`.
    const int jump = way.target && way.target->type == GetWay::kJump ? way.target->id : 0;
    // Set both ways on every fill, since a cell is used again for other items.
    button->setEnabled(!spent_.contains(jump));
    button->onTap([this, way, jump, button] {
        // A jump that did not open is not spent, so the player can try it again.
        if (!JumpRouter::follow(way, JumpCaller::TroopWays)) return;
        if (!JumpRouter::isOneShot(jump, JumpCaller::TroopWays)) return;
        spent_.insert(jump);
        button->setEnabled(false);
    });
}

}  // namespace salient
