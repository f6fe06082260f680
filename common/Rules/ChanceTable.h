#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "common/Rules/Dice.h"

namespace salient {

/// Ids with their chances in per cent: what an enemy drops, or what a random marker of the map turns into.
class ChanceTable {
public:
    /// The candidates of a group's rows in `MapFunction02` (pickups) and `MapFunction03` (enemies).
    static ChanceTable ofPickups(int group);
    static ChanceTable ofEnemies(int group);

    /// Adds the entries of two "|"-lists, paired by position. An id without a chance is left out.
    void add(std::string_view ids, std::string_view chances);

    /// Whatever it can give.
    std::vector<int> ids() const;
    /// Rolls from 0 to 100 and adds the chances up, the smallest first, until they exceed the roll. So chances that add
    /// up to 100 still give nothing once in 101 times.
    std::optional<int> roll(const Dice& dice = rulesDice()) const;

private:
    struct Entry {
        int id;
        double pro;
    };

    static ChanceTable ofGroup(std::string_view table, int group);

    std::vector<Entry> entries_;
};

}  // namespace salient
