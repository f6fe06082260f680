#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "common/Protocol/ActivityCopy.h"

namespace salient {

/// A run of the endless challenge, as it goes through a battle to the result screen.
struct WuxianInfo {
    UnlimitedRunSnap snap;
    int total = 0;  ///< The stars that can be spent.
    int star = 0;   ///< The stars of the whole run.
    int level = 1;  ///< The floor fought.
    int type = 1;   ///< The difficulty, 1 to 3.

    // The battle fills these in.
    bool isWin = false;
    int fightStar = 0;
    int paiming = 0;  ///< Once the run has ended: what the server says of the new rank.
};

namespace Routes {

/// Announces the floor over the running scene, and calls back when the fight may begin.
void playEndlessStart(Owner owner, const WuxianInfo& run, std::function<void()> done);
/// Reports the run's `isWin` and `fightStar`, and calls back with the reply's `type`. If the server refuses the report
/// or does not answer, the way leads to the daily hub instead, and the report is repeated.
void finishEndless(Owner owner, const WuxianInfo& run, std::function<void(int rank)> done);
/// The overlay that ends a battle of the endless challenge.
std::unique_ptr<Node> endlessResult(const WuxianInfo& run);

}  // namespace Routes
}  // namespace salient
