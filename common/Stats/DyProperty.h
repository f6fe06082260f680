#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace salient {

/// What refining has put on a piece of equipment.
struct RefinedProperty {
    int code = 0;      ///< The attribute.
    double value = 0;  ///< Chances are fractions.
    int grade = 0;     ///< 1 to 5.

    /// The value in its shortest form.
    std::string valueText() const;
    bool operator==(const RefinedProperty&) const = default;
};

/// The star and the refined properties of a piece of equipment, which travel and are kept as the text
/// "star|exp#code,value,grade|code,value,grade".
struct DyProperty {
    int star = 0;
    int exp = 0;  ///< Towards the next star.
    std::vector<RefinedProperty> refined;

    /// The empty text, like every field that is missing, stands for nothing.
    static DyProperty parse(std::string_view text);
    std::string text() const;

    bool operator==(const DyProperty&) const = default;
};

}  // namespace salient
