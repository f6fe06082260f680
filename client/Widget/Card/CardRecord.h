#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "common/Data/Award.h"
#include "common/Data/Occupation.h"
#include "common/Data/Row.h"

// What the cards look up about the things that they show.
namespace salient {

struct EmploySnap;
struct GoodsSnap;
struct SoldierSnap;

/// Reward popups and card lists take the awards of award strings as they are.
using AwardItem = Award;

/// What is known of one particular troop card or item beyond its template.
struct CardSnap {
    static CardSnap of(const SoldierSnap& card);
    static CardSnap of(const EmploySnap& mercenary);
    static CardSnap of(const GoodsSnap& goods);

    std::optional<int> tempID;
    std::optional<int> level;
    std::optional<int> jieDuan;
    std::optional<int> star;
    std::optional<int> fightValue;
};

/// A thing as a card shows it. A caller may change it and have the card draw it again.
struct CardRecord {
    const Row* row = nullptr;  ///< Its template; never null.
    std::string name;
    std::string iconName;
    std::string backName;  ///< The quality frame.
    int count = 0;
    std::string level;  ///< Empty for goods of no particular level.
    std::optional<int> fight;
    int star = 0;
    std::optional<int> jieDuan;

    /// A troop's own, or that of the wearer of equipment.
    Occupation occupation() const;
};

namespace CardLookup {

/// Items, and the currencies, which have item rows for the sake of their pictures.
bool isGoods(Constant::TYPETAB type);
/// Troop cards and their fragments.
bool isTroop(Constant::TYPETAB type);

/// The template of a thing. Null for an unknown id and, with a line in the log, for an unknown type.
const Row* templateOf(Constant::TYPETAB type, int id);

/// Nothing if the template is unknown, or a troop has no such advance stage. Without a count it is the bag's.
std::optional<CardRecord> recordOf(Constant::TYPETAB type, int id, std::optional<int> count, const CardSnap& snap);

/// The number in a column that only some tables have.
std::optional<int> optionalCell(const Row& row, std::string_view column);

/// What follows a name to make it that of a fragment.
inline constexpr std::string_view kFragmentSuffix = "碎片";

}  // namespace CardLookup
}  // namespace salient
