/*
 * Turns drawings into pixels with librsvg on a cairo surface, lays such surfaces onto each other,
 * and encodes the result as PNG or as block-compressed DDS. The surface keeps colours multiplied
 * by alpha, and toDds hands them on in that form, which compress undoes. Failures that the C
 * libraries report become exceptions.
 */
#include "tools/bake/art/Bitmap.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>

#include "base/Error.h"
#include "engine/Render/Dds.h"
#include "tools/bake/art/Compress.h"

namespace bake {
namespace {

auto painterFor(cairo_surface_t* surface) {
    return std::unique_ptr<cairo_t, void (*)(cairo_t*)>(cairo_create(surface), cairo_destroy);
}

// Cairo keeps alpha in the top byte of a native 32-bit word: 0x80402010 becomes red 0x40, green
// 0x20, blue 0x10 and alpha 0x80.
engine::Pixel fromArgb(std::uint32_t word) {
    const auto byte = [word](int shift) { return static_cast<std::uint8_t>(word >> shift); };
    return {byte(16), byte(8), byte(0), byte(24)};
}

// The message belongs to the error, so it is copied before the error is freed.
void throwIfSet(GError* error) {
    if (!error) return;
    const std::string message = error->message;
    g_error_free(error);
    base::fail("{}", message);
}

}  // namespace

// At least one pixel, so that a short length does not vanish: 0.2 points at scale 2 round to 0 and
// become 1.
int toPixels(double points, double scale) {
    return std::max(1, static_cast<int>(std::lround(points * scale)));
}

Bitmap::Bitmap(int width, int height)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy) {
    base::require(cairo_surface_status(surface_.get()) == CAIRO_STATUS_SUCCESS, "{}x{} pixels are too many", width,
                  height);
}

Bitmap::Bitmap(const Svg& svg, double scale)
    : Bitmap(toPixels(svg.size.width, scale), toPixels(svg.size.height, scale)) {
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, void (*)(void*)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.text.data()), svg.text.size(), &error),
        g_object_unref);
    throwIfSet(error);
    // The viewport is the whole surface in rounded pixels, so 10.3 points at scale 2 fill 21
    // pixels, not 20.6.
    const RsvgRectangle viewport{0, 0, static_cast<double>(cairo_image_surface_get_width(surface_.get())),
                                 static_cast<double>(cairo_image_surface_get_height(surface_.get()))};
    rsvg_handle_render_document(handle.get(), painterFor(surface_.get()).get(), &viewport, &error);
    throwIfSet(error);
}

void Bitmap::paste(const Bitmap& other, int x, int y, int bleed) {
    cairo_surface_t* source = other.surface_.get();
    const auto painter = painterFor(surface_.get());
    cairo_set_source_surface(painter.get(), source, x, y);
    // Padding makes the pattern yield the nearest edge pixel outside the source, which fills the
    // bleed: a width of 10 with a bleed of 2 paints 14 pixels from x - 2.
    cairo_pattern_set_extend(cairo_get_source(painter.get()), CAIRO_EXTEND_PAD);
    cairo_rectangle(painter.get(), x - bleed, y - bleed, cairo_image_surface_get_width(source) + 2 * bleed,
                    cairo_image_surface_get_height(source) + 2 * bleed);
    cairo_fill(painter.get());
}

std::string Bitmap::toPng() const {
    std::string png;
    const auto append = [](void* target, const unsigned char* bytes, unsigned size) {
        static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(bytes), size);
        return CAIRO_STATUS_SUCCESS;
    };
    const cairo_status_t status = cairo_surface_write_to_png_stream(surface_.get(), append, &png);
    base::require(status == CAIRO_STATUS_SUCCESS, "cannot encode a PNG: {}", cairo_status_to_string(status));
    return png;
}

std::string Bitmap::toDds() const {
    cairo_surface_t* surface = surface_.get();
    // Cairo may hold back drawing, so it must be flushed before the pixels are read directly.
    cairo_surface_flush(surface);
    engine::Bitmap picture({cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface)});
    const auto [width, height] = picture.size();
    const unsigned char* row = cairo_image_surface_get_data(surface);
    for (int y = 0; y < height; ++y, row += cairo_image_surface_get_stride(surface)) {
        const auto* words = reinterpret_cast<const std::uint32_t*>(row);
        std::transform(words, words + width, &picture.at(0, y), fromArgb);
    }
    return engine::dds::encode(compress(picture));
}

}  // namespace bake
