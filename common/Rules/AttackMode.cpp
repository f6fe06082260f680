/*
 * Turns an attack pattern into the slots it reaches, each with the share of the effect that
 * arrives there. A query reads the army that the pattern aims at through `armies_` into a `Grid`
 * of pointers; the `Grid` picks slots by column, row, class or HP, and `atRate` or `weakening`
 * adds the rates. Since the pointers are read anew for each query, a unit that has fallen since
 * the last one is no longer found. The row and random selectors work without a `Grid`.
 */
#include "common/Rules/AttackMode.h"

#include <array>
#include <cstdlib>
#include <utility>

#include "common/Rules/Combatant.h"

namespace salient {
namespace {

using Slots = std::vector<Slot>;
using ColumnOrder = std::array<int, kGridSize>;

constexpr ColumnOrder kFromFront{1, 2, 3};
constexpr ColumnOrder kFromBack{3, 2, 1};
// The front column precedes the back one, so with the middle column empty a cross centres on
// column 1 if anyone stands there, and on column 3 otherwise.
constexpr ColumnOrder kFromMiddle{2, 1, 3};

constexpr std::array kPierceRates{0.8, 0.5, 0.2};
constexpr double kCrossRate = 0.3;
constexpr double kColumnRate = 0.5;
constexpr double kTwoColumnsRate = 0.3;
constexpr double kEveryoneRate = 0.25;

/// The shapes that patterns pick out of one army.
class Grid {
public:
    Grid(const Armies& armies, Side side) {
        for (Slot slot : kSlots) units_[slot] = armies({side, slot});
    }

    Slots column(int column) const {
        return occupied([&](Slot slot) { return columnOf(slot) == column; });
    }

    Slots firstColumn(const ColumnOrder& order) const {
        for (int candidate : order) {
            if (Slots slots = column(candidate); !slots.empty()) return slots;
        }
        return {};
    }

    /// The first two columns of the order, or the last two when the first is empty.
    Slots twoColumns(const ColumnOrder& order) const {
        // Only the first column of the order is tested. From the front, an empty column 1 gives
        // columns 2 and 3, but an occupied column 1 with an empty column 2 gives column 1 alone.
        // `first` is at most 1, so `first + 1` stays inside the order.
        const std::size_t first = column(order[0]).empty() ? 1 : 0;
        return joined(column(order[first]), column(order[first + 1]));
    }

    /// One unit of the first occupied column: the one level with the attacker, else the top one.
    Slots single(const ColumnOrder& order, std::optional<Slot> from) const {
        const Slots slots = firstColumn(order);
        if (slots.empty()) return {};
        for (Slot slot : slots) {
            if (from && rowOf(slot) == rowOf(*from)) return {slot};
        }
        return {slots.front()};
    }

    /// The front target and the units up to `depth` columns behind it.
    Slots pierced(std::optional<Slot> from, int depth) const {
        const Slots front = single(kFromFront, from);
        if (front.empty()) return {};
        // The front target passes the test itself, with 0 columns behind. The result follows
        // `kSlots`, and `weakening` hands out its rates in that order.
        return occupied([&](Slot slot) {
            const int behind = columnOf(slot) - columnOf(front[0]);
            return rowOf(slot) == rowOf(front[0]) && behind >= 0 && behind <= depth;
        });
    }

    Slots cross(std::optional<Slot> from) const {
        // Only in the middle column does the attacker's row count.
        const Slots centre = single(kFromMiddle, column(kFromMiddle[0]).empty() ? std::nullopt : from);
        if (centre.empty()) return {};
        return joined(
            centre, occupied([&](Slot slot) {
                // A distance of 1 in rows and columns together leaves out the diagonals: one row
                // and one column away adds up to 2. The centre itself has 0, so it is not listed
                // twice.
                return std::abs(rowOf(slot) - rowOf(centre[0])) + std::abs(columnOf(slot) - columnOf(centre[0])) == 1;
            }));
    }

    Slots weakest() const {
        const auto fraction = [&](Slot slot) { return units_[slot]->hp / units_[slot]->maxhp; };
        Slots found;
        for (Slot slot : kSlots) {
            // The strict comparison keeps the earlier slot on a tie: with 50 of 100 HP in one slot
            // and 100 of 200 in a later one, the earlier is healed.
            if (units_[slot] && (found.empty() || fraction(slot) < fraction(found[0]))) found = {slot};
        }
        return found;
    }

    Slots ofClass(Occupation occupation) const {
        return occupied([&](Slot slot) { return units_[slot]->occupation == occupation; });
    }

private:
    template <class Test>
    Slots occupied(Test test) const {
        Slots slots;
        for (Slot slot : kSlots) {
            // The pointer is checked before the test runs, so tests such as the one in `ofClass`
            // may dereference the unit.
            if (units_[slot] && test(slot)) slots.push_back(slot);
        }
        return slots;
    }

    static Slots joined(Slots first, const Slots& second) {
        first.insert(first.end(), second.begin(), second.end());
        return first;
    }

    SlotMap<const Combatant*> units_;
};

std::vector<TargetEntry> atRate(const Slots& slots, double rate = 1) {
    std::vector<TargetEntry> entries;
    for (Slot slot : slots) entries.push_back({slot, rate});
    return entries;
}

std::vector<TargetEntry> weakening(const Slots& slots) {
    std::vector<TargetEntry> entries;
    // The rate goes by the place in the list, not by the distance: if nobody stands directly
    // behind the front target, the unit two columns behind it gets 0.5 instead of 0.2. `at` throws
    // for a fourth slot; one row of three columns cannot supply it.
    for (Slot slot : slots) entries.push_back({slot, kPierceRates.at(entries.size())});
    return entries;
}

}  // namespace

FightAttackMode::FightAttackMode(Armies armies) : armies_(std::move(armies)) {}

FightAttackMode FightAttackMode::preview() {
    // Static, because the resolver hands out its address long after this function has returned.
    static const Combatant marker;
    return FightAttackMode([](Place place) { return place.side == Side::Right ? &marker : nullptr; });
}

std::vector<TargetEntry> FightAttackMode::getTargetsByAttackMode(AttackMode mode, std::optional<Slot> from,
                                                                 Side acting) const {
    // The side is settled here once, which is why the allied and enemy class patterns can share
    // their cases below.
    const Grid grid(armies_, isHealSkill(mode) ? acting : opposite(acting));
    const Slots allSlots(kSlots.begin(), kSlots.end());

    using enum AttackMode;
    switch (mode) {
        case Back: return atRate(grid.single(kFromBack, from));
        case PierceTwo: return weakening(grid.pierced(from, 1));
        case PierceRow: return weakening(grid.pierced(from, 2));
        case Cross: return atRate(grid.cross(from), kCrossRate);
        case FrontColumn: return atRate(grid.firstColumn(kFromFront), kColumnRate);
        case BackColumn: return atRate(grid.firstColumn(kFromBack), kColumnRate);
        case FrontTwoColumns: return atRate(grid.twoColumns(kFromFront), kTwoColumnsRate);
        case BackTwoColumns: return atRate(grid.twoColumns(kFromBack), kTwoColumnsRate);
        case Everyone: return atRate(allSlots, kEveryoneRate);
        // `Self`, `Everyone` and `AllAllies` do not look at who is there, so the caller has to
        // pass over empty slots. For a commander, who has no slot, `Self` reaches nobody.
        case Self: return atRate(from ? Slots{*from} : Slots{});
        case WeakestAlly: return atRate(grid.weakest());
        case AllAllies: return atRate(allSlots);
        case AlliedFrontColumn: return atRate(grid.column(1));
        case AlliedMiddleColumn: return atRate(grid.column(2));
        case AlliedBackColumn: return atRate(grid.column(3));
        case AlliedTanks:
        case EnemyTanks: return atRate(grid.ofClass(Occupation::Tank));
        case AlliedInfantry:
        case EnemyInfantry: return atRate(grid.ofClass(Occupation::Infantry));
        case AlliedArtillery:
        case EnemyArtillery: return atRate(grid.ofClass(Occupation::Artillery));
        // Leaves the switch for the same return that a code without a case reaches.
        case Front: break;
    }
    return atRate(grid.single(kFromFront, from));
}

std::vector<TargetEntry> FightAttackMode::getOneRowTarget(Side side) const {
    std::vector<TargetEntry> targets;
    for (Slot slot : kSlots) {
        // Empty slots do not end the search until a unit has been found; from then on the first
        // slot of another row does.
        if (!targets.empty() && rowOf(slot) != rowOf(targets.front().pos)) break;
        if (armies_({side, slot})) targets.push_back({slot});
    }
    return targets;
}

std::vector<Slot> FightAttackMode::getOneRowTargetFar(Side side) const {
    constexpr Slot kPairs[][2] = {{Slot::s2, Slot::s1}, {Slot::s4, Slot::s3}, {Slot::s6, Slot::s5}};
    Slots targets;
    for (const auto& pair : kPairs) {
        for (Slot slot : pair) {
            if (armies_({side, slot})) targets.push_back(slot);
        }
        if (!targets.empty()) break;
    }
    return targets;
}

std::vector<Slot> FightAttackMode::getRandomTarget(int count, const Dice& dice) {
    Slots left(kSlots.begin(), kSlots.begin() + 6);
    Slots drawn;
    while (!left.empty() && std::ssize(drawn) < count) {
        // The dice must stay within both bounds, the upper one included. Erasing the pick rules
        // out repeats: after one draw the next is made from 0 to 4. A count above six yields all
        // six slots, and one of zero or less yields none.
        const auto pick = left.begin() + dice(0, static_cast<int>(left.size()) - 1);
        drawn.push_back(*pick);
        left.erase(pick);
    }
    return drawn;
}

}  // namespace salient
