#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/Global/Celebrations.h"
#include "client/Widget/Card/CardRecord.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The popup that shows what the player has just received. The caller adds it to the scene:
///
///     runningScene().add(std::make_unique<AwardShow>(awards, "领取物品"), OverlayZ::kDetail);
///
/// Closing it sends `NET_TASK_AWARD_CLOSE`.
class AwardShow : public Veil {
public:
    /// The title's characters must be in the title font (docs/art-kit.md). With a task, that task's story follows.
    AwardShow(std::vector<AwardItem> awards, std::string title, std::optional<int> taskID = {});

    /// The tutorial's hook, called as the popup is confirmed.
    void setHelpTap(Owner owner, std::function<void()> callback) {
        helpCallBack_ = {std::move(owner), std::move(callback)};
    }

protected:
    void onEnter() override { Celebrations::begin(*this); }

private:
    void close();

    std::optional<int> taskID_;
    OwnedCallback helpCallBack_;
};

}  // namespace salient
