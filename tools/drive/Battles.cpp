/*
 * Plays whole battles through the driver and compares playbacks with the result that the shared
 * rules computed. Two random armies become the arguments of either a fight that the client
 * simulates or a playback of one that simulateBattle has already decided. openBattle puts it on
 * show, and playToResult steps frames until the outcome arrives; a simulated fight needs
 * startBattle in between. One random generator feeds armies, rules and taps, so the order of the
 * draws is part of what a seed means.
 */
#include "tools/drive/Battles.h"

#include "base/Error.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RunState.h"
#include "common/Data/DataManager.h"

namespace drive {
namespace {

using namespace salient;
using Constant::FightMode;

/// Seconds at normal speed: twenty rounds of eighteen slow turns, and room to spare.
constexpr double kLongestBattle = 3600;
/// A second result would come within this time of the first.
constexpr double kAftermath = 8;
constexpr int kTapOneFrameIn = 90;

/// Taps a random slot of the skill bar now and then, lit or not.
void tapSkillsAtRandom(Driver& driver, const FightLayer& battle, base::Random& random) {
    if (random.between(1, kTapOneFrameIn) != 1) return;
    const int slot = random.between(0, CommanderSkillBar::kSlotCount - 1);
    driver.tapAt(battle.hud().skillBar().litButton(slot).worldPosition());
}

}  // namespace

// The layer is looked for after a step has put the new scene on show, among that scene's direct
// children. The scene owns it, so the reference is good only while the scene lives.
FightLayer& openBattle(Driver& driver, FightArgs args) {
    Director::get().replaceScene(FightLayer::scene(std::move(args)));
    driver.step();
    for (Node* child : driver.scene().children()) {
        if (auto* battle = dynamic_cast<FightLayer*>(child)) return *battle;
    }
    base::fail("the battle is not on show");
}

void startBattle(Driver& driver) {
    driver.expect("s1");
    driver.tap("startFightBtn");
}

FightOutcome playToResult(Driver& driver, FightLayer& battle, const std::function<void()>& eachFrame) {
    // Shared with the callback, because the battle stays on show after this function returns and
    // would otherwise hold a dangling reference.
    const auto results = std::make_shared<std::vector<FightOutcome>>();
    battle.onResult = [results](FightOutcome outcome) { results->push_back(outcome); };
    // waitUntil evaluates this, so `eachFrame` runs once a look: on each of the first 30 turns,
    // then on every fourth. It may step the driver itself, as a tap does, and those frames do not
    // count towards the limit.
    const auto isOver = [&] {
        if (eachFrame) eachFrame();
        return !results->empty();
    };
    driver.waitUntil(isOver, "the battle's result", kLongestBattle);
    // The driver counts unscaled seconds, so at speed 3 it waits 8 / 3, about 2.67 s, which is 8 s
    // for the battle.
    driver.wait(kAftermath / Director::get().scheduler().timeScale());
    base::require(results->size() == 1, "the battle had {} results", results->size());
    return results->front();
}

BattleSide randomSide(base::Random& random, int troops) {
    constexpr int kCommanders[] = {101, 105, 114, 115, 120};
    BattleSide side{.name = fmt::format("第{}装甲师", random.between(1, 99)),
                    .level = random.between(20, 30),
                    .commander = random.pick(kCommanders)};
    for (std::size_t slot = 0; slot < CommanderSkillBar::kSlotCount; ++slot) {
        // Each slot draws on its own, so a skill can come up twice.
        side.skills.push_back({random.pick(DataManager::getTempData("ZhiHuiGuanSkillTemp"))->integer("tempID"), true});
    }
    // Shuffling a copy and taking the front gives distinct slots. `troops` must not exceed the
    // number of slots, or the span would run past the array.
    auto slots = kSlots;
    random.shuffle(slots);
    for (const Slot slot : std::span(slots).first(troops)) {
        UnitSpec& unit = side.army[slot].emplace();
        unit.id = random.pick(DataManager::getTempData("SoldierTemp"))->integer("tempID");
        unit.level = side.level;
        unit.jieduan = random.between(1, Constant::kMaxJieDuan);
        unit.star = random.between(1, Constant::kMaxStar);
        // Comes last because the hit points are worked out from the finished unit; the fraction is
        // dropped.
        side.fightValue += static_cast<int>(Combatant::create(unit).maxhp);
    }
    return side;
}

FightArgs playbackOf(const VObj& record) {
    return {.mode = FightMode::JINGJICHANG, .isrecord = true, .recordjson = record};
}

FightArgs simulationOf(const BattleSide& left, const BattleSide& right) {
    FightArgs args{.mode = FightMode::WUXIAN, .playCard = PlayCard{}, .rightCard = std::map<Slot, UnitSpec>{}};
    for (const Slot slot : kSlots) {
        if (const auto& unit = left.army[slot]) {
            (*args.playCard)[slot] = {
                .id = unit->id, .level = unit->level, .jieduan = unit->jieduan.value_or(1), .star = unit->star};
        }
        if (const auto& unit = right.army[slot]) (*args.rightCard)[slot] = *unit;
    }
    // This changes the stored commander of the player's current leader, so that leader must exist,
    // and the skills stay replaced after the battle.
    auto& skills = storedOwnedCommander(PlayerInfo::state.currentLeader->leaderID)->skillSnapList;
    skills.clear();
    for (const KnownSkill& skill : left.skills)
        skills.push_back({.tempID = skill.tempID, .skillLevel = 1, .isUse = true});
    // These troops are not the player's, so the battle must not save them as his line-up.
    args.isOnMap = true;
    runState.begin(MapType::TacticalMap, ResultMode::Stage);
    return args;
}

void requireFinalHp(const FightLayer& battle, const BattleResult& result) {
    for (const Side side : kSides) {
        for (const Slot slot : kSlots) {
            const BattleUnit* unit = battle.getArmyByPos(slot, side);
            // A slot without a unit counts as 0, so the record must have 0 there too. The
            // comparison is exact: a playback has to arrive at the very same numbers.
            const double shown = unit ? unit->getHP() : 0;
            const double recorded = (side == Side::Left ? result.leftHp : result.rightHp)[slot];
            base::require(shown == recorded, "{} ends with {} hit points, but with {} in the record",
                          recordFlag({side, slot}), shown, recorded);
        }
    }
}

FightOutcome playRandomBattle(Driver& driver, std::uint64_t seed, int maxTroops) {
    base::Random random(seed);
    const BattleSide left = randomSide(random, random.between(1, maxTroops));
    const BattleSide right = randomSide(random, random.between(1, maxTroops));
    // The lowest bit of the seed picks the kind and the next one the speed: 0 simulates at speed
    // 1, 1 plays back at 1, 2 simulates at 3, 3 plays back at 3, and 4 begins again.
    const auto setSpeed = [&] { Director::get().scheduler().setTimeScale(seed / 2 % 2 == 0 ? 1 : 3); };

    if (seed % 2 == 0) {
        FightLayer& battle = openBattle(driver, simulationOf(left, right));
        setSpeed();
        startBattle(driver);
        return playToResult(driver, battle, [&] { tapSkillsAtRandom(driver, battle, random); });
    }
    const BattleResult result =
        simulateBattle(left, right, [&](int low, int high) { return random.between(low, high); });
    FightLayer& battle = openBattle(driver, playbackOf(result.record));
    setSpeed();
    const FightOutcome outcome = playToResult(driver, battle);
    base::require(outcome == outcomeOf(result.winner == Side::Left), "the playback has another winner than its record");
    requireFinalHp(battle, result);
    return outcome;
}

}  // namespace drive
