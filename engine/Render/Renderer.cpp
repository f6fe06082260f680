/*
 * Each shape becomes quads in world space at once and goes through `record`, which drops what
 * misses the current region and extends the last run if nothing but the vertices differs. A clip
 * adds a region; a mask also switches `target_` for a while, so its quads share the one list but
 * belong to the mask. `finish` then sorts the runs by global z and packs them into batches. Runs,
 * masks and regions refer to one another by index, valid until `begin` starts the lists anew.
 */
#include "engine/Render/Renderer.h"

#include <algorithm>
#include <cmath>

#include "base/Error.h"

namespace engine {
namespace {

// Premultiplied blending scales the background by one minus alpha, so an additive pixel with alpha
// 0 leaves it whole and only adds its color.
Pixel premultiplied(Color color, Blend blend = Blend::Normal) {
    const Color scaled = color * Color(color.a, color.a, color.a);
    return {scaled.r, scaled.g, scaled.b, blend == Blend::Additive ? std::uint8_t{0} : color.a};
}

std::array<Vec2, 4> cornersOf(const Rect& rect) {
    return {rect.origin, Vec2{rect.right(), rect.bottom()}, Vec2{rect.right(), rect.top()},
            Vec2{rect.left(), rect.top()}};
}

// Compares the box around the quad, so a turned quad may pass though its body misses `rect`; that
// costs a quad but loses none.
bool overlaps(const Renderer::Quad& quad, const Rect& rect) {
    Vec2 low = quad[0].position;
    Vec2 high = low;
    for (const Renderer::Vertex& vertex : quad) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return low.x < rect.right() && high.x > rect.left() && low.y < rect.top() && high.y > rect.bottom();
}

/// The spread for a side of a quad that shows so many texels along `side`, which is in pixels.
std::uint8_t spreadOf(float texels, Vec2 side) {
    constexpr float kMostForOneSample = 2.2f;  // Texels to the pixel.
    constexpr float kWidest = 1.5f;            // Stays within the two texels that keep a sheet's pictures apart.
    const float pixelsSquared = side.x * side.x + side.y * side.y;
    const bool isShrunk = texels * texels > kMostForOneSample * kMostForOneSample * pixelsSquared;
    if (!isShrunk) return 0;
    // 64 texels over 16 pixels are 4 to the pixel, so the samples lie 1 texel off and the result
    // is 128. The cap gives at most 192, which fits the byte, and also catches a side of no
    // length, where the division yields infinity.
    const float quarterPixel = std::abs(texels) / std::sqrt(pixelsSquared) / 4;
    return static_cast<std::uint8_t>(std::min(kWidest, quarterPixel) * Renderer::kSpreadPerTexel);
}

/// The unit vector to the right of the way from `from` to `to`.
Vec2 rightOf(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float length = way.length();
    return length > 0 ? Vec2{way.y, -way.x} / length : Vec2{};
}

/// How far a corner must move for both of its edges to move one unit to their right.
Vec2 mitre(Vec2 previous, Vec2 corner, Vec2 next) {
    constexpr float kSharpest = 0.25f;  // Keeps the mitre of a needle from shooting far out.
    // At the corner of a square the two unit vectors average to a squared length of 0.5, which
    // stretches the mean to one unit along each. With the floor of 0.25 no corner moves more than
    // 2 units.
    const Vec2 mean = (rightOf(previous, corner) + rightOf(corner, next)) / 2;
    return mean / std::max(mean.x * mean.x + mean.y * mean.y, kSharpest);
}

bool isCounterClockwise(std::span<const Vec2> polygon) {
    float twiceArea = 0;
    Vec2 previous = polygon.back();
    for (const Vec2 corner : polygon) {
        twiceArea += previous.x * corner.y - corner.x * previous.y;
        previous = corner;
    }
    return twiceArea > 0;
}

/// The unit that `batch` has or can give to `texture`; nothing if all are taken.
std::optional<int> claimUnit(Renderer::Batch& batch, const TexturePtr& texture, int textureUnits) {
    // A null texture is matched and stored like the others, so solid quads take up a unit too.
    for (int unit = 0; unit < batch.textureCount; ++unit) {
        if (*batch.textures[unit] == texture) return unit;
    }
    if (batch.textureCount == textureUnits) return std::nullopt;
    batch.textures[batch.textureCount] = &texture;
    return batch.textureCount++;
}

}  // namespace

void Renderer::begin(Rect view, float pixelsPerPoint) {
    view_ = view;
    pixelsPerPoint_ = pixelsPerPoint;
    regions_.assign(1, {.bounds = view});
    region_ = 0;
    target_ = kNone;
    masks_.clear();
    runs_.clear();
    quads_.clear();
    batches_.clear();
}

void Renderer::quad(const DrawState& state, const Rect& rect, const TexturePtr& texture, const TextureArea& area,
                    Blend blend) {
    quad(state, cornersOf(rect), texture, area, blend);
}

void Renderer::quad(const DrawState& state, const std::array<Vec2, 4>& corners, const TexturePtr& texture,
                    const TextureArea& area, Blend blend) {
    if (state.tint.a == 0) return;
    const Pixel color = premultiplied(state.tint, blend);
    Quad quad{Vertex{state.toWorld.apply(corners[0]), {area.left, area.bottom}, color},
              Vertex{state.toWorld.apply(corners[1]), {area.right, area.bottom}, color},
              Vertex{state.toWorld.apply(corners[2]), {area.right, area.top}, color},
              Vertex{state.toWorld.apply(corners[3]), {area.left, area.top}, color}};
    if (texture) {
        const auto sideTo = [&](const Vertex& end) { return (end.position - quad[0].position) * pixelsPerPoint_; };
        const Spread spread{spreadOf((area.right - area.left) * texture->size().width, sideTo(quad[1])),
                            spreadOf((area.bottom - area.top) * texture->size().height, sideTo(quad[3]))};
        // All corners get the same spread, which lets `record` look at the first one alone.
        for (Vertex& vertex : quad) vertex.spread = spread;
    }
    record(quad, texture, state.globalZ);
}

void Renderer::fill(const DrawState& state, const Rect& rect, Color color) {
    quad({state.toWorld, state.tint * color, state.globalZ}, rect, nullptr);
}

// The body is a fan of triangles, each a quad with a doubled corner. Around it runs a fringe one pixel wide that fades
// to nothing; a mask knows only in and out, so it gets none.
void Renderer::fill(const DrawState& state, std::span<const Vec2> polygon, Color color) {
    const Pixel solid = premultiplied(state.tint * color);
    const std::size_t count = polygon.size();
    if (count < 3 || solid.a == 0) return;

    std::vector<Vec2> world(count);
    std::ranges::transform(polygon, world.begin(), [&](Vec2 corner) { return state.toWorld.apply(corner); });
    const bool fringed = target_ == kNone;
    // The right of an edge is outwards only if the corners run counter-clockwise, hence the sign.
    // The test uses world corners because the map may mirror the polygon. At 2 pixels per point
    // this is 0.25 points to either side of the edge.
    const float halfFringe = fringed ? (isCounterClockwise(world) ? 0.5f : -0.5f) / pixelsPerPoint_ : 0;

    std::vector<Vertex> inner(count);
    std::vector<Vertex> outer(count);
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 outwards = mitre(world[(i + count - 1) % count], world[i], world[(i + 1) % count]) * halfFringe;
        inner[i] = {.position = world[i] - outwards, .color = solid};
        outer[i] = {.position = world[i] + outwards};
    }
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t next = (i + 1) % count;
        // Four corners give the triangles 0 1 2 and 0 2 3; the two edges that touch corner 0 would
        // only give flat ones.
        if (i > 0 && next > 0) record({inner[0], inner[i], inner[next], inner[next]}, nullptr, state.globalZ);
        if (fringed) record({inner[i], outer[i], outer[next], inner[next]}, nullptr, state.globalZ);
    }
}

void Renderer::record(const Quad& quad, const TexturePtr& texture, int globalZ) {
    const Rect& bounds = regions_[region_].bounds;
    // Emptiness needs its own test: an empty region in the middle of a quad would pass as
    // overlapping.
    if (bounds.isEmpty() || !overlaps(quad, bounds)) return;

    const auto continues = [&](const Run& run) {
        return run.texture == texture && run.target == target_ && run.globalZ == globalZ && run.region == region_ &&
               run.quadCount < kMaxBatchQuads;
    };
    if (runs_.empty() || !continues(runs_.back())) {
        runs_.push_back({texture, target_, globalZ, region_, static_cast<std::uint32_t>(quads_.size())});
    }
    ++runs_.back().quadCount;
    runs_.back().hasSpread |= quad[0].spread[0] > 0 || quad[0].spread[1] > 0;
    quads_.push_back(quad);
}

Renderer::Clip Renderer::clip(const DrawState& state, const Rect& rect) {
    const Affine& map = state.toWorld;
    const bool staysUpright = map.b == 0 && map.c == 0;
    // Bounds can only describe an upright rectangle, so other maps cost a mask. Only the map is
    // handed on, which keeps the tint and global z of `state` out of the mask.
    if (!staysUpright) return clip({}, [&] { fill({.toWorld = map}, rect); });

    const Region outer = regions_[region_];
    return enter({outer.bounds.intersection(map.apply(rect)), outer.mask});
}

Renderer::Clip Renderer::clip(const MaskRule& rule, const std::function<void()>& drawMask) {
    // A copy, since `drawMask` may clip as well and so make `regions_` grow and move. `region_`
    // stays as it is meanwhile, so the mask's own quads are cut to the outer bounds too.
    const Region outer = regions_[region_];
    const int depth = outer.mask == kNone ? 0 : masks_[outer.mask].depth + 1;
    base::require(depth < kMaxMaskDepth, "masks are nested more than {} deep", kMaxMaskDepth);
    const int mask = static_cast<int>(masks_.size());
    masks_.push_back({.rule = rule, .outer = outer.mask, .depth = depth});

    const int outerTarget = std::exchange(target_, mask);
    base::guarded(drawMask);
    target_ = outerTarget;
    return enter({outer.bounds, mask});
}

Renderer::Clip Renderer::enter(Region region) {
    regions_.push_back(region);
    return {*this, static_cast<int>(regions_.size()) - 1};
}

void Renderer::finish(int textureUnits) {
    batches_.clear();
    for (Mask& mask : masks_) mask.batches.clear();

    // Sorting has to come before batching: batches need the final places of the quads, and they
    // keep the addresses of textures inside `runs_`, which must not move or grow while the batches
    // are in use.
    if (!std::ranges::is_sorted(runs_, {}, &Run::globalZ)) orderByGlobalZ();
    for (Run& run : runs_) addToBatches(run, std::clamp(textureUnits, 1, kMaxTextureUnits));
}

void Renderer::orderByGlobalZ() {
    // Stable, so that runs of equal global z keep the order in which they were recorded.
    std::ranges::stable_sort(runs_, {}, &Run::globalZ);
    spare_.clear();
    for (Run& run : runs_) {
        // Takes the old place of the run's quads while noting the new one. If quads 0 and 1 have z
        // 1 and quad 2 has z 0, the second run moves to 0 and the first to 1.
        const auto first = quads_.begin() + std::exchange(run.firstQuad, spare_.size());
        spare_.insert(spare_.end(), first, first + run.quadCount);
    }
    quads_.swap(spare_);
}

void Renderer::addToBatches(Run& run, int textureUnits) {
    std::vector<Batch>& batches = run.target == kNone ? batches_ : masks_[run.target].batches;
    const auto continues = [&](const Batch& batch) {
        return batch.firstQuad + batch.quadCount == run.firstQuad && batch.region == run.region &&
               batch.quadCount + run.quadCount <= kMaxBatchQuads;
    };
    std::optional<int> unit;
    if (!batches.empty() && continues(batches.back())) unit = claimUnit(batches.back(), run.texture, textureUnits);
    // A new batch cannot fail to give a unit, as `finish` allows at least one, and the run fits
    // because `record` stops it at `kMaxBatchQuads`.
    if (!unit) {
        batches.push_back({.firstQuad = run.firstQuad, .region = run.region});
        unit = claimUnit(batches.back(), run.texture, textureUnits);
    }

    batches.back().quadCount += run.quadCount;
    batches.back().hasSpread |= run.hasSpread;
    // Vertices start at unit 0, as `run.unit` does, so they are rewritten only when the unit
    // changes.
    if (std::exchange(run.unit, *unit) == *unit) return;
    for (Quad& quad : std::span(quads_).subspan(run.firstQuad, run.quadCount)) {
        for (Vertex& vertex : quad) vertex.unit = static_cast<std::uint8_t>(*unit);
    }
}

int Renderer::drawCalls() const {
    std::size_t calls = batches_.size();
    int applied = kNone;
    for (const Batch& batch : batches_) {
        const int needed = regions_[batch.region].mask;
        // A mask is counted again only after another one has replaced it; batches without a mask
        // leave it in place. Each change counts the whole chain of outer masks.
        if (needed == kNone || needed == applied) continue;
        applied = needed;
        for (int mask = needed; mask != kNone; mask = masks_[mask].outer) calls += masks_[mask].batches.size();
    }
    return static_cast<int>(calls);
}

}  // namespace engine
