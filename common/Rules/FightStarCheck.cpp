/*
 * Turns a stage's star conditions into groups of requirements and grades a fight against them.
 * Each group stands for one star, won only when all its requirements hold. The same groups are
 * counted twice, once for what is met now and once for what can still be met, which tells won
 * stars from open ones.
 */
#include "common/Rules/FightStarCheck.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr int kDefaultStage = 1;

/// What is met, or can yet be collected or beaten. Nothing else that a stage asks for comes back.
bool canStillPass(const StarRequirement& requirement, const StarCheckInput& input) {
    switch (requirement.condition) {
        case StarCondition::AllPickups: return input.pickupsPassed == 0;
        case StarCondition::NoEnemyLeft: return input.enemiesPassed == 0;
        default: return FightStarCheck::isConditionPass(requirement, input);
    }
}

// Without a stage id, the conditions of stage 1 apply.
const Row& stageRow(std::optional<int> stageId) {
    return DataManager::requireItem("GuanKaTemp", "tempID", stageId.value_or(kDefaultStage));
}

}  // namespace

FightStarCheck::FightStarCheck(std::optional<int> stageId)
    : FightStarCheck(stageRow(stageId).text("evaluationConditions"), stageRow(stageId).text("evaluationParameters")) {}

FightStarCheck::FightStarCheck(std::string_view conditions, std::string_view parameters) {
    // Whatever is missing reads as an empty entry, and an empty code is never met.
    auto codeGroups = Tool::stringSplit(conditions, '|');
    auto parameterGroups = Tool::stringSplit(parameters, '|');
    // This also drops groups beyond the last star.
    codeGroups.resize(kMaxStars);
    parameterGroups.resize(kMaxStars);
    for (std::size_t group = 0; group < groups_.size(); ++group) {
        auto codes = Tool::stringSplit(codeGroups[group], ',');
        auto values = Tool::stringSplit(parameterGroups[group], ',');
        // A group needs at least one entry, because all_of over an empty group is true and would
        // give its star away.
        codes.resize(std::max<std::size_t>(codes.size(), 1));
        values.resize(codes.size());
        for (std::size_t i = 0; i < codes.size(); ++i) {
            groups_[group].push_back({static_cast<StarCondition>(Tool::toInt(codes[i])), Tool::ston(values[i])});
        }
    }
}

StarStanding FightStarCheck::standing(const StarCheckInput& input) const {
    const auto starsWhere = [this](const auto& holds) {
        return static_cast<int>(
            std::ranges::count_if(groups_, [&](const auto& group) { return std::ranges::all_of(group, holds); }));
    };
    const int won = starsWhere([&](const StarRequirement& each) { return isConditionPass(each, input); });
    const int notLost = starsWhere([&](const StarRequirement& each) { return canStillPass(each, input); });
    // The second number is the stars still open. The subtraction relies on a met requirement also
    // counting as one that can still pass.
    return {won, notLost - won};
}

int FightStarCheck::getFinalStar(const StarCheckInput& input) const {
    // A finished fight earns one star even when no group is met.
    return std::max(1, getCurrentStar(input));
}

bool FightStarCheck::isConditionPass(const StarRequirement& requirement, const StarCheckInput& input) {
    using enum StarCondition;
    switch (requirement.condition) {
        case Pass: return true;
        case HpLostBelow:
            // Losing 100 of 400 HP is 25 per cent, which meets a parameter of 30 but not one of
            // 25. A maximum of 0 fails instead of dividing.
            return input.maxHp > 0 && (input.maxHp - input.curHp) * 100 / input.maxHp < requirement.parameter;
        case RoundsBelow: return input.passRound < requirement.parameter;
        case AllPickups: return input.pickupsCollected == input.pickupsSpawned;
        case NoFuelOutBoss: return !input.isDeathAppear;
        case NoEnemyLeft: return input.surplusEnemyNum == 0;
        case NoLosses: return input.isUnitDie == 0;
        case OneLossAtMost: return input.isUnitDie < 2;
    }
    // Codes from the table that match no listed condition end here, so their star cannot be won.
    return false;
}

}  // namespace salient
