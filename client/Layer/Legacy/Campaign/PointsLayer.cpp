/*
 * Builds a page for each chapter of a big chapter and decides which of them opens. The big chapter
 * comes from the caller or from the setting, the page and its difficulty from `PageChoice`. The
 * chapters, `pages_` and the pager share one order, so an index found in the first serves for all
 * three.
 */
#include "client/Layer/Legacy/Campaign/PointsLayer.h"

#include <algorithm>

#include "client/Com/Routes/Legacy.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Settings.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Legacy/Campaign/ChapterView.h"
#include "client/Layer/Legacy/Campaign/PointsPage.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/Older/PagerView.h"
#include "client/Widget/Transition/Loading.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr std::string_view kBigChapterSetting = "fight_chapter";
constexpr Size kBackSize{94, 58};
constexpr Vec2 kBackInset{10, 10};

}  // namespace

std::unique_ptr<Scene> PointsLayer::scene(std::optional<int> bigChapter) {
    auto scene = std::make_unique<MainScene>();
    scene->isShowButtom(false);
    scene->hand()->showNewUI(false);
    auto* layer = scene->add(std::make_unique<PointsLayer>(bigChapter), {}, OlderGuide::kPageTag);
    layer->pointAtBarracks();
    return scene;
}

PointsLayer::PointsLayer(std::optional<int> bigChapter) {
    int big = bigChapter.value_or(Tool::toInt(Tool::getStringForKey(kBigChapterSetting)));
    // An id without a row, from the caller or the setting, gives way to 1. The setting is then
    // written with the id that is really shown.
    if (!DataManager::getDataItem("BigChapterTemp", "tempID", big)) big = 1;
    Tool::setStringForKey(kBigChapterSetting, std::to_string(big));

    PagerAdapter pages;
    const Rows& chapters = DataManager::getDataInsertTable("ChapterTemp", "bigChapterID", big);
    for (const Row* chapter : chapters) {
        auto page = std::make_unique<PointsPage>(*chapter);
        // The reference has to be taken before the move, which leaves `page` null. The pages go to
        // the pager; `pages_` only refers to them.
        pages_.emplace_back(page.get());
        pages.push_back(std::move(page));
    }
    auto* pager = emplace<PagerView>();
    pager->setAdapter(std::move(pages));

    const PageChoice choice = PageChoice::load(big);
    const auto chosen =
        std::ranges::find(chapters, choice.chapter, [](const Row* row) { return row->integer("tempID"); });
    // With chapters 4, 5 and 6, a saved 5 gives index 1 and a saved 9 gives 0. The big chapter
    // must have at least one chapter, as page 0 is used in any case.
    const auto index = chosen == chapters.end() ? 0 : chosen - chapters.begin();
    // This draws the saved difficulty even if it is closed. `choose` then moves the marker to its
    // tab or, for a closed one, says why and leaves the drawing as it is.
    pages_[index]->initData(choice.difficulty);
    pages_[index]->choose(choice.difficulty);
    pager->setEnterPage(static_cast<int>(index));

    auto* back = add(Button::create({.img = {"back.png"},
                                     .size = kBackSize,
                                     .pos = VisibleRect::leftBottom() + kBackInset,
                                     .ap = AnchorPoint::LeftBot,
                                     .name = "btn_back"}),
                     1);
    back->onTap([] { Loading::goTo(Routes::olderChapterScene); });
}

void PointsLayer::pointAtBarracks() const {
    // The hint goes to the first page, whichever one opens: to barracks 1 until the first lesson
    // is recorded, then to barracks 3 for the next.
    const bool isFirst = !PlayerInfo::getHelpIndext(Lesson::FirstStage);
    OlderGuide::pointAt(pages_.front()->find(isFirst ? "Points1" : "Points3"),
                        isFirst ? Lesson::FirstStage : Lesson::Deployment);
}

}  // namespace salient
