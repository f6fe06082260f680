#pragma once

#include <functional>

#include "client/Widget/JumpRouter.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The ways to get an item that nobody makes. Those that are stages have a button that leads there.
class EquipmentRight2 : public Node {
public:
    explicit EquipmentRight2(std::function<void()> onBack);

    void update(int tempID, bool canGoBack);

private:
    Ref<Node> root_;
    Ref<ListView1<GetWay>> list_;
};

}  // namespace salient
