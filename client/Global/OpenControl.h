#pragma once

#include <optional>

#include "common/Data/FunctionID.h"
#include "common/Data/Row.h"

/// Which features the player's level has opened. Every entry to a feature asks here first.
namespace salient::OpenControl {

enum class type {
    isOpen = 0,
    isClose = 1,   ///< At every level.
    isLessLv = 2,  ///< The player's level is too low.
};

enum class Tip { Silent, Show };

/// Tests true when the feature is open: `if (!OpenControl::getData(func::mail, Tip::Show)) return;`
struct Answer {
    type code = type::isOpen;
    std::optional<int> openlevel;  ///< Absent for a function without a row.

    explicit operator bool() const { return code == type::isOpen; }
};

const Row* getOpenData(func function);
/// A function without a row is open. With `Tip::Show` a message box says why a locked one is locked.
Answer getData(func function, Tip tip = Tip::Silent);

struct FormationCount {
    int count = 0;      ///< Open slots of the line-up.
    int nextLevel = 0;  ///< The level that opens another; 0 when none does.
};
FormationCount getFormationCount();
/// The level at which the line-up has `slots` open slots.
std::optional<int> getOpenLevel(int slots);

}  // namespace salient::OpenControl
