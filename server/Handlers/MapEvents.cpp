// The events on the chapters' maps. A win may leave a marker on its stage: yellow for an encounter, blue for a field
// battle, red for an investigation. Requests name the stage and no marker, so a stage carries one at most.

#include <algorithm>

#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"
#include "server/Frame/Reports.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/MapLoot.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

constexpr int kMarkerChancePercent = 30;
// Counted over all of a player's stages together.
constexpr int kMostMarkers = 4;
/// The stages before it belong to the tutorial.
constexpr int kFirstStageWithEvents = 3;

struct Marker {
    // The field of a stage that holds 1 while this marker lies there.
    int GuanKaSnap::*flag;
    MapEvent event;
};
constexpr Marker kMarkers[] = {{&GuanKaSnap::goldTan, MapEvent::Encounter},
                               {&GuanKaSnap::silverTan, MapEvent::FieldBattle},
                               {&GuanKaSnap::redTan, MapEvent::Investigation}};

struct MapEvents {
    static constexpr std::string_view kKey = "mapEvents";
    Id opponent;            ///< Of the encounter that has been revealed and not answered.
    int fieldBattleAt = 0;  ///< The stage of the accepted field battle, whose marker stays until the report.
    FIELDS(opponent, fieldBattleAt)
};

// Null when the stage has no marker. The result points into `kMarkers`, so it stays valid, and as
// a pointer it also serves as the condition when marked stages are counted.
const Marker* markerOn(const GuanKaSnap& stage) {
    const auto* marker = std::ranges::find_if(kMarkers, [&](const Marker& kind) { return stage.*kind.flag == 1; });
    return marker == std::end(kMarkers) ? nullptr : marker;
}

void leaveMarker(Player& player, const StageWon& won) {
    GuanKaSnap& stage = found(player.findStage(won.stage.integer("tempID")));
    const bool hasMap = Difficulty{won.stage.integer("guanKaDiff")} != Difficulty::Boss;
    // A stage that still has a marker gets no second one, since an answer could not tell the two
    // apart.
    if (!hasMap || stage.guanKaTempID < kFirstStageWithEvents || markerOn(stage)) return;
    if (std::ranges::count_if(player.stages, markerOn) >= kMostMarkers) return;
    // A roll of 30 leaves a marker and a roll of 31 does not. Which of the three it is gets drawn
    // separately.
    if (player.random().between(1, 100) <= kMarkerChancePercent) stage.*player.random().pick(kMarkers).flag = 1;
}

// Only shows what is there: the marker stays until `answerEvent`. For anything but an encounter,
// the kind of event is the whole reply.
UnknowEventRequest::Reply revealEvent(Player& player, const UnknowEventRequest& request) {
    const Marker& marker = found(markerOn(found(player.findStage(given(request.guanKaTempID)))), "这里已经没有动静了");
    UnknowEventRequest::Reply reply{.event = static_cast<int>(marker.event), .isP = false};
    if (marker.event != MapEvent::Encounter) return reply;

    Id& opponentID = player.state<MapEvents>().opponent;
    // The choice is kept, so asking again shows the same opponent, and `answerEvent` can check
    // whom the player agreed to fight. There is one for the player, not one per stage: a second
    // encounter revealed before the first is answered shows the same opponent.
    if (!opponentID) opponentID = pickOpponent(player, player.random()).record.playerID;
    const Account& opponent = found(findOtherPlayer(opponentID));
    reply.isP = true;
    reply.name = opponent.record.name;
    reply.eID = opponentID.text();
    reply.fightValue = opponent.fightValue;
    reply.level = opponent.record.level;
    return reply;
}

// Entries at the same position in the three lists belong to one award, so all three must grow
// together.
template <class Reply>
void payOut(Player& player, const std::vector<Award>& awards, Reply& reply) {
    grant(player, awards);
    for (const Award& award : awards) {
        reply.awardTypes.push_back(static_cast<int>(award.type));
        reply.awardTempIDs.push_back(award.id);
        reply.awardCounts.push_back(award.num);
    }
}

EventRequest::Reply answerEvent(Player& player, const EventRequest& request) {
    GuanKaSnap& stage = found(player.findStage(given(request.guanKaTempID)));
    const Marker& marker = found(markerOn(stage), "这里已经没有动静了");
    refuseUnless(marker.event == static_cast<MapEvent>(given(request.event)));
    const bool isSelected = given(request.isSelected);
    // Whatever the answer, the marker is used up, even by an encounter that is then lost. Only an
    // accepted field battle keeps it, until `finishFieldBattle`.
    if (marker.event != MapEvent::FieldBattle || !isSelected) stage.*marker.flag = 0;

    MapEvents& events = player.state<MapEvents>();
    // Declining clears the opponent as well, so the next encounter picks a new one.
    const Id opponent = marker.event == MapEvent::Encounter ? std::exchange(events.opponent, {}) : Id{};
    EventRequest::Reply reply{.res = 1};
    if (!isSelected) return reply;

    switch (marker.event) {
        case MapEvent::Encounter:
            // The fight must be against the opponent that was revealed.
            refuseUnless(given(request.eID) == opponent.text());
            reply.fuckVsSnap = fightEncounter(player, found(findOtherPlayer(opponent)));
            // A defeat still returns the fight, but with empty award lists.
            if (reply.fuckVsSnap->isWin) payOut(player, Campaign::encounterAwards(reply.fuckVsSnap->level), reply);
            break;
        // Nothing is paid yet. Accepting a battle on another stage replaces this one, whose marker
        // stays, so it can be accepted again.
        case MapEvent::FieldBattle: events.fieldBattleAt = stage.guanKaTempID; break;
        case MapEvent::Investigation: {
            const Row* find = player.random().pick(DataManager::getTempData("InvestigationTemp"));
            payOut(player, Tool::splitActivityAward(find->text("awards")), reply);
            break;
        }
    }
    return reply;
}

/// What the richest map of a field battle has to pick up.
int mostFieldCoins() {
    int most = 0;
    for (const Row* stage : DataManager::getDataInsertTable("GuanKaTemp", "mapType", StageKind::FieldBattle)) {
        most = std::max(most, MapLoot(stage->text("mapID")).mostCoins());
    }
    return most;
}

RunEventRequest::Reply finishFieldBattle(Player& player, const RunEventRequest& request) {
    // Read and zeroed in one step, so that a battle is settled once: a repeated report finds 0 and
    // is refused.
    const int acceptedAt = std::exchange(player.state<MapEvents>().fieldBattleAt, 0);
    refuseUnless(acceptedAt != 0 && acceptedAt == given(request.guanKaTempID), "尚未接受这场野战");
    // Comes before the result is looked at, because a defeat uses up the marker too.
    found(player.findStage(acceptedAt)).silverTan = 0;
    RunEventRequest::Reply reply;
    if (!given(request.isWin)) return reply;

    const int stars = given(request.starLevel);
    refuseUnless(stars >= 1 && stars <= FightStarCheck::kMaxStars);
    const int money = request.pickMoney.value_or(0);
    // The client counts the coins itself, so its number is held to what a map can yield. If the
    // richest map has 500, then 500 passes and 501 is refused. No number counts as 0.
    refuseUnless(money >= 0 && money <= mostFieldCoins());
    std::vector<Award> awards = Campaign::fieldBattleAwards(stars);
    // Picking up nothing adds no award of zero coins to the reply.
    if (money > 0) awards.push_back({Constant::TYPETAB::MONEY, Campaign::kCoinsItem, money});
    payOut(player, awards, reply);
    return reply;
}

const ReportType fieldBattleReport{RunEventRequest::kType};
const Registration mapEventsHandlers{leaveMarker, revealEvent, answerEvent, finishFieldBattle};

}  // namespace
}  // namespace salient::server
