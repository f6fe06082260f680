#pragma once

#include <vector>

#include "engine/Scene/Node.h"

namespace engine {

/// Solid shapes in the node's own space, drawn in the order they were added.
class DrawNode : public Node {
public:
    /// The corners of a convex polygon, either way round.
    void addPolygon(std::vector<Vec2> corners, Color color = Color::White);
    /// A line with round ends, twice `radius` thick.
    void addSegment(Vec2 from, Vec2 to, float radius, Color color = Color::White);
    void clear() { shapes_.clear(); }

    /// The rectangle around all shapes.
    Rect localBounds() const override;

protected:
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    struct Shape {
        std::vector<Vec2> corners;
        Color color;
    };
    std::vector<Shape> shapes_;
};

}  // namespace engine
