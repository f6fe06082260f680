/*
 * Puts the list, pager, bar and wheel widgets on sample layouts, filled with numbered tiles. The
 * window exhibits share openWindow, which returns the inner node for content, and setStatus, which
 * writes to a label outside it. Handlers report through such a label, so a script can read what a
 * tap or scroll did. Some widgets take numbers and fill cells from them, others take finished
 * nodes that are moved into them.
 */
#include <numeric>

#include "client/Widget/Bar/ProgressBar.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/List/PointCount.h"
#include "client/Widget/Older/Gallery.h"
#include "client/Widget/Older/ListView.h"
#include "client/Widget/Older/MainRotateNode.h"
#include "client/Widget/Older/PagerView.h"
#include "client/Widget/Older/ProgressBarNew.h"
#include "client/Widget/Older/StarCount.h"
#include "client/Widget/RunLabel.h"
#include "engine/UI/Button.h"
#include "engine/UI/Layout.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using engine::Label;

// Counts from 1, so 3 gives 1, 2, 3 and 0 gives an empty vector. The count must not be negative,
// as it becomes the vector's size.
std::vector<int> numbersUpTo(int count) {
    std::vector<int> numbers(count);
    std::iota(numbers.begin(), numbers.end(), 1);
    return numbers;
}

/// Shows the sample window and returns its inside, whose label "status" tells a script what happened.
Node* openWindow(Driver& driver, std::string title) {
    Node* window = driver.scene().add(ui::loadLayout("res/testui/sample_window.json"));
    window->setPosition(Director::get().visibleRect().center());
    window->find<Label>("title")->setText(std::move(title));
    return window->child("inside");
}

// Expects exactly the node returned by openWindow: the label is a child of the window, one level
// above it.
void setStatus(Node* inside, std::string text) {
    inside->parent()->child<Label>("status")->setText(std::move(text));
}

// Works on a cell of a list as well as on a loose tile, as long as the layout has both names. The
// emblem cycles through 1 to 4: number 3 gives camp_4, number 4 gives camp_1.
void fillTile(Node& tile, int number) {
    tile.find<Label>("name")->setText(fmt::format("第{}连", number));
    tile.find<ui::Image>("emblem")->setImage(fmt::format("kit/camp_{}.png", number % 4 + 1));
}

// The caller gets ownership and has to hand the tile to a parent or an adapter.
std::unique_ptr<Node> makeTile(int number, Vec2 position) {
    auto tile = ui::loadLayout("res/testui/sample_tile.json");
    fillTile(*tile, number);
    tile->setPosition(position);
    return tile;
}

const Exhibit list{
    "ListView1", "", [](Driver& driver) {
        Node* inside = openWindow(driver, "列表");
        auto* list = inside->emplace<ListView1<int>>(
            ListOptions{.size = inside->size(), .spacing = 72, .drawRunnerPra = {.pos = Vec2{inside->width() + 8, 0}}});
        // The inner handler copies the number, so a button reports the row its cell was last
        // filled for, and filling a cell again must set the handler again.
        const auto fill = [inside](Cell& cell, int number) {
            fillTile(cell, number);
            cell.find<ui::Button>("btn_go")->onTap([=] { setStatus(inside, fmt::format("第{}连出发", number)); });
        };
        // The array holds plain numbers, 10,000 of them; nodes come from build and get their
        // content from fill.
        list->setAdapter(
            {.array = numbersUpTo(10000),
             .build = cellLayout("res/testui/sample_row.json"),
             .fill = fill,
             .tap = [inside](Cell&, int number) { setStatus(inside, fmt::format("选中第{}连", number)); }});
    }};

const Exhibit carousel{
    "Gallery", "", [](Driver& driver) {
        // One constant feeds both the dots and the adapter, so there is a dot for each item.
        constexpr int kItems = 8;
        Node* inside = openWindow(driver, "转盘");
        auto* gallery =
            inside->emplace<Gallery<int>>(GalleryOptions{.size = {600, 200}, .pos = {0, 70}, .spacing = 120});
        auto* dots = inside->emplace<PointCount>(PointCountOptions{.maxPoint = kItems, .magin = 24});
        dots->setPosition(216, 60);
        gallery->setAdapter(
            {.array = numbersUpTo(kItems), .build = cellLayout("res/testui/sample_tile.json"), .fill = fillTile});
        // itemOf returns the item itself, a number from 1 to 8, and the dots are given that number
        // and not an index from 0.
        gallery->currentIndexListener([=](Cell& cell) {
            dots->setCurPoint(gallery->itemOf(cell));
            setStatus(inside, fmt::format("选中第{}连", gallery->itemOf(cell)));
        });
    }};

const Exhibit grid{
    "ListView", "", [](Driver& driver) {
        Node* inside = openWindow(driver, "网格");
        // Eleven tiles with a gridCount of 4 make groups of 4, 4 and 3, so the last one is not
        // full. The tile position is about the middle of a grid place: 600 / 4 is 150 wide and 170
        // high.
        ListAdapter adapter{.size = {600, 170}, .gridCount = 4, .gridBackground = "kit/well_light.png"};
        for (int number : numbersUpTo(11)) adapter.array.push_back(makeTile(number, {73, 85}));
        inside->emplace<ListView>(ListViewOptions{.size = inside->size()})->setAdapter(std::move(adapter));
    }};

const Exhibit pager{"PagerView", "", [](Driver& driver) {
                        // The pager is created before its pages because its size gives the point
                        // on which they are centred.
                        auto* pager = driver.scene().emplace<PagerView>();
                        PagerAdapter pages;
                        for (int number : numbersUpTo(3)) {
                            pages.push_back(makeTile(number, pager->size().center()));
                            pages.back()->setScale(2);
                        }
                        pager->setAdapter(std::move(pages));
                        // Set after the adapter, so that the pages already exist when one is
                        // chosen.
                        pager->setEnterPage(1);
                    }};

const Exhibit bars{"ProgressBar", "", [](Driver& driver) {
                       Node* inside = openWindow(driver, "进度");
                       // Both bars share this track. Its position is the middle of a 300 by 20
                       // bar, and it is 6 larger each way, which leaves a rim of 3 on every side.
                       const ProgressBarBackground track{.size = Size{306, 26}, .pos = Vec2{150, 10}};
                       inside->emplace<ProgressBar>(
                           ProgressBarDesc{.size = {300, 20}, .pos = {300, 280}, .percent = 40, .bmg = track});
                       inside->emplace<ProgressBar>(ProgressBarDesc{.img = "kit/bar_green.png",
                                                                    .size = {300, 20},
                                                                    .pos = {300, 235},
                                                                    .barType = ui::LoadingBar::From::Right,
                                                                    .percent = 70,
                                                                    .bmg = track});
                       inside->emplace<ProgressBarNew>("ZhangChangUIBar")->setPosition(150, 178);
                       auto* counter = inside->emplace<RunLabel>("1000", 30);
                       counter->setTextColor(Color::Black);
                       counter->setPosition(340, 130);
                       counter->countTo(12500, 0.3f);
                       // The upper bound is included, so that zero stars and a full three are both
                       // shown, at x 120, 240, 360 and 480.
                       for (int stars = 0; stars <= 3; ++stars)
                           inside->emplace<StarCount>(stars)->setPosition(Vec2{120 + 120 * stars, 60});
                   }};

const Exhibit wheel{
    "MainRotateNode", "rookie", [](Driver& driver) {
        driver.showEmptyScene();
        auto* status = driver.scene().emplace<Label>();
        status->setPosition(Director::get().visibleRect().at({0.5, 0.2}));
        auto* wheel = driver.scene().emplace<MainRotateNode>();
        wheel->insert(makeTile(1, {}), 1);
        // The tile can be found by name only once it is in the wheel, so the anchor is set after
        // insert.
        wheel->find("tile")->setAnchor(Anchor::Bottom);
        wheel->setScollListener([status](int slot) { status->setText(fmt::format("转到{}号位", slot)); });
        // Other touch phases are ignored, so the label changes when the touch ends. The unit is
        // null for a slot without one; here only slot 1 was filled.
        wheel->setOnItemClickListener([status](ui::TouchPhase phase, const Node* unit, int slot) {
            if (phase == ui::TouchPhase::Ended)
                status->setText(fmt::format("{}号位{}", slot, unit ? "有部队" : "空着"));
        });
    }};

const Exhibit controls{"Widgets", "", [](Driver& driver) {
                           openWindow(driver, "控件")->add(ui::loadLayout("res/testui/sample_controls.json"));
                       }};

}  // namespace
}  // namespace drive
