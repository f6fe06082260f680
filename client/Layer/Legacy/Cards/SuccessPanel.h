#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

namespace salient {

/// A panel that celebrates a troop card's new star. It can be shown again for another card.
class SuccessPanel : public Node {
public:
    SuccessPanel();

    void show(Id soldierID);

private:
    void playStars(int star);

    Ref<Node> frame_;  ///< Also carries the figure and the stars.
};

}  // namespace salient
