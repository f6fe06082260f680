#include "common/Protocol/Guide.h"

#include <algorithm>

#include "base/Log.h"
#include "server/Game/Roles.h"

namespace salient::server {
namespace {

/// The client takes the highest stored step for its place in the guide, so these are never stored.
constexpr int kFirstTrackingStep = 10501;

GuideStepsReply reportStep(Visit& visit, const NewGuideRequest& request) {
    const int step = given(request.guideStep);
    if (step >= kFirstTrackingStep) {
        base::log("server: tracking step {}", step);
        return {};
    }
    refuseUnless(step >= 0);
    std::vector<int>& steps = visit.player().state<GuideProgress>().steps;
    if (!std::ranges::binary_search(steps, step)) steps.insert(std::ranges::upper_bound(steps, step), step);
    return {.guideSteps = steps};
}

GuideStepsReply listSteps(Player& player, const GetAllGuideRequest&) {
    return {.guideSteps = player.state<GuideProgress>().steps};
}

const Registration guideHandlers{reportStep, listSteps};

}  // namespace
}  // namespace salient::server
