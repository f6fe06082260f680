#pragma once

#include <cstdint>
#include <iterator>
#include <utility>

namespace base {

/// A small generator whose sequence depends on the seed alone, on every platform. Not for secrets.
class Random {
public:
    explicit Random(std::uint64_t seed) : state_(seed) {}

    /// The game thread's two generators. Looks draw from their own, so that they never change an outcome.
    static Random& rules();
    static Random& cosmetics();
    /// Seeds both; done once, at start-up.
    static void seedAll(std::uint64_t seed);

    std::uint64_t next();
    /// A whole number from `low` to `high`, both included.
    int between(int low, int high);
    /// A number from `low` up to, but not including, `high`.
    double real(double low = 0, double high = 1);

    /// One element of a container that is not empty.
    template <class Items>
    auto& pick(Items& items) {
        return *std::next(std::begin(items), between(0, static_cast<int>(std::size(items)) - 1));
    }

    template <class Items>
    void shuffle(Items& items) {
        for (int last = static_cast<int>(std::size(items)) - 1; last > 0; --last) {
            std::swap(items[last], items[between(0, last)]);
        }
    }

private:
    std::uint64_t state_;
};

}  // namespace base
