/*
 * Tells the player in words what each of a stage's three stars demands. `starConditionLines` turns
 * the two table columns into lines of text without touching the screen, and the panel's
 * constructor hands each star's lines to `showLines`, which fills the labels and centres them.
 */
#include "client/Layer/Campaign/GetStarTips.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>

#include "common/Data/Tool.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::size_t kLinesPerStar = 3;
constexpr std::array kStarPanels{"bg_1", "bg_1_0", "bg_1_1"};

/// What a condition's parameter means for its line.
enum class Parameter { Switch, Limit, Unused };

// `text` is a format pattern; a `{}` in it takes the condition's parameter.
struct Wording {
    std::string_view text;
    Parameter parameter;
};

const std::map<int, Wording> kWordings = {
    {1, {"通关关卡", Parameter::Switch}},         {2, {"己方伤血量小于{}%", Parameter::Limit}},
    {3, {"经过回合数小于{}", Parameter::Limit}},  {4, {"物品全部拾取", Parameter::Unused}},
    {5, {"不出现死神", Parameter::Switch}},       {6, {"全歼敌人", Parameter::Switch}},
    {7, {"己方部队全部生还", Parameter::Switch}}, {8, {"己方阵亡1个单位以内", Parameter::Switch}},
};

/// Null for a condition that is not told.
const Wording* wordingOf(int code, std::string_view parameter) {
    const auto found = kWordings.find(code);
    if (found == kWordings.end()) return nullptr;
    // A switch is told only if its parameter is 1. Limits and unused parameters are not checked.
    const bool isOff = found->second.parameter == Parameter::Switch && Tool::toInt(parameter) != 1;
    return isOff ? nullptr : &found->second;
}

// Stars are parted by '|' and their entries by ',': in "1,2|3|7" star 0 has 1 and 2, star 1 has 3.
// A star beyond the last group has no entries.
std::vector<std::string> groupOf(std::string_view column, std::size_t star) {
    const std::vector<std::string> groups = Tool::stringSplit(column, '|');
    return star < groups.size() ? Tool::stringSplit(groups[star], ',') : std::vector<std::string>{};
}

/// Writes the lines that say something, level with their star.
void showLines(Node& block, std::vector<std::string> lines) {
    std::erase(lines, "");
    // This cap also keeps the unsigned subtraction below from wrapping round.
    const std::size_t shown = std::min(lines.size(), kLinesPerStar);
    for (std::size_t line = 0; line < shown; ++line) {
        block.child<engine::Label>(fmt::format("tipsLabel1{}", line + 1))->setText(std::move(lines[line]));
    }
    const float lineHeight = block.height() / kLinesPerStar;
    // With one line in a block 90 high, the shift is 2 * 30 / 2 = 30, a whole line; with three
    // lines it is 0.
    block.setY(block.y() - static_cast<float>(kLinesPerStar - shown) * lineHeight / 2);
}

}  // namespace

// A condition told for one star is not repeated for the next, except that the last star repeats
// its limits. For "1|1,2|2,3" with "1|1,30|20,5" the second star tells only condition 2 with 30,
// and the third tells 2 again with 20, then 3 with 5.
std::array<std::vector<std::string>, 3> starConditionLines(std::string_view conditions, std::string_view parameters) {
    std::array<std::vector<std::string>, 3> lines;
    std::set<int> told;
    for (std::size_t star = 0; star < lines.size(); ++star) {
        const bool isFirst = star == 0;
        const bool isLast = star + 1 == lines.size();
        const std::vector<std::string> codes = groupOf(conditions, star);
        std::vector<std::string> values = groupOf(parameters, star);
        // Gives every code a value to index, even if the parameter column is shorter.
        values.resize(codes.size());

        for (std::size_t i = 0; i < codes.size(); ++i) {
            const int code = Tool::toInt(codes[i]);
            const Wording* wording = wordingOf(code, values[i]);
            // Only a condition that has a wording is marked as told, so one switched off here can
            // still be told for a later star.
            const bool isNew = wording && told.insert(code).second;
            if (wording && (isNew || isFirst || (isLast && wording->parameter == Parameter::Limit))) {
                lines[star].push_back(fmt::format(fmt::runtime(wording->text), values[i]));
            } else if (isFirst) {
                // Keeps the first star at one entry for each code; `showLines` drops the empty
                // ones.
                lines[star].emplace_back();
            }
        }
    }
    return lines;
}

GetStarTips::GetStarTips(const Row& stage) : HostedPanel("res/ncsui/getStarTipsNode.json", "closeBtn") {
    auto lines = starConditionLines(stage.text("evaluationConditions"), stage.text("evaluationParameters"));
    for (std::size_t star = 0; star < lines.size(); ++star) {
        showLines(*bg().find(kStarPanels[star])->child("lines"), std::move(lines[star]));
    }
}

}  // namespace salient
