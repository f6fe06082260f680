#pragma once

#include <functional>

#include "client/Widget/Overlay.h"

namespace salient {

/// Welcomes a commander who has just been unlocked. Its button removes it.
class UnlockCommanderSuccess : public Veil {
public:
    explicit UnlockCommanderSuccess(int leaderTempID);

    void setOnTap(std::function<void()> callback) { onTap_ = std::move(callback); }

private:
    std::function<void()> onTap_;
};

}  // namespace salient
