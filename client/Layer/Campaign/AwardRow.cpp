/*
 * Sets up the sideways list with two steps: build makes an empty goods card for a cell, and fill
 * puts an award into it. They meet through the child name "card", so it must be the same in both.
 */
#include "client/Layer/Campaign/AwardRow.h"

#include "client/Widget/Card/CardManager.h"

namespace salient {

AwardRow::AwardRow(std::vector<Award> awards, Size size, float spacing, float cardScale,
                   std::function<void(int)> onFill)
    : ListView1(ListOptions{.size = size,
                            .spacing = spacing,
                            .direction = ui::Direction::Horizontal,
                            .closeDrawRunner = true,
                            .closeBorder = true}) {
    const auto build = [=, this](Cell& cell) {
        auto* card = cell.emplace<CardManager>(GOODSCARD_TYPE);
        card->setName("card");
        // Each cell is `spacing` wide, so half of it centres the card: 82 gives x = 41.
        card->setPosition(spacing / 2, size.height / 2);
        card->setScale(cardScale);
        card->showClickTips();
        card->setLocalNode(tableView());
    };
    const auto fill = [onFill = std::move(onFill)](Cell& cell, const Award& award) {
        cell.child<CardManager>("card")->resetData(award);
        // Called after the card has its data, and skipped when no listener was given.
        if (onFill) onFill(cell.index());
    };
    setAdapter({.array = std::move(awards), .build = build, .fill = fill});
}

}  // namespace salient
