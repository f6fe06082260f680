#pragma once

#include "client/Com/Engine.h"
#include "client/Widget/Card/CardManager.h"
#include "common/Data/Occupation.h"

namespace salient {

struct SoldierSnap;

/// The six equipment places of a troop card, in the nodes "equip1" to "equip6" of a layout.
class EquipPlaces {
public:
    explicit EquipPlaces(Node& layout);

    /// Shows what the card wears, and an outline of what each other place takes.
    void show(Occupation occupation, const SoldierSnap& card);

    /// The picture in an empty place, which shows what belongs there.
    static std::string outlineOf(Occupation occupation, std::size_t bodyPart);

    /// By the body part, from 0.
    CardManager* card(int bodyPart) const { return cards_.at(static_cast<std::size_t>(bodyPart)).get(); }

private:
    std::array<Ref<CardManager>, Constant::kTroopEquipSlots> cards_;
};

}  // namespace salient
