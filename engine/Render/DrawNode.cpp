/*
 * Keeps each shape as a list of corners with a colour and hands them to the renderer as they are.
 * A segment becomes a polygon too, so `addPolygon` tidies the corners of both.
 */
#include "engine/Render/DrawNode.h"

#include <algorithm>
#include <cmath>

#include "engine/Render/Renderer.h"

namespace engine {
namespace {

/// Appends half a circle, counter-clockwise from the angle `from` in radians.
void addHalfCircle(std::vector<Vec2>& corners, Vec2 center, float radius, float from) {
    constexpr int kFewestSteps = 4;
    constexpr int kMostSteps = 48;
    // About one step for each unit of radius: 10 gives 10 steps and so 11 corners, 2 still gives 4
    // steps, and 200 no more than 48.
    const int steps = std::clamp(static_cast<int>(radius), kFewestSteps, kMostSteps);
    for (int step = 0; step <= steps; ++step) {
        const float angle = from + kPi * step / steps;
        corners.push_back(center + Vec2{std::cos(angle), std::sin(angle)} * radius);
    }
}

}  // namespace

void DrawNode::addPolygon(std::vector<Vec2> corners, Color color) {
    // An edge of no length has no direction to smooth it by.
    const auto coincide = [](Vec2 a, Vec2 b) { return (a - b).length() < 0.01f; };
    corners.erase(std::unique(corners.begin(), corners.end(), coincide), corners.end());
    // `unique` compares neighbours only, so the seam between last and first needs a test of its
    // own.
    if (corners.size() > 1 && coincide(corners.front(), corners.back())) corners.pop_back();
    shapes_.push_back({std::move(corners), color});
}

void DrawNode::addSegment(Vec2 from, Vec2 to, float radius, Color color) {
    const float heading = std::atan2(to.y - from.y, to.x - from.x);
    std::vector<Vec2> corners;
    // The halves join into one counter-clockwise outline. If both ends are the same point, the
    // heading is 0 and they make a full circle.
    addHalfCircle(corners, to, radius, heading - kPi / 2);
    addHalfCircle(corners, from, radius, heading + kPi / 2);
    addPolygon(std::move(corners), color);
}

Rect DrawNode::localBounds() const {
    std::optional<Rect> bounds;
    for (const Shape& shape : shapes_) {
        for (const Vec2 corner : shape.corners) {
            const Rect point{corner, {}};
            bounds = bounds ? bounds->united(point) : point;
        }
    }
    return bounds.value_or(Rect{});
}

void DrawNode::draw(Renderer& renderer, const DrawState& state) {
    for (const Shape& shape : shapes_) renderer.fill(state, shape.corners, shape.color);
}

}  // namespace engine
