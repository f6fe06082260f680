#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/Render/Frame.h"
#include "engine/Skeleton/SkeletonData.h"

namespace engine {

/// The body of one skeleton: where its bones are and what they show. It knows nothing of time passing or of signals.
class Figure {
public:
    /// `data` must outlive it.
    Figure(const SkeletonData& data, float scale);

    /// Takes the pose of an animation at a moment, or the setup pose without one.
    void pose(const SkeletonAnimation* animation, float time);

    /// The poses of the next so many seconds fade in from the present one.
    void blendFromHere(float seconds);
    void advanceBlend(float seconds) { blendLeft_ -= seconds; }
    void stopBlending() { blendLeft_ = 0; }

    /// False if the data has no such thing.
    bool setSkin(std::string_view name);
    bool setAttachment(std::string_view part, std::string_view attachment);

    Vec2 positionOf(std::size_t bone) const { return placed_[bone].transform.apply(Vec2{}); }
    Rect bounds();
    void draw(Renderer& renderer, const DrawState& state);

private:
    /// A bone with all that it inherits worked in.
    struct Placed {
        Affine transform;
        std::array<float, 4> tint{1, 1, 1, 1};
    };

    void blend();
    void place();
    /// Nullptr if the slot shows nothing now.
    const Frame* frameOf(const SkeletonData::Slot& slot);

    const SkeletonData& data_;
    float scale_;
    std::vector<float> values_;
    std::vector<Placed> placed_;
    /// Looked up when first shown.
    std::vector<Frame> frames_;

    const SkeletonData::Skin* skin_ = nullptr;
    SkeletonData::Skin attachments_;

    std::vector<float> blendFrom_;
    float blendSeconds_ = 0;
    float blendLeft_ = 0;
};

}  // namespace engine
