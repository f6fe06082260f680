/*
 * Puts a small page cache between SDL's stream interface and a file. The SDL callbacks recover the
 * PagedStream from the base pointer and change only its own position; the file underneath is moved
 * and read when a page is not in its slot. A read goes from fill() through nextBytes(), page by
 * page, until the request is met or no bytes are left.
 */
#include "engine/Text/FontStream.h"

#include <SDL_rwops.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>
#include <span>

namespace engine {
namespace {

class PagedStream : public SDL_RWops {
public:
    /// Takes `file` over.
    explicit PagedStream(SDL_RWops* file) : SDL_RWops{}, file_(file, SDL_RWclose), length_(SDL_RWsize(file)) {
        size = [](SDL_RWops* self) { return of(self).length_; };
        seek = [](SDL_RWops* self, Sint64 offset, int whence) { return of(self).moveTo(offset, whence); };
        read = [](SDL_RWops* self, void* into, std::size_t itemBytes, std::size_t items) {
            // SDL counts whole items, so an incomplete last item is left out of the result. The
            // test for zero avoids a division by zero.
            return itemBytes == 0 ? 0 : of(self).fill({static_cast<char*>(into), itemBytes * items}) / itemBytes;
        };
        close = [](SDL_RWops* self) {
            // Destroying the stream also closes the file beneath it, through `file_`.
            delete &of(self);
            return 0;
        };
    }

private:
    static constexpr Sint64 kPageBytes = 1024;

    struct Page {
        Sint64 number = -1;
        std::size_t length = 0;  ///< less than the whole at the end of the file
        std::array<char, kPageBytes> bytes;
    };

    static PagedStream& of(SDL_RWops* self) { return *static_cast<PagedStream*>(self); }

    Sint64 moveTo(Sint64 offset, int whence) {
        const Sint64 target = offset + (whence == RW_SEEK_CUR ? position_ : whence == RW_SEEK_END ? length_ : 0);
        // A target before the start fails and leaves the position alone. One past the end is
        // accepted, and reads there give nothing.
        return target < 0 ? -1 : position_ = target;
    }

    /// From the position to the end of its page.
    std::span<const char> nextBytes() {
        const Sint64 number = position_ / kPageBytes;
        // Each page has just one slot it can be in: pages 0 and 61 share slot 0 and push each
        // other out.
        Page& page = pages_[number % pages_.size()];
        // The slot is claimed before the read. If that fails, the length becomes 0, so stale bytes
        // of the former page are never handed out.
        if (std::exchange(page.number, number) != number) {
            const bool isThere = SDL_RWseek(file_.get(), number * kPageBytes, RW_SEEK_SET) >= 0;
            page.length = isThere ? SDL_RWread(file_.get(), page.bytes.data(), 1, kPageBytes) : 0;
        }
        // On a last page of 300 bytes, an offset of 300 or more gives an empty span, which tells
        // fill() to stop.
        return std::span(page.bytes)
            .first(page.length)
            .subspan(std::min<std::size_t>(position_ % kPageBytes, page.length));
    }

    std::size_t fill(std::span<char> room) {
        std::size_t filled = 0;
        while (filled < room.size()) {
            // A request may cross pages: 100 bytes from position 1000 take 24 from page 0 and 76
            // from page 1.
            const std::span<const char> bytes = nextBytes();
            if (bytes.empty()) break;
            const std::size_t count = std::min(bytes.size(), room.size() - filled);
            std::memcpy(&room[filled], bytes.data(), count);
            filled += count;
            position_ += count;
        }
        return filled;
    }

    std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> file_;
    Sint64 length_;
    Sint64 position_ = 0;
    std::array<Page, 61> pages_;
};

}  // namespace

SDL_RWops* openFontStream(const std::filesystem::path& file) {
    SDL_RWops* const plain = SDL_RWFromFile(file.c_str(), "rb");
    return plain ? new PagedStream(plain) : nullptr;
}

}  // namespace engine
