#pragma once

#include <vector>

#include "client/Layer/Equipment/EquipmentRight1.h"
#include "client/Layer/Equipment/EquipmentRight2.h"

namespace salient {

/// The way from an item down into what it is made of. A column shows the steps; beside it stands the recipe of the last
/// one or, for what has none, the ways to get it.
class EquipGet : public Node {
public:
    explicit EquipGet(int tempID);

private:
    void descend(int tempID);
    void returnTo(std::size_t steps);
    void show();

    std::vector<int> path_;
    Ref<Node> root_;
    Ref<EquipmentRight1> recipe_;
    Ref<EquipmentRight2> ways_;
};

}  // namespace salient
