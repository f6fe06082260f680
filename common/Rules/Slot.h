#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace salient {

/// A place on one side's grid of three rows by three columns. Column 1 (s1, s4, s7) faces the enemy; row 1 (s1, s2,
/// s3) is the top one.
enum class Slot : std::uint8_t { s1 = 1, s2, s3, s4, s5, s6, s7, s8, s9 };

inline constexpr int kGridSize = 3;
inline constexpr std::array kSlots{Slot::s1, Slot::s2, Slot::s3, Slot::s4, Slot::s5,
                                   Slot::s6, Slot::s7, Slot::s8, Slot::s9};

/// Serials run from 1 to 9, rows and columns from 1 to 3.
constexpr int serialOf(Slot slot) {
    return static_cast<int>(slot);
}
constexpr int rowOf(Slot slot) {
    return (serialOf(slot) - 1) / kGridSize + 1;
}
constexpr int columnOf(Slot slot) {
    return (serialOf(slot) - 1) % kGridSize + 1;
}
constexpr Slot slotAt(int row, int column) {
    return static_cast<Slot>((row - 1) * kGridSize + column);
}

/// The slot of a serial; nothing outside 1 to 9.
constexpr std::optional<Slot> slotOfSerial(int serial) {
    if (serial < serialOf(Slot::s1) || serial > serialOf(Slot::s9)) return std::nullopt;
    return static_cast<Slot>(serial);
}

/// "s1" to "s9".
std::string slotName(Slot slot);

/// One value for each slot, value-initialised.
template <class T>
class SlotMap {
public:
    T& operator[](Slot slot) { return values_[indexOf(slot)]; }
    const T& operator[](Slot slot) const { return values_[indexOf(slot)]; }

    auto begin() { return values_.begin(); }
    auto end() { return values_.end(); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    static constexpr std::size_t indexOf(Slot slot) { return static_cast<std::size_t>(serialOf(slot) - 1); }

    std::array<T, kSlots.size()> values_{};
};

/// A half of the battlefield. The player stands on the left.
enum class Side : std::uint8_t { Left, Right };

inline constexpr std::array kSides{Side::Left, Side::Right};

constexpr Side opposite(Side side) {
    return side == Side::Left ? Side::Right : Side::Left;
}

/// Where a unit stands in a battle.
struct Place {
    Side side = Side::Left;
    Slot slot = Slot::s1;

    bool operator==(const Place&) const = default;
};

/// A place as battle records write it: "a1" to "a9" on the left, "b1" to "b9" on the right.
std::string recordFlag(Place place);
std::optional<Place> parseRecordFlag(std::string_view flag);

}  // namespace salient
