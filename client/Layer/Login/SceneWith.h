#pragma once

#include <memory>
#include <utility>

#include "client/Com/Engine.h"

namespace salient {

/// A plain scene that holds one new layer.
template <class T, class... Args>
std::unique_ptr<Scene> sceneWith(Args&&... args) {
    auto scene = std::make_unique<Scene>();
    scene->emplace<T>(std::forward<Args>(args)...);
    return scene;
}

}  // namespace salient
