#pragma once

#include "client/Widget/JumpRouter.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The ways to get a thing, each with a button that leads there.
class WayList : public ListView1<GetWay> {
public:
    WayList(const ListOptions& options, std::vector<GetWay> ways);
};

}  // namespace salient
