#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Row.h"
#include "common/Rules/Skill.h"

namespace salient {

/// Command points pay for commander skills. Every action of a unit of either side earns some.
inline constexpr int kMaxCommandPoints = 100;
inline constexpr int kCommandPointsPerAction = 2;

/// A commander's skill as the player's state or a battle record lists it.
struct KnownSkill {
    int tempID = 0;
    bool isUse = false;
    std::optional<int> skillLevel{};  ///< Records do not say.
};

/// The `sk` text of a record's side, "20025|1,20031|0", read and written.
std::vector<KnownSkill> parseKnownSkills(std::string_view text);
std::string formatKnownSkills(std::span<const KnownSkill> skills);

/// A troop template of the saved line-up.
struct LineUpTroop {
    int id = 0;
    int camp = 0;
};

/// What the saved line-up must hold for a commander skill to work in battle: a number of troops of one camp or, without
/// a camp, each of some troops.
struct SkillCondition {
    int count = 0;
    std::optional<int> camp;
    std::vector<int> templates;

    /// Throws for a row of `ZhiHuiGuanSkillTemp` without any condition.
    static SkillCondition of(const Row& skill);

    /// The line-up's troops of the camp.
    int countIn(std::span<const LineUpTroop> lineUp) const;
    bool isMetBy(std::span<const LineUpTroop> lineUp) const;
};

/// A row of `ZhiHuiGuanSkillTemp` with its two parts.
struct CommanderSkill {
    int tempID = 0;
    bool isUse = false;
    std::string name;
    std::string img;
    std::string skillWords;
    int usePointsCount = 0;
    std::optional<int> userCamp;     ///< From `conditionsOne`: the troops of this camp lend it their power.
    std::vector<int> userTemplates;  ///< From `conditionsTwo`: without a camp, these troops do.
    bool whetherFire = false;        ///< A convergence fire, which plays neither part.
    double fireCoefficient = 0;      ///< Its damage in percent.
    std::optional<Skill> selfSkill;
    std::optional<Skill> enemySkill;

    /// Nothing when the table has no such row.
    static std::optional<CommanderSkill> find(int tempID);
};

/// The battle's skill list, in the given order. In a campaign stage a skill of level 0 cannot be used. A skill without
/// a row is reported and left out.
std::vector<CommanderSkill> analyzeCommanderSkill(std::span<const KnownSkill> skills, bool isCampaignStage);

/// The dearest usable skill that the points pay for, the earliest among equals, never a free one; null for none.
const CommanderSkill* chooseMostCostSkill(std::span<const CommanderSkill> skills, int commandPoints);

/// Who takes part in the release of a commander skill.
struct CommanderRelease {
    std::vector<Place> users;               ///< The caster's units that lend it their power.
    std::vector<Place> targets;             ///< The other units that either part reaches, the self part's first.
    std::vector<TargetEntry> selfTargets;   ///< On the caster's side; empty slots and users included.
    std::vector<TargetEntry> enemyTargets;  ///< On the other side; empty slots included.
};

CommanderRelease planRelease(const CommanderSkill& skill, Side caster, std::span<const LineUpTroop> lineUp,
                             const Armies& armies);

/// The aim of a convergence fire at a side: its unit with the least HP, the first among equals.
std::optional<Slot> convergeTarget(Side side, const Armies& armies);

}  // namespace salient
