#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/Network/NetworkManager.h"
#include "common/Data/Award.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// One of the things that a draw has brought.
struct DrawnThing {
    Award drawn;
    Award got;  ///< Fragments, if the player had the troop already.

    bool isNewTroop() const { return got.type == Constant::TYPETAB::SOLDIER; }
};

/// A draw that has succeeded.
struct Draw {
    int type = 0;   ///< The pool.
    int times = 1;  ///< 1 or 10.
    std::vector<std::string> awards;
    std::vector<AwardSnap> soilderSnaps;  ///< What drawn entries of the same id have turned into.
    int totalPoint = 0;                   ///< Only the older reveal knows points
    std::vector<AwardSnap> snaps;         ///< and what they are for.

    std::vector<DrawnThing> things() const;
};

/// Draws from a pool. `done` gets nothing if the server refused, or if its answer was lost.
void drawCards(Owner owner, int type, int times, std::function<void(std::optional<Draw>)> done);

}  // namespace salient
