#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

namespace salient {

/// The four buttons beside the troop panel. The barracks and the line-up editor are the player's; star-up and advance
/// are for the card that is shown.
class TroopBar : public Node {
public:
    /// By the numbers of their names in the layout.
    enum class Button { Barracks = 1, StarUp, Advance, LineUp };

    TroopBar();

    /// Makes that card the bar's, and redraws the red points.
    void setNewID(Id soldierID);
    Node* button(Button button) const;

private:
    Id id_;
};

}  // namespace salient
