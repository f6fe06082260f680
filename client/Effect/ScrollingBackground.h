#pragma once

#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "engine/Render/Frame.h"

namespace salient {

/// An endless backdrop: images as high as the node, each repeated sideways and passing at its own speed.
/// It stands still until `ActionMove`.
class ScrollingBackground : public Node {
public:
    enum class Direction { Left, Right };

    struct Item {
        std::string path;
        float speed = 0;  ///< Points a second.
    };

    /// Later items are drawn over earlier ones.
    ScrollingBackground(const std::vector<Item>& items, Size size, Direction direction);

    void ActionMove() { shouldMove_ = true; }
    void ActionStop() { shouldMove_ = false; }
    /// Multiplies every speed.
    void setTimeScale(float factor) { timeScale_ = factor; }

protected:
    void onUpdate(float seconds) override;
    void draw(engine::Renderer& renderer, const engine::DrawState& state) override;

private:
    struct Strip {
        engine::Frame frame;
        float speed = 0;
        float tileWidth = 0;
        /// From one tile to the next: a pixel less than their width, so that no seam shows.
        float pitch = 0;
        /// How far it has moved, less whole tiles.
        float travel = 0;
    };

    std::vector<Strip> strips_;
    Direction direction_;
    bool shouldMove_ = false;
    float timeScale_ = 1;
};

}  // namespace salient
