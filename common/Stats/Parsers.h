#pragma once

#include <map>
#include <span>
#include <string_view>
#include <vector>

#include "common/Data/PropertyAddition.h"
#include "common/Protocol/Attainment.h"
#include "common/Protocol/Soldier.h"

// The three sources of bonuses to a troop's attributes.

namespace salient {

namespace AchievementParser {

/// The fractions that the achievements give. Those of one attribute do not add up: the largest counts.
PropertyAddition getAddition(std::span<const AttainmentSnap> achievements);
/// The same, counting only those whose reward has been taken.
PropertyAddition getRewardedAddition(std::span<const AttainmentSnap> achievements);

}  // namespace AchievementParser

namespace EquipPropertyParser {

/// The flat amounts that worn equipment gives. Star bonuses do not add up: that of the last item with one counts.
PropertyAddition getParser(std::span<const BagGoodsSnap> worn);
/// What one item's star and extra attributes give. `upStarProperty` is that of its level row.
PropertyAddition getDyPropertyPaser(std::string_view dyProperty, std::string_view upStarProperty);

}  // namespace EquipPropertyParser

namespace SkillPropertyParser {

/// For each card of a line-up, the fractions that its active group skills give.
std::map<Id, PropertyAddition> getParser(const std::vector<const SoldierSnap*>& lineUp);

}  // namespace SkillPropertyParser
}  // namespace salient
