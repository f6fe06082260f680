#include "engine/Render/Frame.h"

#include <algorithm>

#include "base/Error.h"

namespace engine {
namespace {

/// The four lines that bound three slices along one axis: where they are drawn and where they lie in the texture.
struct Cuts {
    std::array<float, 4> drawn;
    std::array<float, 4> source;
};

struct Axis {
    float length;  ///< of the picture, in points
    float near;    ///< the two borders
    float far;
    float sourceFrom;
    float sourceTo;

    Cuts cut(float start, float span) const {
        // Borders that leave no middle, in the picture or in the span, shrink until they fit.
        const auto fitting = [](float borders, float room) {
            return borders > room ? std::max(room, 0.f) / borders : 1;
        };
        const float inPicture = fitting(near + far, length - 1);
        const float first = near * inPicture;
        const float last = far * inPicture;
        const float inSpan = fitting(first + last, span);
        return {{start, start + first * inSpan, start + span - last * inSpan, start + span},
                {sourceFrom, mix(sourceFrom, sourceTo, first / length), mix(sourceTo, sourceFrom, last / length),
                 sourceTo}};
    }
};

}  // namespace

Frame Frame::whole(TexturePtr texture, float scale) {
    constexpr float kFinest = 16;
    base::require(scale >= 1 / kFinest && scale <= kFinest, "a picture cannot have {} pixels to the point", scale);
    const auto [width, height] = texture->size();
    return {.texture = std::move(texture), .size = {width / scale, height / scale}};
}

Frame Frame::part(const Rect& rect) const {
    if (!texture) return {};
    const auto across = [&](float x) { return mix(area.left, area.right, x / size.width); };
    const auto down = [&](float y) { return mix(area.top, area.bottom, y / size.height); };
    const Vec2 end = rect.at({1, 1});
    return {.name = name,
            .texture = texture,
            .area = {across(rect.origin.x), down(rect.origin.y), across(end.x), down(end.y)},
            .size = rect.size};
}

void Frame::draw(Renderer& renderer, const DrawState& state, const Rect& rect, Blend blend) const {
    if (texture) renderer.quad(state, rect, texture, area, blend);
}

void Frame::drawSliced(Renderer& renderer, const DrawState& state, const Rect& rect, Blend blend) const {
    if (!texture || rect.isEmpty()) return;
    const Insets thirds{size.width / 3, size.height / 3, size.width / 3, size.height / 3};
    const Insets used = insets.value_or(thirds);
    const Cuts x = Axis{size.width, used.left, used.right, area.left, area.right}.cut(rect.left(), rect.size.width);
    const Cuts y = Axis{size.height, used.bottom, used.top, area.bottom, area.top}.cut(rect.bottom(), rect.size.height);

    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const float left = x.drawn[column], right = x.drawn[column + 1];
            const float bottom = y.drawn[row], top = y.drawn[row + 1];
            if (right <= left || top <= bottom) continue;
            // Neighbours are given the very same corners, so that no crack opens between them.
            renderer.quad(state, {Vec2{left, bottom}, Vec2{right, bottom}, Vec2{right, top}, Vec2{left, top}}, texture,
                          {x.source[column], y.source[row + 1], x.source[column + 1], y.source[row]}, blend);
        }
    }
}

}  // namespace engine
