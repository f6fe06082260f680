#pragma once

#include <array>
#include <optional>

namespace salient {

/// The arm that a troop belongs to. Equipment names its wearer by the same codes, or by `Commander`.
enum class Occupation { None = 0, Infantry = 1, Tank = 2, Artillery = 4, Commander = 16 };

inline constexpr std::array kTroopOccupations{Occupation::Infantry, Occupation::Tank, Occupation::Artillery};

namespace Tool {

/// The occupation that `occupation` beats.
constexpr std::optional<Occupation> checkOcc(Occupation occupation) {
    switch (occupation) {
        case Occupation::Infantry: return Occupation::Artillery;
        case Occupation::Tank: return Occupation::Infantry;
        case Occupation::Artillery: return Occupation::Tank;
        default: return std::nullopt;
    }
}

}  // namespace Tool
}  // namespace salient
