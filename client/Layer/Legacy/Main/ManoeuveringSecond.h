#pragma once

#include <vector>

#include "client/Layer/Legacy/Main/Manoeuvering.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The older exchange of troops beside the line-up editor: the slot to change, and all of the player's cards. It
/// changes the editor's cards alone; the editor saves them.
class ManoeuveringSecond : public OlderPanel {
public:
    /// `slots` must outlive it.
    explicit ManoeuveringSecond(Manoeuvering::Slots& slots);

    /// Selects the slot with that serial.
    void setDate(int serial);

private:
    using Line = std::vector<Id>;

    void fillLine(Cell& cell, const Line& line);
    void pick(Id soldierID);
    void exchangeTroop();
    bool isFielded(Id soldierID) const;

    Manoeuvering::Slots& slots_;
    int levelPoint_less_;  ///< The command points left.
    Manoeuvering::Slot* slot_ = nullptr;
    Id picked_;
    ManoeuveringCard* preview_;
    ListView1<Line>* list_;
};

}  // namespace salient
