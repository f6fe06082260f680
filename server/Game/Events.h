#pragma once

#include "common/Protocol/Snapshot.h"

// What features can hear of through a Registration. A feature may announce structs of its own in the same way.
namespace salient::server {

/// The role has just been made, with its commander, its first cards and its purse.
struct RoleCreated {};

/// The ready-made veteran has his level, army, riches and stages (ReadyMade.cpp). Each feature adds the past and the
/// belongings that its own screens need.
struct VeteranPrepared {};

/// The player enters the game. Features fill in their fields of the snapshot; those of `Account` follow by themselves.
struct Entering {
    EnterGameRequest::Reply& snapshot;
    bool isAgain = false;  ///< He is in the game already, and has missed something.
};

/// Before each request, and now and then between them: the moment to catch up with the clock.
struct TimePassed {
    bool wasInGame = false;  ///< Ever since the last one.
};

/// Before the first request of a local day: the moment to reset what is counted per day.
struct DayBegan {};

/// A request has been served without refusal. What the player did by it is for its feature to tell: see Deeds.h.
struct RequestServed {};

/// A request, or the passing of time, has done all that it does, and is about to be saved.
struct Committing {};

/// The `Account` has changed and its derived values are up to date. Listeners note progress; they grant nothing.
struct AccountChanged {};

/// Announced once for each level gained.
struct LevelReached {
    int level;
};

/// The client asks for its red points: each feature pushes a `RedPointNotify` for whatever waits in it.
struct RedPointsWanted {};

}  // namespace salient::server
