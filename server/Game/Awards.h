#pragma once

#include <string_view>
#include <vector>

#include "common/Data/Award.h"
#include "common/Data/FunctionID.h"
#include "server/Game/Player.h"

// Everything that a player gains or pays goes through here. The pushes follow by themselves.
namespace salient::server {

// The id of a currency is that of the item row which draws it.
constexpr Award coins(int count) {
    return {Constant::TYPETAB::MONEY, 2, count};
}
constexpr Award diamonds(int count) {
    return {Constant::TYPETAB::GOOLD, 1, count};
}
constexpr Award merit(int count) {
    return {Constant::TYPETAB::GONGXUN, 3, count};
}
constexpr Award goods(int tempID, int count) {
    return {Constant::TYPETAB::GOODS, tempID, count};
}
constexpr Award troopFragments(int tempID, int count) {
    return {Constant::TYPETAB::SUIPIAN, tempID, count};
}

/// Gives an award. A troop or a commander that is already owned comes as fragments or medals. A full bag overflows
/// rather than lose a reward. Throws for a template that does not exist.
void grant(Account& account, const Award& award);
void grant(Account& account, const std::vector<Award>& awards);
void grant(Account& account, std::string_view awardString);

/// An award string without what the content no longer has.
std::string knownAwards(std::string_view awardString);

/// Gives a troop's card or, if the player has one already, half the fragments that recruit it. Returns what he got.
Award grantTroop(Account& account, int tempID);

/// How many of an award's kind the account holds. Worn equipment does not count.
int countOf(const Account& account, const Award& kind);

/// Takes currency, goods or fragments away; refuses, saying what is lacking, when there is not enough.
void take(Account& account, const Award& price);
void take(Account& account, const std::vector<Award>& prices);

/// Adds experience, with as many level-ups as it brings; none is gained at the highest level.
PlayerExpSnap gainExp(Player& player, int exp);

/// Refuses while the player's level has not opened the function.
void requireOpen(const Account& account, OpenControl::func function);

}  // namespace salient::server
