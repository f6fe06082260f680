/*
 * Joins template rows with the player's records. A StageView copies the record at the moment it is
 * made, and ChapterSummary adds up the views that getServerData() collects for a chapter. Neither
 * follows later changes, so both have to be made anew after one.
 */
#include "client/Layer/Campaign/StageView.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Error.h"
#include "client/Global/PlayerInfo.h"
#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"

namespace salient {

// Gives a pointer to a member, which callers apply to a record with `.*` or `->*`.
int GuanKaSnap::*flagOf(MarkerKind kind) {
    if (kind == MarkerKind::Yellow) return &GuanKaSnap::goldTan;
    return kind == MarkerKind::Blue ? &GuanKaSnap::silverTan : &GuanKaSnap::redTan;
}

bool hasMarker(int stageID, MarkerKind kind) {
    const GuanKaSnap* record = PlayerInfo::findGuanka(stageID);
    return record && record->*flagOf(kind) != 0;
}

StageView::StageView(const Row& stage) : row(&stage) {
    if (const GuanKaSnap* held = PlayerInfo::findGuanka(tempID())) {
        // Having a record at all is what makes a stage open, whatever the record says.
        open = true;
        record = *held;
    }
}

std::string StageView::attemptsText() const {
    return fmt::format("{}/{}", attemptsLeft(), row->text("numberLimit"));
}

std::vector<StageView> getServerData(int bigChapterID, int chapter) {
    std::vector<StageView> stages;
    for (const Row* row :
         DataManager::getDataTableByTowKeys("GuanKaTemp", "bigChapterID", bigChapterID, "chapter", chapter)) {
        stages.emplace_back(*row);
    }
    return stages;
}

ChapterSummary::ChapterSummary(const std::vector<StageView>& stages) {
    base::require(!stages.empty(), "a chapter has no stages");
    // The last stage speaks for the whole chapter here.
    difficulty = Difficulty{stages.back().row->integer("guanKaDiff")};
    chapterID = stages.back().row->integer("chapterID");
    for (const StageView& stage : stages) {
        open |= stage.open;
        // A stage that is not open has a zero record, so it clears allPassed and raises starsMax
        // but not starsGot.
        allPassed &= stage.record.isPass;
        starsGot += stage.record.maxPassStar;
        starsMax += FightStarCheck::kMaxStars;
    }
}

std::string_view ChapterSummary::stateWord() const {
    // Tested from the strongest state down, since a chapter with every star would otherwise count
    // as merely passed.
    if (!open) return "1_lock";
    if (starsGot == starsMax) return "1_3star";
    return allPassed ? "1_1star" : "1_unlock";
}

bool isBigChapterOpen(int bigChapterID) {
    return std::ranges::any_of(PlayerInfo::state.guanKaSnapList, [=](const GuanKaSnap& record) {
        const Row* stage = DataManager::getMapTemp(record.guanKaTempID);
        return stage && stage->integer("bigChapterID") == bigChapterID;
    });
}

}  // namespace salient
