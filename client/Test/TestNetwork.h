#pragma once

#include "client/Com/Engine.h"
#include "native/GameSocket.h"

namespace salient {

/// Opens and closes the game socket by hand, to the developers' own server. It logs what the socket reports.
class TestNetwork : public Layer {
public:
    TestNetwork();

private:
    static void onConnectClicked();
    static void onDisconnectClicked();
    static void recv(const SocketReport& report);
};

}  // namespace salient
