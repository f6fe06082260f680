/*
 * Holds the tables of skills, effects, combinations, monsters and stages to what a battle can
 * carry out. Ids that refer to another table must be found there, and pictures must exist. The
 * queries select the rows that break a rule, and the text beside each says what is wrong with
 * them. Effects are the exception: they are judged in code, by the same ids and types that the
 * rules of battle use.
 */
#include "common/Data/Tool.h"
#include "common/Rules/Skill.h"
#include "tools/bake/Contract.h"

namespace {

/// Whether a battle does anything with such an effect. It knows it by its id or, if the effect lasts, by its stat.
bool isKnownEffect(int id, salient::EffectType type, bool hasStat) {
    using namespace salient::EffectId;
    using enum salient::EffectType;
    // An effect with a case of its own must have the type given there, whether or not it has a
    // stat: kHeal with the type Damage is refused.
    switch (id) {
        case kDamage:
        case kDamageInfantry:
        case kDamageTank:
        case kDamageArtillery:
        case kFixedDamage: return type == Damage;
        case kHeal:
        case kFixedHeal: return type == Heal;
        case kLeech:
        case kHastenSkill:
        case kDelaySkill:
        case kPurgeDebuffs:
        case kPurgeBuffs:
        case kReduceHurt: return type == Special;
        case kDamageOverTime:
        case kFixedDamageOverTime: return type == Debuff;
        case kHealOverTime:
        case kFixedHealOverTime:
        case kReflection: return type == Buff;
        case kStun:
        case kPinned:
        case kSilence:
        case kParalysis:
        case kSilenceInfantry:
        case kSilenceTank:
        // These accept whatever type isTimed accepts, while the effects over time above are bound
        // to one.
        case kSilenceArtillery: return isTimed(type);
        // Any other id can work only through its stat, so it needs one as well as a type that
        // lasts.
        default: return isTimed(type) && hasStat;
    }
}

}  // namespace

CONTRACT(SkillEffects) {
    content.column("SkillEffectTemp.tempID").areUnique();
    for (const auto& row :
         content.templates().select("SELECT tempID, effectType, fightPropertyType FROM SkillEffectTemp")) {
        const salient::EffectType type{salient::Tool::toInt(row[1])};
        // The columns are the id, the type and the stat, and an empty third one means that the
        // effect has no stat.
        if (isKnownEffect(salient::Tool::toInt(row[0]), type, !row[2].empty())) continue;
        content.blame({row[0], "SkillEffectTemp.tempID", row[0]},
                      "is an effect of which the rules of battle know nothing");
    }
}

CONTRACT(Skills) {
    content.column("SkillTemp.tempID").areUnique();
    for (int index = 1; index <= 4; ++index) {
        content.column(fmt::format("SkillTemp.effect{}TempID", index)).areIn("SkillEffectTemp.tempID");
    }
    content.column("SkillTemp.img").as("skillico_s/{}").areImages();
    content.column("StarLevelSkillIDsTemp.starLevelSkillIDs").areIn("SkillTemp.tempID");
    content.column("StarLevelSkillIDsTemp.starLevelTacticsSkillIDs").areIn("SkillTemp.tempID");

    // IS NOT also reports a row where just one of the two is null, which != would pass over. Three
    // hits with an attackNumber of 3 pass, three with 2 do not.
    content.never("SELECT tempID FROM SkillTemp WHERE NOT fireTimes >= 1 OR fireTimes IS NOT attackNumber",
                  "does not deal as many hits as share its damage");
    content.never("SELECT tempID FROM SkillTemp WHERE releaseEffect != '' AND skillType NOT IN (3, 4, 5)",
                  "has a release effect whose hits nobody takes");
    // A skill with a flyer must fire exactly once and have a range of at most 400: 400 passes, 401
    // does not.
    content.never("SELECT tempID FROM SkillTemp WHERE flyer != '' AND (fireTimes != 1 OR battleEffectRange > 400)",
                  "flies more than once, or may have nothing to fly at");
    // The three comparisons cover all six pairs of the four columns. A null equals nothing in SQL,
    // so two null slots do not count as a pair.
    content.never(
        "SELECT tempID FROM SkillTemp WHERE effect1TempID IN (effect2TempID, effect3TempID, effect4TempID) "
        "OR effect2TempID IN (effect3TempID, effect4TempID) OR effect3TempID = effect4TempID",
        "has an effect twice, which a battle record cannot tell apart");
}

CONTRACT(CommanderSkills) {
    content.column("ZhiHuiGuanTemp.initSkills").split(',').areIn("ZhiHuiGuanSkillTemp.tempID");
    content.column("ZhiHuiGuanSkillTemp.nextSkill").areIn("ZhiHuiGuanSkillTemp.tempID");
    content.column("ZhiHuiGuanSkillTemp.conditionsTwo").split('|').areIn("SoldierTemp.tempID");
    content.column("ZhiHuiGuanSkillTemp.img").as("skillico_s/{}").areImages();
    content.column("ZhiHuiGuanSkillTemp.skillWords").as("wenzi/{}").areImages();

    // One row for each skill that a commander's skill releases, on either side. It yields the id
    // of the commander's skill, so that this is the one reported, and the checks below add their
    // own WHERE to it.
    constexpr std::string_view kParts =
        "SELECT whole.tempID FROM ZhiHuiGuanSkillTemp AS whole "
        "JOIN SkillTemp AS part ON part.tempID IN (weReleaseSkill, enemyReleaseSkill)";
    // EXCEPT takes away the skills with at least one part that exists, which leaves those that
    // neither fire nor release anything.
    content.never(fmt::format("SELECT tempID FROM ZhiHuiGuanSkillTemp WHERE NOT whetherFire EXCEPT {}", kParts),
                  "does nothing");
    // Null and empty both count as no release effect, and such a part must have a fireTimes of 1.
    content.never(fmt::format("{} WHERE coalesce(releaseEffect, '') = '' AND fireTimes != 1", kParts),
                  "waits for hits that a part without a release effect never deals");
    // The ranges 402 to 409 and 305 are allowed, so 401 and 410 are both reported.
    content.never(
        fmt::format("{} WHERE battleEffectRange NOT BETWEEN 402 AND 409 AND battleEffectRange != 305", kParts),
        "picks its targets by the layout of the wrong army");
}

CONTRACT(GroupSkills) {
    content.column("SoldierTemp.groupSkill").split(',').areIn("GroupSkillTemp.tempID");
    content.column("GroupSkillTemp.needSoldier").split('|').areIn("SoldierTemp.tempID");
    content.column("GroupSkillTemp.tempID").as("skillico_s/{}.png").areImages();
    // Unlike SkillTemp.img, this column lacks the ending, so the pattern adds it.
    content.column("GroupSkillTemp.img").as("skillico_s/{}.png").areImages();
    // The bars around both sides make whole ids match: the troop 12 is not found in |112|15|,
    // although its digits are.
    content.never(
        "SELECT tempID FROM GroupSkillTemp WHERE NOT instr('|' || needSoldier || '|', '|' || benefitSoldier || '|')",
        "benefits a troop that it does not need");
    // Each comparison counts as 1 or 0, so the sum is the number of bonuses: four pass, five do
    // not.
    content.never(
        "SELECT tempID FROM GroupSkillTemp WHERE (physicAttackPer != 0) + (physicDefensePer != 0) + "
        "(attackSpeedPer != 0) + (hitPer != 0) + (dodgePer != 0) + (criticalGaiLvPer != 0) + "
        "(defenseCritPer != 0) + (criticalBeiLvPer != 0) > 4",
        "gives more bonuses than the screens have places for");
    content.never("SELECT tempID FROM GroupSkillTemp WHERE hpMaxPer != 0",
                  "raises the hit points, which are counted before combinations");
}

CONTRACT(Monsters) {
    content.column("MonsterTemp.tempID").areUnique();
    content.column("MonsterTemp.skillIDs").areIn("SkillTemp.tempID");
    // Monsters and troops are held to the same limit, so one query takes them together.
    content.never(
        "SELECT tempID FROM (SELECT tempID, actionWay FROM MonsterTemp UNION SELECT tempID, actionWay FROM "
        "SoldierTemp) "
        "WHERE actionWay > 400",
        "has a normal attack that may find no enemy, so that its turn never ends");
}

CONTRACT(Stages) {
    content.column("GuanKaTemp.tempID").areUnique();
    content.column("GuanKaBOSS.bossID").areUnique();
    for (int serial = 1; serial <= 9; ++serial) {
        // A position lists its monsters with further values after each id: 501,2|502,1 is checked
        // as 501 and 502.
        content.column(fmt::format("GuanKaBOSS.position{}", serial))
            .split('|')
            .field(',', 0)
            .areIn("MonsterTemp.tempID");
    }
    // Only on these map types is winDemand checked as the id of a boss.
    content.select("SELECT winDemand FROM GuanKaTemp WHERE mapType IN (4, 6)").areIn("GuanKaBOSS.bossID");
    content.column("GuanKaTemp.oilBOSS").areIn("GuanKaBOSS.bossID");
    content.column("GuanKaTemp.monsterID").areIn("MonsterTemp.tempID");
    content.column("GuanKaTemp.TVPicture").areIn("MonsterTemp.tempID");
    content.column("GuanKaTemp.afterGuanka").split('|').areIn("GuanKaTemp.tempID");
    // Each _% stands for at least one character, so 1|2|3 passes, while 1|2| lacks its third
    // condition.
    content.never("SELECT tempID FROM GuanKaTemp WHERE evaluationConditions NOT LIKE '_%|_%|_%'",
                  "does not name a condition for each of its three stars");
}
