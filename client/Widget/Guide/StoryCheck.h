#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The moments that may have a talk (the `type` of `npcTalk`), each with what its condition value is.
enum class StoryMoment {
    TaskRewarded = 1,   ///< the task's template
    BigChapter = 2,     ///< the big chapter picked
    ChapterOpened = 3,  ///< the chapter
    StagePassed = 4,    ///< the last normal stage passed
    EventClosed = 5,    ///< the event point's template
};

namespace StoryCheck {

/// Plays the talk of a moment over the whole scene of `creator`, bars and all, if there is one and this player has not
/// begun it before. A creator without a scene has it wait until he is on stage. Answers whether there is a talk; only
/// then does `NET_TALK_OVER` follow.
bool talk(StoryMoment moment, int conditionID, Node& creator);

}  // namespace StoryCheck
}  // namespace salient
