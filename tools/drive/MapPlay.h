#pragma once

#include <map>
#include <span>
#include <string>

#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "tools/drive/Driver.h"

/// Playing tactical maps, for scripts, tests and the gallery.
namespace drive::MapPlay {

/// Cells of `GuanKaTemp` by their columns.
using Changes = std::map<std::string, std::string>;

/// Gives the player a line-up of new cards of these troops.
void fieldTroops(Driver& driver, std::span<const int> troops, int level);

/// Enters the second stage, but on a map of the table `TacticalMap`, and returns as soon as the map shows.
salient::MinMapUIPanel& open(Driver& driver, std::string_view mapID, const Changes& changes = {});

/// The map on show.
salient::MinMapUIPanel& panel(Driver& driver);
/// Waits until the active unit stands and the camera rests, tapping through any talk.
void awaitTurn(Driver& driver, double seconds = 60);
/// The same, but false as soon as the stage is over or has become a battle.
bool awaitTurnOrEnd(Driver& driver, const salient::MinMapUIPanel& map, double seconds);

/// Where on the screen a finger touches a cell; throws if that lies outside it.
engine::Vec2 pointOf(Driver& driver, salient::MapCell cell);
/// Taps a cell twice, which previews the move there and makes it.
void go(Driver& driver, salient::MapCell cell);

}  // namespace drive::MapPlay
