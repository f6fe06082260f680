#pragma once

#include <optional>
#include <utility>

namespace salient {

/// What a pickup on a tactical map is. The band in which its id lies tells.
enum class PickupKind { Gold, Chest, Token, Fuel, Mine, Reward };

constexpr std::optional<PickupKind> pickupKindOf(int itemID) {
    constexpr std::pair<int, PickupKind> kBandEnds[] = {
        {100, PickupKind::Gold}, {200, PickupKind::Chest}, {300, PickupKind::Token},   {400, PickupKind::Fuel},
        {700, PickupKind::Mine}, {2000, PickupKind::Gold}, {10000, PickupKind::Reward}};
    for (const auto& [end, kind] : kBandEnds) {
        if (itemID < end) return kind;
    }
    return std::nullopt;
}

}  // namespace salient
