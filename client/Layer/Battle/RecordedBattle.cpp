/*
 * Stages a battle whose course is already known, from the march to the result. The constructor
 * enlists the armies from the record, then builds the HUD, the script and the player, each of
 * which needs what came before. After the intro, `begin` leads through an interruption and the
 * group skills to `RecordPlayer`, whose ending comes back to `RecordEnd` and then `closeOut`. The
 * opening battle takes the same path with its own record, a faster clock and a script; elsewhere
 * `script_` is null and the interruptions pass straight through.
 */
#include "client/Layer/Battle/RecordedBattle.h"

#include "base/Error.h"
#include "client/Com/Routes/Login.h"
#include "client/Global/BattleOptions.h"
#include "client/Layer/Battle/OpeningScript.h"
#include "client/Layer/Battle/StartGameVideoObj.h"
#include "common/Rules/BattleSimulation.h"
#include "common/Rules/RecordWriter.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

using Constant::FightMode;

constexpr float kIntroDelay = 2.5f;
constexpr float kEndDelay = 0.5f;
constexpr float kRecordedPushStep = 10.5f;
constexpr float kScrollOnSeconds = 2;

// The opening battle.
constexpr float kOpeningSpeed = 1.4f;
constexpr int kOpeningPointsPerAction = 5;
constexpr int kFullGauge = 10;
constexpr Place kOpeningBoss{Side::Right, Slot::s6};
constexpr int kScriptZ = 20000;
constexpr float kFarewellDelay = 2.5f;
constexpr float kFadeSeconds = 0.5f;

// Runs before the base class is built, because the arguments can only be read afterwards. The
// opening battle's record replaces whatever was passed.
FightArgs CreateRecordData(FightArgs fight) {
    if (fight.isFightHelper) fight.recordjson = StartGameVideoObj::vobj();
    base::require(fight.recordjson, "战斗记录json不能为空");
    return fight;
}

RoleArgs roleOf(const VSoldier& soldier) {
    RoleArgs role;
    role.id = soldier.id;
    role.isMonster = soldier.ismonster;
    role.level = soldier.level;
    role.jieduan = soldier.jieduan;
    // Without a positive star the role keeps its own default.
    if (soldier.star > 0) role.star = soldier.star;
    role.isrecord = true;
    return role;
}

/// A record names both sides or neither.
bool isNamed(const VObj& record) {
    return !record.left.name.empty();
}

Leader leaderOf(const VObj& record, Side side) {
    const VCamp& camp = side == Side::Left ? record.left : record.right;
    Leader leader = side == Side::Left ? Leader::ofPlayer() : Leader{};
    // The record's names replace the defaults on both sides: the player's own data on the left, a
    // blank leader on the right. The look is set apart from this, so it applies to an unnamed side
    // too.
    if (isNamed(record)) leader = {.name = camp.name, .level = camp.level, .power = camp.fv};
    if (camp.ld != 0) leader.look.id = camp.ld;
    return leader;
}

void goToCreateAccount() {
    // The opening's time scale sits on the director's scheduler, which outlives this scene, so the
    // speed is reset before the next one.
    Tool::setInitGameSpeed();
    Director::get().replaceScene(Routes::createAccountScene(), transition::fade(kFadeSeconds, Color::White));
}

}  // namespace

RecordedBattle::RecordedBattle(FightArgs fight) : FightLayer(CreateRecordData(std::move(fight)), nullptr) {
    // The armies come first: `CreateUI` collects the group skills from the units standing, and the
    // player builds its roster from them.
    CreateRoles(Side::Left, record().left);
    CreateRoles(Side::Right, record().right);
    CreateUI(hudOptions());
    if (args().isFightHelper) {
        Director::get().scheduler().setTimeScale(kOpeningSpeed);
        script_ = add(std::make_unique<OpeningScript>(hud().skillBar()), kScriptZ);
    }
    player_ = emplace<RecordPlayer>(
        field(), hud(), record().orders, [this](std::function<void()> play) { executePerformance(std::move(play)); },
        [this](const RecordPlayer::Ending& ending) { delay(kEndDelay, [this, ending] { RecordEnd(ending); }); });

    field().marchIn();
    delay(kIntroDelay, [this] { begin(); });
}

void RecordedBattle::CreateRoles(Side side, const VCamp& camp) {
    for (const Slot slot : kSlots) {
        const std::optional<VSoldier>& soldier = soldierAt(camp.army, slot);
        // A unit recorded with no health left is not put up at all, so its slot stays empty.
        if (!soldier || soldier->id == 0 || soldier->hp <= 0) continue;
        RoleArgs role = roleOf(*soldier);
        role.isFightHelperBoss = args().isFightHelper && Place{side, slot} == kOpeningBoss;
        // A unit that these resources do not know is reported, and the battle is shown without it.
        base::guarded([&] {
            BattleUnit& unit = field().half(side).enlist(role, slot);
            unit.setMaxHP(soldier->maxhp);
            unit.combat().hp = soldier->maxhp;
            unit.setHP(soldier->hp);
            if (args().isFightHelper) unit.setSkillCD(kFullGauge);
        });
    }
}

HudOptions RecordedBattle::hudOptions() {
    HudOptions options{.kind = HudOptions::Kind::Playback,
                       .player = leaderOf(record(), Side::Left),
                       .enemy = leaderOf(record(), Side::Right),
                       .maxRound = kRecordRoundLimit,
                       .skills = analyzeCommanderSkill(parseKnownSkills(record().left.sk), false)};
    if (args().isFightHelper) {
        options.kind = HudOptions::Kind::Opening;
        options.pointsPerAction = kOpeningPointsPerAction;
    } else if (args().mode != FightMode::ROBRESOURCE) {
        // The opening battle and ROBRESOURCE get no callback for leaving.
        options.leave = [this] { leave(); };
    }
    if (args().mode == FightMode::JUNTUANFUBEN) options.enemy.look.country = Constant::COUNTRY::GERMANY;
    return options;
}

void RecordedBattle::begin() {
    field().startAdvance();
    // The first interruption comes after the HUD's opening action and before any bonus or order.
    hud().runActionUI([this] { executePerformance([this] { openFire(); }); });
}

void RecordedBattle::openFire() {
    if (args().isFightHelper) {
        // The plates have introduced the units. They would hide the fight, and here no button takes them away.
        for (BattleUnit* unit : field().units()) unit->hideInfo();
    }
    FightGroupSkillBegin([this] { player_->RecordStart(); });
}

void RecordedBattle::executePerformance(std::function<void()> callback) {
    // Without a script the callback runs within this call.
    script_ ? script_->executePerformance(std::move(callback)) : callback();
}

void RecordedBattle::RecordEnd(const RecordPlayer::Ending& ending) {
    // The record's end order decides. If it has none, the outcome given with the arguments stands
    // in.
    const FightOutcome outcome = ending.winner ? outcomeOf(ending.winner == Side::Left) : args().isWin;
    // Any outcome but a win is staged as a victory of the right side.
    const Side winner = outcome == FightOutcome::Won ? Side::Left : Side::Right;
    field().playEnding(winner, ending.reachRoundLimit, kRecordedPushStep, [this, outcome] { closeOut(outcome); });
}

void RecordedBattle::closeOut(FightOutcome outcome) {
    if (outcome == FightOutcome::Won) celebrate();
    hud().retire();
    // The scrolling stops at 2 s, ahead of the farewell at 2.5 s and the result screen at 3.5 s.
    delay(kScrollOnSeconds, [this] { field().stopScrolling(); });
    // The opening battle has no result screen: its last talk leads to the creation of an account.
    if (script_) return delay(kFarewellDelay, [this] { executePerformance(goToCreateAccount); });
    // The inner closure may capture by reference, since `showResult` calls it before returning or
    // not at all.
    delay(kResultDelay, [this, outcome] { showResult(outcome, [&] { return resultScreen(outcome); }); });
}

std::unique_ptr<Node> RecordedBattle::resultScreen(FightOutcome outcome) const {
    const FightArgs& fight = args();
    const std::string& left = record().left.name;
    const std::string right = isNamed(record()) ? record().right.name : "";
    // An absent mode is treated as GUANKA and so gets the plain result screen at the bottom.
    switch (fight.mode.value_or(FightMode::GUANKA)) {
        case FightMode::JUNTUANFUBEN:
            return Routes::guildCopyResult({outcome, fight.battleData, fight.bossName, left, right});
        case FightMode::ZAOYUZHAN: return Routes::encounterResult({outcome, fight.itemid, left, right});
        case FightMode::JINGJICHANG: return Routes::arenaResult({outcome, left, right, fight.history});
        case FightMode::ROBRESOURCE: return Routes::fightResult({.v = outcome, .robbery = fight.robbery});
        default: return Routes::fightResult({.v = outcome});
    }
}

}  // namespace salient
