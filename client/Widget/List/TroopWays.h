#pragma once

#include <set>

#include "client/Widget/JumpRouter.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The ways to get a troop's fragments, each with a button that leads there.
class TroopWays : public ListView1<GetWay> {
public:
    explicit TroopWays(const ListOptions& options);

    void show(int tempID);

private:
    void fill(Cell& cell, const GetWay& way);

    Ref<Node> none_;
    std::set<int> spent_;  ///< The jumps that this troop's list does not offer again.
};

}  // namespace salient
