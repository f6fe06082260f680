#include "engine/Render/Bitmap.h"

#include <SDL_image.h>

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

/// The next so many bytes as a big-endian number.
int readNumber(std::istream& stream, int bytes) {
    std::uint32_t number = 0;
    while (bytes-- > 0) number = number << 8 | static_cast<std::uint8_t>(stream.get());
    return static_cast<int>(number);
}

bool startsWith(std::istream& stream, std::string_view start) {
    std::string bytes(start.size(), '\0');
    stream.clear();
    return stream.seekg(0).read(bytes.data(), std::ssize(bytes)) && bytes == start;
}

constexpr std::string_view kPngSignature = "\x89PNG\r\n\x1a\n";

std::optional<PixelSize> pngSize(std::istream& stream) {
    constexpr int kHeaderChunk = 0x49484452;  // "IHDR", after the chunk's length.
    if (!startsWith(stream, kPngSignature) || readNumber(stream.ignore(4), 4) != kHeaderChunk) return std::nullopt;
    return PixelSize{readNumber(stream, 4), readNumber(stream, 4)};
}

/// The decoder does not notice the end of a PNG file, and may read on for ever. So its chunks, each a length, a kind,
/// the data and a checksum, must lead to the last one.
bool isPngCutShort(const std::filesystem::path& file) {
    constexpr int kLastChunk = 0x49454e44;  // "IEND"
    std::ifstream stream(file, std::ios::binary);
    if (!startsWith(stream, kPngSignature)) return false;
    while (stream) {
        const auto length = static_cast<std::uint32_t>(readNumber(stream, 4));
        if (readNumber(stream, 4) == kLastChunk) return false;
        stream.seekg(std::streamoff{length} + 4, std::ios::cur);
    }
    return true;
}

/// Skips segments, each a marker and a length that counts itself, up to the one that describes the picture.
std::optional<PixelSize> jpegSize(std::istream& stream) {
    constexpr int kFirstMarker = 0xffc0;
    constexpr int kLastPictureMarker = 0xffc2;  // Baseline, extended and progressive pictures.
    if (!startsWith(stream, "\xff\xd8")) return std::nullopt;
    while (stream) {
        const int marker = readNumber(stream, 2);
        const int length = readNumber(stream, 2);
        if (marker < kFirstMarker || length < 2) break;
        if (marker <= kLastPictureMarker) {
            const int height = readNumber(stream.ignore(1), 2);
            return PixelSize{readNumber(stream, 2), height};
        }
        stream.ignore(length - 2);
    }
    return std::nullopt;
}

}  // namespace

Bitmap Bitmap::load(const std::filesystem::path& file) {
    startCodecs();
    const PixelSize promised = readSize(file);
    base::require(!isPngCutShort(file), "{}: the picture is cut short", file.string());
    Surface surface(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    base::require(surface, "{}: {}", file.string(), IMG_GetError());
    base::require(promised == PixelSize{surface->w, surface->h}, "{}: its header gives another size", file.string());

    Bitmap bitmap(promised);
    const auto* row = static_cast<const std::byte*>(surface->pixels);
    for (int y = 0; y < surface->h; ++y, row += surface->pitch) {
        for (int x = 0; x < surface->w; ++x) {
            const auto [r, g, b, a] = reinterpret_cast<const Pixel*>(row)[x];
            bitmap.at(x, y) = Pixel::fromStraight(r, g, b, a);
        }
    }
    return bitmap;
}

PixelSize Bitmap::readSize(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    auto size = pngSize(stream);
    if (!size) size = jpegSize(stream);
    base::require(size && stream, "{}: not a PNG or JPEG picture", file.string());
    base::require(size->isPossible(), "{}: a picture cannot be {}x{}", file.string(), size->width, size->height);
    return *size;
}

void Bitmap::savePng(const std::filesystem::path& file) const {
    startCodecs();
    std::vector<Pixel> opaque = values_;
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
