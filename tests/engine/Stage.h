#pragma once

#include <gtest/gtest.h>

#include "engine/Scene/Director.h"

namespace engine {

/// A test with a director and an empty scene that is running.
class Stage : public testing::Test {
protected:
    Stage() {
        director.replaceScene(std::make_unique<Scene>());
        director.step();
        scene = director.runningScene();
    }

    Director director;
    Ref<Scene> scene;
};

}  // namespace engine
