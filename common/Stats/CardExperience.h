#pragma once

#include <algorithm>

#include "common/Protocol/Soldier.h"

namespace salient {

/// What leads a troop or a commander from a level to the next, by its template.
int troopExp(int tempID, int level);
int commanderExp(int tempID, int level);

/// What becomes of a bar that is exactly full: it waits for another point, or is the next level at once.
enum class FullBar { Waits, Rises };

/// Adds experience to somebody who rises no higher than `maxLevel`; there the bar stays full, and the rest is lost.
/// `needOf` answers what a level takes.
template <class NeedOf>
void climb(int& level, int& exp, int gained, int maxLevel, FullBar fullBar, const NeedOf& needOf) {
    const int surplus = fullBar == FullBar::Waits ? 1 : 0;
    exp += gained;
    for (; level < maxLevel && exp >= needOf(level) + surplus; ++level) exp -= needOf(level);
    exp = std::min(exp, needOf(level));
}

/// What a card gives when another devours it: all that it has gained since level 1, and its template's own worth.
int devouredExp(const SoldierSnap& card);

/// Where a card's experience stands: at a level, of which it has `exp`, and `need` leads to the next.
struct LevelProgress {
    int level = 0;
    int exp = 0;
    int need = 0;

    bool operator==(const LevelProgress&) const = default;
};
/// How far devouring so much experience would take a card, were it not for the caps on its level.
LevelProgress progressWith(const SoldierSnap& card, int exp);

}  // namespace salient
