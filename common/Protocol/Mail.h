#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// A mail.
struct MailSnap {
    Id mailID;
    Id receiveID;
    std::string sender;
    std::string title;
    std::string content;
    int mailType = 0;           ///< 0 from the system, anything else from a player.
    std::string mailItem;       ///< The attachment as an award string; empty for none.
    std::int64_t sendTime = 0;  ///< Milliseconds since the epoch.
    bool isRead = false;
    FIELDS(mailID, receiveID, sender, title, content, mailType, mailItem, sendTime, isRead)
};

/// Asks for the mailbox.
struct GetAllMailRequest : Basepack {
    static constexpr PackType kType{0x0A115000};

    struct Reply : ReplyRecord {
        std::vector<MailSnap> mailSnaps;
        FIELDS(mailSnaps)
    };
};

/// Writes to another player. No screen sends it.
struct SendMailRequest : Basepack {
    static constexpr PackType kType{0x0A115002};
    std::optional<std::string> receiverNickName;
    std::optional<std::string> title;
    std::optional<std::string> content;
    FIELDS(receiverNickName, title, content)
};

/// Marks a mail as read.
struct LookMailRequest : Basepack {
    static constexpr PackType kType{0x0A115003};
    std::optional<Id> mailID;
    FIELDS(mailID)
};

/// Takes the attachment of a mail.
struct SingleExtractMailItemRequest : Deal {
    static constexpr PackType kType{0x0A115004};
    std::optional<Id> mailID;
    FIELDS(mailID)
};

/// Asks for the count of unread mail.
struct GainUnreadMailRequest : Basepack {
    static constexpr PackType kType{0x0A115006};

    struct Reply : ReplyRecord {
        int number = 0;
        FIELDS(number)
    };
};

/// A mail arrived.
struct NewMailNotify : PushRecord {
    static constexpr PackType kType{0x0C115004};
    MailSnap snap;
    FIELDS(snap)
};

/// The count of unread mails changed.
struct UnreadMailNotify : PushRecord {
    static constexpr PackType kType{0x0C115005};
    int number = 0;
    FIELDS(number)
};

}  // namespace salient
