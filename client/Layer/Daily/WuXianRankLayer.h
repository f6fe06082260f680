#pragma once

#include <vector>

#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/Window.h"
#include "common/Protocol/Rank.h"

namespace salient {

/// The ranking of the endless challenge.
class WuXianRankLayer : public Window {
public:
    explicit WuXianRankLayer(const std::vector<UnlimitRankData>& ranking);

private:
    static void updateData(Cell& cell, const UnlimitRankData& row);
};

}  // namespace salient
