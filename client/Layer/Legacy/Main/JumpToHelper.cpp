/*
 * Puts a touch-blocking layer over the running scene, tries a jump, and then either removes the
 * layer or runs the caller's fallback, if there is one.
 */
#include "client/Layer/Legacy/Main/JumpToHelper.h"

#include <algorithm>

#include "client/Widget/JumpRouter.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

/// The jumps that need no fallback once they have opened.
constexpr int kLeavingJumps[] = {101, 103, 104, 105, 107, 109, 111, 113};

}  // namespace

Ref<JumpToHelper> JumpToHelper::JumpToFunction(int jumpID, const std::function<void()>& fallback) {
    Ref layer = runningScene().emplace<JumpToHelper>();
    const bool hasOpened = JumpRouter::jump_logic(jumpID, JumpCaller::OlderHelper);
    // A listed jump that failed to open gets the fallback too.
    if (hasOpened && std::ranges::count(kLeavingJumps, jumpID) > 0) {
        layer->removeFromParent();
    } else if (fallback) {
        fallback();
    }
    return layer;
}

}  // namespace salient
