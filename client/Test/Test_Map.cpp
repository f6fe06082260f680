/*
 * Puts a horizontal list of five mini cards in the middle of the screen, with an arrow at each
 * side that shifts the list by an index of -1 or 1. Construction stops there; `testMap` is a
 * separate entry that adds a background, a panel and seven pictures. Those go through the static
 * helpers, which leave the arithmetic to `UIScale` and log the outcome, so a change to the fitting
 * rules belongs there.
 */
#include "client/Test/Test_Map.h"

#include "base/Log.h"
#include "client/Test/Sheets.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/NewMiniCard.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Size kListSize{300, 86};
constexpr float kCardSpacing = 110;
constexpr float kCardScale = 0.8f;
constexpr Size kArrowSize{28, 44};
constexpr float kArrowDistance = 30;
constexpr int kPanelTag = 15468;

}  // namespace

Test_Map::Test_Map() {
    loadUnitSheets();
    loadInstalledSheets({"res/ui_img/ui_b2_02.plist", "res/ui_img/army_avatar.plist", "res/ui_img/item_icon.plist",
                         "res/package/jiesuanjiemian_1.plist"});
    addCardList();
}

void Test_Map::addCardList() {
    // Half of the list's size is (150, 43), so this corner makes the list's middle meet the
    // screen's. The arrows are measured from the same corner and stand at x -30 and 330, 30 points
    // outside either edge.
    const Vec2 corner = VisibleRect::center() - kListSize.center();
    auto* list = emplace<ListView1<int>>(
        ListOptions{.size = kListSize, .pos = corner, .spacing = kCardSpacing, .direction = ui::Direction::Horizontal});
    list->setAdapter(
        {.array = {261, 262, 263, 361, 362},
         .build =
             [](Cell& cell) {
                 // `fill` takes the cell's first child for the card, so nothing may be added to
                 // the cell ahead of it.
                 auto* card = cell.emplace<NewMiniCard>();
                 card->setScale(kCardScale);
                 card->setPosition(cell.size().center());
             },
         .fill = [](Cell& cell, int tempID) { cell.children().front()->as<NewMiniCard>()->resetData(tempID); }});

    // Both actions keep a raw pointer to the list, which must therefore stay alive as long as the
    // arrows can be tapped.
    const auto [left, right] =
        addListLRButton([list] { list->setOffsetXIndex(-1); }, [list] { list->setOffsetXIndex(1); });
    left->setPosition(corner + Vec2{-kArrowDistance, kListSize.height / 2});
    right->setPosition(corner + Vec2{kListSize.width + kArrowDistance, kListSize.height / 2});
}

std::pair<ui::Button*, ui::Button*> Test_Map::addListLRButton(std::function<void()> left, std::function<void()> right) {
    const auto addArrow = [this](const char* image, std::function<void()> action) {
        ui::Button* arrow = add(Button::create({.img = {image}, .size = kArrowSize, .name = image}));
        arrow->onTap(std::move(action));
        return arrow;
    };
    return {addArrow("jiesuan/zuojiantou.png", std::move(left)), addArrow("jiesuan/youjiantou.png", std::move(right))};
}

void Test_Map::setUIScale(Node* node, Size size) {
    if (size == Size{}) size = UIScale::disSize;
    const Size visible = VisibleRect::size();
    base::log("缩放ui:{}x{}", size.width, size.height);
    UIScale::setUIScale(node, size);
    // The branches choose only the log line, as the scaling is done by now. If both sides fall
    // short, the width alone is reported: a size of 960 by 640 on a screen of 800 by 400 logs the
    // horizontal line.
    if (visible.width < size.width) {
        base::log("横向缩放{}", node->scaleX());
    } else if (visible.height < size.height) {
        base::log("纵向缩放{}", node->scaleX());
    } else {
        base::log("没有对ui进行缩放");
    }
}

void Test_Map::setNodePositonScale(Node* node) {
    node->setPosition(changePositionScale(node->position()));
}

Vec2 Test_Map::changePositionScale(Vec2 point) {
    const Vec2 mapped = UIScale::changePositionScale(point);
    base::log("oldPos {},{} newPos = {},{}", point.x, point.y, mapped.x, mapped.y);
    return mapped;
}

void Test_Map::setBmgScaleFill(Node* node, std::optional<Size> size) {
    base::log("缩放ui:{}", UIScale::setBmgScaleFill(node, size));
}

void Test_Map::testMap() {
    Node* ground = add(Sprite::create({.img = "res/loading/bg.jpg", .pos = VisibleRect::center()}));
    setBmgScaleFill(ground, UIScale::disSize);

    Node* panel = add(csh::createWidget("res/testui/testUI.json"))->find(kPanelTag);
    // The tagged child is centred and scaled, not the root that was added.
    panel->setPosition(VisibleRect::center());
    setUIScale(panel);

    for (const Vec2 point : {Vec2{79, 508}, {235, 508}, {391, 508}, {547, 508}, {703, 508}, {883, 508}, {79, 33}}) {
        Node* sprite = add(Sprite::create({.img = "res/loading/btn.png", .pos = point}));
        // The mapped position is worked out from the current one, so a second call on the same
        // sprite would map it twice.
        setNodePositonScale(sprite);
        setUIScale(sprite);
    }
}

}  // namespace salient
