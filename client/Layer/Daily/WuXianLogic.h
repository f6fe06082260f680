#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Com/Army.h"
#include "client/Com/Engine.h"
#include "common/Protocol/ActivityCopy.h"
#include "common/Rules/TroopArmy.h"

/// What the screens of the endless challenge share: their requests, the fight for a floor, and the way back to the hub.
namespace salient::WuXianLogic {

using PassState = GetUnlimitedPassRequest::Reply;

/// The state of the player's run. It waits behind the overlay.
void getPass(Owner owner, std::function<void(const PassState&)> callback);
/// Ends the run, and then calls `done`. If floors have been passed, the player is asked first.
void giveup(Owner owner, const PassState& pass, std::function<void()> done);

/// The floor that the run is at.
int floorOf(const PassState& pass);
/// The run's bonuses, which its army fights with.
MainStats bonusesOf(const PassState& pass);
/// Whether the run's floor pays a reward before its fight; whether it sells one of three bonuses.
bool hasReward(const PassState& pass);
bool hasOffer(const PassState& pass);

/// What a bonus of `Jiacheng` adds, such as "攻击+30%".
std::string bonusText(const Row& bonus);
/// Whether so many stars pay for a bonus. If not, a message box says so.
bool canBuy(const Row& bonus, int stars);
/// Buys one of the bonuses on offer. `done` is told whether it was bought.
void buyBonus(Owner owner, const Row& bonus, std::function<void(bool isBought)> done);
/// What such a purchase does to the run.
void addBonus(PassState& pass, const Row& bonus);

/// Asks leave to fight for the run's floor. `done` is told whether it was given.
void askToFight(Owner owner, const PassState& pass, int difficulty, std::function<void(bool isGiven)> done);
/// The battle for the run's floor, for which the server has given leave.
std::unique_ptr<Scene> battleScene(const PassState& pass, int difficulty, PlayCard army, const TroopArmyPlan& enemy);
/// Shows what a floor has brought as a row of cards in the middle of `strip`.
void showPrizes(Node& strip, const std::vector<RewardSnap>& prizes);

/// Leaves for the hub's endless tab.
void toTaskLayer();

}  // namespace salient::WuXianLogic
