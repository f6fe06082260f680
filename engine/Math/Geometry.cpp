/*
 * Computes rectangle overlaps and unions from their edges, and builds, applies and inverts affine
 * maps.
 */
#include "engine/Math/Geometry.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Negative extents become 0, so rectangles that are apart intersect in an empty one.
Rect fromEdges(float left, float bottom, float right, float top) {
    return {left, bottom, std::max(0.0f, right - left), std::max(0.0f, top - bottom)};
}

}  // namespace

float Vec2::length() const {
    return std::hypot(x, y);
}

Rect Rect::intersection(const Rect& other) const {
    return fromEdges(std::max(left(), other.left()), std::max(bottom(), other.bottom()),
                     std::min(right(), other.right()), std::min(top(), other.top()));
}

Rect Rect::united(const Rect& other) const {
    return fromEdges(std::min(left(), other.left()), std::min(bottom(), other.bottom()),
                     std::max(right(), other.right()), std::max(top(), other.top()));
}

Affine Affine::from(Vec2 position, float rotation, Vec2 scale) {
    if (rotation == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
    const float sin = std::sin(toRadians(rotation));
    const float cos = std::cos(toRadians(rotation));
    // The signs make positive angles clockwise with y upwards: a turn by 90 takes (1, 0) to (0,
    // -1).
    return {cos * scale.x, -sin * scale.x, sin * scale.y, cos * scale.y, position.x, position.y};
}

Rect Affine::apply(const Rect& rect) const {
    // Starts from a mapped corner, not a default rectangle, which would pull the point (0, 0) into
    // the result.
    Rect around{apply(rect.origin), {}};
    for (const Vec2 corner : {Anchor::BottomRight, Anchor::TopLeft, Anchor::TopRight}) {
        around = around.united({apply(rect.at(corner)), {}});
    }
    return around;
}

std::optional<Affine> Affine::inverse() const {
    const float det = a * d - b * c;
    // Also rejects subnormal, infinite and NaN determinants, by which the divisions below would
    // give useless numbers.
    if (!std::isnormal(det)) return std::nullopt;
    return Affine{d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
}

}  // namespace engine
