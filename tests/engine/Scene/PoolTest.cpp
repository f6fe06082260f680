/*
 * Fills each block with a mark of its own round and checks on return that the mark is intact, so
 * an overlap shows as a miscount. The second half then checks which free block is given first.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>

#include "base/Random.h"
#include "engine/Scene/Pool.h"

namespace engine {
namespace {

TEST(Pool, BlocksOfAnySizeNeverOverlapAndTheLowestIsGivenFirst) {
    struct Held {
        char* block;
        std::size_t bytes;
        char mark;
    };
    Pool pool;
    base::Random random(1);
    std::vector<Held> held;
    const auto giveBack = [&](const Held& one) {
        EXPECT_EQ(std::count(one.block, one.block + one.bytes, one.mark), one.bytes);
        pool.deallocate(one.block, one.bytes);
    };
    // Enough for several stretches, and some too large to be kept.
    for (int round = 0; round < 30000; ++round) {
        const auto bytes = static_cast<std::size_t>(random.between(1, 600));
        held.push_back({static_cast<char*>(pool.allocate(bytes)), bytes, static_cast<char>(round)});
        std::memset(held.back().block, held.back().mark, bytes);
        if (round % 3 != 0) continue;
        // Swapping with the last makes pop_back cheap while blocks go back in random order.
        std::swap(held[random.next() % held.size()], held.back());
        giveBack(held.back());
        held.pop_back();
    }
    std::ranges::for_each(held, giveBack);

    std::vector<void*> row(100);
    std::ranges::generate(row, [&] { return pool.allocate(64); });
    EXPECT_TRUE(std::ranges::is_sorted(row, std::less<>()));
    // The other 99 are still held, so the freed block is again the lowest.
    pool.deallocate(row[50], 64);
    EXPECT_EQ(pool.allocate(64), row[50]);
}

}  // namespace
}  // namespace engine
