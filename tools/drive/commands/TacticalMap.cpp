// Commands and probes for tactical maps. Cells count from 0, as in the map files.

#include "base/Error.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "tools/drive/MapPlay.h"
#include "tools/drive/Probe.h"

namespace drive {
namespace {

using namespace salient;

MapCell cellOf(const Args& args) {
    return {args.integer(0), args.integer(1)};
}

// Argument 0 is the map, the rest are changes to its columns. Each is split at its first equals
// sign, so a value may contain more of them: `a=b=c` sets column a to `b=c`. A change without the
// sign fails before the map is opened.
void openMap(Driver& driver, const Args& args) {
    MapPlay::Changes changes;
    for (std::size_t index = 1; index < args.size(); ++index) {
        const std::string& change = args.text(index);
        const std::size_t equals = change.find('=');
        base::require(equals != change.npos, "\"{}\" is not COLUMN=VALUE", change);
        changes[change.substr(0, equals)] = change.substr(equals + 1);
    }
    MapPlay::open(driver, args.text(0), changes);
}

// LEVEL comes first in the script but last in the call, so the troops are collected from argument
// 1 on.
void fieldTroops(Driver& driver, const Args& args) {
    std::vector<int> troops;
    for (std::size_t index = 1; index < args.size(); ++index) troops.push_back(args.integer(index));
    MapPlay::fieldTroops(driver, troops, args.integer(0));
}

// Adds up fractions; only the sum is cut to a whole number, in `ofMap`.
double enemyHp(MinMapUIPanel& map, int) {
    double total = 0;
    for (const Ref<ExpandNpc>& enemy : map.pieces().npclist) total += enemy->getHP();
    return total;
}

// `cell` is a bare tap on the cell, held for SECONDS if given, while `go` leaves the whole move to
// `MapPlay`. `turn` waits up to 60 seconds by default.
const Command commands[] = {
    {"map", "MAPID [COLUMN=VALUE...]", openMap},
    {"troops", "LEVEL TROOP...", fieldTroops},
    {"turn", "[SECONDS]", [](Driver& driver, const Args& args) { MapPlay::awaitTurn(driver, args.numberOr(0, 60)); }},
    {"cell", "X Y [SECONDS]",
     [](Driver& driver, const Args& args) {
         driver.tapAt(MapPlay::pointOf(driver, cellOf(args)), args.numberOr(2, 0));
     }},
    {"go", "X Y", [](Driver& driver, const Args& args) { MapPlay::go(driver, cellOf(args)); }},
};

/// Reads from the map on show.
template <class Read>
Probe::Reader ofMap(Read read) {
    // Looks the panel up at every reading, so a probe never holds on to a map that has been left.
    // With no map on show it fails rather than giving 0. The cast drops fractions: 12.7 reads as
    // 12.
    return [read](int id) {
        auto* layer = Director::get().runningScene()->tryFind<MinMapUIPanel>(MainMapLayer::kPanelTag);
        base::require(layer, "no tactical map is on show");
        return static_cast<std::int64_t>(read(*layer, id));
    };
}

// `map.hp` takes the slot of a unit; the other probes ignore their number. `map.rounds` and
// `map.gold` come from `runState` and not from the panel, so they can be read with no map on show.
const Probe probes[] = {
    {"map.x", ofMap([](MinMapUIPanel& map, int) { return toCell(map.activeTile()).x; })},
    {"map.y", ofMap([](MinMapUIPanel& map, int) { return toCell(map.activeTile()).y; })},
    {"map.fuel", ofMap([](MinMapUIPanel& map, int) { return map.fuel().left(); })},
    {"map.enemies", ofMap([](MinMapUIPanel& map, int) { return map.pieces().npclist.size(); })},
    {"map.obstacles", ofMap([](MinMapUIPanel& map, int) { return map.pieces().blocklist.size(); })},
    {"map.unit", ofMap([](MinMapUIPanel& map, int) { return map.activeUnit().changeIndext; })},
    {"map.hp", ofMap([](MinMapUIPanel& map, int slot) { return map.lineUp().unit(slot).getHP(); })},
    {"map.enemyHp", ofMap(enemyHp)},
    {"map.rounds", [](int) { return runState.GAME_PLAY_ROUND; }},
    {"map.gold", [](int) { return runState.ThearticlefallsGold; }},
};

}  // namespace
}  // namespace drive
