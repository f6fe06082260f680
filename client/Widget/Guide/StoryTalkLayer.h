#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Row.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

/// A story dialogue over the dimmed screen. It takes every touch, and each tap shows the next line; the tap after the
/// last removes it and sends `NET_TALK_OVER`. Missing rows are reported and passed over, so that event always comes.
class StoryTalkLayer : public engine::ColorLayer {
public:
    /// The talk counts as played from now on. Not so with `isFightHelper`, which is for the opening battle: there is
    /// no player yet, and the old instructor speaks for him.
    explicit StoryTalkLayer(int talkID, bool isFightHelper = false);

    /// From now on each line also gives way by itself, once there was time to read it.
    void playByItself();

    /// Whether this player has begun the talk before.
    static bool wasPlayed(int talkID);
    /// Whether a dialogue is on the running scene.
    static bool isPlaying();

protected:
    void onEnter() override;

private:
    void showNextLine();
    void awaitReader();
    void resetTalkContent(const Row& line);
    void showSpeaker(const Row& line, bool onLeft);
    void finish();

    Rows lines_;
    std::size_t shown_ = 0;
    bool playsByItself_ = false;
    int ownSpeaker_;
    Ref<Node> speaker_;
    Ref<Node> box_;
};

}  // namespace salient
