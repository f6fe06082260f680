#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A still row of seven places for stars, filled from the left and centred on its position.
class StarBar : public Node {
public:
    enum class Look { Large = 1, Small = 2 };

    explicit StarBar(Look look = Look::Large);

    void setStar(int star);
};

}  // namespace salient
