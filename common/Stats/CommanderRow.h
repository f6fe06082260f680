#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "common/Data/PropertyAddition.h"
#include "common/Data/Row.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// A commander at one rank: his `ZhiHuiGuanTemp` row, overlaid by the rank's `ZhiHuiGuanJinJieTemp` and
/// `ZhiHuiGuanPinJieProperty` rows. It reads like a `Row`.
class CommanderRow {
public:
    /// The price in medals of a commander who cannot be unlocked.
    static constexpr int kUnobtainable = 99999;

    /// Nothing for an unknown commander or rank. `credit` is the player's, which decides the price in medals.
    static std::optional<CommanderRow> find(int leaderTempID, int pingJie, int credit = 0);
    /// The highest rank.
    static int topRank();

    const std::string& text(std::string_view column) const { return rowWith(column).text(column); }
    int integer(std::string_view column) const { return rowWith(column).integer(column); }
    double number(std::string_view column) const { return rowWith(column).number(column); }

    /// The medals that unlock him.
    int needsCount() const { return needsCount_; }
    /// The flat amounts that he adds to every troop while he is in use, by his rank and by what he wears.
    MainStats bonus(std::span<const BagGoodsSnap> worn) const;

private:
    CommanderRow(const Row& commander, const Row& rank, const Row& property, int needsCount);

    const Row& rowWith(std::string_view column) const;

    const Row* commander_;
    const Row* rank_;
    const Row* property_;
    int needsCount_;
};

}  // namespace salient
