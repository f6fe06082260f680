/*
 * Checks the bars and the counting label by letting the driver run for a set time and reading the
 * value between or after their steps. The waits are placed closely around the moment of a change,
 * so altering a delay or a speed in a widget means altering them too. Each test starts with an
 * empty scene, which needs no login.
 */
#include <gtest/gtest.h>

#include "client/Widget/Bar/ProgressBar.h"
#include "client/Widget/Older/ProgressBarNew.h"
#include "client/Widget/RunLabel.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

class BarsTest : public testing::Test {
protected:
    BarsTest() { driver.showEmptyScene(); }
    ProgressBar* addBar(const ProgressBarDesc& desc = {}) { return driver.scene().emplace<ProgressBar>(desc); }

    drive::Driver driver;
};

TEST_F(BarsTest, OnlyTheLastOfQuickSetsAppliesAndShowsTheBar) {
    // A percent given at creation is not applied at once: the bar still reads 100.
    EXPECT_EQ(addBar({.percent = 40})->percent(), 100);
    ProgressBar* bar = addBar({.percent = 40, .bmg = ProgressBarBackground{}});
    driver.wait(0.05);
    bar->setP(130);
    // By now 0.12 seconds have passed since creation but 0.07 since setP(), which started the
    // delay afresh, so the bar is still hidden.
    driver.wait(0.07);
    EXPECT_FALSE(bar->isVisible());
    driver.wait(0.1);
    EXPECT_TRUE(bar->isVisible());
    // The 130 is limited to 100, and the earlier 40 never arrives.
    EXPECT_EQ(bar->lastPercent(), 100);
}

TEST_F(BarsTest, RunsUpThroughRounds) {
    ProgressBar* bar = addBar();
    int filledUp = 0;
    bool done = false;
    bar->runToPercent({.startPercent = 80,
                       .endPercent = 30,
                       .roundCount = 3,
                       .callHandler = [&] { done = true; },
                       .expLimitCallHandler = [&] { ++filledUp; }});
    // The run ends between 1.45 and 1.55 seconds. That fits 20 + 100 + 30 = 150 percent at 100 a
    // second.
    driver.wait(1.45);
    EXPECT_FALSE(done);
    driver.wait(0.1);
    EXPECT_TRUE(done);
    EXPECT_EQ(filledUp, 1);
    EXPECT_EQ(bar->percent(), 30);

    bar->runToPercent({.startPercent = 10, .endPercent = 55});
    driver.wait(1);
    // The run stops one past its goal of 55, so callers cannot count on the exact number.
    EXPECT_EQ(bar->percent(), 56);
}

TEST_F(BarsTest, RunsDownAndPassesOnTheRest) {
    ProgressBar* bar = addBar();
    bar->runToPercentDec({.startPercent = 100, .endPercent = 100});
    driver.wait(0.1);
    EXPECT_EQ(bar->percent(), 100) << "a full bar that takes no damage stays full";

    std::pair<int, float> rest;
    // A damage of 50 empties the 30 that are left, and the remaining 20 go to the bar with the
    // next index, 2.
    bar->runToPercentDec(
        {.startPercent = 30, .index = 1, .allHurtPercent = 50, .callHandler = [&](int next, float left) {
             rest = {next, left};
         }});
    driver.wait(1);
    EXPECT_EQ(bar->percent(), 0);
    EXPECT_EQ(rest, std::pair(2, 20.0f));
}

TEST_F(BarsTest, ALayoutBarRunsFromItsPreviousGoal) {
    auto* bar = driver.scene().emplace<ProgressBarNew>("ZhangChangUIBar");
    const auto fraction = [&] { return bar->find("Panel_2")->width() / bar->find("Image_2")->width(); };
    bar->setPercent(0.1f);
    bar->runTo(0.8f);
    driver.wait(0.05);
    EXPECT_NEAR(fraction(), 0.775, 0.011);
    driver.wait(0.1);
    EXPECT_FLOAT_EQ(fraction(), 0.8f);
    EXPECT_FALSE(bar->hasActions());
}

TEST_F(BarsTest, ALabelCountsUpAndJumpsDown) {
    auto* label = driver.scene().emplace<RunLabel>("1000");
    label->countTo(1050, 0.5f);
    driver.wait(0.5);
    // About 30 of the 50 are counted after half a second, so the second argument is not the length
    // of the run.
    EXPECT_NEAR(std::stoi(label->text()), 1030, 1);
    driver.wait(0.5);
    EXPECT_EQ(label->text(), "1050");
    label->countTo(990);
    driver.wait(0.04);
    EXPECT_EQ(label->text(), "990");

    // A text that is not a plain number gives nothing to count from, so the new value appears
    // without a wait.
    auto* words = driver.scene().emplace<RunLabel>("12万");
    words->countTo(7);
    EXPECT_EQ(words->text(), "7");
}

}  // namespace
}  // namespace salient
