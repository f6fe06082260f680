#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"

namespace bake {

/// The numbers that make up a bone's pose, in the order of the baked form.
enum PoseValue { kX, kY, kRotation, kScaleX, kScaleY, kRed, kGreen, kBlue, kOpacity, kImage, kPoseValues };

/// The parts of a skeleton source, laid out as bones and slots.
class Rig {
public:
    /// One bone that shows a part; a part with copies has several.
    struct Instance {
        int bone = 0;
        double lag = 0;
    };

    explicit Rig(const base::Json& parts);

    const std::vector<Instance>& instancesOf(const std::string& part) const;
    double setupValue(int bone, PoseValue value) const { return bones_[bone].pose[value]; }
    /// The number of an image in the skeleton's list, to which it is added if need be. "-" is no image: -1.
    int imageNumber(std::string_view name);

    /// The members "bones", "slots" and "images" of the baked form.
    base::Json baked() const;

private:
    struct Bone {
        std::string name;
        int parent = -1;
        std::array<double, kPoseValues> pose{0, 0, 0, 1, 1, 1, 1, 1, 1, -1};
    };

    void place(const base::Json& parts, const std::string& name, std::size_t depth);
    Bone boneOf(const std::string& name, const base::Json& part, int parent);
    base::Json slotOf(const base::Json& part, int bone);
    int append(Bone bone);

    std::vector<Bone> bones_;
    std::map<std::string, std::vector<Instance>> instances_;
    std::vector<base::Json> slots_;
    std::vector<base::Json> images_;
};

/// Red, green and blue of "#rrggbb", from 0 to 1.
std::array<double, 3> parseSkeletonColor(std::string_view text);

}  // namespace bake
