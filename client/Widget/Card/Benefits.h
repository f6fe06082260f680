#pragma once

#include <string_view>

#include "client/Com/Engine.h"
#include "common/Data/Row.h"

namespace salient {

/// Writes what a combination gives, by its row of `GroupSkillTemp`, into the view's places `bonus1` to `bonus4`, each
/// with a label `text`: "攻击+10%" with the sign "+". The places left over are hidden.
void showBenefits(Node& view, const Row& skill, std::string_view sign = "+");

}  // namespace salient
