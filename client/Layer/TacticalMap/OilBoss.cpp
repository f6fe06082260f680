/*
 * Brings the fuel-out boss onto the board, opens the battle against his army and carries its
 * outcome back to the map. summon marks the run as interrupted, and after the alarm toFightScence
 * pushes the battle, with the line-up's wounds or, in a race, with the recorded fight. When the
 * map is entered again, returnFromBattle builds the line-up anew, gives the units the health left
 * in runState.MAP_CARD_HP and fells the boss.
 */
#include "client/Layer/TacticalMap/OilBoss.h"

#include "base/Error.h"
#include "client/Com/Routes/Battle.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/BattleField.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Global/Troops.h"
#include "client/Layer/TacticalMap/FieldBattleIds.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "common/Rules/StageArmy.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr float kWarningSeconds = 3.5f;
constexpr float kTransitionSeconds = 0.5f;
constexpr float kCardsBackSeconds = 0.01f;
constexpr float kFallSeconds = 2;
constexpr int kFuelWon = 30;
constexpr int kCansShown = 5;

int atPlayerLevel(int id) {
    return mapState.GAME_MAP_MODEL == MapModel::FieldBattle ? mostIdToLevel(id, true, PlayerInfo::state.player.level)
                                                            : id;
}

std::optional<int> firstMonsterOf(int bossID) {
    // Places in the army may be empty, so the first filled one counts. An army without any gives
    // no monster.
    for (const auto& enemy : rollStageArmy(DataManager::requireItem("GuanKaBOSS", "bossID", bossID))) {
        if (enemy) return enemy->id;
    }
    return std::nullopt;
}

/// The monster that stands for an army on the board. In a field battle it may have no form of the player's level; then
/// the first of the army that will be fought does.
std::optional<int> figureOf(int bossID) {
    const std::optional<int> first = firstMonsterOf(bossID);
    if (first && DataManager::getMonster(atPlayerLevel(*first))) return atPlayerLevel(*first);
    // Here the boss's id is converted instead of the monster's, which is the same id that summon
    // hands to the battle.
    return firstMonsterOf(atPlayerLevel(bossID));
}

VObj raceRecord() {
    const auto& race = PlayerInfo::BattleFieldData;
    // Battles count from 1: with three records, battle 3 reads index 2, and battle 4 is refused.
    base::require(race && race->a && runState.BOSS_INDEXT <= std::ssize(race->a->videos),
                  "the race has no record of its battle {}", runState.BOSS_INDEXT);
    return race->a->videos[static_cast<std::size_t>(runState.BOSS_INDEXT - 1)];
}

}  // namespace

void OilBoss::summon() {
    mapState.PLAY_ACTION = MapPhase::PLAY_TOBOSS;
    // Must be set before noteStanding, which would otherwise take PLAY_TOBOSS for the end of the
    // stage.
    runState.NEED_RETURN_MAP = true;
    runState.GAME_INSERT_OILBOSS = true;
    map_.noteStanding();

    se::StopMusic();
    se::PlayEffect("res/sound/warning.mp3");
    const int bossID = atPlayerLevel(map_.mapTempData().integer("oilBOSS"));
    // The wait belongs to the panel, so leaving the map during the alarm calls the battle off.
    map_.delay(kWarningSeconds, [this, bossID] { toFightScence(bossID); });
    createOilBoss();
}

void OilBoss::createOilBoss() {
    if (boss_) boss_->removeFromParent();
    const std::optional<int> monsterID = figureOf(map_.mapTempData().integer("oilBOSS"));
    // The battle is already on its way by now and takes place even without a figure on the board.
    if (!monsterID) return;
    MapObject place;
    place.cell = toCell(map_.activeTile());
    // One column further on: with the active unit on (4, 2) the boss rises on (5, 2).
    ++place.cell.x;
    boss_ = &map_.field().addMonster(*monsterID, place);
    boss_->setAnimation("up");
}

void OilBoss::toFightScence(int bossID) {
    FightArgs args{.bossID = bossID, .isOnMap = true};
    if (mapState.GAME_MAP_MODEL == MapModel::Battlefield) {
        args.isrecord = true;
        args.recordjson = raceRecord();
    } else {
        args.guankaID = runState.PLAY_MAPID;
        args.playCard = woundedArmy();
    }
    // Only a battle that is fought leaves survivors; those of an earlier one must not pass for them.
    runState.MAP_CARD_HP.clear();
    Director::get().pushScene(Routes::battleScene(std::move(args)), transition::fadeUp(kTransitionSeconds));
}

std::vector<Survivor> OilBoss::lineUpHealth() const {
    std::vector<Survivor> health;
    for (const Ref<ExpandNpc>& unit : map_.pieces().herolist) health.push_back({unit->getHP(), unit->args().localId});
    return health;
}

PlayCard OilBoss::woundedArmy() const {
    PlayCard army = Tool::createPlayerCard();
    for (const Ref<ExpandNpc>& unit : map_.pieces().herolist) {
        // A unit can take more in a battle than on the map, so one that is unhurt here is full there.
        if (unit->getHP() >= unit->combat().maxhp) continue;
        for (auto& [slot, card] : army) {
            // Rounded up so that a unit with a trace of health does not enter as dead: 0.4 becomes
            // 1, where cutting off would give 0.
            if (card.soldierID == unit->args().localId) card.hp = static_cast<int>(std::ceil(unit->getHP()));
        }
    }
    return army;
}

void OilBoss::returnFromBattle() {
    std::vector<Survivor> survivors;
    for (const auto& [slot, survivor] : runState.MAP_CARD_HP) survivors.push_back(survivor);
    // No entries means that no battle was fought, and the units keep the health they had on the
    // map. It is read from the old units, so this must come before they are removed.
    if (survivors.empty()) survivors = lineUpHealth();

    map_.lineUp().removeALLHero();
    map_.display().createUICard();
    map_.display().createHero();
    map_.delay(kCardsBackSeconds, [this] { map_.display().runFristCard(); });
    for (const Ref<ExpandNpc>& unit : map_.pieces().herolist) {
        const auto survivor = std::ranges::find(survivors, unit->args().localId, &Survivor::localId);
        // Whoever is missing from the survivors has fallen.
        unit->setHP(survivor == survivors.end() ? 0 : survivor->hp);
    }

    deleteOilBoss();
    map_.oilPlus(kFuelWon);
    // The battle has counted its dead, and the death check would count the active unit again.
    const ExpandNpc* heir = map_.lineUp().firstLiving();
    // Without anyone alive there is no heir, and the fallen unit stays the active one.
    if (heir && map_.activeUnit().isDown()) map_.display().change(heir->changeIndext, true);
}

void OilBoss::deleteOilBoss() {
    // Empty if no figure was found in createOilBoss; the fuel has been granted by then all the
    // same.
    if (!boss_) return;
    boss_->setHP(0);
    boss_->combat().isDead = true;
    boss_->Dead();
    // The body is hidden after its fall but stays on the board; the next summons removes it.
    boss_->run(act::sequence({act::delay(kFallSeconds), act::hide()}));
    map_.fuel().showCans(kCansShown, boss_->position());
}

}  // namespace salient
