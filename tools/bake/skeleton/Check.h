#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "base/Json.h"

namespace bake {

class Content;

/// Checks on one baked skeleton, for contracts; see `Content::skeleton`. A missing file is one fault and no more.
class SkeletonCheck {
public:
    SkeletonCheck(Content& content, std::string_view file);

    const SkeletonCheck& plays(std::string_view animation) const;
    const SkeletonCheck& plays(std::initializer_list<std::string_view> animations) const;
    /// The animation exists and raises the event exactly `times` times.
    const SkeletonCheck& raises(std::string_view animation, std::string_view event, int times) const;
    const SkeletonCheck& hasParts(std::initializer_list<std::string_view> parts) const;

private:
    bool has(std::string_view animation) const { return skeleton_["animations"].contains(animation); }
    int count(std::string_view animation, std::string_view event) const;

    Content& content_;
    std::string file_;
    const base::Json& skeleton_;
};

}  // namespace bake
