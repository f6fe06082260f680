#pragma once

#include "client/Widget/Transition/Clouds.h"
#include "client/Widget/Transition/CurtainScene.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

/// A change of scene behind clouds that close over the old scene and open over the new.
class CloudLoading : public CurtainScene {
public:
    /// Starts the change. `outFunc` is called once the clouds are closed and the features' sheets unloaded; without it
    /// they stay closed.
    static CloudLoading* createAndRun(SceneMaker outFunc);

    explicit CloudLoading(SceneMaker outFunc) : outFunc_(std::move(outFunc)), clouds_(emplace<Clouds>()) {}

private:
    void close() override;
    void onClosed() override;
    void open() override;

    SceneMaker outFunc_;
    Ref<Clouds> clouds_;
};

}  // namespace salient
