#pragma once

#include "common/Data/Id.h"

namespace salient {

/// What an older card is asked to show: a template, or one particular troop card. `CardId{}` is nothing.
class CardId {
public:
    CardId(int tempID = 0) : tempID_(tempID) {}
    CardId(Id soldierID) : soldierID_(soldierID) {}

    /// 0 or none, unless it is of that kind.
    int tempID() const { return tempID_; }
    Id soldierID() const { return soldierID_; }

    explicit operator bool() const { return tempID_ != 0 || soldierID_; }
    bool operator==(const CardId&) const = default;

private:
    int tempID_ = 0;
    Id soldierID_;
};

}  // namespace salient
