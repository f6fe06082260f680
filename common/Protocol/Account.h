#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// Asks the login server for the game servers.
struct ServerListRequest : Basepack {
    static constexpr PackType kType{0x0A111002};
    std::optional<std::string> imei;
    std::optional<std::string> publishChannel;
    std::optional<std::string> mac;
    std::optional<std::string> groupID;
    FIELDS(imei, publishChannel, mac, groupID)

    struct Reply : ReplyRecord {
        std::string server;  ///< Records joined by "|", each of ten fields joined by ",".
        FIELDS(server)
    };
};

/// Reports a step of the login road for statistics.
struct StepTraceRequest : Basepack {
    static constexpr PackType kType{0x0A111007};
    std::optional<std::string> terminalPlatform;
    std::optional<std::string> publishChannel;
    std::optional<std::string> version;
    std::optional<std::string> imei;
    std::optional<int> step;
    FIELDS(terminalPlatform, publishChannel, version, imei, step)
};

/// Signs in on the login server with the token that a token service issued.
struct TokenLoginRequest : Basepack {
    static constexpr PackType kType{0x0A111011};
    std::optional<std::string> token;
    std::optional<std::string> reserved;  ///< Always sent empty.
    FIELDS(token, reserved)

    struct Reply : ReplyRecord {
        int result = 0;  ///< 1 signed in, -6 the token is no longer valid.
        std::string username;
        FIELDS(result, username)
    };
};

}  // namespace salient
