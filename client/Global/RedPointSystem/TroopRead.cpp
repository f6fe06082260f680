/*
 * Works out which troops, worn equipment and recruits can be improved, and keeps the answers as
 * marks for the login. The update functions only note a group as dirty; a timer recomputes the
 * noted groups and then sends one event, so a burst of changes costs one pass. Queries read the
 * stored marks, apart from checkCreat, which works out its answer when asked. New line-up slots
 * and new cards are kept apart from this: they are marked by a call and cleared by a click.
 */
#include "client/Global/RedPointSystem/TroopRead.h"

#include "client/Com/EventHelper.h"
#include "client/Global/CardRows.h"
#include "client/Global/LoginState.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RedPointSystem/Affordable.h"
#include "client/Global/RedPointSystem/Marks.h"
#include "common/Stats/EquipmentHelper.h"

namespace salient::TroopRead {
namespace {

constexpr float kRecomputeSeconds = 0.2f;

/// The marks that are worked out together, in the order in which they are.
enum class Group { Equip, EquipLv, EquipJinjie, Jinjie, Star, Skill, ZhaoMu };

struct State {
    int openSlots = 0;  ///< At the last count.
    std::set<int> newSlots;
    std::vector<Id> newCards;
    SlotMarks<Id> equip, equipLv, equipJinjie;
    Marks<Id> jinjie, star, skill;
    Marks<int> zhaoMu;
    std::set<Group> dirty;
};

State& state = LoginState::make<State>();
// Lives outside the login state, so the timer has to be cancelled explicitly.
Subscription updateHand;

// Clears first because set only adds marks. The cards come from the formation grid, so those
// outside it get none.
void markCards(Marks<Id>& marks, bool (*deservesMark)(const CardData&)) {
    marks.clear();
    for (const auto& [serial, card] : DataManager::getFormationGrid())
        marks.set(card.serverData.soldierID, deservesMark(card));
}

void markWorn(SlotMarks<Id>& marks, bool (*deservesMark)(const GoodsSnap&)) {
    marks.clear();
    for (const auto& [serial, card] : DataManager::getFormationGrid()) {
        for (const BagGoodsSnap& place : card.serverData.soldierEquipslotList) {
            // An empty place has no equipment to test. The mark goes under the equipment's own
            // slotNum, not under the place's index in the list.
            if (place.snap) marks.set(card.serverData.soldierID, place.snap->slotNum, deservesMark(*place.snap));
        }
    }
}

void markEmptySlots() {
    state.equip.clear();
    for (const auto& [serial, card] : DataManager::getFormationGrid()) {
        const SoldierSnap& snap = card.serverData;
        // Parts are stored as they are, from 0, unlike the commanders' slots, which count from 1.
        for (int part = 0; part < Constant::kTroopEquipSlots; ++part) {
            state.equip.set(snap.soldierID, part,
                            Affordable::toEquip(card.occupation(), snap.soldierEquipslotList, part));
        }
    }
}

void markRecruits() {
    state.zhaoMu.clear();
    for (const Row* troop : DataManager::getTempData("SoldierTemp")) {
        // Keyed by troop template and not by card, since a troop to recruit has no card id yet.
        state.zhaoMu.set(troop->integer("tempID"), Affordable::toRecruit(*troop));
    }
}

bool opensGroupSkill(const CardData& card) {
    const SoldierSnap& snap = card.serverData;
    return std::ranges::any_of(
        DataManager::getDataTableByTowKeys("GroupSkillTemp", "benefitSoldier", snap.tempID, "starSoldier", snap.star),
        [&](const Row* skill) { return skill->integer("unlockStar") == snap.star; });
}

void recompute(Group group) {
    switch (group) {
        case Group::Equip: return markEmptySlots();
        case Group::EquipLv: return markWorn(state.equipLv, Affordable::toLevelUp);
        case Group::EquipJinjie: return markWorn(state.equipJinjie, Affordable::toAdvance);
        case Group::Jinjie: return markCards(state.jinjie, Affordable::toAdvance);
        case Group::Star: return markCards(state.star, Affordable::toStarUp);
        case Group::Skill: return markCards(state.skill, opensGroupSkill);
        case Group::ZhaoMu: return markRecruits();
    }
}

void recomputeDirty() {
    // The set is emptied before the work starts, so a group noted meanwhile waits for the next
    // tick and is not lost. The set's order makes the groups run in the order of the enum.
    for (Group group : std::exchange(state.dirty, {})) recompute(group);
}

void tick() {
    // Without dirty groups there is neither a recomputation nor an event.
    if (state.dirty.empty()) return;
    recomputeDirty();
    announceChange();
    EventHelper::sendEvent(Constant::Event::NET_TROOP_RED);
}

bool canMake(const Row* recipe) {
    // Commander equipment is made of fragments, which are kept outside the bag, so it needs a
    // different test from the other products.
    const bool fromFragments = RecipeKind{recipe->integer("proType")} == RecipeKind::CommanderEquipment;
    return fromFragments ? Affordable::toCompose(CommanderRecipe(*recipe)) : Affordable::toCraft(*recipe);
}

}  // namespace

void init() {
    // Drops the former marks and takes the present count of open slots as the baseline, so that
    // slots already open do not show up as new.
    state = {.openSlots = OpenControl::getFormationCount().count};
    updateEquip();
    updateJinjie();
    updateStar();
    updateZhaoMu();
    // Done at once and without an event, so these marks can be read as soon as init returns.
    recomputeDirty();

    // A timer left by an earlier init is cancelled before the new one starts.
    stop();
    updateHand = Director::get().scheduler().every(Owner::none(), kRecomputeSeconds, tick, TimeBase::Real);
}

void stop() {
    updateHand.cancel();
}

bool isHasRed() {
    return !state.newSlots.empty() || !state.newCards.empty() || checkJinjie() || checkSlotNum() || checkZhaoMu() ||
           checkStar() || checkSkill() || checkEquipLv() || checkEquipJinjie();
}

void checkFormation() {
    const int before = std::exchange(state.openSlots, OpenControl::getFormationCount().count);
    // If the count goes from 4 to 6, slots 5 and 6 are marked. If it falls, nothing is marked or
    // sent, but the lower count becomes the new baseline.
    for (int slot = before + 1; slot <= state.openSlots; ++slot) state.newSlots.insert(slot);
    if (state.openSlots > before) EventHelper::sendEvent(Constant::Event::NET_NEW_GRILD_UPDATE);
}

bool getFormation(int slot) {
    return state.newSlots.contains(slot);
}

bool clickFormation(int slot) {
    return state.newSlots.erase(slot) > 0;
}

void checkNewCard(Id soldierID) {
    // Keeps each id in the list once; the event goes out even if the card was marked already.
    if (!getCard(soldierID)) state.newCards.push_back(soldierID);
    EventHelper::sendEvent(Constant::Event::NET_NEW_CARD_UPDATE);
}

bool getCard(Id soldierID) {
    return std::ranges::count(state.newCards, soldierID) > 0;
}

bool clickCard(Id soldierID) {
    return std::erase(state.newCards, soldierID) > 0;
}

bool checkSlotNum(std::optional<Id> soldierID, std::optional<int> bodyPart) {
    return state.equip.has(soldierID, bodyPart);
}

bool checkEquipLv(std::optional<Id> soldierID, std::optional<int> bodyPart) {
    return state.equipLv.has(soldierID, bodyPart);
}

bool checkEquipJinjie(std::optional<Id> soldierID, std::optional<int> bodyPart) {
    return state.equipJinjie.has(soldierID, bodyPart);
}

bool checkJinjie(std::optional<Id> soldierID) {
    return state.jinjie.has(soldierID);
}

bool checkStar(std::optional<Id> soldierID) {
    return state.star.has(soldierID);
}

bool checkSkill(std::optional<Id> soldierID) {
    return state.skill.has(soldierID);
}

bool checkZhaoMu(std::optional<int> tempID) {
    return state.zhaoMu.has(tempID);
}

bool checkCreat(int productID) {
    const Row* recipe = EquipmentHelper::getEquipMaterial(productID);
    // A product without a recipe cannot be made.
    return recipe && canMake(recipe);
}

bool checkCreat(RecipeKind kind) {
    return std::ranges::any_of(DataManager::getDataInsertTable("EquipProductTemp", "proType", kind), canMake);
}

void updateEquip() {
    // A change of equipment can alter what fits, what can be levelled and what can advance, so all
    // three groups are noted together.
    state.dirty.insert({Group::Equip, Group::EquipLv, Group::EquipJinjie});
}

void updateEquipLv() {
    state.dirty.insert(Group::EquipLv);
}

void updateEquipJinjie() {
    state.dirty.insert(Group::EquipJinjie);
}

void updateJinjie() {
    state.dirty.insert(Group::Jinjie);
}

void updateStar() {
    state.dirty.insert(Group::Star);
}

void updateSkill() {
    state.dirty.insert(Group::Skill);
}

void updateZhaoMu() {
    state.dirty.insert(Group::ZhaoMu);
}

}  // namespace salient::TroopRead
