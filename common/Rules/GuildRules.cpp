/*
 * Parses the reward text of a guild boss into damage tiers and formats shares for display.
 */
#include "common/Rules/GuildRules.h"

#include <algorithm>

#include "common/Data/Tool.h"

namespace salient {

std::vector<DamageTier> damageTiers(std::string_view reward) {
    std::vector<DamageTier> tiers;
    while (!reward.empty()) {
        std::string_view entry = reward.substr(0, reward.find('|'));
        // The extra character is the separator, which the last entry lacks; the minimum covers
        // that.
        reward.remove_prefix(std::min(reward.size(), entry.size() + 1));
        const std::string_view range = entry.substr(0, entry.find('#'));
        entry.remove_prefix(std::min(entry.size(), range.size() + 1));

        std::vector<int> bounds = Tool::splitIntegers(range, '-');
        // A missing bound becomes 0.
        bounds.resize(2);
        std::string awards(entry);
        // Awards are split by "#" here, but go to `splitActivityAward` split by "|".
        std::ranges::replace(awards, '#', '|');
        tiers.push_back({bounds[0], bounds[1], Tool::splitActivityAward(awards)});
    }
    return tiers;
}

std::string shareText(int hundredths) {
    return fmt::format("{}", hundredths / 100.0);
}

}  // namespace salient
