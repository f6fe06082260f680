#pragma once

#include <functional>
#include <optional>

#include "client/Com/Engine.h"
#include "common/Data/Occupation.h"

namespace salient {

/// What the opener of the pre-battle troop selection sees of it: the targets for the tutorial's finger.
class TroopSelection : public Node {
public:
    /// The list's first cell that shows a card of the occupation; null when there is none, or no list yet.
    virtual Node* getHelpBtn(Occupation occupation) const = 0;
    /// The fight or save button.
    virtual Node* getHelpBtn2() const = 0;
};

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
TroopSelection* openTroopSelection(Owner owner, TroopSelectionArgs args);

}  // namespace Routes
}  // namespace salient
