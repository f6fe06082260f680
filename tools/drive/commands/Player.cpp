// The numbers of the player's state that scripts can check. Troops and commanders go by their templates.

#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/Troops.h"
#include "common/Data/Tool.h"
#include "tools/drive/Probe.h"

namespace drive {
namespace {

using namespace salient;
using namespace salient::PlayerInfo;

/// Reads from the first card of a troop; 0 when the player has none.
template <class Read>
Probe::Reader ofCard(Read read) {
    // `std::invoke` lets `read` be a pointer to a field, as in `card.level`, or a function that
    // takes the card, as in `card.slot`. The reader keeps its own copy of it.
    return [read](int tempID) -> std::int64_t {
        const SoldierSnap* card = Tool::cardOfTroop(tempID);
        return card ? std::invoke(read, *card) : 0;
    };
}

/// 0 when the player does not own him.
Probe::Reader ofCommander(int CommanderEntry::*field) {
    // The list of commanders can hold locked ones too, so finding an entry is not enough:
    // `isUnLock` decides whether he counts as owned.
    return [field](int tempID) {
        const CommanderEntry* commander = getCommanderByID(tempID);
        return commander && commander->isUnLock ? commander->*field : 0;
    };
}

// The place of the card in the formation, or 0 when it is not in it. The formation refers to cards
// by soldierID and not by template, so a second card of the same troop is not mistaken for this
// one.
int serialOfCard(const SoldierSnap& card) {
    const FormationGridSnap* slot =
        findRecord(state.formationGridSnapList, &FormationGridSnap::soldierID, card.soldierID);
    return slot ? slot->serial : 0;
}

// A stage without a record gives 0, the same as one whose best result is 0 stars.
int starsOfStage(int stageID) {
    const GuanKaSnap* stage = findGuanka(stageID);
    return stage ? stage->maxPassStar : 0;
}

// Each probe is handed one number. Those that read a single value of the player ignore it; the
// others take it as an ID: a template for the card, `item` and commander probes, a stage for
// `stars`, a type of red point for `red`. `commander` alone tells who is in use, while
// `commander.rank`, `commander.level` and `commander.points` read whichever commander is named.
// `stamina` adds the bought part to the ordinary one, so 40 and 20 read as 60.
const Probe probes[] = {
    {"level", [](int) { return state.player.level; }},
    {"exp", [](int) { return state.player.exp; }},
    {"money", [](int) { return state.player.money; }},
    {"gold", [](int) { return state.player.gold; }},
    {"honor", [](int) { return state.player.honor; }},
    {"renown", [](int) { return state.player.renown; }},
    {"vip", [](int) { return state.player.vipLevel; }},
    {"avatar", [](int) { return Tool::toInt(state.player.headIcon); }},
    {"stamina", [](int) { return state.player.tiLi + state.player.buyTiLi; }},
    {"fightValue", [](int) { return state.fightValue; }},
    {"title", [](int) { return state.titleID; }},
    {"unreadMail", [](int) { return state.mailUnreadNum; }},
    {"item", getBagItemCountByID},
    {"fragments", getSoldierSplitCount},
    {"stars", starsOfStage},
    {"red", [](int id) { return CommonRedPoint::has(CommonRedPoint::Type{id}); }},

    {"cards", [](int) { return std::ssize(state.soldierSnapList); }},
    {"lineUp", [](int) { return std::ssize(state.formationGridSnapList); }},
    {"picked", [](int) { return std::ssize(Formation::workingList()); }},
    {"mercenary.slot", [](int) { return state.emPloy ? state.emPloy->pos.value_or(0) : 0; }},
    {"card.level", ofCard(&SoldierSnap::level)},
    {"card.exp", ofCard(&SoldierSnap::exp)},
    {"card.star", ofCard(&SoldierSnap::star)},
    {"card.stage", ofCard(&SoldierSnap::jieDuan)},
    {"card.slot", ofCard(serialOfCard)},
    {"card.worn", ofCard([](const SoldierSnap& card) { return std::ssize(card.soldierEquipslotList); })},

    {"commander", [](int) { return state.currentLeader ? state.currentLeader->leaderTempID : 0; }},
    {"commander.rank", ofCommander(&CommanderEntry::jieDuan)},
    {"commander.level", ofCommander(&CommanderEntry::level)},
    {"commander.points", ofCommander(&CommanderEntry::skillPoint)},
};

}  // namespace
}  // namespace drive
