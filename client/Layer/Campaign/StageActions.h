#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"

// What the campaign's maps and popups do alike.

namespace salient {

/// Opens a chapter from its node on the map of its big chapter: its own map, or else the popup of its boss.
void openChapter(int bigChapterID, int chapter, const ChapterSummary& summary);

/// Starts a stage for which the server has given leave: on its tactical map, or straight with its battle.
void playStage(const Row& stage);

/// Offers today's attempts back for diamonds.
void offerAttemptReset(const Owner& owner, const StageView& stage);

/// After a refusal to enter a stage: says so and offers stamina for diamonds, if that is all that the player lacks.
void offerStaminaFor(const Row& stage);

/// Closes the clouds, announces the boss of a stage that has been entered and starts the battle against it.
/// `onCovered` runs behind the clouds, and holds nodes only by `Ref`.
void startBossBattle(const Row& stage, std::function<void()> onCovered = nullptr);

}  // namespace salient
