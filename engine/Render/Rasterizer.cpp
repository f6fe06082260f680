/*
 * Draws the batches that a `Renderer` has collected with OpenGL ES 2, and reads the result back as
 * a bitmap. `Card` holds the OpenGL objects: two buffers, a program for each kind of batch and a
 * copy of each texture in use. For each picture it sends all quads at once, walks the batches in
 * order, redraws the stencil when a batch needs another mask, and finally drops textures beyond
 * the budget. Construction, drawing, reading and destruction all need a current OpenGL context.
 */
#include "engine/Render/Rasterizer.h"

#include <GLES2/gl2.h>

// After gl2.h, whose types it uses without including it.
#include <GLES2/gl2ext.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <unordered_map>

#include "base/Error.h"
#include "engine/Render/Upload.h"

namespace engine {
namespace {

using Batch = Renderer::Batch;
using Vertex = Renderer::Vertex;

// The values serve as attribute locations, so their order must match `kAttributeNames`.
enum Attribute : GLuint { kPosition, kTexel, kColor, kUnit, kSpread };
constexpr std::array kAttributeNames{"position", "texel", "color", "unit", "spread"};
constexpr std::array<GLushort, 6> kQuadIndices{0, 1, 2, 0, 2, 3};
constexpr GLuint kAllStencilBits = 0xff;
/// Beyond so many bytes of textures, those that have not been drawn for longest leave the card.
constexpr std::size_t kTextureBudget = 64 << 20;

// Braces are doubled because `fmt::format` fills in the units. `view` holds left, bottom, width
// and height, so a point halfway across gives 0.5 * 2 - 1 = 0, the middle of the viewport.
constexpr const char* kVertexShader = R"(
uniform vec4 view;
uniform vec2 spreadSteps[{units}];
attribute vec2 position;
attribute vec2 texel;
attribute vec4 color;
attribute float unit;
attribute vec2 spread;
varying vec2 vTexel;
varying vec4 vColor;
varying float vUnit;
varying vec2 vSpread;
void main() {{
    gl_Position = vec4((position - view.xy) / view.zw * 2.0 - 1.0, 0.0, 1.0);
    vTexel = texel;
    vColor = color;
    vUnit = unit;
    vSpread = spread * spreadSteps[int(unit)];
}})";

// `premultiplied` adds `reading.x` to the colour, and multiplies it by alpha if `reading.y` is 1
// or leaves it if that is 0. A reading of (1, 1) thus turns the texel (0, 0, 0, a) into (a, a, a,
// a). `pickFour` averages the corners of a rectangle around the point, reaching `vSpread` to each
// side.
constexpr const char* kFragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D textures[{units}];
uniform vec2 readings[{units}];
uniform float threshold;
varying vec2 vTexel;
varying vec4 vColor;
varying float vUnit;
varying vec2 vSpread;
vec4 premultiplied(vec4 texel, vec2 reading) {{
    return vec4((texel.rgb + reading.x) * mix(1.0, texel.a, reading.y), texel.a);
}}
vec4 pick(vec2 at) {{
    {pick}
}}
vec4 pickFour(vec2 at) {{
    vec2 across = vec2(vSpread.x, -vSpread.y);
    return (pick(at + vSpread) + pick(at - vSpread) + pick(at + across) + pick(at - across)) / 4.0;
}}
void main() {{
    gl_FragColor = {sampler}(vTexel) * vColor;
    {alphaTest}
}})";

/// What a batch needs of its shaders. Each kind has a program of its own, so that none pays for what it does not use.
struct ProgramKind {
    int units = 1;
    bool hasSpread = false;
    bool forMask = false;
    // The order makes the kind usable as the key of `programs_`.
    auto operator<=>(const ProgramKind&) const = default;
};

// ES 2 can index samplers only with constants, so the choice is spelt out.
std::string fragmentShader(const ProgramKind& kind) {
    std::string pick;
    for (int unit = 0; unit < kind.units; ++unit) {
        // The last unit goes without a test, so that each path returns. Two units give a test of
        // `vUnit < 0.5` for the first and a plain return for the second; the half leaves room for
        // a value that interpolation has made not quite whole.
        if (unit + 1 < kind.units) pick += fmt::format("if (vUnit < {}.5) ", unit);
        pick += fmt::format("return premultiplied(texture2D(textures[{0}], at), readings[{0}]);", unit);
    }
    return fmt::format(kFragmentShader, fmt::arg("units", kind.units), fmt::arg("pick", pick),
                       fmt::arg("sampler", kind.hasSpread ? "pickFour" : "pick"),
                       fmt::arg("alphaTest", kind.forMask ? "if (gl_FragColor.a <= threshold) discard;" : ""));
}

class Program {
public:
    explicit Program(const ProgramKind& kind) : id_(glCreateProgram()) {
        attach(GL_VERTEX_SHADER, fmt::format(kVertexShader, fmt::arg("units", kind.units)).c_str());
        attach(GL_FRAGMENT_SHADER, fragmentShader(kind).c_str());
        // Locations take effect only at the next linking, so this has to stay ahead of `link`.
        for (GLuint index = 0; index < kAttributeNames.size(); ++index) {
            glBindAttribLocation(id_, index, kAttributeNames[index]);
        }
        link();

        // `glUniform1iv` writes to the program in use, so this one must be made current first.
        glUseProgram(id_);
        std::array<GLint, Renderer::kMaxTextureUnits> samplers{};
        // Sampler n reads texture unit n for the program's whole life, which is why `drawBatch`
        // binds the batch's textures in that order.
        std::iota(samplers.begin(), samplers.end(), 0);
        glUniform1iv(glGetUniformLocation(id_, "textures"), kind.units, samplers.data());
        // A uniform that the shader does not use, such as `threshold` without an alpha test, gets
        // the location -1. OpenGL ignores values set there, so `use` can set all four for each
        // kind.
        view_ = glGetUniformLocation(id_, "view");
        spreadSteps_ = glGetUniformLocation(id_, "spreadSteps");
        readings_ = glGetUniformLocation(id_, "readings");
        threshold_ = glGetUniformLocation(id_, "threshold");
    }
    ~Program() { glDeleteProgram(id_); }
    // A copy would delete the same program a second time.
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    /// `spreadSteps` gives, for each texture, the share of it that one step of a spread stands for.
    void use(const Rect& view, float threshold, std::span<const Vec2> spreadSteps,
             std::span<const Upload::Reading> readings) const {
        glUseProgram(id_);
        glUniform4f(view_, view.left(), view.bottom(), view.size.width, view.size.height);
        glUniform1f(threshold_, threshold);
        // The structs are read as bare pairs of floats, so `Vec2` and `Reading` must each remain
        // two floats. Neither span may be empty, since `front` is taken of both.
        glUniform2fv(spreadSteps_, spreadSteps.size(), &spreadSteps.front().x);
        glUniform2fv(readings_, readings.size(), &readings.front().white);
    }

private:
    void attach(GLenum kind, const char* source) const {
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(id_, shader);
        // This only marks the shader for deletion; it lives on while it is attached to the
        // program.
        glDeleteShader(shader);
    }

    // Catches shaders that did not compile as well, since a program cannot link with one of those.
    void link() const {
        glLinkProgram(id_);
        GLint linked = GL_FALSE;
        glGetProgramiv(id_, GL_LINK_STATUS, &linked);
        std::array<char, 1024> log{};
        glGetProgramInfoLog(id_, log.size(), nullptr, log.data());
        base::require(linked == GL_TRUE, "the graphics driver refused a shader: {}", std::string_view(log.data()));
    }

    GLuint id_;
    GLint view_ = -1;
    GLint spreadSteps_ = -1;
    GLint readings_ = -1;
    GLint threshold_ = -1;
};

bool isCardSoftware() {
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    // `glGetString` gives null on an error, and a string view must not be made from that.
    const std::string_view card = name ? name : "";
    return card.starts_with("llvmpipe") || card.starts_with("softpipe");
}

bool cardKnowsBlocks() {
    GLint count = 0;
    glGetIntegerv(GL_NUM_COMPRESSED_TEXTURE_FORMATS, &count);
    std::vector<GLint> formats(count);
    if (count > 0) glGetIntegerv(GL_COMPRESSED_TEXTURE_FORMATS, formats.data());
    return std::ranges::count(formats, GL_COMPRESSED_RGBA_S3TC_DXT5_EXT) > 0;
}

void pointAttribute(Attribute attribute, GLint count, GLenum type, GLboolean normalized, std::size_t offset) {
    // While a vertex buffer is bound, OpenGL takes the pointer for an offset in bytes into it,
    // hence the cast.
    glVertexAttribPointer(attribute, count, type, normalized, sizeof(Vertex), reinterpret_cast<const void*>(offset));
    glEnableVertexAttribArray(attribute);
}

void scissor(const Rect& bounds, const Rect& view, const Viewport& viewport) {
    const auto column = [&](float x) { return std::lround((x - view.left()) / view.size.width * viewport.size.width); };
    const auto row = [&](float y) {
        return std::lround((y - view.bottom()) / view.size.height * viewport.size.height);
    };
    // Each edge is rounded by itself and the size is their difference, so that neighbours neither
    // overlap nor leave a gap. In a view 100 wide on 250 pixels, bounds from 10 to 20.5 cover
    // columns 25 to 51, and a neighbour that starts at 20.5 starts at 51 too.
    const long left = column(bounds.left());
    const long bottom = row(bounds.bottom());
    glScissor(viewport.x + left, viewport.y + bottom, column(bounds.right()) - left, row(bounds.top()) - bottom);
}

}  // namespace

class Rasterizer::Card {
public:
    Card() {
        std::vector<GLushort> indices;
        for (std::uint32_t quad = 0; quad < Renderer::kMaxBatchQuads; ++quad) {
            // With four corners to a quad, the second quad gets 4, 5, 6, 4, 6, 7. Indices have 16
            // bits, so `kMaxBatchQuads` must not exceed 16384.
            for (const GLushort corner : kQuadIndices) indices.push_back(quad * Renderer::Quad{}.size() + corner);
        }
        glGenBuffers(buffers_.size(), buffers_.data());
        // Both buffers stay bound from here on, since `draw` and `drawBatch` use them without
        // binding them again.
        glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::span(indices).size_bytes(), indices.data(), GL_STATIC_DRAW);
        glEnable(GL_BLEND);
        // The shader has already multiplied the texels by alpha, so the source is taken whole.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glClearColor(0, 0, 0, 1);
    }
    ~Card() { glDeleteBuffers(buffers_.size(), buffers_.data()); }

    bool isSoftware() const { return isSoftware_; }

    void draw(const Renderer& picture, const Viewport& viewport) {
        ++pictures_;
        // The quads of masks are in here too, as their batches are drawn from the same buffer by
        // `firstQuad`.
        glBufferData(GL_ARRAY_BUFFER, std::span(picture.quads()).size_bytes(), picture.quads().data(), GL_STREAM_DRAW);

        glViewport(viewport.x, viewport.y, viewport.size.width, viewport.size.height);
        // `glClear` takes no notice of the viewport, so whatever lies around it turns black as
        // well.
        clear(GL_COLOR_BUFFER_BIT);
        int applied = Renderer::kNone;
        for (const Batch& batch : picture.batches()) {
            const int mask = picture.region(batch.region).mask;
            if (mask == Renderer::kNone) {
                glDisable(GL_STENCIL_TEST);
            } else {
                // Has to come before `applyMasks`, because nothing is written to the stencil while
                // its test is off.
                glEnable(GL_STENCIL_TEST);
                // Draws a mask only if the stencil holds another. Batches without a mask leave the
                // stencil alone, so a mask that returns after them need not be drawn again.
                if (std::exchange(applied, mask) != mask) applyMasks(picture, mask, viewport);
            }
            drawBatch(picture, batch, viewport, nullptr);
        }
        dropStaleTextures();
    }

private:
    /// Binds the texture's copy to the active unit, making one first if there is none.
    const Upload& bind(const TexturePtr& texture) {
        Upload& upload = uploads_.try_emplace(texture.get(), texture, drawsBlocks_).first->second;
        // Marks the copy as used in this picture, which keeps `dropStaleTextures` from evicting
        // it.
        upload.setLastPicture(pictures_);
        upload.bind(*texture);
        return upload;
    }

    /// What the picture shows always stays.
    void dropStaleTextures() {
        std::erase_if(uploads_, [](const auto& entry) { return entry.second.isOrphaned(); });
        std::size_t bytes = 0;
        for (const auto& [texture, upload] : uploads_) bytes += upload.bytes();
        while (bytes > kTextureBudget) {
            const auto stalest =
                std::ranges::min_element(uploads_, {}, [](const auto& entry) { return entry.second.lastPicture(); });
            // If even the stalest copy was used in this picture, all were. The budget is then
            // exceeded, rather than a texture dropped that the next picture would probably have to
            // upload again.
            if (stalest->second.lastPicture() == pictures_) return;
            bytes -= stalest->second.bytes();
            uploads_.erase(stalest);
        }
    }

    static void clear(GLbitfield buffer) {
        // Clearing obeys both the scissor and the stencil mask, so both are opened first. The old
        // scissor rectangle may stay, as `drawBatch` sets its own before it draws.
        glDisable(GL_SCISSOR_TEST);
        glStencilMask(kAllStencilBits);
        glClear(buffer);
        glEnable(GL_SCISSOR_TEST);
    }

    /// Draws a mask and those around it, each into its own stencil bit, and sets the test that all of them pass.
    void applyMasks(const Renderer& picture, int innermost, const Viewport& viewport) {
        clear(GL_STENCIL_BUFFER_BIT);
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        // The reference has all bits set, so each fragment that is not discarded writes a 1 into
        // whichever bit `glStencilMask` leaves open.
        glStencilFunc(GL_ALWAYS, kAllStencilBits, kAllStencilBits);
        glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);

        GLuint tested = 0;
        GLint expected = 0;
        // An inverted mask of depth 1 within a plain one of depth 0 gives `tested` 3 and
        // `expected` 1: a pixel must lie inside the outer mask and outside the inner. Each depth
        // needs a bit of its own among the eight.
        for (int index = innermost; index != Renderer::kNone; index = picture.mask(index).outer) {
            const Renderer::Mask& mask = picture.mask(index);
            const GLint bit = 1 << mask.depth;
            tested |= bit;
            if (!mask.rule.inverted) expected |= bit;
            glStencilMask(bit);
            for (const Batch& batch : mask.batches) drawBatch(picture, batch, viewport, &mask.rule);
        }

        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glStencilFunc(GL_EQUAL, expected, tested);
        glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    }

    void drawBatch(const Renderer& picture, const Batch& batch, const Viewport& viewport, const MaskRule* mask) {
        std::array<Vec2, Renderer::kMaxTextureUnits> spreadSteps;
        std::array<Upload::Reading, Renderer::kMaxTextureUnits> readings;
        for (int unit = 0; unit < batch.textureCount; ++unit) {
            // An empty pointer stands for a plain fill: a white texel leaves the vertex colour
            // unchanged.
            const TexturePtr& texture = *batch.textures[unit] ? *batch.textures[unit] : white_;
            glActiveTexture(GL_TEXTURE0 + unit);
            readings[unit] = bind(texture).reading();
            const auto [width, height] = texture->size();
            // A spread of `kSpreadPerTexel` therefore reaches just one texel, which is 1/256 of a
            // texture 256 wide.
            spreadSteps[unit] = Vec2{1.0 / width, 1.0 / height} / Renderer::kSpreadPerTexel;
        }

        const ProgramKind kind{batch.textureCount, batch.hasSpread, mask != nullptr};
        // Shaders are compiled when a kind first turns up, so that draw takes longer, and are then
        // kept as long as the card.
        const Program& program = programs_.try_emplace(kind, kind).first->second;
        program.use(picture.view(), mask ? mask->alphaThreshold : 0, std::span(spreadSteps).first(kind.units),
                    std::span(readings).first(kind.units));
        scissor(picture.region(batch.region).bounds, picture.view(), viewport);

        // ES 2 cannot add a base to the indices, so the batch's start goes into the attribute
        // offsets instead. Indices thus begin at 0 for each batch, and 16 bits suffice however
        // many quads the picture has.
        const std::size_t first = batch.firstQuad * sizeof(Renderer::Quad);
        pointAttribute(kPosition, 2, GL_FLOAT, GL_FALSE, first + offsetof(Vertex, position));
        pointAttribute(kTexel, 2, GL_FLOAT, GL_FALSE, first + offsetof(Vertex, texel));
        // Normalized, so that 255 arrives as 1.0, whereas unit and spread arrive as the whole
        // numbers they are.
        pointAttribute(kColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, first + offsetof(Vertex, color));
        pointAttribute(kUnit, 1, GL_UNSIGNED_BYTE, GL_FALSE, first + offsetof(Vertex, unit));
        pointAttribute(kSpread, 2, GL_UNSIGNED_BYTE, GL_FALSE, first + offsetof(Vertex, spread));
        glDrawElements(GL_TRIANGLES, batch.quadCount * kQuadIndices.size(), GL_UNSIGNED_SHORT, nullptr);
    }

    // Must stay declared above `drawsBlocks_`, whose initializer reads it.
    const bool isSoftware_ = isCardSoftware();
    /// A processor that stands in for the card would unpack them again for every pixel that it draws.
    const bool drawsBlocks_ = !isSoftware_ && cardKnowsBlocks();
    std::array<GLuint, 2> buffers_{};  ///< vertices and indices
    std::map<ProgramKind, Program> programs_;
    std::unordered_map<const Texture*, Upload> uploads_;
    std::uint64_t pictures_ = 0;  ///< how many have been drawn
    /// Of the same kind as glyphs, since a driver may compile its shaders anew for each kind of texture.
    TexturePtr white_ = std::make_shared<Texture>(Ink({1, 1}, 255));
};

Rasterizer::Rasterizer() : card_(std::make_unique<Card>()) {}

Rasterizer::~Rasterizer() = default;

// A processor that stands in for the card samples every bound texture for every pixel, and draw calls cost it little.
int Rasterizer::bestTextureUnits() const {
    return card_->isSoftware() ? 1 : Renderer::kMaxTextureUnits;
}

void Rasterizer::draw(const Renderer& renderer, const Viewport& viewport) {
    card_->draw(renderer, viewport);
}

Bitmap Rasterizer::read(const Viewport& viewport) const {
    const auto [width, height] = viewport.size;
    Bitmap picture(viewport.size);
    // At four bytes a pixel, OpenGL's default row alignment adds no padding, so the rows arrive
    // close together.
    glReadPixels(viewport.x, viewport.y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, &picture.at(0, 0));
    // OpenGL counts rows from the bottom.
    for (int y = 0; y < height / 2; ++y) {
        // Of five rows, 0 changes places with 4 and 1 with 3, while the middle one stays.
        std::swap_ranges(&picture.at(0, y), &picture.at(0, y) + width, &picture.at(0, height - 1 - y));
    }
    return picture;
}

}  // namespace engine
