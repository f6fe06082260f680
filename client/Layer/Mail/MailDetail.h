#pragma once

#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Protocol/Mail.h"

namespace salient {

/// The popup of one mail: its text, and its attachments with the button that takes them.
class MailDetail : public CoverLayerManager {
public:
    /// Shows it on the running scene.
    static MailDetail* create(MailSnap mail);

    explicit MailDetail(MailSnap mail);

    /// `taken` runs once the attachments have been taken.
    void setCallBack(Owner owner, std::function<void()> taken) { onTaken_ = {std::move(owner), std::move(taken)}; }

private:
    void fillBody();
    void takeAttachments();

    MailSnap mail_;
    OwnedCallback onTaken_;
};

}  // namespace salient
