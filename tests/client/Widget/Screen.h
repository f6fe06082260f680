#pragma once

#include <gtest/gtest.h>

#include "client/Widget/Overlay.h"
#include "tools/drive/Driver.h"

namespace salient {

/// A test with the whole game running on an empty scene.
class Screen : public testing::Test {
protected:
    Screen() { driver.showEmptyScene(); }

    /// A whole tap within one frame.
    static void touch(Vec2 point) {
        Director::get().touches().press(point);
        Director::get().touches().release(point);
    }
    static void touch(const Node* node) { touch(node->worldBounds().center()); }

    /// A callback that adds a word to `heard`.
    std::function<void()> says(std::string word) {
        return [this, word] { heard += word + ' '; };
    }

    std::string heard;
    drive::Driver driver;
};

}  // namespace salient
