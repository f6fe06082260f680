#include "tools/bake/art/Bitmap.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <bit>
#include <cmath>
#include <cstdio>

// After <cstdio>, whose types it uses without including it.
#include <jpeglib.h>

#include "base/Error.h"

namespace bake {
namespace {

constexpr int kJpegQuality = 93;

auto painterFor(cairo_surface_t* surface) {
    return std::unique_ptr<cairo_t, void (*)(cairo_t*)>(cairo_create(surface), cairo_destroy);
}

void throwIfSet(GError* error) {
    if (!error) return;
    const std::string message = error->message;
    g_error_free(error);
    base::fail("{}", message);
}

}  // namespace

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
    const RsvgRectangle viewport{0, 0, static_cast<double>(cairo_image_surface_get_width(surface_.get())),
                                 static_cast<double>(cairo_image_surface_get_height(surface_.get()))};
    rsvg_handle_render_document(handle.get(), painterFor(surface_.get()).get(), &viewport, &error);
    throwIfSet(error);
}

void Bitmap::paste(const Bitmap& other, int x, int y, int bleed) {
    cairo_surface_t* source = other.surface_.get();
    const auto painter = painterFor(surface_.get());
    cairo_set_source_surface(painter.get(), source, x, y);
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

std::string Bitmap::toJpeg() const {
    cairo_surface_t* surface = surface_.get();
    cairo_surface_flush(surface);

    jpeg_compress_struct encoder{};
    jpeg_error_mgr errors{};
    encoder.err = jpeg_std_error(&errors);
    jpeg_create_compress(&encoder);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&encoder, &bytes, &size);
    encoder.image_width = cairo_image_surface_get_width(surface);
    encoder.image_height = cairo_image_surface_get_height(surface);
    encoder.input_components = 4;
    encoder.in_color_space = std::endian::native == std::endian::little ? JCS_EXT_BGRX : JCS_EXT_XRGB;
    jpeg_set_defaults(&encoder);
    jpeg_set_quality(&encoder, kJpegQuality, TRUE);

    jpeg_start_compress(&encoder, TRUE);
    const std::size_t stride = cairo_image_surface_get_stride(surface);
    while (encoder.next_scanline < encoder.image_height) {
        JSAMPROW row = cairo_image_surface_get_data(surface) + encoder.next_scanline * stride;
        jpeg_write_scanlines(&encoder, &row, 1);
    }
    jpeg_finish_compress(&encoder);
    jpeg_destroy_compress(&encoder);

    const std::unique_ptr<unsigned char, void (*)(void*)> owner(bytes, std::free);
    return {reinterpret_cast<const char*>(bytes), size};
}

}  // namespace bake
