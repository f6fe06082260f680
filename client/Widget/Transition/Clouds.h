#pragma once

#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {

/// The clouds of the scene changes, in the middle of the screen. They start out closed.
class Clouds : public SkeletonPlayer {
public:
    explicit Clouds(float speed = 1) : SkeletonPlayer("res/ui_animation/cloud.json") {
        setPosition(VisibleRect::center());
        setTimeScale(speed);
    }

    void close(std::function<void()> done) { Play("cloud_close", false, std::move(done)); }
    void open(std::function<void()> done) { Play("cloud_open", false, std::move(done)); }
};

}  // namespace salient
