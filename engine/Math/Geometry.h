#pragma once

#include <optional>
#include <type_traits>

// Lengths are design points; x grows to the right and y upwards; angles are degrees, clockwise.
namespace engine {

template <class T>
concept Number = std::is_arithmetic_v<T>;

constexpr float kPi = 3.14159265358979f;

constexpr float toRadians(float degrees) {
    return degrees * kPi / 180;
}
constexpr float toDegrees(float radians) {
    return radians * 180 / kPi;
}

struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(Number auto x, Number auto y) : x(static_cast<float>(x)), y(static_cast<float>(y)) {}

    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    constexpr bool operator==(const Vec2&) const = default;

    float length() const;
};

/// `from` at 0 and exactly `to` at 1; goes beyond them outside that range.
template <class T>
constexpr T mix(T from, T to, float t) {
    return from * (1 - t) + to * t;
}

/// The usual anchors: places in a node as fractions of its size.
namespace Anchor {
constexpr Vec2 TopLeft{0, 1}, Top{0.5, 1}, TopRight{1, 1};
constexpr Vec2 Left{0, 0.5}, Center{0.5, 0.5}, Right{1, 0.5};
constexpr Vec2 BottomLeft{0, 0}, Bottom{0.5, 0}, BottomRight{1, 0};
}  // namespace Anchor

struct Size {
    float width = 0;
    float height = 0;

    constexpr Size() = default;
    constexpr Size(Number auto width, Number auto height)
        : width(static_cast<float>(width)), height(static_cast<float>(height)) {}

    constexpr Size operator*(float factor) const { return {width * factor, height * factor}; }
    constexpr bool operator==(const Size&) const = default;

    constexpr Vec2 at(Vec2 anchor) const { return {width * anchor.x, height * anchor.y}; }
    constexpr Vec2 center() const { return at(Anchor::Center); }
};

struct Rect {
    Vec2 origin;  ///< the lower left corner
    Size size;

    constexpr Rect() = default;
    constexpr Rect(Vec2 origin, Size size) : origin(origin), size(size) {}
    constexpr Rect(Number auto x, Number auto y, Number auto width, Number auto height)
        : origin(x, y), size(width, height) {}
    constexpr bool operator==(const Rect&) const = default;

    constexpr float left() const { return origin.x; }
    constexpr float right() const { return origin.x + size.width; }
    constexpr float bottom() const { return origin.y; }
    constexpr float top() const { return origin.y + size.height; }
    constexpr Vec2 at(Vec2 anchor) const { return origin + size.at(anchor); }
    constexpr Vec2 center() const { return at(Anchor::Center); }
    constexpr bool isEmpty() const { return size.width <= 0 || size.height <= 0; }

    /// Edges count as inside.
    constexpr bool contains(Vec2 p) const { return p.x >= left() && p.x <= right() && p.y >= bottom() && p.y <= top(); }
    constexpr bool intersects(const Rect& other) const {
        return left() <= other.right() && other.left() <= right() && bottom() <= other.top() && other.bottom() <= top();
    }
    /// What both cover; empty if they are apart.
    Rect intersection(const Rect& other) const;
    /// The smallest rectangle around both.
    Rect united(const Rect& other) const;
};

/// A map of the plane: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    /// Scales, then turns, then moves.
    static Affine from(Vec2 position, float rotation, Vec2 scale);

    constexpr Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The upright rectangle around the mapped one.
    Rect apply(const Rect& rect) const;
    /// The map that does `inner` first and this one after it.
    constexpr Affine operator*(const Affine& inner) const {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    /// Nothing if this map flattens the plane, as a scale of 0 does.
    std::optional<Affine> inverse() const;
};

}  // namespace engine
