#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/GoodsRecords.h"
#include "common/Stats/DyProperty.h"

// What the older equipment panels say about a piece's stars and refined properties.
namespace salient {

/// A refined property as a row shows it.
struct PropertyEntry : RefinedProperty {
    std::string img;
    std::string name;
    std::string are;  ///< The range that its value can lie in.
};
/// Those of a piece, in its order. What the templates do not know is left out.
std::vector<PropertyEntry> getDyPropertyPaser(const DyProperty& property);

/// Nothing for a grade without a colour.
std::optional<Color> gradeColor(int grade);

/// One of the two bonuses that stars give, in tenths of a per cent.
struct StarBonus {
    std::string img;
    std::string name;
    int amount = 0;
    int gain = 0;  ///< What the next star adds.
};
std::vector<StarBonus> starBonusesOf(const GoodsSnap& piece, int star);

/// 25 tenths are "2.5%".
std::string tenthsText(int tenths);
/// The icon of an attribute code.
std::string attributeIcon(int code);
std::string attributeName(int code);

}  // namespace salient
