/*
 * Writes slots and places as the short texts that records use, and reads such a place back.
 */
#include "common/Rules/Slot.h"

#include <fmt/format.h>

namespace salient {

std::string slotName(Slot slot) {
    return fmt::format("s{}", serialOf(slot));
}

std::string recordFlag(Place place) {
    return fmt::format("{}{}", place.side == Side::Left ? 'a' : 'b', serialOf(place.slot));
}

std::optional<Place> parseRecordFlag(std::string_view flag) {
    if (flag.size() != 2 || (flag[0] != 'a' && flag[0] != 'b')) return std::nullopt;
    // Any character but a digit from 1 to 9 gives a serial out of range, which `slotOfSerial`
    // refuses.
    const auto slot = slotOfSerial(flag[1] - '0');
    if (!slot) return std::nullopt;
    return Place{flag[0] == 'a' ? Side::Left : Side::Right, *slot};
}

}  // namespace salient
