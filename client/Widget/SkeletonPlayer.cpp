/*
 * Extends a skeleton with completion callbacks and named event handlers. `Play` registers its
 * callback and then starts the animation, while events come in through `onSignal`, which looks up
 * the handler by the event's name and then plays a sound if the event asks for one.
 */
#include "client/Widget/SkeletonPlayer.h"

#include "base/Error.h"
#include "client/Com/SoundEffects.h"

namespace salient {
namespace {

// Called in the initializer list, so an empty path is rejected before the base class is
// constructed with it.
std::string_view notEmpty(std::string_view json) {
    base::require(!json.empty(), "json can't not be empty.");
    return json;
}

}  // namespace

SkeletonPlayer::SkeletonPlayer(std::string_view json, float scale) : Skeleton(notEmpty(json), scale) {}

void SkeletonPlayer::Play(std::string_view name, bool loop, std::function<void()> done) {
    if (done) whenComplete(name, std::move(done));
    setAnimation(name, loop);
}

void SkeletonPlayer::addEventHandler(std::string_view event, std::function<void()> handler) {
    addEventHandler(event, [handler = std::move(handler)](const std::string&) { handler(); });
}

void SkeletonPlayer::addEventHandler(std::string_view event, std::function<void(const std::string&)> handler) {
    handlers_.insert_or_assign(std::string(event), std::move(handler));
}

// Takes the one handler slot of "show", so a later `addEventHandler("show", ...)` replaces the
// fading.
void SkeletonPlayer::fadeOnCue(Node* words) {
    constexpr float kFadeSeconds = 0.1f;
    addEventHandler("show", [words = Ref(words)](const std::string& cue) {
        if (cue == "show_text") words->run(act::fadeIn(kFadeSeconds));
        if (cue == "hide") words->run(act::fadeOut(kFadeSeconds));
    });
}

void SkeletonPlayer::onSignal(const engine::SkeletonEvent& event) {
    if (event.signal != engine::SkeletonSignal::Event) return;
    if (const auto found = handlers_.find(event.name); found != handlers_.end()) {
        // A copy, since the handler may replace itself.
        base::guarded(std::function(found->second), event.text);
    }
    // Played in addition to a handler for "sound": the text "boom" plays res/sound/boom.mp3, and
    // an empty text plays nothing.
    if (event.name == "sound" && !event.text.empty()) se::PlayEffect(fmt::format("res/sound/{}.mp3", event.text));
}

}  // namespace salient
