#pragma once

#include <array>
#include <functional>
#include <span>
#include <vector>

#include "engine/Render/Texture.h"
#include "engine/Scene/Node.h"

namespace engine {

/// Both kinds go into the same draw call: an additive quad is a premultiplied one that hides nothing behind it.
enum class Blend : std::uint8_t { Normal, Additive };

/// A part of a texture, as fractions of its size from the top left. Swapping two sides mirrors it.
struct TextureArea {
    float left = 0, top = 0, right = 1, bottom = 1;
};

/// How a mask's picture decides where drawing is allowed.
struct MaskRule {
    bool inverted = false;        ///< draw outside the picture instead of inside
    float alphaThreshold = 0.5f;  ///< the picture is where it is more opaque than this
};

/// Records the picture of one frame as quads, and groups them into draw calls. It needs no graphics card: a
/// `Rasterizer` turns the record into pixels, if anybody wants them.
///
/// Places are given in the space of a `DrawState`, whose tint and global z apply.
class Renderer {
public:
    static constexpr int kMaxTextureUnits = 8;
    /// Each nested mask takes one bit of the stencil buffer.
    static constexpr int kMaxMaskDepth = 8;
    /// What 16-bit indices can reach.
    static constexpr std::uint32_t kMaxBatchQuads = 16384;

    explicit Renderer(Rect view = {0, 0, 960, 640}) { begin(view); }

    /// Starts a new picture of `view`, a rectangle of the world, to be shown at so many pixels per point.
    void begin(Rect view, float pixelsPerPoint = 1);
    Rect view() const { return view_; }
    float pixelsPerPoint() const { return pixelsPerPoint_; }

    /// Stretches a part of a texture over `rect`. Without a texture the quad is solid.
    void quad(const DrawState& state, const Rect& rect, const TexturePtr& texture, const TextureArea& area = {},
              Blend blend = Blend::Normal);
    /// The same over any four corners: lower left, lower right, upper right, upper left.
    void quad(const DrawState& state, const std::array<Vec2, 4>& corners, const TexturePtr& texture,
              const TextureArea& area = {}, Blend blend = Blend::Normal);
    void fill(const DrawState& state, const Rect& rect, Color color = Color::White);
    /// A convex polygon with smooth edges.
    void fill(const DrawState& state, std::span<const Vec2> polygon, Color color = Color::White);

    /// Clips all that is recorded while it lives. Clips nest.
    class [[nodiscard]] Clip {
    public:
        ~Clip() { renderer_.region_ = outer_; }
        Clip(const Clip&) = delete;
        Clip& operator=(const Clip&) = delete;

    private:
        friend class Renderer;
        Clip(Renderer& renderer, int region) : renderer_(renderer), outer_(std::exchange(renderer.region_, region)) {}

        Renderer& renderer_;
        int outer_;
    };
    Clip clip(const DrawState& state, const Rect& rect);
    /// Clips to what `drawMask` records, which is itself not shown.
    Clip clip(const MaskRule& rule, const std::function<void()>& drawMask);

    // The finished record

    static constexpr int kNone = -1;

    /// A picture shown at less than half its size would shimmer, as most of its texels fall between the pixels. Each
    /// pixel then takes the mean of four samples, which lie so far to its sides, across and down the texture.
    using Spread = std::array<std::uint8_t, 2>;
    static constexpr int kSpreadPerTexel = 128;

    struct Vertex {
        Vec2 position;
        Vec2 texel;
        Pixel color;
        std::uint8_t unit = 0;  ///< which of its batch's textures it shows
        Spread spread{};
    };
    using Quad = std::array<Vertex, 4>;

    /// Where drawing is allowed: within `bounds`, and as the mask and all masks around it say.
    struct Region {
        Rect bounds;
        int mask = kNone;
    };

    /// One draw call.
    struct Batch {
        std::uint32_t firstQuad = 0;
        std::uint32_t quadCount = 0;
        int region = 0;
        bool hasSpread = false;
        int textureCount = 0;
        std::array<const TexturePtr*, kMaxTextureUnits> textures{};
    };

    struct Mask {
        MaskRule rule;
        int outer = kNone;
        int depth = 0;
        std::vector<Batch> batches;
    };

    /// Ends the picture: orders it by global z and batches it, with up to `textureUnits` textures to a draw call.
    void finish(int textureUnits = kMaxTextureUnits);
    const std::vector<Quad>& quads() const { return quads_; }
    const std::vector<Batch>& batches() const { return batches_; }
    const Region& region(int index) const { return regions_[index]; }
    const Mask& mask(int index) const { return masks_[index]; }
    /// The draw calls of the picture and of its masks.
    int drawCalls() const;

private:
    /// Quads recorded one after another that differ in nothing but their vertices.
    struct Run {
        TexturePtr texture;
        int target;  ///< the mask that they make up, or none for the picture
        int globalZ;
        int region;
        std::uint32_t firstQuad;
        std::uint32_t quadCount = 0;
        bool hasSpread = false;
        int unit = 0;  ///< that their vertices name
    };

    void record(const Quad& quad, const TexturePtr& texture, int globalZ);
    void orderByGlobalZ();
    void addToBatches(Run& run, int textureUnits);
    Clip enter(Region region);

    Rect view_;
    float pixelsPerPoint_ = 1;
    int region_ = 0;
    int target_ = kNone;
    std::vector<Region> regions_;
    std::vector<Mask> masks_;
    std::vector<Run> runs_;
    std::vector<Quad> quads_;
    std::vector<Quad> spare_;  ///< room for reordering, kept from frame to frame
    std::vector<Batch> batches_;
};

}  // namespace engine
