#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A commander's large portrait, with his name and his camp's waving flag. It is empty until `show` is called.
class CommanderHead : public Node {
public:
    CommanderHead();

    /// A commander whom the player has yet to unlock is grey.
    void show(int leaderTempID);

private:
    Ref<Node> head_;
    int shown_ = 0;
};

}  // namespace salient
