#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Layer/Campaign/HostedPanel.h"
#include "common/Data/Row.h"

namespace salient {

/// The conditions of each star in words, from a stage's two evaluation columns. A condition is told under the first
/// star that needs it, but the third repeats the limits on losses and rounds with its own numbers. Under the first
/// star, a condition that is not told leaves an empty line.
std::array<std::vector<std::string>, 3> starConditionLines(std::string_view conditions, std::string_view parameters);

/// The popup that tells what each of a stage's stars takes.
class GetStarTips : public HostedPanel {
public:
    explicit GetStarTips(const Row& stage);
};

}  // namespace salient
