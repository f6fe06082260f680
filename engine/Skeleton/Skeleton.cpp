/*
 * Joins the clock to the figure. `onUpdate` advances the playback, whose signals come back through
 * `raise` and whose changes of animation come through `beginMix`. Drawing and measuring go through
 * `posed`, which works the pose out on demand, so code that alters skin, attachments, animation or
 * time has to set `poseIsStale_`.
 */
#include "engine/Skeleton/Skeleton.h"

#include <algorithm>

#include "base/Error.h"
#include "engine/Skeleton/Figure.h"

namespace engine {

// The figure keeps a reference into the data, so `data_` has to be declared before `figure_`.
Skeleton::Skeleton(std::string_view file, float scale)
    : data_(SkeletonData::load(file)),
      figure_(std::make_unique<Figure>(*data_, scale)),
      playback_([this](const SkeletonEvent& event) { raise(event); },
                [this](const Playback::Entry& next) { beginMix(next); }) {
    enableUpdate();
}

// Defined here because the `unique_ptr` needs the complete `Figure` to delete it.
Skeleton::~Skeleton() = default;

Playback::Entry Skeleton::entryFor(std::string_view name, bool loop) const {
    // Static, because an entry holds a bare pointer to its animation. Its duration of 0 makes it
    // complete on the next advance.
    static const SkeletonAnimation kMissing;
    if (const auto found = data_->animations.find(name); found != data_->animations.end()) {
        return {found->first, &found->second, loop};
    }
    if (!data_->broken) base::report("skeleton {} has no animation \"{}\"", data_->file, name);
    return {std::string(name), &kMissing, false};
}

void Skeleton::setAnimation(std::string_view name, bool loop) {
    playback_.set(entryFor(name, loop));
}

void Skeleton::addAnimation(std::string_view name, bool loop) {
    playback_.add(entryFor(name, loop));
}

// If another animation cuts in, the callback stays, and removes the node when this name next
// completes.
void Skeleton::playAndRemove(std::string_view name) {
    whenComplete(name, [this] { removeFromParent(); });
    setAnimation(name);
}

void Skeleton::clearAnimation() {
    playback_.clear();
}

void Skeleton::setToSetupPose() {
    if (!isPlaying()) clearAnimation();
}

void Skeleton::setMix(std::string_view from, std::string_view to, float seconds) {
    // Dropping the old pair first leaves one entry for each pair, so the latest length counts.
    std::erase_if(mixes_, [&](const Mix& mix) { return mix.from == from && mix.to == to; });
    mixes_.push_back({std::string(from), std::string(to), seconds});
}

// Called while the playback still holds the old animation and its time, so `animation()` is the
// name being left.
void Skeleton::beginMix(const Playback::Entry& next) {
    const auto found =
        std::ranges::find_if(mixes_, [&](const Mix& mix) { return mix.from == animation() && mix.to == next.name; });
    if (found == mixes_.end()) {
        figure_->stopBlending();
    } else {
        // The change may come in the middle of an advance, so the old pose is taken afresh at the
        // exact moment it is left.
        poseIsStale_ = true;
        posed().blendFromHere(found->seconds);
    }
    poseIsStale_ = true;
}

void Skeleton::setSkin(std::string_view skin) {
    if (!figure_->setSkin(skin)) base::report("skeleton {} has no skin \"{}\"", data_->file, skin);
    poseIsStale_ = true;
}

void Skeleton::setAttachment(std::string_view part, std::string_view attachment) {
    if (!figure_->setAttachment(part, attachment)) {
        base::report("skeleton {} has no attachment \"{}\" on \"{}\"", data_->file, attachment, part);
    }
    poseIsStale_ = true;
}

// The flag is cleared as it is read, so several looks between two changes cost one pose.
Figure& Skeleton::posed() const {
    if (std::exchange(poseIsStale_, false)) {
        figure_->pose(playback_.current().animation, static_cast<float>(playback_.time()));
    }
    return *figure_;
}

std::optional<Vec2> Skeleton::bonePosition(std::string_view bone) const {
    const auto index = data_->findBone(bone);
    if (!index) return std::nullopt;
    return posed().positionOf(*index);
}

Rect Skeleton::localBounds() const {
    return posed().bounds();
}

Subscription Skeleton::listen(Owner owner, Listener listener) {
    // Dead entries are cleared out only here; until then `raise` skips them.
    std::erase_if(hearings_, [](const auto& hearing) { return !hearing->isLive(); });
    return Subscription(hearings_.emplace_back(new Hearing{{std::move(owner)}, std::move(listener)}));
}

void Skeleton::whenComplete(std::string_view animation, std::function<void()> callback) {
    completions_[std::string(animation)] = std::move(callback);
}

// A handler may destroy this node, so `self` is asked again before each further step. The order is
// `onSignal`, the listeners, then the completion callback.
void Skeleton::raise(const SkeletonEvent& event) {
    const Owner self(this);
    // Taken first, so that a handler which plays the animation anew can leave a callback for that next time.
    std::function<void()> completion;
    if (event.signal == SkeletonSignal::Complete) {
        if (auto entry = completions_.extract(event.animation)) completion = std::move(entry.mapped());
    }
    if (self.isAlive()) base::guarded([&] { onSignal(event); });
    // Goes over a copy, since a handler may call `listen` and so change the vector. The copied
    // pointers also keep each listener in existence while it runs.
    for (const auto& hearing : std::vector(hearings_)) {
        if (self.isAlive() && hearing->isLive()) base::guarded(hearing->listener, event);
    }
    if (completion && self.isAlive()) base::guarded(completion);
}

void Skeleton::onUpdate(float seconds) {
    if (!isPlaying()) return;
    // Advanced before the playback, so that a blend begun by a change within this step keeps its
    // full length.
    figure_->advanceBlend(seconds * timeScale_);
    poseIsStale_ = true;
    // A negative time scale counts as standing still: the clamp in `Playback::advance` needs a
    // step of at least 0.
    playback_.advance(std::max(0.0, static_cast<double>(seconds) * timeScale_));
    // A handler may have looked at the pose halfway.
    poseIsStale_ = true;
    // No update gets past the first line once nothing plays, so an unfinished blend would freeze
    // the figure between two poses.
    if (!isPlaying()) figure_->stopBlending();
}

void Skeleton::draw(Renderer& renderer, const DrawState& state) {
    if (state.tint.a > 0) posed().draw(renderer, state);
}

}  // namespace engine
