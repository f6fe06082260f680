#pragma once

#include <vector>

#include "common/Data/Row.h"
#include "common/Stats/CardExperience.h"
#include "server/Game/Account.h"

namespace salient::server {

/// The row of `SoldierTemp`, which must exist.
const Row& troopRow(int tempID);
/// Brings an account into line with the content, which may have lost troops, commanders, equipment or achievements
/// since it was saved.
void fitToContent(Account& account);

/// Adds a card at level 1 with its template's star, or a commander at the first rank, and returns it.
SoldierSnap& addSoldier(Account& account, int tempID);
LeaderSnap& addLeader(Account& account, int tempID);

/// Takes a card away, and off the line-up; its equipment goes into the bag. Refuses when it is not owned.
void removeSoldier(Account& account, Id soldierID);

/// Adds experience to a card or a commander, who rises no higher than the player or than his advance stage or rank
/// allows. Every tenth level gives a commander a skill point.
void gainExp(const Account& account, SoldierSnap& card, int exp, FullBar fullBar = FullBar::Waits);
void gainExp(const Account& account, LeaderSnap& leader, int exp);

/// Gives a commander skill points, but no more than his skills can take.
void grantSkillPoints(LeaderSnap& leader, int points);
/// Spends one of the commander's points on one of his skills; refuses without a point, and at the skill's top level.
void raiseSkill(LeaderSnap& leader, SkillSnap& skill);

/// The experience that lies between an earlier state of a card and a later one.
int expGained(const SoldierSnap& earlier, const SoldierSnap& later);

/// How many cards the player's level lets him field.
int openSlots(const Account& account);

/// The command points that the line-up takes up.
int commandPointsOf(const Account& account);

/// Replaces the line-up, keeping the order of `slots`; empty ones may be among them. Refuses cards that are not owned
/// or stand twice, slots outside the grid, and more cards than slots are open. Command points are for the caller to
/// check, since the selection before a battle has no budget.
void setFormation(Account& account, std::vector<FormationGridSnap> slots);

/// Works out what follows from levels, stars, equipment, commander, achievements and line-up: each card's skill,
/// `expOfUpgrade`, `hpMax` and `fightValue`, which commander skills are usable, and the account's `fightValue` and
/// `pointsInUse`.
void refreshArmy(Account& account);

/// The account under each of its commanders, with its best troops in their best places: so many, or as many as it may
/// field. Whoever meets the player is chosen by these, since what he has saved may be weaker until he knows his
/// opponent.
std::vector<Account> bestArmies(const Account& account, int troops);
/// The fight value of the strongest of these, of as many troops as he can field.
int fullStrength(const Account& account);

}  // namespace salient::server
