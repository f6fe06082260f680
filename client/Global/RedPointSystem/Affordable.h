#pragma once

#include <vector>

#include "common/Data/Award.h"
#include "common/Data/Occupation.h"
#include "common/Data/Row.h"
#include "common/Protocol/GoodsRecords.h"
#include "common/Rules/CommanderRecipe.h"

/// What the player could do right now with what he holds. A missing template row means no.
namespace salient {

struct CardData;
struct CommanderEntry;

namespace Affordable {

/// The bag holds an equipment for a body part of a wearer that is not wearing one there.
bool toEquip(Occupation wearer, const std::vector<BagGoodsSnap>& worn, int bodyPart);
bool toLevelUp(const GoodsSnap& equipment);
bool toAdvance(const GoodsSnap& equipment);

bool toAdvance(const CardData& card);
bool toStarUp(const CardData& card);
/// `troop` is a `SoldierTemp` row. A troop that the player owns is not recruited again.
bool toRecruit(const Row& troop);

bool toUnlock(const CommanderEntry& commander);
bool toPromote(const CommanderEntry& commander);

/// `recipe` is an `EquipProductTemp` row of something made of materials and coins.
bool toCraft(const Row& recipe);
bool toCompose(const CommanderRecipe& recipe);
/// Those held of a fragment of commander equipment. They are kept outside the bag.
int countFragments(int goodsTempID);

}  // namespace Affordable
}  // namespace salient
