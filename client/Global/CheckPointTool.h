#pragma once

#include "common/Data/Row.h"

/// The player's progress in the campaign: what the server's stage records say, and what this device remembers.
namespace salient::CheckPointTool {

/// A normal or elite chapter has so many stages, with consecutive ids that end on a multiple of it.
inline constexpr int kStagesPerChapter = 12;

/// Whether the server has opened the stage. If not, a toast says so.
bool checkOpen(int stageID);
bool checkPass(int stageID);

/// The highest normal stage ever won. Saving any other changes nothing; either way it gives the value from before.
int saveLastPassMapID(int stageID);
int getLastPassMapID();

/// The stage won last.
void saveNormalLastPassMapID(int stageID);
int getNormalLastPassMapID();

/// Notes a `GuanKaTemp` row as the stage entered last in its chapter: the truck waits there on the player's return.
void saveLastEntered(const Row& stage, int difficulty = 1);
/// Stage 1 when none is noted.
int getLastEntered(int bigChapterID, int chapter);

constexpr bool isChapterEndID(int stageID) {
    return stageID % kStagesPerChapter == 0;
}

/// Whether the stage ends a chapter and is the highest ever won, and the next is open but not passed.
bool isLastPass(int stageID);

/// The id under which a chapter has its chests and its story. Throws for a chapter without one.
int getChapterID(int bigChapterID, int chapter);

}  // namespace salient::CheckPointTool
