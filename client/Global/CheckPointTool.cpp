/*
 * Answers questions about campaign progress from two sources. Whether a stage is open or passed
 * comes from the records in `PlayerInfo`, while the highest win, the last win and the last stage
 * entered in each chapter are kept as local settings. `isLastPass` combines both with the template
 * table.
 */
#include "client/Global/CheckPointTool.h"

#include <fmt/format.h>

#include "base/Error.h"
#include "client/Com/Routes/Toast.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Settings.h"
#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient::CheckPointTool {
namespace {

constexpr std::string_view kHighestWonKey = "lastpassmapid";
constexpr std::string_view kLastWonKey = "normallastpassmapid";
constexpr int kFirstStage = 1;

std::string lastEnteredKey(int bigChapterID, int chapter) {
    return fmt::format("{}_{}", bigChapterID, chapter);
}

}  // namespace

bool checkOpen(int stageID) {
    if (PlayerInfo::findGuanka(stageID)) return true;
    Routes::showToast("关卡尚未开启!");
    return false;
}

bool checkPass(int stageID) {
    const GuanKaSnap* record = PlayerInfo::findGuanka(stageID);
    return record && record->isPass;
}

int saveLastPassMapID(int stageID) {
    const int before = getLastPassMapID();
    // Elite and boss stages have ids beyond all others: one of them here would end every offer of a next chapter.
    const Row* stage = DataManager::getMapTemp(stageID);
    // A stage without a template row doesn't count as aside, so its id is saved if it is higher.
    const bool isAside = stage && Difficulty{stage->integer("guanKaDiff")} != Difficulty::Normal;
    // With 30 stored, winning normal stage 31 stores 31 and returns 30; winning stage 12 stores
    // nothing and also returns 30.
    if (before < stageID && !isAside) Tool::setIntegerForKey(kHighestWonKey, stageID);
    return before;
}

int getLastPassMapID() {
    return Tool::getIntegerForKey(kHighestWonKey);
}

void saveNormalLastPassMapID(int stageID) {
    Tool::setIntegerForKey(kLastWonKey, stageID);
}

int getNormalLastPassMapID() {
    return Tool::getIntegerForKey(kLastWonKey);
}

// Writes "1|7" for stage 7 at difficulty 1, under the key "1_3" for chapter 3 of big chapter 1.
// `getLastEntered` depends on this order of fields, as it takes the second.
void saveLastEntered(const Row& stage, int difficulty) {
    Tool::setStringForKey(lastEnteredKey(stage.integer("bigChapterID"), stage.integer("chapter")),
                          fmt::format("{}|{}", difficulty, stage.text("tempID")));
}

int getLastEntered(int bigChapterID, int chapter) {
    const auto fields = Tool::splitIntegers(Tool::getStringForKey(lastEnteredKey(bigChapterID, chapter)), '|');
    // A chapter with nothing stored yields fewer than two fields.
    return fields.size() > 1 ? fields[1] : kFirstStage;
}

bool isLastPass(int stageID) {
    const GuanKaSnap* next = PlayerInfo::findGuanka(stageID + 1);
    // Stage 24 qualifies when 25 has a template and an open record not yet passed, 24 is a
    // multiple of 12, and 24 is the highest win.
    return DataManager::getMapTemp(stageID + 1) && next && !next->isPass && isChapterEndID(stageID) &&
           stageID == getLastPassMapID();
}

int getChapterID(int bigChapterID, int chapter) {
    const Row& stage = DataManager::requireItem("GuanKaTemp", "bigChapterID", bigChapterID, "chapter", chapter);
    base::require(!stage.text("chapterID").empty(), "chapterID不能为空");
    return stage.integer("chapterID");
}

}  // namespace salient::CheckPointTool
