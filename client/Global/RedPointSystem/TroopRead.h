#pragma once

#include <optional>
#include <vector>

#include "common/Data/Id.h"
#include "common/Stats/EquipmentHelper.h"

namespace salient {

/// The marks that say which troop of the line-up can be improved now. In a query, an argument left out means "any".
namespace TroopRead {

/// Works out the marks, and starts the timer that keeps them current.
void init();
/// Stops that timer.
void stop();

bool isHasRed();

/// Marks the line-up slots that have opened since the last count.
void checkFormation();
bool getFormation(int slot);
/// Clears a slot's mark; true when it had one.
bool clickFormation(int slot);

/// Marks a card as new.
void checkNewCard(Id soldierID);
bool getCard(Id soldierID);
/// Clears a card's mark; true when it had one.
bool clickCard(Id soldierID);

/// An equipment of the bag fits the empty body part; the worn one can be levelled up; it can advance.
bool checkSlotNum(std::optional<Id> soldierID = {}, std::optional<int> bodyPart = {});
bool checkEquipLv(std::optional<Id> soldierID = {}, std::optional<int> bodyPart = {});
bool checkEquipJinjie(std::optional<Id> soldierID = {}, std::optional<int> bodyPart = {});
/// The card can advance; it can gain a star; a group skill opens at its star.
bool checkJinjie(std::optional<Id> soldierID = {});
bool checkStar(std::optional<Id> soldierID = {});
bool checkSkill(std::optional<Id> soldierID = {});
/// The troop template can be recruited.
bool checkZhaoMu(std::optional<int> tempID = {});

/// The player has the materials and the coins for a product, or for any product of a kind.
bool checkCreat(int productID);
bool checkCreat(RecipeKind kind);

// Each of these has its marks worked out again within a fifth of a second, followed by one `NET_TROOP_RED` for all.
void updateEquip();  ///< Includes the next two.
void updateEquipLv();
void updateEquipJinjie();
void updateJinjie();
void updateStar();
void updateSkill();
void updateZhaoMu();

}  // namespace TroopRead
}  // namespace salient
