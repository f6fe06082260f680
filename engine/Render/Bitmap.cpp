#include "engine/Render/Bitmap.h"

#include <SDL_image.h>

#include <array>
#include <fstream>
#include <memory>
#include <mutex>

#include "base/Error.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr int kPixelBits = 32;

void startCodecs() {
    // They would start themselves on first use, but not safely from two threads at once.
    static std::once_flag once;
    std::call_once(once, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });

    // SDL keeps an error text for each thread, and frees it only for threads of its own making.
    struct ThreadCleanup {
        ~ThreadCleanup() { SDL_TLSCleanup(); }
    };
    thread_local const ThreadCleanup cleanup;
}

// Whole sheets pass through here, and checking each byte would make a sanitizer build crawl.
__attribute__((no_sanitize("address", "undefined"))) void premultiply(const Pixel* from, Pixel* to, int count) {
    for (int x = 0; x < count; ++x) {
        const Pixel straight = from[x];
        const auto scaled = [a = straight.a](int channel) {
            return static_cast<std::uint8_t>((channel * a + 127) / 255);
        };
        to[x] = {scaled(straight.r), scaled(straight.g), scaled(straight.b), straight.a};
    }
}

}  // namespace

Bitmap::Bitmap(PixelSize size, Pixel fill)
    : size_(size), pixels_(static_cast<std::size_t>(size.width) * size.height, fill) {}

Bitmap Bitmap::load(const std::filesystem::path& file) {
    startCodecs();
    const auto requireLimits = [&](PixelSize size) {
        base::require(size.isPossible(), "{}: a picture cannot be {}x{}", file.string(), size.width, size.height);
    };
    if (const auto promised = peekSize(file)) requireLimits(*promised);

    Surface surface(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    base::require(surface, "{}: {}", file.string(), IMG_GetError());
    requireLimits({surface->w, surface->h});

    Bitmap bitmap({surface->w, surface->h});
    const auto* row = static_cast<const std::byte*>(surface->pixels);
    for (int y = 0; y < surface->h; ++y, row += surface->pitch) {
        premultiply(reinterpret_cast<const Pixel*>(row), &bitmap.at(0, y), surface->w);
    }
    return bitmap;
}

std::optional<PixelSize> Bitmap::peekSize(const std::filesystem::path& file) {
    constexpr std::string_view kPngStart{"\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16};
    std::array<char, kPngStart.size()> start{};
    std::array<std::uint32_t, 2> sides{};
    std::ifstream stream(file, std::ios::binary);
    stream.read(start.data(), start.size()).read(reinterpret_cast<char*>(sides.data()), sizeof sides);
    if (!stream || std::string_view(start.data(), start.size()) != kPngStart) return std::nullopt;
    return PixelSize{static_cast<int>(SDL_SwapBE32(sides[0])), static_cast<int>(SDL_SwapBE32(sides[1]))};
}

void Bitmap::savePng(const std::filesystem::path& file) const {
    startCodecs();
    std::vector<Pixel> opaque = pixels_;
    for (Pixel& pixel : opaque) pixel.a = SDL_ALPHA_OPAQUE;
    const int pitch = size_.width * static_cast<int>(sizeof(Pixel));
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(opaque.data(), size_.width, size_.height, kPixelBits,
                                                             pitch, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    std::error_code shownBySaving;
    std::filesystem::create_directories(file.parent_path(), shownBySaving);
    const bool saved = surface && IMG_SavePNG(surface.get(), file.c_str()) == 0;
    base::require(saved, "{}: {}", file.string(), IMG_GetError());
}

}  // namespace engine
