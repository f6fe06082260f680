/*
 * Lays reward cards out in a horizontal list with an arrow beyond either end. Cells are built once
 * with a card and a mark, then filled from an entry, which finds both by name. Each scroll reports
 * its offset, from which the arrows are shown or hidden.
 */
#include "client/Widget/Card/FightEndLayerPickupPanel.h"

#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/List/ListView1.h"

namespace salient {
namespace {

constexpr float kSpacing = 105;
constexpr Vec2 kPickupPlace{50, 40};
constexpr Vec2 kMarkPlace{50, 60};
constexpr Color kMarkColor{3, 150, 30};
constexpr float kMarkFontSize = 16;
constexpr Size kArrowSize{28, 44};
constexpr Vec2 kLeftArrowPlace{-30, 40};
constexpr float kRightArrowGap = 25;

void buildPickupCell(Cell& cell, Node* list) {
    auto* card = cell.emplace<CardManager>(GOODSCARD_TYPE);
    card->setName("card");
    card->setPosition(kPickupPlace);
    card->showClickTips();
    card->setLocalNode(list);
    cell
        .add(Label::create(
            {.text = "关卡拾取", .fontSize = kMarkFontSize, .color = kMarkColor, .pos = kMarkPlace, .name = "mark"}))
        ->setOutline(COLOR_BLACK, 1);
}

void fillPickupCell(Cell& cell, const RewardEntry& entry) {
    cell.child<CardManager>("card")->resetData(entry.award);
    // Set either way, since a cell may have held another entry before.
    cell.child("mark")->setVisible(entry.isMapGet);
}

}  // namespace

FightEndLayerPickupPanel::FightEndLayerPickupPanel(std::vector<RewardEntry> entries, Size size) {
    setSize(size);
    // Taken before the entries are moved into the list. Four entries need 4 * 105 = 420 points,
    // 105 more than the default width; three need exactly 315, so no arrow shows.
    const float overflow = static_cast<float>(entries.size()) * kSpacing - size.width;
    auto* list = emplace<ListView1<RewardEntry>>(ListOptions{.size = size,
                                                             .spacing = kSpacing,
                                                             .direction = ui::Direction::Horizontal,
                                                             .closeDrawRunner = true,
                                                             .closeBorder = true});
    list->setAdapter({.array = std::move(entries),
                      .build = [list](Cell& cell) { buildPickupCell(cell, list->tableView()); },
                      .fill = fillPickupCell});

    const auto addArrow = [&](const char* name, const char* image, Vec2 place, int step) {
        add(Button::create({.img = {image}, .size = kArrowSize, .pos = place, .name = name}))->onTap([list, step] {
            list->setOffsetXIndex(step);
        });
    };
    addArrow("bt1", "button/zuojiantou.png", kLeftArrowPlace, -1);
    addArrow("bt2", "button/youjiantou.png", {size.width + kRightArrowGap, kLeftArrowPlace.y}, 1);

    // The offset runs from 0 at the first card down to -overflow at the last. With an overflow of
    // 105, an offset of -50 shows both arrows and -105 only the left.
    const auto showArrows = [this, overflow](Vec2 offset) {
        bt1()->setVisible(overflow > 0 && offset.x < 0);
        bt2()->setVisible(overflow > 0 && offset.x > -overflow);
    };
    // Sets the first state before any scrolling; the arrows must have been added by now, as they
    // are looked up by name.
    showArrows({});
    list->setOffsetListener(showArrows);
}

}  // namespace salient
