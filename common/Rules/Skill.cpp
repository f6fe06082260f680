/*
 * Builds `Skill` values from the skill and effect tables and answers questions about them.
 * `Skill::find` reads one row, and `effectsOf` follows each effect id in it to
 * `EffectTemplate::load`, which reads that effect's own row. An unknown skill yields nothing, but
 * a known skill that names an unknown effect throws. The finished value carries its effects with
 * it, so `hitCount` and `hasBuffOrDebuff` need no further look at the tables.
 */
#include "common/Rules/Skill.h"

#include <algorithm>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr int kEffectsPerSkill = 4;
/// The `fireType` of a skill that is used in battle.
constexpr int kActive = 1;

/// A buff's value counts only when its row's `harmCalType` is from 1 to this.
constexpr int kLastHarmCalType = 4;

// An empty `harmCalType` reads as 0 and so ends at `None`, whatever stat the row names.
FightProperty propertyOf(const Row& row) {
    const int harmCalType = row.integer("harmCalType");
    if (harmCalType < 1 || harmCalType > kLastHarmCalType) return FightProperty::None;
    // An empty `fightPropertyType` would read as 0, which is `None`, so the shield gets its
    // property from its id instead. This has to come before the cast below.
    if (row.text("fightPropertyType").empty() && row.integer("tempID") == EffectId::kReduceHurt) {
        return FightProperty::ReduceHurt;
    }
    return static_cast<FightProperty>(row.integer("fightPropertyType"));
}

// Keeps an empty cell apart from a written 0, since `integer` alone gives 0 for both.
std::optional<int> optionalInteger(const Row& row, std::string_view column) {
    if (row.text(column).empty()) return std::nullopt;
    return row.integer(column);
}

std::vector<SkillEffect> effectsOf(const Row& row) {
    std::vector<SkillEffect> effects;
    for (int index = 1; index <= kEffectsPerSkill; ++index) {
        const auto id = optionalInteger(row, fmt::format("effect{}TempID", index));
        // Gaps are allowed: a row that fills effects 1 and 3 gives two entries whose `index` is 1
        // and 3. Hence an entry's position in the vector may differ from its `index`.
        if (!id) continue;
        effects.push_back({EffectTemplate::load(*id), row.number(fmt::format("effect{}Value", index)),
                           row.integer(fmt::format("delayCD{}", index)), index});
    }
    return effects;
}

}  // namespace

SkeletonCue SkeletonCue::parse(std::string_view text) {
    // Only the first comma divides: "a,b,c" gives the name "a" and the action "b,c". Without a
    // comma the whole text is the name and the action stays empty.
    const std::size_t comma = text.find(',');
    if (comma == std::string_view::npos) return {std::string(text), {}};
    return {std::string(text.substr(0, comma)), std::string(text.substr(comma + 1))};
}

EffectTemplate EffectTemplate::load(int id) {
    const Row* row = DataManager::getSkillEffect(id);
    base::require(row, "读取不到技能{}的效果", id);
    return {.id = id,
            .type = static_cast<EffectType>(row->integer("effectType")),
            .property = propertyOf(*row),
            .effectIcon = row->text("effectIcon"),
            .effectContinuousEffect = SkeletonCue::parse(row->text("effectContinuousEffect")),
            .effectTxtAnimation = row->text("effectTxtAnimation")};
}

std::optional<Skill> Skill::find(int id) {
    const Row* row = DataManager::getSkill(id);
    if (!row) return std::nullopt;
    return Skill{.tempID = id,
                 .name = row->text("name"),
                 .skillType = static_cast<SkillType>(row->integer("skillType")),
                 .battleEffectRange = static_cast<AttackMode>(row->integer("battleEffectRange")),
                 .actsOnSelf = row->text("effectRange") == "0,0",
                 .coolDownRoundTotal = row->integer("coolDownRoundTotal"),
                 .fireTimes = optionalInteger(*row, "fireTimes"),
                 .attackNumber = optionalInteger(*row, "attackNumber"),
                 .effects = effectsOf(*row),
                 .animateFileName = row->text("animateFileName"),
                 .flyer = row->text("flyer"),
                 .flightPath = optionalInteger(*row, "flightPath"),
                 .fireEffect = SkeletonCue::parse(row->text("fireEffect")),
                 .releaseEffect = SkeletonCue::parse(row->text("releaseEffect")),
                 .hitAdditionalEffect = SkeletonCue::parse(row->text("hitAdditionalEffect")),
                 .hitWeEffect = SkeletonCue::parse(row->text("hitWeEffect")),
                 .hitEffect = row->text("hitEffect"),
                 .shake = row->integer("Shake") != 0,
                 .effectReverse = row->integer("effectReverse") == 1,
                 .deathEffect = Tool::stringSplit(row->text("deathEffect"), '|')};
}

int Skill::hitCount() const {
    // An empty cell, a 0 and a negative number all count as one hit.
    return std::max(1, fireTimes.value_or(1));
}

bool Skill::hasBuffOrDebuff() const {
    return std::ranges::any_of(effects, [](const SkillEffect& effect) {
        return effect.effect.type == EffectType::Buff || effect.effect.type == EffectType::Debuff;
    });
}

bool isActiveSkill(int id) {
    const Row* skill = DataManager::getSkill(id);
    return skill && skill->integer("fireType") == kActive;
}

bool isFsSkillStringFit(Slot marker, Slot slot, SkillType type) {
    switch (type) {
        case SkillType::FullScreen: return slot == marker;
        // Marker s2 is in row 1 and column 2, so it covers s2, s5 and s8; a marker outside row 1
        // covers nothing.
        case SkillType::Column: return rowOf(marker) == 1 && columnOf(slot) == columnOf(marker);
        // Marker s6 is in column 3 and row 2, so it covers s4, s5 and s6.
        case SkillType::Row: return columnOf(marker) == kGridSize && rowOf(slot) == rowOf(marker);
        default: return false;
    }
}

}  // namespace salient
