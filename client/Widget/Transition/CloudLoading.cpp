/*
 * Changes scenes behind clouds, whose animations report their end to `finishMoving`. The next
 * scene is made in a delayed call after the sheets are unloaded, not inside `onClosed` itself.
 */
#include "client/Widget/Transition/CloudLoading.h"

#include "client/Com/CacheManager.h"

namespace salient {

CloudLoading* CloudLoading::createAndRun(SceneMaker outFunc) {
    auto scene = std::make_unique<CloudLoading>(std::move(outFunc));
    CloudLoading* curtain = scene.get();
    lower(std::move(scene));
    return curtain;
}

void CloudLoading::close() {
    clouds_->close([this] { finishMoving(); });
}

void CloudLoading::onClosed() {
    CacheManager::unloadAllFrameCacheExcept();
    if (outFunc_) delay(0, [this] { raise(outFunc_()); });
}

void CloudLoading::open() {
    clouds_->open([this] { finishMoving(); });
}

}  // namespace salient
