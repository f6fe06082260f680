/*
 * Draws repeatable pseudo-random numbers from a 64-bit state that moves on with each draw. Until
 * seedAll runs, the two shared generators use the fixed seeds 1 and 2.
 */
#include "base/Random.h"

#include "base/Error.h"

namespace base {

Random& Random::rules() {
    static Random instance(1);
    return instance;
}

Random& Random::cosmetics() {
    static Random instance(2);
    return instance;
}

void Random::seedAll(std::uint64_t seed) {
    Random source(seed);
    // One seed yields two different ones, so the generators do not run in step. Swapping these
    // draws would change the outcome of every seed.
    rules() = Random(source.next());
    cosmetics() = Random(source.next());
}

// SplitMix64.
std::uint64_t Random::next() {
    std::uint64_t z = state_ += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return z ^ (z >> 31);
}

int Random::between(int low, int high) {
    require(low <= high, "no number lies between {} and {}", low, high);
    // Counted in 64 bits, since the full range of int holds 2^32 numbers. From 1 to 6 the count is
    // 6, and a remainder of 0 to 5 is added to 1.
    const auto count = static_cast<std::uint64_t>(std::int64_t{high} - low + 1);
    return static_cast<int>(low + static_cast<std::int64_t>(next() % count));
}

double Random::real(double low, double high) {
    // Keeps the top 53 bits, as many as a double holds exactly, and scales them to a fraction from
    // 0 to just under 1.
    const double fraction = static_cast<double>(next() >> 11) * 0x1p-53;
    return low + (high - low) * fraction;
}

}  // namespace base
