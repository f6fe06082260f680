/*
 * Converts a piece's star and refined attributes between their text and a struct. `parse` splits
 * at '#', then '|', then ',', and reads fields beyond the end as empty, so short texts need no
 * special case. `text` writes the same layout back.
 */
#include "common/Stats/DyProperty.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "common/Data/Tool.h"

namespace salient {
namespace {

/// A field of a list; empty beyond its end.
std::string_view fieldAt(const std::vector<std::string>& fields, std::size_t index) {
    return index < fields.size() ? std::string_view(fields[index]) : std::string_view();
}

}  // namespace

std::string RefinedProperty::valueText() const {
    return fmt::format("{}", value);
}

// "3|20#4,0.05,2" gives star 3, exp 20 and one entry with code 4, value 0.05 and grade 2.
DyProperty DyProperty::parse(std::string_view text) {
    const auto parts = Tool::stringSplit(text, '#');
    const auto star = Tool::stringSplit(fieldAt(parts, 0), '|');
    DyProperty property{.star = Tool::toInt(fieldAt(star, 0)), .exp = Tool::toInt(fieldAt(star, 1))};
    for (const std::string& entry : Tool::stringSplit(fieldAt(parts, 1), '|')) {
        // Without this, a text with nothing after '#' could yield an entry of zeros.
        if (entry.empty()) continue;
        const auto fields = Tool::stringSplit(entry, ',');
        property.refined.push_back(
            {Tool::toInt(fields[0]), Tool::ston(fieldAt(fields, 1)), Tool::toInt(fieldAt(fields, 2))});
    }
    return property;
}

std::string DyProperty::text() const {
    std::vector<std::string> entries;
    for (const RefinedProperty& entry : refined) {
        entries.push_back(fmt::format("{},{},{}", entry.code, entry.valueText(), entry.grade));
    }
    // The '#' is written even when nothing is refined, as in "3|20#".
    return fmt::format("{}|{}#{}", star, exp, fmt::join(entries, "|"));
}

}  // namespace salient
