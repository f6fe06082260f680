#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// Asks for the update notice.
struct GetGengXinNoticeRequest : Basepack {
    static constexpr PackType kType{0x0A125001};

    struct Reply : ReplyRecord {
        std::string content;  ///< Empty when there is no notice.
        FIELDS(content)
    };
};

/// Asks for the notice of the start screen.
struct GetLoginNoticeRequest : Basepack {
    static constexpr PackType kType{0x0A125002};

    struct Reply : ReplyRecord {
        std::string content;  ///< Empty when there is none; line breaks may be written as backslash escapes.
        FIELDS(content)
    };
};

/// An announcement to everybody.
struct NoticeNotify : PushRecord {
    static constexpr PackType kType{0x0C125001};
    int type = 0;                    ///< 0 runs through the marquee.
    std::string content;             ///< A template with "&&" at each inserted value.
    std::vector<std::string> names;  ///< The inserted values, in order.
    FIELDS(type, content, names)
};

enum class Warning {
    Plain = 1,
    OfferRecharge = 3,
    TakenOver = 4,  ///< The connection ends, because the role plays on another one.
};

/// Tells the player why the server refused a request; the refused reply follows it. Or why it ends the connection.
struct WarningNotify : PushRecord {
    static constexpr PackType kType{0x0C100001};
    Warning type{};
    std::string tip;
    FIELDS(type, tip)
};

}  // namespace salient
