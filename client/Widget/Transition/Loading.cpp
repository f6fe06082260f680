/*
 * Covers the running scene and runs the caller's change behind that cover. The change is put off
 * in both variants: by a zero delay when dimming, or until the clouds have closed when a door is
 * shown. On the door path the scene that the change asks for gets an opening door of its own,
 * which parts once the transition is over and then removes itself.
 */
#include "client/Widget/Transition/Loading.h"

#include "client/Com/CacheManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Transition/Clouds.h"
#include "engine/Render/Sprite.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr Color kLoadingDim{0, 0, 0, 80};
constexpr float kDoorSpeed = 2;
constexpr float kTextSize = 30;
constexpr Size kTextPlateSize{220, 64};

// Only the most recent cover is remembered, so `release` can't reach an earlier one.
Ref<Loading> latestCover;

class OpeningDoor : public Layer {
public:
    OpeningDoor() : clouds_(emplace<Clouds>(kDoorSpeed)) { swallowTouches(); }

private:
    void onEnterTransitionFinish() override {
        // The removal waits for the clouds to finish, and takes them along as children of this
        // layer.
        clouds_->open([this] { run(act::removeSelf()); });
    }

    Ref<Clouds> clouds_;
};

// Comparing the director's next scene before and after `change` shows whether it asked for one. If
// the pointer is the same, no door is added.
void changeBehindDoor(const std::function<void()>& change) {
    const Director& director = Director::get();
    const Scene* before = director.nextScene();
    change();
    if (Scene* next = director.nextScene(); next != before) next->add(Loading::createAndOpen(), OverlayZ::kModal);
}

}  // namespace

Loading* Loading::createAndRun(std::function<void()> change, bool showDoor) {
    Loading* cover = runningScene().add(std::make_unique<Loading>(), OverlayZ::kPopup);
    latestCover = cover;
    if (showDoor) {
        cover->closeDoor(std::move(change));
    } else {
        cover->dim(std::move(change));
    }
    return cover;
}

Loading* Loading::goTo(SceneMaker next, float fadeSeconds, bool showDoor) {
    // The maker is captured by value because the cover calls this after `goTo` has returned.
    // `next()` runs only then, so the scene is built behind the cover.
    const auto change = [next = std::move(next), fadeSeconds] {
        Director::get().replaceScene(next(), transition::fade(fadeSeconds));
    };
    return createAndRun(change, showDoor);
}

std::unique_ptr<Layer> Loading::createAndOpen() {
    return std::make_unique<OpeningDoor>();
}

void Loading::release() {
    if (latestCover) latestCover->removeFromParent();
    // Clearing the reference makes a second call do nothing.
    latestCover = nullptr;
}

void Loading::loadingAnimation() {
    emplace<engine::NineSlice>("kit/tip.png", kTextPlateSize)->setPosition(VisibleRect::center());
    add(Label::create({.text = "正在加载...", .fontSize = kTextSize, .pos = VisibleRect::center()}));
}

void Loading::dim(std::function<void()> change) {
    emplace<engine::ColorLayer>(kLoadingDim);
    // The zero delay lets `createAndRun` return its cover before the scene is replaced.
    if (change) delay(0, std::move(change));
}

void Loading::closeDoor(std::function<void()> change) {
    emplace<Clouds>(kDoorSpeed)->close([this, change = std::move(change)] {
        CacheManager::unloadAllFrameCacheExcept();
        // The delayed call gets its own copy of `change`, so it doesn't depend on the callback
        // that the clouds hold.
        if (change) delay(0, [change] { changeBehindDoor(change); });
    });
}

}  // namespace salient
