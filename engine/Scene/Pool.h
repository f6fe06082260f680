#pragma once

#include <array>
#include <cstddef>
#include <functional>
#include <memory>
#include <memory_resource>
#include <queue>
#include <vector>

namespace engine {

/// Keeps a stock of small blocks for each size, and always gives out the lowest. So a new scene lies in the order it
/// was built whatever came before it, and an object that is made anew keeps its place. The standard pool does neither.
class Pool : public std::pmr::memory_resource {
    static constexpr std::size_t kGrain = alignof(std::max_align_t);
    static constexpr std::size_t kLargest = 512;

    using Stock = std::priority_queue<void*, std::vector<void*>, std::greater<>>;
    struct FreeStretch {
        void operator()(std::byte* stretch) const;
    };

    void* do_allocate(std::size_t bytes, std::size_t alignment) override;
    void do_deallocate(void* block, std::size_t bytes, std::size_t alignment) override;
    bool do_is_equal(const memory_resource& other) const noexcept override { return this == &other; }

    /// Null for blocks that are left to the heap.
    Stock* stockFor(std::size_t bytes, std::size_t alignment);
    std::byte* takeSlab();

    std::array<Stock, kLargest / kGrain> stocks_;
    std::vector<std::unique_ptr<std::byte, FreeStretch>> stretches_;  ///< that the slabs are cut from
    std::size_t slabs_ = 0;
};

}  // namespace engine
