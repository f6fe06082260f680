#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Row.h"

namespace salient {

class BaseRichText;

/// The icon, name and description of a skill, 230 by 84 points from its lower left corner.
class SkillBlock : public Node {
public:
    /// `folder` of the layouts has its own.
    explicit SkillBlock(std::string_view folder = "ncsui");

    /// A row of `SkillTemp`, with its numbers in the description and its level on a badge.
    void showSkill(const Row& skill);
    /// A row of `GroupSkillTemp`.
    void showCombination(const Row& skill);

private:
    void show(std::string_view icon, const Row& skill, std::string_view name, std::string_view numbers);

    Ref<BaseRichText> description_;
};

}  // namespace salient
