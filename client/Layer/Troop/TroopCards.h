#pragma once

#include <string>

#include "client/Global/CardRows.h"

// What the panels and popups of a troop card write about it.

namespace salient::TroopCards {

/// The level over the cap of the card's advance stage: "8/10".
std::string levelOfCap(const CardData& card);
/// The `SoldierJinJieTemp` row of an advance stage, which must exist.
const Row& stageRow(Occupation occupation, int jieDuan);
/// The highest level at an advance stage.
int levelCap(Occupation occupation, int jieDuan);
/// The `SoldierStar` row of a star, which must exist.
const Row& starRow(int star);
/// The experience over what the next level takes.
std::string expOf(const SoldierSnap& card);

/// The name of the arm that an occupation beats.
std::string beatenArm(Occupation occupation);

/// The `SkillTemp` row of the card's active skill; null when it has none.
const Row* activeSkill(const SoldierSnap& card);

}  // namespace salient::TroopCards
