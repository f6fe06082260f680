#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// Resumes play on a socket that was opened again.
struct ReconnectRequest : Basepack {
    static constexpr PackType kType{0x0A145004};
    std::optional<std::string> token;
    FIELDS(token)

    struct Reply : ReplyRecord {
        int isConnect = 0;  ///< 1 when play goes on.
        FIELDS(isConnect)
    };
};

}  // namespace salient
