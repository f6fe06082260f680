/*
 * Draws rows of repeated images that slide sideways without end. The constructor turns each item
 * into a strip scaled to the node's height, `onUpdate` advances the strips' travel while movement
 * is on, and `draw` derives each tile's place from that travel.
 */
#include "client/Effect/ScrollingBackground.h"

#include <cmath>

#include "base/Error.h"
#include "engine/Render/FrameCache.h"

namespace salient {
namespace {

/// The tiles cover this many of the node's widths, because the winner's half grows over the whole screen.
constexpr float kWidthsCovered = 2;

}  // namespace

ScrollingBackground::ScrollingBackground(const std::vector<Item>& items, Size size, Direction direction)
    : direction_(direction) {
    base::require(!items.empty() && size.width > 0 && size.height > 0,
                  "parameters error. should have args 'items','size'");
    setSize(size);
    for (const Item& item : items) {
        const engine::Frame frame = engine::FrameCache::get(item.path);
        // A width of 1 would make the pitch 0, by which `onUpdate` and `draw` divide.
        base::require(frame.size.width > 1, "{} is too narrow to scroll", item.path);
        const float scale = size.height / frame.size.height;
        // An image 101 wide and 50 high in a node 100 high has scale 2, tile width 202 and pitch
        // 200.
        strips_.push_back({frame, item.speed, frame.size.width * scale, (frame.size.width - 1) * scale});
    }
    enableUpdate();
}

void ScrollingBackground::onUpdate(float seconds) {
    if (!shouldMove_) return;
    for (Strip& strip : strips_)
        strip.travel = std::fmod(strip.travel + strip.speed * timeScale_ * seconds, strip.pitch);
}

void ScrollingBackground::draw(engine::Renderer& renderer, const engine::DrawState& state) {
    for (const Strip& strip : strips_) {
        // The extra tile makes up for the travel, which stays below one pitch. With width 100 and
        // pitch 30, ceil(200 / 30) + 1 = 8 tiles reach 240, and at least 210 after travel.
        const int tiles = static_cast<int>(std::ceil(kWidthsCovered * width() / strip.pitch)) + 1;
        for (int tile = 0; tile < tiles; ++tile) {
            // Measured from the edge that the tiles leave by.
            const float distance = static_cast<float>(tile) * strip.pitch - strip.travel;
            const float left = direction_ == Direction::Left ? distance : width() - strip.pitch - distance;
            strip.frame.draw(renderer, state, {left, 0, strip.tileWidth, height()});
        }
    }
}

}  // namespace salient
