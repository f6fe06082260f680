/*
 * Fills the vertical, horizontal and carousel lists with plain numbers and checks offsets, refills
 * and touches. A cell's tag holds its item, so a test can tell which item a cell shows after
 * scrolling or refilling. Lists stand at the origin of an empty scene, and touch points can
 * therefore be read as positions within the list. Changes to the array itself take effect through
 * updateModify() or setArray().
 */
#include <gtest/gtest.h>

#include <numeric>

#include "client/Widget/List/ListView1.h"
#include "client/Widget/Older/Gallery.h"
#include "client/Widget/Older/ListView.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

// Counts from 1, so the item at index i is i + 1.
std::vector<int> numbers(int count) {
    std::vector<int> items(count);
    std::iota(items.begin(), items.end(), 1);
    return items;
}

class ListsTest : public testing::Test {
protected:
    ListsTest() { driver.showEmptyScene(); }

    template <class List, class Options>
    List* show(const Options& options, int count) {
        auto* list = driver.scene().emplace<List>(options);
        list->setAdapter({.array = numbers(count), .fill = [](Cell& cell, int item) { cell.setTag(item); }});
        return list;
    }

    drive::Driver driver;
};

TEST_F(ListsTest, TheScrollBarShowsOnlyForLongListsAndSurvivesAnExactFit) {
    auto* list = show<ListView1<int>>(ListOptions{.size = {200, 300}}, 5);
    // The scroll bar is found by its place among the list's children, and the thumb by being the
    // bar's last child.
    Node* runner = list->children()[1]->as<DrawRunner>();
    const Node* thumb = runner->children().back();
    EXPECT_FALSE(runner->isVisible());
    // Five rows fit exactly, which leaves no distance to scroll. The thumb must still get a proper
    // position, the top one.
    EXPECT_EQ(thumb->y(), 283);

    int lowestRow = 0;
    // The listener receives rows counted from 1: 5 for the lowest visible of six rows, and 6 at
    // the end.
    list->getOffsetIndex([&](int row) { lowestRow = row; });
    list->setArray(numbers(6));
    EXPECT_TRUE(runner->isVisible());
    EXPECT_EQ(lowestRow, 5);
    list->tableView()->scrollToPercent(100);
    EXPECT_EQ(thumb->y(), 0);
    EXPECT_EQ(lowestRow, 6);
}

TEST_F(ListsTest, RefillingKeepsThePlaceAndCopesWithAShrunkenArray) {
    auto* list = show<ListView1<int>>(ListOptions{.size = {200, 300}}, 50);
    list->tableView()->scrollToItem(20);
    // scrollToItem counts from 0, so this changes the item in the front cell, and the refill must
    // show it without moving the list.
    list->array()[20] = 777;
    list->updateModify();
    EXPECT_EQ(list->tableView()->cells().front()->tag(), 777);

    list->array().resize(3);
    // The array now has three items while the table has not been told yet. Scrolling to 30 in
    // between must not read past its end.
    list->tableView()->scrollToItem(30);
    list->updateModify();
    EXPECT_EQ(list->tableView()->cells().size(), 3u);
}

TEST_F(ListsTest, ArrowsStepByWholeItemsWithinTheEnds) {
    auto* list =
        show<ListView1<int>>(ListOptions{.size = {415, 80}, .spacing = 82, .direction = ui::Direction::Horizontal}, 10);
    const struct {
        float from;
        int step;
        float to;
    } cases[] = {{0, -1, 0}, {-82, -1, 0}, {-100, 1, -164}, {-328, 1, -405}, {-405, 1, -405}, {-405, -1, -328}};
    for (const auto& [from, step, to] : cases) {
        list->tableView()->setOffset({from, 0});
        list->setOffsetXIndex(step);
        driver.wait(0.3);
        EXPECT_EQ(list->tableView()->offset().x, to) << from << " by " << step;
    }
}

TEST_F(ListsTest, ATrackedTouchMayTravelFivePointsAlongTheList) {
    auto* list = show<ListView1<int>>(ListOptions{.size = {200, 290}}, 20);
    std::optional<bool> tapped;
    for (Cell* cell : list->tableView()->cells()) list->setClick(cell);
    list->setClickListener([&](Node&, ui::TouchPhase phase, bool inside) {
        if (phase == ui::TouchPhase::Ended) tapped = inside;
    });
    // Five points along the list still count as a tap and six do not, while 60 points across it do
    // no harm.
    const std::pair<Vec2, bool> cases[] = {{{0, 5}, true}, {{0, 6}, false}, {{60, 0}, true}};
    for (const auto& [travel, isTap] : cases) {
        driver.drag({100, 200}, Vec2{100, 200} + travel, 0.1);
        // Takes the result and clears it, so a drag that reports nothing cannot pass with the
        // answer of the one before.
        EXPECT_EQ(std::exchange(tapped, std::nullopt), isTap);
    }
    driver.tapAt({100, -5});
    EXPECT_FALSE(tapped.has_value()) << "the clipped part of a cell takes no touch";
}

TEST_F(ListsTest, ACarouselScalesSnapsAndReports) {
    auto* gallery = show<Gallery<int>>(GalleryOptions{.size = {600, 100}, .spacing = 120}, 10);
    std::vector<int> reports;
    gallery->currentIndexListener([&](Cell& cell) { reports.push_back(gallery->itemOf(cell)); });
    ui::TableView* table = gallery->tableView();
    EXPECT_EQ(table->cellAt(0)->worldBounds().center().x, 300);
    // The scale falls by a sixth for each item of distance from the centre: 5/6 at 120 points, 2/3
    // at 240.
    EXPECT_FLOAT_EQ(table->cellAt(1)->scaleX(), 5.0f / 6);
    EXPECT_FLOAT_EQ(table->cellAt(2)->scaleX(), 2.0f / 3);
    driver.wait(0.1);

    // With a spacing of 120, -170 is nearer to the second item and -190 to the third. -180 lies
    // exactly halfway and goes to the second.
    for (const float offset : {-170.0f, -190.0f, -180.0f}) {
        table->setOffset({});
        Director::get().touches().press({500, 50});
        Director::get().touches().move({500 + offset, 50});
        driver.wait(1);
        EXPECT_EQ(table->offset().x, offset) << "it does not snap under the finger";
        Director::get().touches().release({500 + offset, 50});
        driver.wait(1);
    }
    // A refill reports the current item again although it has not changed, which gives the last 2.
    gallery->updateModify();
    driver.wait(0.1);
    EXPECT_EQ(reports, (std::vector{1, 2, 3, 2, 2}));
}

TEST_F(ListsTest, ACarouselThatADoubleTapHasStoppedTakesTheNextOne) {
    auto* gallery = show<Gallery<int>>(GalleryOptions{.size = {600, 100}, .spacing = 120}, 10);
    int taps = 0;
    gallery->tableView()->onCellTap([&](Cell&) { ++taps; });
    driver.drag({500, 50}, {340, 50}, 0.1);
    // The carousel is still moving before each of these quick touches, and just one of the three
    // counts as a cell tap.
    for (int touch = 0; touch < 3; ++touch) {
        driver.wait(0.1);
        EXPECT_FALSE(gallery->tableView()->isResting());
        driver.tapAt({300, 50});
    }
    EXPECT_EQ(taps, 1);
}

TEST_F(ListsTest, TheOlderListRegroupsItsNodesAndKeepsItsListener) {
    ListAdapter adapter{.size = {300, 50}, .gridCount = 3};
    for (int i = 0; i < 7; ++i) adapter.array.push_back(std::make_unique<Node>());
    // Watches the last node while its ownership passes through the adapter to the list, to show
    // that regrouping moves it and does not rebuild it.
    const Ref<Node> last = adapter.array.back().get();
    auto* list = driver.scene().emplace<ListView>(ListViewOptions{.size = {300, 400}});
    list->setAdapter(std::move(adapter));
    // Seven nodes in threes make rows of 3, 3 and 1. Rows count from 1.
    EXPECT_EQ(list->getView(3)->childCount(), 1u);

    std::pair<int, int> touched;
    list->setTap([&](ui::Panel& cell, ui::TouchPhase, int row) { touched = {row, cell.tag()}; });
    // In twos the same nodes make four rows, and the last node moves to the fourth.
    list->setGridCount(2);
    EXPECT_TRUE(last->isBelow(*list->getView(4)));
    // Rows are 50 high from the top at 400, so y = 320 lies in the second, between 350 and 300.
    // The listener was set before the regrouping and must still be called.
    driver.tapAt({200, 320});
    EXPECT_EQ(touched, std::pair(2, 2));
}

}  // namespace
}  // namespace salient
