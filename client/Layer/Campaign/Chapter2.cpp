#include "client/Layer/Campaign/Chapter2.h"

#include "client/Com/Routes/Campaign.h"
#include "client/Global/RunState.h"
#include "client/Global/Settings.h"
#include "client/Layer/Campaign/ChapterMain.h"
#include "client/Layer/Campaign/CheckPoint.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr float kItemSpacing = 87.6f;
constexpr float kSelectedScale = 1.2f;
constexpr Color kLockedTint{100, 100, 100};

constexpr Vec2 kStripPlace{480, 0};
constexpr Vec2 kTitlePlace{480, 436};

/// The tutorial leads through this screen while these many of its steps are done.
constexpr int kBeforeFirstStage = 0;
constexpr int kBeforeSecondStage = 6;

std::vector<BigChapterEntry> bigChapters() {
    std::vector<BigChapterEntry> entries;
    for (int id = 1; id <= std::ssize(DataManager::getTempData("BigChapterTemp")); ++id) {
        entries.push_back({id, isBigChapterOpen(id)});
    }
    return entries;
}

int lastOpen(const std::vector<BigChapterEntry>& entries) {
    int last = Tool::getIntegerForKey(CheckPoint::kBigChapterKey, 1);
    for (const BigChapterEntry& entry : entries) {
        if (entry.open) last = entry.id;
    }
    return last;
}

}  // namespace

BottomList::BottomList(std::vector<BigChapterEntry> entries, int selected, std::function<void(int)> onSelected)
    : selected_(selected), onSelected_(std::move(onSelected)) {
    Node* strip = add(csh::createNormal("res/ncsui/chapter_buttom.json"));
    Node* area = strip->find("Image_8");
    list_ = area->emplace<ListView1<BigChapterEntry>>(ListOptions{.size = area->size(),
                                                                  .spacing = kItemSpacing,
                                                                  .direction = ui::Direction::Horizontal,
                                                                  .closeDrawRunner = true});
    list_->setAdapter({.array = std::move(entries),
                       .build = cellLayout("res/ncsui/Chapter_split.json"),
                       .fill = [this](Cell& cell, const BigChapterEntry& entry) { fill(cell, entry); }});
    strip->find<ui::Button>("Button_3")->onTap([this] { list_->setOffsetXIndex(-1); });
    strip->find<ui::Button>("Button_3_0")->onTap([this] { list_->setOffsetXIndex(1); });
    onSelected_(selected_);
}

void BottomList::fill(Cell& cell, const BigChapterEntry& entry) {
    auto* button = cell.find<ui::Button>("bg");
    button->setImage(fmt::format("zhangjie/zhangjie{:02}.png", entry.id));
    button->find<ui::Image>("img_name")->setImage(fmt::format("zhangjie/{:02}.png", entry.id));
    button->setScale(entry.id == selected_ ? kSelectedScale : 1);
    button->setCascadeColor(true);
    button->setColor(entry.open ? Color::White : kLockedTint);
    button->onTap([this, entry] { choose(entry); });
    cell.find("lock")->setVisible(!entry.open);
}

void BottomList::choose(BigChapterEntry entry) {
    if (!entry.open) {
        ShowText::createAndRun("完成上一章节所有关卡后开启");
    } else if (entry.id != selected_) {
        selected_ = entry.id;
        list_->updateModify();
        onSelected_(selected_);
    }
}

std::unique_ptr<Scene> Chapter2::scene(std::optional<int> bigChapterID) {
    auto scene = std::make_unique<NewMainScene>(
        HubOptions{.uifiles = {"res/package/zhangjieditu_1.plist", "res/ChapterUI/chapter_1.plist"}});
    auto* layer = scene->emplace<Chapter2>(bigChapterID);
    scene->backToTown();
    scene->showNewUI(true);
    layer->showHelpLayer();
    return scene;
}

Chapter2::Chapter2(std::optional<int> bigChapterID)
    : background_(emplace<ui::Image>()), nodes_(emplace<ChapterMain>()), title_(emplace<ui::Image>()) {
    background_->setPosition(VisibleRect::center());
    UIScale::place(title_, kTitlePlace);

    const std::vector<BigChapterEntry> entries = bigChapters();
    UIScale::place(
        emplace<BottomList>(entries, bigChapterID.value_or(lastOpen(entries)), [this](int id) { select(id); }),
        kStripPlace);
}

void Chapter2::select(int bigChapterID) {
    background_->setImage(fmt::format("res/chapter_bg/map0{}.jpg", bigChapterID));
    UIScale::setBmgScaleFill(background_);
    title_->setImage(fmt::format("zhangjie/0{}a.png", bigChapterID));
    nodes_->show(bigChapterID);
    StoryCheck::talk(StoryMoment::BigChapter, bigChapterID, *this);
}

void Chapter2::showHelpLayer() {
    if (runState.HELP_INDEXT != kBeforeFirstStage && runState.HELP_INDEXT != kBeforeSecondStage) return;
    help_.show({.step = runState.HELP_INDEXT + 1,
                .subStep = runState.HELP_LOCALINDEXT + 1,
                .point = nodes_->firstNode(),
                .parent = parent(),
                .onTap = [this] { showHelpLayer(); }});
}

std::unique_ptr<Scene> Routes::chapterScene(std::optional<int> bigChapter) {
    return Chapter2::scene(bigChapter);
}

}  // namespace salient
