#pragma once

#include <string>
#include <vector>

#include "client/Layer/Campaign/StageView.h"

namespace salient {

/// A chapter at one difficulty, as a page of the legacy campaign shows it.
struct ChapterView {
    ChapterView(const Row& chapter, Difficulty difficulty);

    /// Null if the difficulty has no such stage.
    const StageView* stage(int number) const;
    bool isOpen() const;

    int chapterID;
    Difficulty difficulty;
    int allStar = 0;  ///< Those of stages beyond the barracks too.
    std::vector<StageView> stages;
};

/// The page and the difficulty with which the pages of a big chapter open.
struct PageChoice {
    int chapter = 1;
    Difficulty difficulty = Difficulty::Normal;

    /// The first normal stages, unless another choice has been saved.
    static PageChoice load(int bigChapterID);
    static void save(const Row& stage);
};

}  // namespace salient
