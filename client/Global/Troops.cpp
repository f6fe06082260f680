/*
 * Answers what screens ask about the player's troops, from `PlayerInfo::state` and the data
 * tables. Stats start from template, level and star; equipment is added for the player's own
 * cards, and `withPlayerBonuses` then applies what the player's progress gives. For an army,
 * `field` joins the line-up's entries with the cards and finds a place for the hired unit, and
 * `bySlot` turns that list into one keyed by slot.
 */
#include "client/Global/Troops.h"

#include <algorithm>
#include <ranges>

#include "base/Error.h"
#include "base/Log.h"
#include "client/Global/CardRows.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "common/Rules/LineUp.h"
#include "common/Stats/Parsers.h"

namespace salient::Tool {
namespace {

// `withBonus` takes two separate sums: the troop's stats with the commander's, and the
// achievements with the group skills. Every `soldierProperty` ends here, so none of them works
// before a commander is in use.
SoldierProperty withPlayerBonuses(const MainStats& own, const MainStats& groupSkills = {}) {
    base::require(PlayerInfo::state.currentLeader, "a troop's stats need a commander in use");
    return withBonus(own + PlayerInfo::state.currentLeader->bonus(),
                     PlayerInfo::state.attainmentAddtions.mainStats() + groupSkills);
}

/// Units with their slots, in the order in which they are fielded.
using Fielded = std::vector<std::pair<Slot, ArmyUnit>>;

ArmyUnit unitOf(const SoldierSnap& card) {
    return {.id = card.tempID,
            .level = card.level,
            .jieduan = card.jieDuan,
            .star = card.star,
            .soldierID = card.soldierID};
}

// Searches `kSlots` from its end: with the last two taken, it gives the third from the end. When
// all are taken it gives nothing, and the hired unit stays out.
std::optional<Slot> lastFreeSlot(const Fielded& units) {
    for (const Slot slot : kSlots | std::views::reverse) {
        if (std::ranges::count(units, slot, &Fielded::value_type::first) == 0) return slot;
    }
    return std::nullopt;
}

/// The hired unit comes last, in `hiredSlot` unless he has a slot of his own. A card that stands there keeps it.
Fielded field(const std::vector<FormationGridSnap>& lineUp, std::optional<Slot> hiredSlot) {
    Fielded units;
    for (const FormationGridSnap& entry : lineUp) {
        // An entry is skipped if the player does not have its card or its serial names no slot.
        const SoldierSnap* card = PlayerInfo::findCard(entry.soldierID);
        const auto slot = slotOfSerial(entry.serial);
        if (card && slot) units.emplace_back(*slot, unitOf(*card)).second.soldierSnap = *card;
    }
    if (const auto& hired = PlayerInfo::state.emPloy) {
        // His own `pos` overrides the caller's slot even if it names none; then he is not fielded.
        if (hired->pos) hiredSlot = slotOfSerial(*hired->pos);
        // The cards are all placed by now, so it is he who gives way. If a card stands in slot 9,
        // he moves to the last free one.
        if (hiredSlot && std::ranges::count(units, *hiredSlot, &Fielded::value_type::first) > 0) {
            hiredSlot = lastFreeSlot(units);
        }
        if (hiredSlot) units.emplace_back(*hiredSlot, unitOf(hired->snap)).second.isEm = true;
    }
    return units;
}

// Each slot holds one unit: of two with the same slot, the later stays.
PlayCard bySlot(Fielded units, const std::optional<MainStats>& addition) {
    PlayCard army;
    for (auto& [slot, unit] : units) {
        unit.addition = addition;
        army[slot] = std::move(unit);
    }
    return army;
}

// `rows` is the function's own list of pointers, so erasing from it leaves the table alone.
Rows rowsWith(std::string_view column, int value, Rows rows) {
    std::erase_if(rows, [&](const Row* row) { return row->integer(column) != value; });
    return rows;
}

}  // namespace

SoldierProperty soldierProperty(const SoldierSnap& card) {
    MainStats stats = baseStats(card.tempID, card.level, card.star);
    // Equipment comes from the player's own record with this id, not from `card`. If there is
    // none, as with another player's card, no equipment counts.
    if (const SoldierSnap* own = PlayerInfo::findCard(card.soldierID)) {
        stats = stats + EquipPropertyParser::getParser(own->soldierEquipslotList).mainStats();
    }
    const auto groupSkills = PlayerInfo::state.skillAddtions.find(card.soldierID);
    if (groupSkills == PlayerInfo::state.skillAddtions.end()) return withPlayerBonuses(stats);
    return withPlayerBonuses(stats, groupSkills->second.mainStats());
}

SoldierProperty soldierProperty(Id soldierID) {
    const SoldierSnap* card = PlayerInfo::findCard(soldierID);
    base::require(card, "the player has no card {}", soldierID);
    return soldierProperty(*card);
}

SoldierProperty soldierProperty(int tempID, std::optional<int> star) {
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", tempID);
    return withPlayerBonuses(baseStats(tempID, 1, star.value_or(troop.integer("starLevel"))));
}

// `RunState::begin` clears `NEED_RETURN_MAP`, so a battle pushed over a map must set it after that
// and before this call, or the whole line-up is fielded.
PlayCard createPlayerCard(const std::optional<MainStats>& addition) {
    return bySlot(field(runState.NEED_RETURN_MAP ? getFormationOnMap() : getFormationInNewFormation(), Slot::s9),
                  addition);
}

// Takes the saved list directly, so neither the strip's order nor the map's limit applies.
PlayCard createPlayerCardFormation(const std::optional<MainStats>& addition) {
    PlayCard army = bySlot(field(PlayerInfo::state.formationGridSnapList, std::nullopt), addition);
    for (auto& [slot, unit] : army) unit.star.reset();
    return army;
}

std::vector<FormationGridSnap> getFormationInNewFormation() {
    std::vector<FormationGridSnap> ordered;
    // The strip drives the outer loop and so sets the order: with A, B, C saved and a strip of C,
    // A, the result is C, A. Ids that are not in the saved line-up add nothing.
    for (Id soldierID : PlayerInfo::state.NewFormation.value_or(std::vector<Id>{})) {
        for (const FormationGridSnap& entry : PlayerInfo::state.formationGridSnapList) {
            if (entry.soldierID == soldierID) ordered.push_back(entry);
        }
    }
    return ordered.empty() ? PlayerInfo::state.formationGridSnapList : ordered;
}

std::vector<FormationGridSnap> getFormationOnMap() {
    std::vector<FormationGridSnap> lineUp = getFormationInNewFormation();
    // The limit depends on whether a unit is hired. Cutting from the end means that the first in
    // the strip's order go.
    const int most = LineUp::ownUnitsOnAMap(PlayerInfo::state.emPloy.has_value());
    if (std::ssize(lineUp) > most) lineUp.resize(most);
    return lineUp;
}

std::vector<LineUpTroop> getFormationID() {
    std::vector<LineUpTroop> members;
    for (const auto& [serial, card] : DataManager::getFormationGrid()) {
        members.push_back({card.serverData.tempID, card.soldier->integer("camp")});
    }
    return members;
}

TemplateUse getTempIdInFormation(int tempID) {
    TemplateUse use = TemplateUse::NotOwned;
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
        if (card.tempID != tempID) continue;
        // One saved card settles it. A card that is merely owned does not, since a later one of
        // the same troop may be in the line-up.
        if (Formation::isSaved(soldierID)) return TemplateUse::InFormation;
        use = TemplateUse::Owned;
    }
    return use;
}

// The pointer leads into `soldierSnapList`, so it must not be kept beyond the card's entry there.
const SoldierSnap* cardOfTroop(int tempID) {
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
        if (card.tempID == tempID) return &card;
    }
    return nullptr;
}

std::map<Id, SoldierSnap> getOccupationList(Occupation occupation) {
    std::map<Id, SoldierSnap> cards;
    for (const SoldierSnap& card : getOccupationLists(occupation)) cards[card.soldierID] = card;
    return cards;
}

std::vector<SoldierSnap> getOccupationLists(Occupation occupation) {
    std::vector<SoldierSnap> cards;
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
        // An unknown template gives an empty optional, which equals no occupation, so such cards
        // are left out.
        if (getOccupationInTempID(card.tempID) == occupation) cards.push_back(card);
    }
    return cards;
}

std::optional<Occupation> getOccupationInSoldierID(Id soldierID) {
    const SoldierSnap* card = PlayerInfo::findCard(soldierID);
    return card ? getOccupationInTempID(card->tempID) : std::nullopt;
}

std::optional<Occupation> getOccupationInTempID(int tempID) {
    const Row* troop = DataManager::getRoleProperty(tempID);
    if (!troop) return std::nullopt;
    return Occupation{troop->integer("occupation")};
}

Rows getCampListByTable(int camp, Rows rows) {
    return rowsWith("camp", camp, std::move(rows));
}

Rows getOccupationByTable(Occupation occupation, Rows rows) {
    return rowsWith("occupation", static_cast<int>(occupation), std::move(rows));
}

std::optional<int> getSoldierLevelPoint(int tempID) {
    if (const Row* troop = DataManager::getRoleProperty(tempID)) return troop->integer("levelPoint");
    base::log("{} id错误, 取不到统率力!", tempID);
    return std::nullopt;
}

}  // namespace salient::Tool
