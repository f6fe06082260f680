/*
 * Runs scene changes through the game's loaders on a live game and checks which scene ends up
 * running, when taps reach it and when the waiting work is done. A target scene carries its name
 * and a button at the centre that writes the same name to `heard`, so one tap at the centre tells
 * whether the scene is there and takes input. The driver moves time on, as the changes are spread
 * over many frames.
 */
#include "client/Widget/Factories.h"
#include "client/Widget/Transition/AsyncLoading.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "tests/client/Widget/Screen.h"

namespace salient {
namespace {

class SceneChanges : public Screen {
protected:
    SceneMaker sceneNamed(std::string name) {
        // The maker can run long after this call has returned, so it holds its own copy of the
        // name.
        return [this, name] {
            auto scene = std::make_unique<Scene>();
            scene->setName(name);
            scene->add(Button::create({.pos = VisibleRect::center()}))->onTap(says(name));
            return scene;
        };
    }

    void expectArrival(std::string_view name) {
        const Director& director = Director::get();
        // Name and transition are both awaited, so the scene count below is taken from a settled
        // stack.
        driver.waitUntil([&] { return runningScene().name() == name && !director.isInTransition(); }, name);
        EXPECT_EQ(director.sceneCount(), 1);
    }
};

TEST_F(SceneChanges, TwoAtOnceEndInOneRunningScene) {
    const std::function<void(SceneMaker)> ways[] = {
        [](SceneMaker next) { Loading::goTo(next); },
        [](SceneMaker next) { Loading::goTo(next, 0, true); },
        [](SceneMaker next) { CloudLoading::createAndRun(next); },
        [](SceneMaker next) { AsyncLoading::createAndRun({next}); },
    };
    // Four ways give sixteen ordered pairs, a way followed by itself among them.
    for (const auto& first : ways) {
        for (const auto& second : ways) {
            first(sceneNamed("next"));
            second(sceneNamed("next"));
            // Both scenes are called "next", so arrival alone could be met by the first change.
            // The wait gives a second one time to show itself.
            driver.wait(6);
            expectArrival("next");
            touch(VisibleRect::center());
            // Emptying `heard` here keeps one pair's taps out of the next pair's result.
            EXPECT_EQ(std::exchange(heard, {}), "next ");
            driver.showEmptyScene();
        }
    }
}

TEST_F(SceneChanges, TheDoorKeepsTapsFromTheNewSceneUntilItIsOpen) {
    Loading::goTo(sceneNamed("next"), Loading::kFadeSeconds, true);
    expectArrival("next");
    touch(VisibleRect::center());
    EXPECT_EQ(heard, "");
    driver.wait(0.5);
    touch(VisibleRect::center());
    EXPECT_EQ(heard, "next ");
}

TEST_F(SceneChanges, ADoorThatChangedNothingStaysShutUntilReleased) {
    const std::size_t children = driver.scene().childCount();
    // The callback changes no scene, so nothing but release() may take the cover away and bring
    // the child count back.
    const Ref cover = Loading::createAndRun(says("change"), true);
    driver.wait(1);
    EXPECT_EQ(heard, "change ");
    EXPECT_TRUE(cover);
    Loading::release();
    EXPECT_EQ(driver.scene().childCount(), children);
}

TEST_F(SceneChanges, TheLoadingSceneWaitsForItsWorkWhileTheBarFollows) {
    const Ref scene = AsyncLoading::createAndRun({.outFunc = sceneNamed("town"),
                                                  .loadingFunc = [&](AsyncLoading&) { heard += "work "; },
                                                  .showLoadingBar = true});
    const auto* bar = scene->children().back()->as<CustomProgressBar>();
    driver.wait(2.5);
    EXPECT_EQ(heard, "");
    driver.wait(5);
    EXPECT_EQ(heard, "work ");
    EXPECT_EQ(bar->shownPercent(), 30);
    EXPECT_NEAR(bar->bounds().bottom(), VisibleRect::bottom().y, 0.01);

    scene->setLoadingPrecent(150);
    driver.wait(0.5);
    // At 95.6 percent a second the bar goes from 30 to 77.8 in half a second. Another half would
    // reach 125.6, but it stops at 100 although 150 was asked for.
    EXPECT_NEAR(bar->shownPercent(), 30 + 95.6 / 2, 0.1);
    driver.wait(0.5);
    EXPECT_EQ(bar->shownPercent(), 100);

    scene->loadingFinish();
    // A repeated finish must not start a second change; expectArrival still has to find one scene.
    scene->loadingFinish();
    expectArrival("town");
    EXPECT_FALSE(scene);
}

}  // namespace
}  // namespace salient
