#pragma once

#include <functional>
#include <optional>

#include "client/Com/Engine.h"
#include "common/Data/Occupation.h"

namespace salient {

struct TroopSelectionArgs {
    /// The mode of a selection that only saves the line-up.
    static constexpr int kSaveOnly = 100;

    /// `kSaveOnly`, the `mapType` of the stage ahead, or nothing for the battlefield race.
    std::optional<int> mode;
    /// Runs once the server has saved the line-up, by when the selection is gone.
    std::function<void()> callBack{};
    /// Runs when the player leaves without saving.
    std::function<void()> closeCallBack{};
};

namespace Routes {

/// Opens the selection over the running scene. The callbacks are dropped with `owner`; the line-up is stored anyway.
void openTroopSelection(Owner owner, TroopSelectionArgs args);

/// For the tutorial's finger: the open selection's first cell that shows a card of the occupation, and its fight or
/// save button. Null while there is no such thing.
Node* troopSelectionCell(Occupation occupation);
Node* troopSelectionButton();

}  // namespace Routes
}  // namespace salient
