#include "engine/Scene/Pool.h"

#include <sys/mman.h>

#include <new>

namespace engine {
namespace {

/// A slab is cut into blocks of one size.
constexpr std::size_t kSlabBytes = 32 << 10;
/// The size of a huge page.
constexpr std::size_t kStretchBytes = 2 << 20;
/// The first ones have small pages, of which only those in use take memory. In a scene that needs more, finding the
/// page of each object would slow the frame down.
constexpr std::size_t kStretchesOfSmallPages = 2;

}  // namespace

void Pool::FreeStretch::operator()(std::byte* stretch) const {
    ::operator delete (stretch, std::align_val_t{kStretchBytes});
}

Pool::Stock* Pool::stockFor(std::size_t bytes, std::size_t alignment) {
    const bool isKept = bytes > 0 && bytes <= kLargest && alignment <= kGrain;
    return isKept ? &stocks_[(bytes - 1) / kGrain] : nullptr;
}

std::byte* Pool::takeSlab() {
    const std::size_t offset = slabs_ * kSlabBytes % kStretchBytes;
    if (offset == 0) {
        void* const stretch = ::operator new (kStretchBytes, std::align_val_t{kStretchBytes});
        if (stretches_.size() >= kStretchesOfSmallPages) madvise(stretch, kStretchBytes, MADV_HUGEPAGE);
        stretches_.emplace_back(static_cast<std::byte*>(stretch));
    }
    ++slabs_;
    return stretches_.back().get() + offset;
}

void* Pool::do_allocate(std::size_t bytes, std::size_t alignment) {
    Stock* const stock = stockFor(bytes, alignment);
    if (!stock) return std::pmr::new_delete_resource()->allocate(bytes, alignment);
    if (stock->empty()) {
        const std::size_t blockBytes = (bytes + kGrain - 1) / kGrain * kGrain;
        std::byte* const slab = takeSlab();
        for (std::size_t start = 0; start + blockBytes <= kSlabBytes; start += blockBytes) stock->push(slab + start);
    }
    void* const block = stock->top();
    stock->pop();
    return block;
}

void Pool::do_deallocate(void* block, std::size_t bytes, std::size_t alignment) {
    Stock* const stock = stockFor(bytes, alignment);
    stock ? stock->push(block) : std::pmr::new_delete_resource()->deallocate(block, bytes, alignment);
}

}  // namespace engine
