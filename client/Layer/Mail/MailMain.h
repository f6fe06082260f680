#pragma once

#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Mail.h"

namespace salient {

/// The list of the player's mail. Mail that arrives while it is open is added.
class MailMain : public Node {
public:
    MailMain();

    /// Mail of kind 2 first, then the system's, then the rest; the newest first within each.
    static void sort(std::vector<MailSnap>& mails);
    /// "2024-3-7 9:05", in local time.
    static std::string timeText(std::int64_t milliseconds);

    /// "( read/all )".
    std::string getLabelNum() const;

private:
    void show(std::vector<MailSnap> mails);
    void showCounts();
    void fill(Cell& cell, const MailSnap& mail);
    void open(Id mailID);
    void showRead(Id mailID);
    void remove(Id mailID);

    Ref<Node> panel_;
    Ref<ListView1<MailSnap>> list_;
    bool isKnown_ = false;  ///< The server has told it.
};

}  // namespace salient
