#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

namespace salient {

/// The codes of a stage's `evaluationConditions`. Any other code is never met.
enum class StarCondition {
    Pass = 1,
    HpLostBelow = 2,  ///< The parameter is a percentage.
    RoundsBelow = 3,
    AllPickups = 4,
    NoFuelOutBoss = 5,
    NoEnemyLeft = 6,
    NoLosses = 7,
    OneLossAtMost = 8,
};

struct StarRequirement {
    StarCondition condition{};
    double parameter = 0;
};

/// How a stage stands. What a battle without a map does not know stays at its default, which meets the condition.
/// The army never turns back, so whatever it has passed is out of reach.
struct StarCheckInput {
    double curHp = 0;
    double maxHp = 0;
    int passRound = 0;
    int isUnitDie = 0;  ///< Own units lost.
    bool isDeathAppear = false;
    int pickupsSpawned = 0;
    int pickupsCollected = 0;
    int pickupsPassed = 0;
    int surplusEnemyNum = 0;
    int enemiesPassed = 0;  ///< Of those left.
};

/// The stars of a running stage.
struct StarStanding {
    int won = 0;   ///< Those that a win would bring now.
    int open = 0;  ///< Those that can still be won before it.

    bool operator==(const StarStanding&) const = default;
};

/// Rates a stage: each of its three groups of requirements is worth one star.
class FightStarCheck {
public:
    static constexpr int kMaxStars = 3;
    using Groups = std::array<std::vector<StarRequirement>, kMaxStars>;

    /// The requirements of a stage of `GuanKaTemp`, or of stage 1.
    explicit FightStarCheck(std::optional<int> stageId);

    /// The requirements in the columns' form, "1,2|3|7" and "1,10|15|0". A missing group is never met.
    FightStarCheck(std::string_view conditions, std::string_view parameters);

    const Groups& groups() const { return groups_; }

    /// The stars as the stage stands, 0 to 3.
    int getCurrentStar(const StarCheckInput& input) const { return standing(input).won; }
    StarStanding standing(const StarCheckInput& input) const;

    /// The stars of a won stage, which are never fewer than one.
    int getFinalStar(const StarCheckInput& input) const;

    static bool isConditionPass(const StarRequirement& requirement, const StarCheckInput& input);

private:
    Groups groups_;
};

}  // namespace salient
