/*
 * Narrows the stages of a chapter to one difficulty, and remembers for each big chapter which page
 * and difficulty to open with. The choice is a string of the form `chapter|difficulty`, stored
 * under the big chapter's id.
 */
#include "client/Layer/Legacy/Campaign/ChapterView.h"

#include <algorithm>

#include "client/Global/Settings.h"
#include "common/Data/Tool.h"

namespace salient {

ChapterView::ChapterView(const Row& chapter, Difficulty difficulty)
    : chapterID(chapter.integer("tempID")),
      difficulty(difficulty),
      stages(getServerData(chapter.integer("bigChapterID"), chapterID)) {
    // Has to come before the sum, or `allStar` would count the other difficulties too.
    std::erase_if(stages,
                  [=](const StageView& stage) { return Difficulty{stage.row->integer("guanKaDiff")} != difficulty; });
    for (const StageView& stage : stages) allStar += stage.record.maxPassStar;
}

const StageView* ChapterView::stage(int number) const {
    const auto found =
        std::ranges::find(stages, number, [](const StageView& stage) { return stage.row->integer("guanKa"); });
    // Points into `stages`, so it is good only until this view is assigned or destroyed.
    return found == stages.end() ? nullptr : &*found;
}

bool ChapterView::isOpen() const {
    return std::ranges::any_of(stages, &StageView::open);
}

PageChoice PageChoice::load(int bigChapterID) {
    const auto fields = Tool::splitIntegers(Tool::getStringForKey(std::to_string(bigChapterID)), '|');
    // "3|2" gives chapter 3 at Elite. The chapter's number is not checked here; `PointsLayer`
    // opens its first page for an unknown one.
    const bool isWhole = fields.size() == 2 && fields[1] >= static_cast<int>(Difficulty::Normal) &&
                         fields[1] <= static_cast<int>(Difficulty::Boss);
    return isWhole ? PageChoice{fields[0], Difficulty{fields[1]}} : PageChoice{};
}

void PageChoice::save(const Row& stage) {
    Tool::setStringForKey(stage.text("bigChapterID"),
                          fmt::format("{}|{}", stage.text("chapter"), stage.text("guanKaDiff")));
}

}  // namespace salient
