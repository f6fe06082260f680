#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "engine/Math/Ease.h"
#include "engine/Math/Geometry.h"

namespace engine {

/// A pose is a flat list of numbers: these, for one bone after another. `kImage` is an index, or -1 for none.
namespace pose {
enum Value : std::uint8_t { kX, kY, kRotation, kScaleX, kScaleY, kRed, kGreen, kBlue, kOpacity, kImage, kPerBone };
}

/// Keyframes and events over a stretch of time.
struct SkeletonAnimation {
    struct Key {
        float time = 0;
        float value = 0;
        /// How the key is approached; without a curve it is reached in one step.
        std::optional<Ease> curve;
    };

    /// Moves one number of the pose.
    struct Track {
        std::size_t value = 0;
        float delay = 0;
        /// Repeats after so many seconds, if above 0.
        float period = 0;
        std::vector<Key> keys;

        float valueAt(float time) const;
    };

    struct Event {
        double time = 0;
        std::string name;
        std::string text;
    };

    double duration = 0;
    std::vector<Track> tracks;
    std::vector<Event> events;
};

/// A baked skeleton file. It never changes, and all skeletons made from one file share it.
struct SkeletonData {
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;

    /// A bone comes after its parent.
    struct Bone {
        std::string name;
        int parent = -1;
    };

    struct Slot {
        std::size_t bone = 0;
        Vec2 anchor;
        std::optional<Size> size;
        bool additive = false;
        ByName<int> attachments;
    };

    /// Images by bone.
    using Skin = std::map<std::size_t, int>;

    /// From the cache. A missing or malformed file is reported, once, and gives a skeleton that is `broken`.
    static std::shared_ptr<const SkeletonData> load(std::string_view file);
    /// Skeletons that exist keep their data.
    static void clearCache();
    /// Throws if anything is malformed or out of range.
    static SkeletonData parse(const base::Json& json);

    /// The first bone of that name.
    std::optional<std::size_t> findBone(std::string_view name) const;

    std::string file;
    bool broken = false;
    float scale = 1;
    std::vector<std::string> images;
    std::vector<Bone> bones;
    std::vector<float> setupPose;
    /// In drawing order.
    std::vector<Slot> slots;
    ByName<Skin> skins;
    ByName<SkeletonAnimation> animations;
};

}  // namespace engine
