/*
 * Turns an animation and a moment into something that can be drawn. `pose` fills one flat list of
 * numbers, layer over layer, and `place` multiplies them down the bone tree into a transform and a
 * tint for each bone. `bounds` and `draw` read both results, so a pose must be taken before either
 * is called: until then the list is empty.
 */
#include "engine/Skeleton/Figure.h"

#include <algorithm>
#include <cmath>

#include "engine/Render/FrameCache.h"

namespace engine {
namespace {

constexpr float kFullTurn = 360;
constexpr float kFaintest = 1.0f / 255;

// A size given by the slot wins over the frame's. The corner is moved back by the anchor, so that
// the anchored point lands on the bone's origin.
Rect rectOf(const SkeletonData::Slot& slot, const Frame& frame) {
    const Size size = slot.size.value_or(frame.size);
    return {-size.at(slot.anchor), size};
}

// The cast cuts fractions off: 255 at a factor of 0.5 gives 127.
Color tinted(Color color, const std::array<float, 4>& tint) {
    const auto channel = [](int value, float factor) { return static_cast<int>(static_cast<float>(value) * factor); };
    return {channel(color.r, tint[0]), channel(color.g, tint[1]), channel(color.b, tint[2]), channel(color.a, tint[3])};
}

}  // namespace

Figure::Figure(const SkeletonData& data, float scale)
    : data_(data), scale_(scale * data.scale), placed_(data.bones.size()), frames_(data.images.size()) {}

// The order of the layers decides who wins, as each overwrites the one before: setup pose, skin,
// tracks, attachments. Blending comes after them, because it needs the finished target.
void Figure::pose(const SkeletonAnimation* animation, float time) {
    values_ = data_.setupPose;
    const auto dress = [this](const SkeletonData::Skin& images) {
        // With ten numbers to a bone and the image last, bone 2 keeps its image at 2 * 10 + 9 =
        // 29.
        for (const auto& [bone, image] : images)
            values_[bone * pose::kPerBone + pose::kImage] = static_cast<float>(image);
    };
    if (skin_) dress(*skin_);
    if (animation) {
        for (const auto& track : animation->tracks) values_[track.value] = track.valueAt(time);
    }
    dress(attachments_);
    if (blendLeft_ > 0) blend();
    place();
}

// Copies the numbers as they stand, so the old animation must have been posed just before. If a
// blend is still running they are already mixed, and the new blend goes on from there without a
// jump.
void Figure::blendFromHere(float seconds) {
    blendFrom_ = values_;
    blendSeconds_ = blendLeft_ = seconds;
}

void Figure::blend() {
    // The share of the old pose falls from 1 to 0: with 0.1 s left of 0.4 s it is a quarter. The
    // cap matters when a negative step has raised `blendLeft_` above its start.
    const float share = std::min(1.0f, blendLeft_ / blendSeconds_);
    for (std::size_t index = 0; index < values_.size(); ++index) {
        const std::size_t kind = index % pose::kPerBone;
        // From 350 to 10 degrees the gap is 340, which the remainder turns into -20; at a share of
        // 0.5 the angle is then 0. An image is an index, so it changes at once.
        const float gap = blendFrom_[index] - values_[index];
        // A wheel that has turned far takes the short way to its new angle.
        if (kind != pose::kImage)
            values_[index] += share * (kind == pose::kRotation ? std::remainder(gap, kFullTurn) : gap);
    }
}

// One pass is enough because a parent always has a lower index than its children, so `above` is
// already up to date.
void Figure::place() {
    const Placed origin{.transform = {scale_, 0, 0, scale_, 0, 0}};
    for (std::size_t bone = 0; bone < placed_.size(); ++bone) {
        const float* value = &values_[bone * pose::kPerBone];
        const int parent = data_.bones[bone].parent;
        const Placed& above = parent < 0 ? origin : placed_[static_cast<std::size_t>(parent)];
        Placed& placed = placed_[bone];
        placed.transform = above.transform * Affine::from({value[pose::kX], value[pose::kY]}, value[pose::kRotation],
                                                          {value[pose::kScaleX], value[pose::kScaleY]});
        for (std::size_t channel = 0; channel < placed.tint.size(); ++channel) {
            // Clamping before the product keeps a curve that overshoots from brightening the
            // children. A parent at 0.5 and a child at 0.5 give 0.25.
            placed.tint[channel] = above.tint[channel] * std::clamp(value[pose::kRed + channel], 0.0f, 1.0f);
        }
    }
}

bool Figure::setSkin(std::string_view name) {
    const auto found = data_.skins.find(name);
    if (found != data_.skins.end()) skin_ = &found->second;
    return found != data_.skins.end();
}

// Only the first slot on the bone is searched. An unknown name leaves the earlier choice in place.
bool Figure::setAttachment(std::string_view part, std::string_view attachment) {
    const auto bone = data_.findBone(part);
    const auto slot = bone ? std::ranges::find(data_.slots, *bone, &SkeletonData::Slot::bone) : data_.slots.end();
    if (slot == data_.slots.end()) return false;
    if (attachment.empty()) {
        attachments_.erase(*bone);
        return true;
    }
    const auto image = slot->attachments.find(attachment);
    // The image may be -1, which hides the part.
    if (image != slot->attachments.end()) attachments_[*bone] = image->second;
    return image != slot->attachments.end();
}

const Frame* Figure::frameOf(const SkeletonData::Slot& slot) {
    const float image = values_[slot.bone * pose::kPerBone + pose::kImage];
    // An eased track can yield fractions: 2.7 shows image 2, and anything below 0 shows none.
    const bool exists = image >= 0 && image < static_cast<float>(frames_.size());
    if (!exists || placed_[slot.bone].tint.back() < kFaintest) return nullptr;
    const auto index = static_cast<std::size_t>(image);
    if (!frames_[index]) frames_[index] = FrameCache::get(data_.images[index]);
    return &frames_[index];
}

Rect Figure::bounds() {
    std::optional<Rect> all;
    for (const auto& slot : data_.slots) {
        const Frame* frame = frameOf(slot);
        if (!frame) continue;
        const Rect box = placed_[slot.bone].transform.apply(rectOf(slot, *frame));
        all = all ? all->united(box) : box;
    }
    return all.value_or(Rect{});
}

void Figure::draw(Renderer& renderer, const DrawState& state) {
    for (const auto& slot : data_.slots) {
        const Frame* frame = frameOf(slot);
        if (!frame) continue;
        const Placed& placed = placed_[slot.bone];
        frame->draw(renderer, {state.toWorld * placed.transform, tinted(state.tint, placed.tint), state.globalZ},
                    rectOf(slot, *frame), slot.additive ? Blend::Additive : Blend::Normal);
    }
}

}  // namespace engine
