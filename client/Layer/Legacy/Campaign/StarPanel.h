#pragma once

#include <vector>

#include "client/Com/Engine.h"
#include "client/Layer/Legacy/Campaign/ChapterView.h"

namespace salient {

/// The stars won on a page of the legacy campaign, with chests at 6, 12 and 18. One that waits to be opened glitters,
/// and leads to the window of the chapter's chests.
class StarPanel : public Node {
public:
    StarPanel();

    /// Asks which chests are open, and shows the panel anew.
    void awardStatusRequest(const ChapterView& view);

private:
    void ask();
    void createAward();
    void openAward();

    int chapterID_ = 0;
    int difficulty_ = 0;
    int allStar_ = 0;
    std::vector<int> star_;  ///< The chests that have been opened.
};

}  // namespace salient
