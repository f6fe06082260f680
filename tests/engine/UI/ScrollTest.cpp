/*
 * Plays touches, wheel notches and frames against the scrolling views and reads back their offsets
 * and what their handlers counted. pull() and letGo() make a drag or a flick, depending on the
 * distance covered per frame, and tap() is a pull that goes nowhere. Offsets are those of the
 * content, with y upwards: a thousand rows of 100 points in a view 300 high start at 300 - 100000
 * = -99700, and the offset grows as the finger moves up.
 */
#include "engine/UI/Button.h"
#include "engine/UI/ListView.h"
#include "engine/UI/PageView.h"
#include "engine/UI/TableView.h"
#include "tests/engine/Stage.h"

namespace engine::ui {
namespace {

class ScrollTest : public Stage {
protected:
    static constexpr Size kView{200, 300};

    /// Presses at (100, 150) and moves in so many frames, without letting go.
    void pull(Vec2 distance, int frames) {
        director.touches().press(kView.center());
        for (int i = 1; i <= frames; ++i) {
            // Counting from 1 makes the last step land on the full distance, which lets tests
            // compare offsets exactly.
            finger_ = kView.center() + distance * (static_cast<float>(i) / static_cast<float>(frames));
            director.touches().move(finger_);
            director.step();
        }
    }
    void letGo() { director.touches().release(finger_); }
    void tap() {
        pull({}, 1);
        letGo();
    }

    /// Rows of 100 points, each named after its index.
    TableView* addTable() {
        // The source reads rows anew through this, so a test changes rows and then reloads. At the
        // start row 1 lies under the view's centre, where tap() hits.
        auto* table = scene->emplace<TableView>(kView);
        table->setSource({.count = [this] { return rows; },
                          .length = [](int) { return 100.0f; },
                          .build = [this](TableCell&) { ++built; },
                          .fill = [](TableCell& cell) { cell.setName(std::to_string(cell.index())); }});
        table->onCellTap([this](TableCell& cell) { tapped.push_back(cell.index()); });
        return table;
    }

    int rows = 1000;
    int built = 0;
    std::vector<int> tapped;

private:
    Vec2 finger_;
};

TEST_F(ScrollTest, FollowsTheFingerGlidesOnAndStaysPutAfterAPause) {
    TableView* table = addTable();
    const float top = table->startOffset().y;
    pull({0, 120}, 6);
    EXPECT_EQ(table->offset().y, top + 120);
    // Holding still for 0.3 s before letting go uses up the speed, so nothing glides.
    director.stepFor(0.3f);
    letGo();
    director.stepFor(1);
    EXPECT_EQ(table->offset().y, top + 120);

    pull({0, 120}, 6);
    letGo();
    table->reloadInPlace();
    director.stepFor(0.1f);
    tap();
    const float caught = table->offset().y;
    // The two drags make 240; the rest can only come from the glide.
    EXPECT_GT(caught, top + 300) << "a reload in place lets it glide on";
    director.stepFor(1);
    EXPECT_EQ(table->offset().y, caught);
    EXPECT_TRUE(tapped.empty()) << "a touch that stops a fling is no tap";
}

TEST_F(ScrollTest, SpringsBackExactlyOrDoesNotGiveWay) {
    // Four rows are 400 points in a view of 300, so the list rests between -100, its top, and 0,
    // its end. The first pull goes beyond the top; the second reaches only -20 and glides on to
    // the end.
    rows = 4;
    TableView* table = addTable();
    pull({0, -140}, 4);
    EXPECT_LT(table->offset().y, -100);
    letGo();
    director.stepFor(1);
    EXPECT_EQ(table->offset().y, -100);

    pull({0, 80}, 2);
    letGo();
    director.stepFor(2);
    EXPECT_EQ(table->offset().y, 0);
    EXPECT_TRUE(table->isResting());

    table->setBounce(false);
    pull({0, 100}, 4);
    EXPECT_EQ(table->offset().y, 0);
}

TEST_F(ScrollTest, AButtonInACellTakesTapsAndGivesUpDrags) {
    TableView* table = addTable();
    tap();
    EXPECT_EQ(tapped, std::vector{1});

    int presses = 0;
    auto* button = table->cellAt(1)->emplace<Button>("", Size{1000, 1000});
    button->onTap([&] { ++presses; });
    director.stepFor(0.4f);
    tap();
    EXPECT_EQ(presses, 1);

    pull({0, 40}, 4);
    EXPECT_FALSE(button->isPressed());
    button->removeFromParent();
    // This is 50 above the first press at y 150. The move bypasses pull(), so finger_ stays at y
    // 190, and letGo() releases there.
    director.touches().move({100, 200});
    EXPECT_EQ(table->offset().y, table->startOffset().y + 50) << "the drag outlives the button that it began on";
    letGo();
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(tapped.size(), 1u);
}

TEST_F(ScrollTest, ASlipOfTheFingerThrowsNothing) {
    TableView* table = addTable();
    // Two points a frame: the content follows the finger but gets no throw.
    pull({0, 12}, 6);
    letGo();
    director.stepFor(1);
    EXPECT_EQ(table->offset().y, table->startOffset().y + 12);
}

TEST_F(ScrollTest, ADoubleTapOnlyStopsWhatMovesAndTheNextOneCounts) {
    TableView* table = addTable();
    int presses = 0;
    table->content()->emplace<Node>()->listenToTouches({.ended = [&](const Touch&) { ++presses; }});
    pull({0, 90}, 4);
    letGo();
    director.stepFor(0.9f);
    EXPECT_FALSE(table->isRushing() || table->isResting());
    // The first tap stops the list. The second, so soon after and in the same place, is taken as
    // part of that and reaches nobody either. Only the third gets through, to the node as well as
    // to the cell.
    for (int touch = 0; touch < 2; ++touch) {
        tap();
        EXPECT_EQ(presses, 0);
        EXPECT_TRUE(table->isResting());
    }
    tap();
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(tapped.size(), 1u);
}

TEST_F(ScrollTest, OnceAListIsStoppedATapElsewhereAndADragCountAtOnce) {
    TableView* table = addTable();
    const auto stop = [this] {
        pull({0, 90}, 4);
        letGo();
        tap();
        EXPECT_TRUE(tapped.empty());
    };
    stop();
    const float stopped = table->offset().y;
    pull({0, 40}, 4);
    EXPECT_EQ(table->offset().y, stopped + 40);
    director.touches().cancel();
    stop();
    // This is 100 points below the tap that stopped the list, so it is not taken for the second
    // half of a double tap.
    director.touches().press({100, 50});
    director.touches().release({100, 50});
    EXPECT_EQ(tapped.size(), 1u);
}

TEST_F(ScrollTest, WhatADoubleTapHasStoppedTakesTheNextOneOnItsWayBack) {
    const auto tapThriceOnTheWay = [this](const ScrollView& view) {
        for (int touch = 0; touch < 3; ++touch) {
            director.stepFor(0.05f);
            // Holds even after the earlier taps: a list beyond its end, or a page between two
            // stops, has to finish its way after a touch has held it up.
            EXPECT_FALSE(view.isResting());
            tap();
        }
    };
    rows = 4;
    TableView* table = addTable();
    pull({0, 190}, 4);
    letGo();
    tapThriceOnTheWay(*table);
    EXPECT_EQ(tapped.size(), 1u);
    director.stepFor(1);
    EXPECT_EQ(table->offset().y, 0);

    auto* pages = scene->emplace<PageView>(kView);
    for (int i = 0; i < 2; ++i) pages->addPage(std::make_unique<Panel>(kView));
    int presses = 0;
    pages->content()->emplace<Button>("", Size{1000, 1000})->onTap([&] { ++presses; });
    pull({-95, 0}, 2);
    letGo();
    tapThriceOnTheWay(*pages);
    EXPECT_EQ(presses, 1);
}

TEST_F(ScrollTest, ANewFlickHasToBeStoppedAnew) {
    addTable();
    // The second round's tap comes soon after the first one's, but the flick in between has set
    // the list moving again, so this tap too only stops it.
    for (int flick = 0; flick < 2; ++flick) {
        pull({0, 120}, 3);
        letGo();
        director.stepFor(0.05f);
        tap();
    }
    EXPECT_TRUE(tapped.empty());
}

TEST_F(ScrollTest, ShortFlicksOverButtonsAllCount) {
    TableView* table = addTable();
    // At 30 high and 30 apart the buttons form an unbroken column, on the screen from y 165 down
    // to 45, to meet the finger at 150 as the list moves up.
    for (int row = 0; row < 4; ++row)
        table->content()->emplace<Button>("", Size{200, 30})->setPosition(100, 99850 - 30 * row);
    for (int flick = 1; flick <= 3; ++flick) {
        const float before = table->offset().y;
        pull({0, 20}, 3);
        letGo();
        EXPECT_GT(table->offset().y, before + 19) << flick;
        director.stepFor(0.1f);
    }
}

TEST_F(ScrollTest, APinnedFingerScrollsNothingAndStillTaps) {
    TableView* table = addTable();
    int presses = 0;
    auto* button = table->cellAt(1)->emplace<Button>("", Size{200, 60});
    button->setPosition(100, 50);
    button->onTap([&] { ++presses; });
    // Pins the finger but returns false, which leaves the touch to the button. The finger ends at
    // y 190, outside the button's 120 to 180; the tap still counts because a pinned touch does not
    // move on.
    director.touches().addFixed(Owner::none(), 0, {.began = [this](const Touch&) {
                                    director.touches().pin();
                                    return false;
                                }});
    pull({0, 40}, 4);
    letGo();
    director.stepFor(1);
    EXPECT_EQ(table->offset(), table->startOffset());
    EXPECT_EQ(presses, 1);
}

TEST_F(ScrollTest, OfNestedViewsOnlyTheOneAlongTheDragMoves) {
    auto* outer = scene->emplace<ScrollView>(kView);
    outer->setInnerSize({0, 600});
    auto* inner = outer->content()->emplace<ScrollView>(Size{200, 600}, Direction::Horizontal);
    inner->setInnerSize({600, 0});
    pull({-90, 30}, 9);
    EXPECT_EQ(inner->offset().x, -90);
    EXPECT_EQ(outer->offset(), outer->startOffset());
}

TEST_F(ScrollTest, ATableRecyclesItsCellsAndReloadsTwoWays) {
    TableView* table = addTable();
    for (int notch = 0; notch < 50; ++notch) {
        director.touches().wheel(kView.center(), {0, -1});
        director.step();
    }
    director.stepFor(1);
    ASSERT_TRUE(table->cellAt(30));
    EXPECT_EQ(table->cellAt(30)->name(), "30");
    // Fifty notches have brought row 30 exactly to the view's top edge. Four cells do for the
    // whole way: three fill the view, and a fourth is needed while rows are cut off at both edges.
    EXPECT_EQ(table->cellAt(30)->worldBounds().top(), 300);
    EXPECT_EQ(built, 4);

    rows = 40;
    table->reloadInPlace();
    EXPECT_EQ(table->cells().front()->index(), 30);
    // Row 30 is gone now, so the place cannot be kept and the view falls back to the last rows.
    rows = 10;
    table->reloadInPlace();
    EXPECT_EQ(table->cells().back()->index(), 9);

    int announced = 0;
    table->onScroll([&](Vec2) { ++announced; });
    rows = 2;
    table->reload();
    EXPECT_EQ(announced, 1);
    EXPECT_EQ(table->cells().size(), 2u);
    EXPECT_EQ(table->cellAt(0)->worldBounds().top(), 300) << "a short list hangs from the top";
}

TEST_F(ScrollTest, TheWheelPassesAButtonInTheListButNotOneOverIt) {
    TableView* table = addTable();
    const auto scrolls = [&] {
        const Vec2 before = table->goalOffset();
        director.touches().wheel(kView.center(), {0, -1});
        // Compares goals, since no frame is run here in which the offset itself could move.
        return table->goalOffset() != before;
    };
    table->cellAt(1)->emplace<Button>("", Size{1000, 1000});
    EXPECT_TRUE(scrolls());
    scene->emplace<Button>("", Size{1000, 1000});
    EXPECT_FALSE(scrolls());
}

TEST_F(ScrollTest, AListStacksItemsByTheirBounds) {
    auto* list = scene->emplace<ListView>(kView);
    list->setGap(10);
    const Node* first = list->addItem(std::make_unique<Button>("", Size{50, 200}));
    const Node* second = list->addItem(std::make_unique<Panel>(Size{50, 150}));
    // The first item hangs from the view's top, 300 - 200 = 100; the second lies below the gap,
    // 100 - 10 - 150 = -60.
    EXPECT_EQ(first->worldBounds(), Rect(0, 100, 50, 200));
    EXPECT_EQ(second->worldBounds(), Rect(0, -60, 50, 150));
}

TEST_F(ScrollTest, PagesTurnOneAtATimeAndReportEveryTurn) {
    auto* pages = scene->emplace<PageView>(kView);
    for (int i = 0; i < 3; ++i) pages->addPage(std::make_unique<Panel>(kView));
    std::vector<int> turns;
    pages->onTurn([&](int page) { turns.push_back(page); });

    const auto swipe = [&](float distance, int frames) {
        pull({distance, 0}, frames);
        letGo();
        director.stepFor(1);
    };
    // On pages 200 wide, 30 points in 30 frames fall back to page 0, while 30 in 2 frames turn. 95
    // points turn even slowly, short of half the width. The fourth swipe starts on the last page
    // and goes nowhere, and neither does turnTo(2), yet both are reported.
    swipe(-30, 30);
    swipe(-30, 2);
    swipe(-95, 40);
    swipe(-95, 2);
    pages->turnTo(2);
    director.step();
    EXPECT_EQ(turns, (std::vector{0, 1, 2, 2, 2}));
    EXPECT_EQ(pages->offset().x, -400);
}

}  // namespace
}  // namespace engine::ui
