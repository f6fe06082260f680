/*
 * Builds a clipped skeleton figure for a commander or an enemy camp and plays its animations. The
 * mood methods go through playMood, which resets the pose before Play starts the animation; Play
 * by itself leaves the pose alone.
 */
#include "client/Widget/Card/CommanderAvatar.h"

#include "client/Global/PlayerInfo.h"
#include "engine/Render/ClippingNode.h"

namespace salient {

namespace {

constexpr Size kFrameSize{304, 272};
constexpr float kAvatarScale = 0.7f;

std::string skeletonFile(const AvatarDesc& desc) {
    using enum Constant::COUNTRY;
    static const std::map<Constant::COUNTRY, std::string_view> kCamps{
        {JAPAN, "japan"}, {GERMANY, "germany"}, {DEAD, "death"}, {ITALY, "italy"}};

    // Without a country the id picks the file, so 120 gives general_120.json. With one the id is
    // ignored, and a camp that is not in the map gets the general figure.
    if (!desc.country) return fmt::format("res/skeleton/general_{}.json", desc.id);
    if (!kCamps.contains(*desc.country)) return "res/skeleton/general.json";
    return fmt::format("res/ui_animation/map_{}.json", kCamps.at(*desc.country));
}

}  // namespace

CommanderAvatar::CommanderAvatar(const AvatarDesc& desc) {
    const float scale = desc.country ? kCampScale * desc.extraScale : desc.scale;
    frame_ = emplace<engine::ClippingNode>(kFrameSize * scale);
    skeleton_ = frame_->emplace<engine::Skeleton>(skeletonFile(desc), kAvatarScale * scale * desc.extraScale);
    skeleton_->setPosition(frame_->width() / 2, -1);
    setCascadeOpacity(true);
    setCascadeColor(true);
    PlayIdle(nullptr, true);
}

int CommanderAvatar::inUse() {
    return PlayerInfo::state.currentLeader ? PlayerInfo::state.currentLeader->leaderTempID : AvatarDesc{}.id;
}

void CommanderAvatar::Play(std::string_view name, Callback done, bool loop) {
    // Registered before the animation starts, and only if there is a callback.
    if (done) skeleton_->whenComplete(name, std::move(done));
    skeleton_->setAnimation(name, loop);
}

void CommanderAvatar::PlayByName(std::string_view name) {
    if (name.empty()) return PlayIdle(nullptr, true);
    playMood(name, nullptr, false);
    // Queued behind the mood, so idling begins when that has played through.
    skeleton_->addAnimation("idle", true);
}

void CommanderAvatar::playMood(std::string_view name, Callback done, bool loop) {
    // Clears what the previous animation left changed in the pose.
    skeleton_->setToSetupPose();
    Play(name, std::move(done), loop);
}

}  // namespace salient
