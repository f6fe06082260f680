/*
 * Puts the player on a chosen tactical map and plays it by taps. `open` readies the server's side,
 * then shows the client a scene built on a stage row mixed by `stageOn`; after that a script
 * alternates between waiting for the turn and `go`. The server's player and the client's state are
 * separate, so `fieldTroops` and `open` set up both.
 */
#include "tools/drive/MapPlay.h"

#include <deque>

#include "base/Error.h"
#include "client/Global/PlayerState.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "common/Data/Columns.h"
#include "server/Game/Army.h"
#include "server/Game/Player.h"
#include "server/Game/Stages.h"
#include "server/Game/Training.h"

namespace drive::MapPlay {
namespace {

using namespace salient;

/// The campaign's first stage with a map.
constexpr int kStage = 2;

// Builds a row with the stage's columns, taking a cell from the map's design where that has the
// column and from the stage otherwise. `changes` are applied last and so win over both.
const Row& stageOn(std::string_view mapID, const Changes& changes) {
    // The run state points at the row, which must therefore live as long as any of the database.
    static std::deque<Row> made;
    const Row& stage = DataManager::requireItem("GuanKaTemp", "tempID", kStage);
    const Row& design = DataManager::requireItem("TacticalMap", "mapID", mapID);
    const auto columns = std::make_shared<Columns>("GuanKaTemp", stage.columns());

    std::vector<std::string> cells;
    for (const std::string& column : stage.columns())
        cells.push_back((design.has(column) ? design : stage).text(column));
    for (const auto& [column, cell] : changes) cells[columns->positionOf(column)] = cell;
    // A deque that grows at its end leaves references to its elements valid, so rows returned by
    // earlier calls stay usable.
    return made.emplace_back(columns, std::move(cells));
}

bool isTurn(const MinMapUIPanel& map) {
    return mapState.GAME_HERO_STAND && !map.camera().hasActions();
}

/// Waits, tapping through any talk.
void talkUntil(Driver& driver, const std::function<bool()>& condition, double seconds) {
    // Talk takes precedence: even if the condition holds, a playing talk is tapped and the wait
    // begins again. Each round gets the full `seconds`, so the limit applies to one wait and not
    // to their sum.
    while (true) {
        driver.waitUntil([&] { return condition() || StoryTalkLayer::isPlaying(); }, "the player's turn", seconds);
        if (!StoryTalkLayer::isPlaying()) return;
        driver.tapAt(VisibleRect::center());
    }
}

}  // namespace

void fieldTroops(Driver& driver, std::span<const int> troops, int level) {
    std::vector<FormationGridSnap> slots;
    driver.editPlayer([&](server::Player& player) {
        for (const int troop : troops) {
            const SoldierSnap& card = server::addTrainedSoldier(player, troop, level);
            FormationGridSnap slot;
            // `slots` holds the places given out so far, so the search for the next card takes
            // them into account.
            slot.serial = server::bestFreeSerial(card, slots);
            slot.soldierID = card.soldierID;
            slots.push_back(slot);
        }
        server::setFormation(player, slots);
    });
    // The edit above changed only the server's player; the client's line-up has to be brought in
    // step by hand.
    playerState().formationGridSnapList = slots;
    playerState().NewFormation.reset();
}

MinMapUIPanel& open(Driver& driver, std::string_view mapID, const Changes& changes) {
    driver.editPlayer([](server::Player& player) { server::passStage(player, kStage - 1, 1); });
    EnterGuanKaRequest request;
    request.guanKaTempID = kStage;
    NetworkManager::sendPack(request);
    driver.catchUp();  // An edit would overtake the request.
    // Gives the server's run the same map as the scene below, so that both sides play on it.
    driver.editPlayer([&](server::Player& player) { player.state<server::StageRun>().otherMap = mapID; });
    Director::get().replaceScene(MainMapLayer::scene(stageOn(mapID, changes)));
    driver.step();
    return panel(driver);
}

MinMapUIPanel& panel(Driver& driver) {
    return *driver.expect("MinMapUIPanel").as<MinMapUIPanel>();
}

void awaitTurn(Driver& driver, double seconds) {
    const Ref<MinMapUIPanel> map = &panel(driver);
    talkUntil(
        driver, [&] { return isTurn(*map); }, seconds);
}

bool awaitTurnOrEnd(Driver& driver, const MinMapUIPanel& map, double seconds) {
    const auto isOver = [] { return mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS; };
    // `isOver` comes first, so the map is not consulted once the battle phase has begun.
    talkUntil(
        driver, [&] { return isOver() || isTurn(map); }, seconds);
    return !isOver();
}

// Goes through the board's present transform, so the result holds only until the map scrolls.
Vec2 pointOf(Driver& driver, MapCell cell) {
    const MinMapUIPanel& map = panel(driver);
    const Vec2 point = map.board().toWorld(map.config().middleOf(cell));
    base::require(VisibleRect::getVisibleRect().contains(point), "cell {},{} is not on the screen", cell.x, cell.y);
    return point;
}

// The point is worked out anew for the second tap, which therefore still hits the cell if the map
// has moved after the first.
void go(Driver& driver, MapCell cell) {
    driver.tapAt(pointOf(driver, cell));
    driver.tapAt(pointOf(driver, cell));
}

}  // namespace drive::MapPlay
