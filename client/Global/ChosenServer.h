#pragma once

#include <string>

namespace salient {

/// The game server. It is chosen before a login begins, and so outlives the login's state.
struct ChosenServer {
    int GAME_CUR_SERVER_ID = 0;
    std::string GAME_CUR_SERVER_NAME;
    std::string GAME_SERVER_IP_ADDRESS;  ///< Of the server that was entered.
    int GAME_SERVER_IP_PORT = 0;
};

inline ChosenServer chosenServer;

}  // namespace salient
