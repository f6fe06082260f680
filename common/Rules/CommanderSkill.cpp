/*
 * Reads commander skills from text and templates, checks them against the line-up, and picks
 * skills and targets in battle. Known skills become full ones through analyzeCommanderSkill, whose
 * list chooseMostCostSkill searches for what the points can buy. planRelease then works out the
 * lending units first and the struck ones after, because a unit that lends its power is not listed
 * as a target. Convergence fire has its own, simpler choice of target.
 */
#include "common/Rules/CommanderSkill.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/Combatant.h"

namespace salient {
namespace {

// A camp takes precedence over the template list. An id may occur twice here, which does no harm
// because the caller asks only whether it occurs.
std::vector<int> userTemplatesOf(const CommanderSkill& skill, std::span<const LineUpTroop> lineUp) {
    if (!skill.userCamp) return skill.userTemplates;
    std::vector<int> ids;
    for (const LineUpTroop& troop : lineUp) {
        if (troop.camp == *skill.userCamp) ids.push_back(troop.id);
    }
    return ids;
}

/// Each part is resolved as if the side that it strikes had cast it.
std::vector<TargetEntry> targetsOfPart(const std::optional<Skill>& part, Side struck, const Armies& armies) {
    if (!part) return {};
    return FightAttackMode(armies).getTargetsByAttackMode(part->battleEffectRange, std::nullopt, struck);
}

}  // namespace

// "20025|1,20031|0" gives the first as usable and the second as not. An entry without a second
// field also reads as not usable, and skillLevel stays absent.
std::vector<KnownSkill> parseKnownSkills(std::string_view text) {
    std::vector<KnownSkill> skills;
    for (const std::string& entry : Tool::stringSplit(text, ',')) {
        const std::vector<int> fields = Tool::splitIntegers(entry, '|');
        if (!fields.empty()) skills.push_back({fields[0], fields.size() > 1 && fields[1] == 1});
    }
    return skills;
}

std::string formatKnownSkills(std::span<const KnownSkill> skills) {
    std::vector<std::string> entries;
    // The d format writes the flag as 1 or 0, the form that parseKnownSkills expects; a plain bool
    // would come out as a word.
    for (const KnownSkill& skill : skills) entries.push_back(fmt::format("{}|{:d}", skill.tempID, skill.isUse));
    return fmt::format("{}", fmt::join(entries, ","));
}

// Two numbers in conditionsOne settle the condition, and conditionsTwo is then not read.
SkillCondition SkillCondition::of(const Row& skill) {
    const std::vector<int> countAndCamp = skill.integers("conditionsOne");
    if (countAndCamp.size() > 1) return {.count = countAndCamp[0], .camp = countAndCamp[1]};
    std::vector<int> templates = skill.integers("conditionsTwo");
    base::require(!templates.empty(), "指挥官技能没有解锁条件! ({})", skill.text("tempID"));
    return {.templates = std::move(templates)};
}

int SkillCondition::countIn(std::span<const LineUpTroop> lineUp) const {
    return static_cast<int>(std::ranges::count(lineUp, camp, &LineUpTroop::camp));
}

// With a camp, three matching troops satisfy a count of 3 whatever their ids. Without one, count
// is ignored and each template must occur at least once.
bool SkillCondition::isMetBy(std::span<const LineUpTroop> lineUp) const {
    if (camp) return countIn(lineUp) >= count;
    return std::ranges::all_of(templates, [&](int id) { return std::ranges::count(lineUp, id, &LineUpTroop::id) > 0; });
}

// A row without conditions does not throw here, unlike in SkillCondition::of. isUse stays false
// until the caller sets it, and a part that is not found stays empty and reaches nobody.
std::optional<CommanderSkill> CommanderSkill::find(int tempID) {
    const Row* row = DataManager::getDataItem("ZhiHuiGuanSkillTemp", "tempID", tempID);
    if (!row) return std::nullopt;
    const std::vector<int> countAndCamp = row->integers("conditionsOne");
    return CommanderSkill{.tempID = tempID,
                          .name = row->text("name"),
                          .img = row->text("img"),
                          .skillWords = row->text("skillWords"),
                          .usePointsCount = row->integer("usePointsCount"),
                          .userCamp = countAndCamp.size() > 1 ? std::optional(countAndCamp[1]) : std::nullopt,
                          .userTemplates = row->integers("conditionsTwo"),
                          .whetherFire = row->integer("whetherFire") == 1,
                          .fireCoefficient = row->number("fireCoefficient"),
                          .selfSkill = Skill::find(row->integer("weReleaseSkill")),
                          .enemySkill = Skill::find(row->integer("enemyReleaseSkill"))};
}

std::vector<CommanderSkill> analyzeCommanderSkill(std::span<const KnownSkill> skills, bool isCampaignStage) {
    std::vector<CommanderSkill> list;
    for (const KnownSkill& known : skills) {
        auto skill = CommanderSkill::find(known.tempID);
        if (!skill) {
            base::report("the commander skill {} has no template", known.tempID);
            continue;
        }
        // An absent level does not equal 0, so a skill parsed from a record keeps its flag even in
        // a campaign stage.
        skill->isUse = known.isUse && !(isCampaignStage && known.skillLevel == 0);
        list.push_back(std::move(*skill));
    }
    return list;
}

// The result points into the caller's list and lasts no longer than that. With 100 points and
// costs of 40, 60, 60 and 120, the first 60 is chosen, since a later equal cost does not replace
// it.
const CommanderSkill* chooseMostCostSkill(std::span<const CommanderSkill> skills, int commandPoints) {
    const CommanderSkill* dearest = nullptr;
    for (const CommanderSkill& skill : skills) {
        const bool isAffordable = skill.isUse && skill.usePointsCount <= commandPoints;
        if (isAffordable && skill.usePointsCount > (dearest ? dearest->usePointsCount : 0)) dearest = &skill;
    }
    return dearest;
}

CommanderRelease planRelease(const CommanderSkill& skill, Side caster, std::span<const LineUpTroop> lineUp,
                             const Armies& armies) {
    CommanderRelease release;
    const std::vector<int> userTemplates = userTemplatesOf(skill, lineUp);
    for (Slot slot : kSlots) {
        const Combatant* unit = armies({caster, slot});
        if (unit && std::ranges::count(userTemplates, unit->tempID) > 0) release.users.push_back({caster, slot});
    }

    release.selfTargets = targetsOfPart(skill.selfSkill, caster, armies);
    release.enemyTargets = targetsOfPart(skill.enemySkill, opposite(caster), armies);
    const auto addTarget = [&](Place place) {
        // Empty slots and lending units are dropped from the common list only; selfTargets and
        // enemyTargets keep the entries as they were resolved. This reads release.users, so the
        // loop above must have run.
        if (armies(place) && std::ranges::count(release.users, place) == 0) release.targets.push_back(place);
    };
    for (const TargetEntry& entry : release.selfTargets) addTarget({caster, entry.pos});
    for (const TargetEntry& entry : release.enemyTargets) addTarget({opposite(caster), entry.pos});
    return release;
}

std::optional<Slot> convergeTarget(Side side, const Armies& armies) {
    std::optional<Slot> weakest;
    for (Slot slot : kSlots) {
        const Combatant* unit = armies({side, slot});
        // weakest is set only to a slot that held a unit, so the second lookup finds one. The
        // strict comparison keeps the earlier slot on equal HP.
        if (unit && (!weakest || unit->hp < armies({side, *weakest})->hp)) weakest = slot;
    }
    return weakest;
}

}  // namespace salient
