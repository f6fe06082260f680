#pragma once

#include <span>

#include "server/Game/Account.h"

// Short cuts to the state that long play would bring, for accounts that nobody played.
namespace salient::server {

/// Sets the player's level, with its command points and no experience.
void setLevel(Account& account, int level);

/// Adds a card at a level, at the advance stage that the level needs.
SoldierSnap& addTrainedSoldier(Account& account, int tempID, int level);

/// Dresses a card's first `pieces` body parts with equipment that suits its level.
void equip(Account& account, SoldierSnap& card, int pieces);

/// Raises a commander to the highest rank that the player's level allows, with its skill points unspent.
void promote(const Account& account, LeaderSnap& leader);
/// Spends his points, on all of his skills alike.
void trainSkills(LeaderSnap& leader);
/// Dresses him with the equipment that suits the player's level; there is none below the level that opens robbery.
void equip(Account& account, LeaderSnap& leader);

/// The slot that suits a card's occupation best among those not taken; refuses when the grid is full.
Byte bestFreeSerial(const SoldierSnap& card, const std::vector<FormationGridSnap>& taken);

/// Fields as many of the cards as slots and command points allow: tanks in front, artillery behind.
void fieldCards(Account& account, std::span<const SoldierSnap> cards);

}  // namespace salient::server
