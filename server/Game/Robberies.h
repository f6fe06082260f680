#pragma once

#include "common/Protocol/DuoBao.h"
#include "common/Protocol/PlayerRecords.h"
#include "server/Game/Battles.h"

// The opponents of the resource robbery.
namespace salient::server {

/// What a robber has and has done.
struct RobberyState {
    static constexpr std::string_view kKey = "robbery";
    int livePoints = 0;
    std::int64_t recoversSince = 0;  ///< In seconds, like the truce's end.
    std::int64_t truceUntil = 0;
    bool isIntroduced = false;  ///< The starting fragments have been given.
    bool hasRobbed = false;
    bool hasWon = false;
    bool hasNews = false;  ///< He has been robbed since he last read the log.
    std::vector<DuoBaoLogSnap> log;
    int unsent = 0;  ///< The latest lines that the client does not know, since it adds those of each reply to its own.
    FIELDS(livePoints, recoversSince, truceUntil, isIntroduced, hasRobbed, hasWon, hasNews, log, unsent)
};

/// His live points, with those that have come back by now.
int& livePointsOf(Player& player);

/// The five who hold the fragment that the player is after, from the strongest down. They stay until he asks for
/// others.
struct RobberyTargets {
    static constexpr std::string_view kKey = "robberyTargets";
    int splitTempID = 0;
    std::vector<PlayerVsSnap> opponents;
    FIELDS(splitTempID, opponents)
};

/// Draws five others: two generated players of about the player's strength, and three computer armies that are weaker.
/// For a `beginner` those are hardly a match.
void drawTargets(Player& player, int splitTempID, bool beginner);

/// The one at a place, counted from 1. Refuses when the list is not for that fragment.
const PlayerVsSnap& targetAt(Player& player, int splitTempID, int place);

/// His army, ready for `simulateBattle`.
BattleSide sideOf(const PlayerVsSnap& target);

}  // namespace salient::server
