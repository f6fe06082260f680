/*
 * Turns a contract's demands on one skeleton into faults recorded in the Content. The constructor
 * looks the skeleton up once, and the checks read its animations, events and bones and return the
 * object for chaining. When the skeleton is missing the constructor reports it, and the later
 * checks stay silent.
 */
#include "tools/bake/skeleton/Check.h"

#include <algorithm>

#include "tools/bake/Contract.h"

namespace bake {
namespace {

// The null value is static because SkeletonCheck keeps a reference to what is returned.
// "res/roles/a.json" and "roles/a.json" find the same entry.
const base::Json& outlineOf(Content& content, std::string_view file) {
    static const base::Json kMissing;
    constexpr std::string_view kRoot = "res/";
    const auto found = content.skeletons().find(file.starts_with(kRoot) ? file.substr(kRoot.size()) : file);
    return found == content.skeletons().end() ? kMissing : found->second;
}

}  // namespace

SkeletonCheck::SkeletonCheck(Content& content, std::string_view file)
    : content_(content), file_(file), skeleton_(outlineOf(content, file)) {
    content_.expect(!skeleton_.isNull(), "there is no skeleton {}", file_);
}

const SkeletonCheck& SkeletonCheck::plays(std::string_view animation) const {
    content_.expect(skeleton_.isNull() || has(animation), "{} has no animation \"{}\"", file_, animation);
    return *this;
}

const SkeletonCheck& SkeletonCheck::plays(std::initializer_list<std::string_view> animations) const {
    for (const std::string_view animation : animations) plays(animation);
    return *this;
}

const SkeletonCheck& SkeletonCheck::raises(std::string_view animation, std::string_view event, int times) const {
    const int found = count(animation, event);
    // The count is judged only where the animation exists. Its absence is left to plays() below,
    // which makes one fault of it instead of two.
    content_.expect(!has(animation) || found == times, "{}: \"{}\" raises \"{}\" {} times instead of {}", file_,
                    animation, event, found, times);
    return plays(animation);
}

const SkeletonCheck& SkeletonCheck::hasParts(std::initializer_list<std::string_view> parts) const {
    for (const std::string_view part : parts) {
        const bool found = std::ranges::any_of(skeleton_["bones"].items(),
                                               [&](const base::Json& bone) { return bone["name"].text() == part; });
        content_.expect(skeleton_.isNull() || found, "{} has no part \"{}\"", file_, part);
    }
    return *this;
}

int SkeletonCheck::count(std::string_view animation, std::string_view event) const {
    // A baked event is [time, name, text], so entry 1 is its name.
    return static_cast<int>(std::ranges::count(skeleton_["animations"][animation]["events"].items(), event,
                                               [](const base::Json& entry) { return entry.at(1).text(); }));
}

}  // namespace bake
