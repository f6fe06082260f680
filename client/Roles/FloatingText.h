#pragma once

#include <string>

#include "client/Com/Engine.h"

/// What floats up from a unit and fades. It is added to the unit's parent, so it neither moves nor turns with the unit.
namespace salient::FloatingText {

void damage(const Node& unit, double amount, bool isCritical);
void damageOverTime(const Node& unit, double amount);
void heal(const Node& unit, double amount);
void miss(const Node& unit, Color tint = Color::White);
void skillName(const Node& unit, const std::string& name);

}  // namespace salient::FloatingText
