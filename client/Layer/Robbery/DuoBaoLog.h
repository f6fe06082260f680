#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Who has robbed whom, by day. Opening it answers the robbery's red point.
class DuoBaoLog : public Node {
public:
    DuoBaoLog();

    /// Opens it in a popup host.
    static void open();

private:
    void network_request();
    void createList();

    Ref<Node> panel_;
};

}  // namespace salient
