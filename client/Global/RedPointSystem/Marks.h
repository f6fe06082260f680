#pragma once

#include <algorithm>
#include <optional>
#include <set>
#include <utility>

namespace salient {

/// Which things carry one kind of mark. A key left out of a question means "any".
template <class Key>
class Marks {
public:
    void clear() { keys_.clear(); }
    void set(Key key, bool marked = true) {
        if (marked) keys_.insert(key);
    }
    bool has(std::optional<Key> key = {}) const { return key ? keys_.contains(*key) : !keys_.empty(); }

private:
    std::set<Key> keys_;
};

/// The same for the equipment slots of cards or commanders.
template <class Wearer>
class SlotMarks {
public:
    void clear() { slots_.clear(); }
    void set(Wearer wearer, int slot, bool marked) {
        if (marked) slots_.emplace(wearer, slot);
    }
    bool has(std::optional<Wearer> wearer = {}, std::optional<int> slot = {}) const {
        return std::ranges::any_of(slots_, [&](const auto& marked) {
            return (!wearer || marked.first == *wearer) && (!slot || marked.second == *slot);
        });
    }

private:
    std::set<std::pair<Wearer, int>> slots_;
};

}  // namespace salient
