#pragma once

#include <memory>
#include <utility>

#include "client/Com/Engine.h"

namespace salient {

/// A scene that holds one new layer.
template <class T, class Shell = Scene, class... Args>
std::unique_ptr<Scene> sceneWith(Args&&... args) {
    std::unique_ptr<Scene> scene = std::make_unique<Shell>();
    scene->emplace<T>(std::forward<Args>(args)...);
    return scene;
}

}  // namespace salient
