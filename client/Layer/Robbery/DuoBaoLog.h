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

    Ref<Node> panel_;
    bool isKnown_ = false;  ///< The server has answered.
};

}  // namespace salient
