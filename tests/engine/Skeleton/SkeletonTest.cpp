/*
 * Plays small hand-written rigs and compares the signals heard, the bone positions or the picture
 * widths with expected values. The fixture writes its rig to a temporary folder, points the file
 * search there and puts a skeleton into a running scene. A listener turns each signal into a word
 * of a shared log, which heard() returns and empties. Time passes only when a test steps the
 * director.
 */
#include "engine/Skeleton/Skeleton.h"

#include <gtest/gtest.h>

#include "base/Error.h"
#include "base/File.h"
#include "engine/Files/Files.h"
#include "engine/Scene/Director.h"
#include "tests/engine/Resources.h"

namespace engine {
namespace {

// A root turned a quarter clockwise, and an arm 10 points along it that "shoot" pushes out to 30.
constexpr std::string_view kRig = R"({
  "bones": [{"name": "root", "parent": -1, "pose": [0, 0, 90, 1, 1, 1, 1, 1, 1, -1]},
            {"name": "arm", "parent": 0, "pose": [10, 0, 0, 1, 1, 1, 1, 1, 1, -1]}],
  "animations": {
    "idle": {"duration": 0.1, "events": [[0, "tick", ""], [0.1, "tock", ""]]},
    "still": {"duration": 0},
    "shoot": {"duration": 0.5, "events": [[0.1, "damage", "1"], [0.2, "damage", "2"]],
              "tracks": [{"value": 10, "keys": [[0, 10, "linear"], [0.5, 30, "linear"]]}]}}})";

class SkeletonTest : public testing::Test {
protected:
    SkeletonTest() {
        files::setSearchPaths({folder_.path()});
        base::writeFile(folder_.path() / "rig.json", kRig);
        director_.replaceScene(std::make_unique<Scene>());
        director_.step();
        skeleton_ = make("rig.json");
    }
    // The paths go back before the members, and with them the folder, are destroyed. The cache is
    // cleared because each test writes its own rig.json under the same name.
    ~SkeletonTest() override {
        files::setSearchPaths(paths_);
        SkeletonData::clearCache();
    }

    Skeleton* make(std::string_view file) {
        auto* skeleton = director_.runningScene()->emplace<Skeleton>(file, 2);
        skeleton->listen(skeleton, [this](const SkeletonEvent& event) {
            // Indexed by the signal's value, so the words must keep the order of the enumerators.
            // An event has no prefix and is logged as name and text, such as "damage1".
            constexpr std::array kWords{"start:", "", "complete:", "end:"};
            log_ += kWords[static_cast<std::size_t>(event.signal)];
            log_ += (event.signal == SkeletonSignal::Event ? event.name + event.text : event.animation) + ' ';
        });
        return skeleton;
    }
    std::string heard() { return std::exchange(log_, {}); }

    // Initialized before the constructor's body runs, so it holds the paths from before the
    // fixture replaced them.
    std::vector<std::filesystem::path> paths_ = files::searchPaths();
    base::TemporaryFolder folder_;
    Director director_;
    Skeleton* skeleton_ = nullptr;
    std::string log_;
};

TEST_F(SkeletonTest, SignalsAreNeitherLostNorDoubledAtAnySpeed) {
    skeleton_->setVisible(false);
    for (const float speed : {1.0f, 3.0f, 20.0f, 60.0f}) {
        director_.scheduler().setTimeScale(speed);
        skeleton_->setAnimation("shoot");
        EXPECT_EQ(heard(), "start:shoot ");
        skeleton_->addAnimation("idle", true);
        // One second of game time at each speed: 0.5 for "shoot", then five "idle" cycles of 0.1.
        // At speed 60 it all falls within a sixtieth of a second, yet the log must be the same.
        director_.stepFor(1 / speed);
        std::string expected = "damage1 damage2 complete:shoot end:shoot start:idle ";
        for (int cycle = 0; cycle < 5; ++cycle) expected += "tick tock complete:idle ";
        EXPECT_EQ(heard(), expected) << "at speed " << speed;
        skeleton_->clearAnimation();
        // Drops what clearing signals, so that the next speed starts with an empty log.
        heard();
    }
}

TEST_F(SkeletonTest, AReplacedAnimationEndsWithoutCompletingAndAQueuedOneWaitsForTheCycle) {
    skeleton_->whenComplete("shoot", [] { FAIL(); });
    skeleton_->setAnimation("shoot");
    skeleton_->setAnimation("idle", true);
    EXPECT_EQ(heard(), "start:shoot end:shoot start:idle ");

    // Stops in the middle of the second "idle" cycle. The queued animation therefore starts at
    // 0.2, after that cycle's "tock", and having no duration it starts, completes and ends at
    // once.
    director_.stepFor(0.15f);
    heard();
    skeleton_->addAnimation("still");
    director_.stepFor(0.2f);
    EXPECT_EQ(heard(), "tock complete:idle end:idle start:still complete:still end:still ");
}

// Setting "still" from the damage handler ends "shoot", and the handler for that end asks for
// "idle" while the first call is still under way. The inner request wins: neither "start:still"
// nor "damage2" is heard, and the node goes once "idle" completes.
TEST_F(SkeletonTest, HandlersMaySetAnimationsAndRemoveTheNode) {
    skeleton_->setTimeScale(100);
    skeleton_->listen(skeleton_, [this](const SkeletonEvent& event) {
        if (event.name == "damage") skeleton_->setAnimation("still");
        if (event.signal == SkeletonSignal::End && event.animation == "shoot") skeleton_->playAndRemove("idle");
    });
    const Ref<Skeleton> ref = skeleton_;
    skeleton_->setAnimation("shoot", true);
    director_.stepFor(0.1f);
    EXPECT_EQ(heard(), "start:shoot damage1 end:shoot start:idle tick tock complete:idle ");
    EXPECT_FALSE(ref);
}

// About ten cycles pass. The first completion adds 1 and registers a new callback, which adds 10
// at a later one and is then used up, giving 11.
TEST_F(SkeletonTest, ACompletionRunsOnceAndMayRenewItself) {
    int calls = 0;
    skeleton_->whenComplete("idle", [&] {
        ++calls;
        skeleton_->whenComplete("idle", [&] { calls += 10; });
    });
    skeleton_->setAnimation("idle", true);
    director_.stepFor(1);
    EXPECT_EQ(calls, 11);
}

TEST_F(SkeletonTest, BonesHoldTheLastPoseAndMixesBlendFromIt) {
    // The root's quarter turn makes the arm point down, hence the minus sign. The skeleton is made
    // at scale 2, so 10 points in the rig read as 20 and 30 as 60.
    const auto reach = [this] { return -skeleton_->bonePosition("arm")->y; };
    EXPECT_FALSE(skeleton_->bonePosition("leg"));
    EXPECT_NEAR(reach(), 20, 0.01);
    skeleton_->setAnimation("shoot");
    director_.stepFor(1);
    EXPECT_NEAR(reach(), 60, 0.01);

    skeleton_->setMix("shoot", "idle", 0.2f);
    skeleton_->setAnimation("idle", true);
    director_.stepFor(0.1f);
    // Halfway through the 0.2 second mix. "idle" has no tracks and so leads back to the setup
    // pose: (60 + 20) / 2 = 40.
    EXPECT_NEAR(reach(), 40, 0.01);

    skeleton_->setAnimation("shoot");
    director_.stepFor(1);
    skeleton_->setToSetupPose();
    EXPECT_NEAR(reach(), 20, 0.01);
}

// Images are numbered from 0, so picture n is n + 1 wide: the setup pose shows 1, the skin 2,
// "doff" 3 and "crown" 4. The attachment outlasts setToSetupPose, and an empty name takes it off,
// which uncovers the skin again. Unknown names are reported and leave the picture as it was.
TEST_F(SkeletonTest, AnAttachmentCoversTheAnimationWhichCoversTheSkin) {
    // Each picture is told by its width.
    const Resources resources;
    for (const int width : {1, 2, 3, 4}) resources.write(fmt::format("{}.png", width), Bitmap({width, 1}));
    resources.write("dressed.json", R"({
      "images": ["1.png", "2.png", "3.png", "4.png"],
      "bones": [{"name": "hat", "parent": -1, "pose": [0, 0, 0, 1, 1, 1, 1, 1, 1, 0]}],
      "slots": [{"bone": 0, "anchor": [0, 0], "attachments": {"crown": 3}}],
      "skins": {"winter": [[0, 1]]},
      "animations": {"doff": {"duration": 0.1, "tracks": [{"value": 9, "keys": [[0, 2, "step"]]}]}}})");
    auto* figure = director_.runningScene()->emplace<Skeleton>("dressed.json");
    const auto picture = [figure] { return figure->localBounds().size.width; };

    EXPECT_EQ(picture(), 1);
    figure->setSkin("winter");
    EXPECT_EQ(picture(), 2);
    figure->setAnimation("doff");
    EXPECT_EQ(picture(), 3);
    figure->setAttachment("hat", "crown");
    director_.stepFor(0.2f);
    figure->setToSetupPose();
    EXPECT_EQ(picture(), 4);
    figure->setAttachment("hat", "");
    EXPECT_EQ(picture(), 2);

    const base::QuietReports quiet;
    figure->setSkin("summer");
    figure->setAttachment("hat", "helmet");
    EXPECT_EQ(base::takeReports().size(), 2u);
    EXPECT_EQ(picture(), 2);
}

// The three files stand for a missing animation, a missing file and a slot whose bone does not
// exist. Although asked to loop, "dance" completes once and ends, so code waiting for the
// completion is not left hanging.
TEST_F(SkeletonTest, WhatIsMissingOrMalformedIsReportedOnceAndStillCompletes) {
    const base::QuietReports quiet;
    base::writeFile(folder_.path() / "torn.json", R"({"animations": {}, "slots": [{"bone": 7}]})");
    for (const std::string file : {"rig.json", "absent.json", "torn.json"}) {
        make(file)->setAnimation("dance", true);
        director_.stepFor(0.1f);
        EXPECT_EQ(heard(), "start:dance complete:dance end:dance ");
        const auto reports = base::takeReports();
        ASSERT_EQ(reports.size(), 1U);
        EXPECT_NE(reports[0].find(file), std::string::npos);
    }
}

}  // namespace
}  // namespace engine
