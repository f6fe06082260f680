/*
 * Builds the map of a big chapter in one go, in the constructor: `Panel_1` to `Panel_5` take the
 * chapters by their place in the table. For each chapter the stages are fetched once, and the
 * flag, the stars, the tap and the tax chest follow from them. The route wraps the map in a scene
 * of its own that leads back to the choice of chapters.
 */
#include "client/Layer/Legacy/Campaign/Chapter.h"

#include <algorithm>

#include "client/Com/Routes/Legacy.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Campaign/StageActions.h"
#include "client/Layer/Legacy/Campaign/TaxChest.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kPanels = 5;
/// The normal stage whose loss the enemy does not survive for long.
constexpr int kKeyStage = 8;

constexpr float kFlagScale = 0.5f;
constexpr Vec2 kFlagOffset{50, 80};
constexpr Vec2 kChestOffset{174, 58};

const char* enemyFlag(int bigChapterID) {
    switch (bigChapterID) {
        case 2: return "germany";
        case 3: return "italy";
        default: return "japan";
    }
}

const char* ownFlag() {
    switch (Constant::COUNTRY{PlayerInfo::state.player.camp}) {
        case Constant::COUNTRY::GERMANY: return "germany";
        case Constant::COUNTRY::RUSSIA: return "russian";
        case Constant::COUNTRY::AMERICA: return "USA";
        default: return "china";
    }
}

bool isKeyStagePassed(const std::vector<StageView>& stages) {
    return std::ranges::any_of(stages, [](const StageView& stage) {
        // The number alone would not do: `guanKa` numbers the stages within a difficulty, so stage
        // 8 of another one must not count.
        return stage.record.isPass && Difficulty{stage.row->integer("guanKaDiff")} == Difficulty::Normal &&
               stage.row->integer("guanKa") == kKeyStage;
    });
}

/// The last stage with a tax that the player has reached without leaving one behind; null if there is none.
const StageView* taxStage(const std::vector<StageView>& stages) {
    const StageView* last = nullptr;
    for (const StageView& stage : stages) {
        // Relies on the stages coming in the order of play. With stages 1 to 3 passed, 4 not, and
        // taxes on 2 and 5, the answer is stage 2. The pointer leads into the caller's vector and
        // must not outlive it.
        if (!stage.record.isPass) break;
        if (!stage.row->text("intervalHour").empty()) last = &stage;
    }
    return last;
}

// The first state that fits wins: locked, then gold for all passed, then red for the key stage,
// else unlocked. Gold and red go with the player's own flag, the other two with the enemy's. Big
// chapter 2 with normal stage 8 passed but others still open flies the player's flag in
// `idle_red`; before that it is `germany` in `idle_unlock`.
std::unique_ptr<engine::Skeleton> flagOf(int bigChapterID, const std::vector<StageView>& stages) {
    const ChapterSummary summary(stages);
    const char* state = "idle_unlock";
    if (!summary.open) {
        state = "idle_lock";
    } else if (summary.allPassed) {
        state = "idle_gold";
    } else if (isKeyStagePassed(stages)) {
        state = "idle_red";
    }
    const bool isOwn = summary.open && (summary.allPassed || isKeyStagePassed(stages));
    auto flag = std::make_unique<engine::Skeleton>(
        fmt::format("res/ui_animation/{}.json", isOwn ? ownFlag() : enemyFlag(bigChapterID)), kFlagScale);
    flag->setAnimation(state, true);
    return flag;
}

}  // namespace

std::unique_ptr<Scene> Routes::olderBigChapterScene(int bigChapterID) {
    auto scene = std::make_unique<MainScene>();
    scene->isShowButtom(false);
    scene->hand()->useTaskBtn();
    scene->backTo(Routes::olderChapterScene);
    scene->emplace<Chapter>(bigChapterID);
    return scene;
}

Chapter::Chapter(int bigChapterID) : bigChapterID_(bigChapterID) {
    Node* map = add(csh::create(fmt::format("res/ccsui/BigChapter{}.json", bigChapterID)));
    map->find("btn_back")->setVisible(false);
    const Rows& chapters = DataManager::getDataInsertTable("ChapterTemp", "bigChapterID", bigChapterID);
    for (int index = 0; index < kPanels; ++index) {
        auto* panel = map->find<ui::Widget>(fmt::format("Panel_{}", index + 1));
        panel->setVisible(index < std::ssize(chapters));
        // Visibility serves as the bounds check here: with three chapters, panels 4 and 5 are
        // hidden and `chapters[3]` is not read.
        if (panel->isVisible()) buildPanel(*panel, *chapters[index]);
    }
    OlderGuide::pointAt(map->find("Panel_1"), Lesson::FirstStage);
}

void Chapter::buildPanel(ui::Widget& panel, const Row& chapter) {
    const int number = chapter.integer("tempID");
    const std::vector<StageView> stages = getServerData(bigChapterID_, number);
    const ChapterSummary summary(stages);
    panel.find<engine::Label>("name")->setText(chapter.text("chapterName"));
    panel.add(flagOf(bigChapterID_, stages))->setPosition(kFlagOffset);

    // A closed chapter can be tapped too, to say why it is closed, so this comes before the return
    // below.
    panel.onTap([big = bigChapterID_, number, summary] {
        if (summary.open) return openChapter(big, number, summary);
        ShowText::createAndRun("完成前一个战役所有训练关后才开启此战役!");
    });
    if (!summary.open) return;

    // Takes just `img_bg` out of the layout. It has to be detached within this statement, at whose
    // end the rest of the layout goes.
    Node* stars = panel.add(csh::createNormal("res/ccsui/Star.json")->child("img_bg")->detach());
    stars->find<engine::Label>("lab_star1")->setText(std::to_string(summary.starsGot));
    stars->find<engine::Label>("lab_star2")->setText(std::to_string(summary.starsMax));
    if (const StageView* taxed = taxStage(stages)) {
        panel.emplace<TaxChest>(*taxed, isCollecting_)->setPosition(kChestOffset);
    }
}

}  // namespace salient
