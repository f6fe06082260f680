/*
 * Puts together the campaign's entry scene from a background, a map of chapters, a title and the
 * strip of big chapters. The strip leads: its choice, including the first one it reports while
 * being built, goes to select, which changes the other parts to match. Changes in the player's
 * data go to the chapter map by a path of their own.
 */
#include "client/Layer/Campaign/Chapter2.h"

#include "client/Com/Routes/Campaign.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Settings.h"
#include "client/Layer/Campaign/BottomList.h"
#include "client/Layer/Campaign/ChapterMain.h"
#include "client/Layer/Campaign/CheckPoint.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Geometry.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr Vec2 kStripPlace{480, 0};
constexpr Vec2 kTitlePlace{480, 436};

int lastOpen() {
    // The saved big chapter counts only if the loop finds none open. Otherwise the highest open id
    // wins: with 1 and 2 open the result is 2, whatever was saved.
    int last = Tool::getIntegerForKey(CheckPoint::kBigChapterKey, 1);
    for (int id = 1; id <= std::ssize(DataManager::getTempData("BigChapterTemp")); ++id) {
        if (isBigChapterOpen(id)) last = id;
    }
    return last;
}

}  // namespace

std::unique_ptr<Scene> Chapter2::scene(std::optional<int> bigChapterID) {
    auto scene = std::make_unique<NewMainScene>(
        HubOptions{.uifiles = {"res/package/zhangjieditu_1.plist", "res/ChapterUI/chapter_1.plist"}});
    auto* layer = scene->emplace<Chapter2>(bigChapterID);
    scene->backToTown();
    scene->showNewUI(true);
    HelpLogic::resumeLessons(GuidePage::Chapters);
    // This waits until the layer is in the scene, because the help is attached to the layer's
    // parent, which the constructor does not have yet.
    layer->showHelpLayer();
    return scene;
}

Chapter2::Chapter2(std::optional<int> bigChapterID)
    : background_(emplace<ui::Image>()), nodes_(emplace<ChapterMain>()), title_(emplace<ui::Image>()) {
    background_->setPosition(VisibleRect::center());
    UIScale::place(title_, kTitlePlace);
    UIScale::place(emplace<BottomList>(bigChapterID.value_or(lastOpen()), [this](int id) { select(id); }), kStripPlace);
    // This must follow the strip, whose constructor calls select and so gives nodes_ its map.
    // ChapterMain::update works on that map.
    PlayerInfo::keepShown(this, [this] { nodes_->update(); });
}

void Chapter2::select(int bigChapterID) {
    background_->setImage(fmt::format("res/chapter_bg/map0{}.jpg", bigChapterID));
    // The fit is done again after each change of image. For id 3 the images are map03.jpg and
    // 03a.png.
    UIScale::setBmgScaleFill(background_);
    title_->setImage(fmt::format("zhangjie/0{}a.png", bigChapterID));
    nodes_->show(bigChapterID);
    StoryCheck::talk(StoryMoment::BigChapter, bigChapterID, *this);
}

void Chapter2::showHelpLayer() {
    if (!HelpLogic::isOn(Lesson::FirstStage) && !HelpLogic::isOn(Lesson::SecondStage)) return;
    // A tap calls this method again for the next cue, until neither of the two lessons is on.
    help_.show({.cue = HelpLogic::dueCue(), .point = nodes_->firstNode(), .parent = parent(), .onTap = [this] {
                    showHelpLayer();
                }});
}

std::unique_ptr<Scene> Routes::chapterScene(std::optional<int> bigChapter) {
    return Chapter2::scene(bigChapter);
}

}  // namespace salient
