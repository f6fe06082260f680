#pragma once

#include <optional>
#include <string>

#include "common/Data/Row.h"

namespace salient {

/// The `proType` of a recipe.
enum class RecipeKind { TroopEquipment = 1, Material = 2, CommanderEquipment = 3 };

}  // namespace salient

/// Questions about an equipment template.
namespace salient::EquipmentHelper {

struct Info {
    const Row* stats;  ///< Of `EquipLevelTemp`; never null.
    std::string name;
};
/// An item's stats at a level. Where it has no such level, those of the item it advances into, under its own name.
std::optional<Info> getInfo(int goodsTempID, int level);

/// None of its rows is null.
struct AdvancePreview {
    const Row* stats;    ///< The target's `EquipLevelTemp` row at the item's level.
    const Row* advance;  ///< The `EquipJinJieTemp` row, with the price.
    const Row* target;   ///< The target's `EquipTemp` row.
};
/// What an item becomes by advancing; nothing when it does not advance.
std::optional<AdvancePreview> getJinjieInfo(int goodsTempID, int level);

/// The `EquipProductTemp` row that makes an item.
const Row* getEquipMaterial(int goodsTempID);
/// A material's row, which says where to get it.
const Row* getPath(int materialID);
/// The `LevelConsumeMoneyTemp` row, whose `costMoney` raises an item to `level`.
const Row* getLvMoney(int level);
/// An item's highest level; 0 when it has no levels.
int getLvMax(int goodsTempID);

}  // namespace salient::EquipmentHelper
