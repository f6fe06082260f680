/*
 * Draws a chapter's map and keeps it in step with one difficulty at a time. `initData` replaces
 * `view_` and redraws the stars, the barracks and the route from it; the constructor, the tabs and
 * a tax box's callback all go through it. `isOpen_` is filled once, in the constructor, and
 * decides whether `choose` switches or refuses. Open barracks lead on to the stage's popup, and
 * clouds drift by on a timer of their own.
 */
#include "client/Layer/Legacy/Campaign/PointsPage.h"

#include "base/Random.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Tutorial.h"
#include "client/Layer/Legacy/Campaign/PointSecondLayer.h"
#include "client/Layer/Legacy/Campaign/StarPanel.h"
#include "client/Layer/Legacy/Campaign/TaxBox.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/Popup/ShowText.h"
#include "engine/UI/Layout.h"

namespace salient {
namespace {

constexpr int kBarracks = 6;
// Clouds pass beneath the route, and the controls lie above both.
constexpr int kCloudZ = 1;
constexpr int kRouteZ = 2;
constexpr int kControlsZ = 3;
/// From a barracks' middle to its tax box's lower right corner.
constexpr Vec2 kTaxOffset{-40, -20};
/// From the lower right corner of the screen.
constexpr Vec2 kStarsInset{-8, 8};
// Added to a barracks' own tag, so that its tax box can be found again: the box of tag 3 has tag
// 103.
constexpr int kTaxTagBase = 100;

constexpr float kCloudInterval = 8;

struct Tab {
    Difficulty difficulty;
    const char* name;
    const char* closed;  ///< What it says then.
};

// In the order of the difficulties' values, as `choose` picks an entry by `difficulty - 1`.
constexpr Tab kTabs[] = {{Difficulty::Normal, "simple", "前一个战役还未完成!"},
                         {Difficulty::Elite, "hard", "普通难度通关才能挑战!"},
                         {Difficulty::Boss, "nightmare", "困难难度关卡满星才能挑战!"}};

}  // namespace

PointsPage::PointsPage(const Row& chapter)
    : chapter_(chapter),
      view_(chapter, Difficulty::Normal),
      root_(add(ui::loadLayout("res/ccsui/PointsPage.json", VisibleRect::size()))),
      route_(root_->add(std::make_unique<engine::TileMap>("res/points_titled/1-12.tmx"), kRouteZ)),
      stars_(root_->add(std::make_unique<StarPanel>(), kControlsZ)) {
    const Size size = root_->size();
    stars_->setPosition(Vec2{size.width, 0} + kStarsInset);
    route_->setAnchor(Anchor::Center);
    route_->setPosition(size.center());
    // Width and height are scaled apart, so that the route covers the page whatever the shape of
    // the screen.
    route_->setScale(size.width / route_->width(), size.height / route_->height());

    root_->find<engine::Label>("战役名")->setText(chapter.text("chapterName"));
    if (const std::string& picture = chapter.text("img"); !picture.empty()) {
        root_->find<ui::Image>("background")->setImage("res/chapter_bg/" + picture);
    }
    for (const Tab& tab : kTabs) {
        // Takes a view of its own for each tab, since `view_` holds one difficulty only.
        const bool isOpen = isOpen_[static_cast<int>(tab.difficulty) - 1] =
            ChapterView(chapter, tab.difficulty).isOpen();
        auto* button = root_->find<ui::Button>(tab.name);
        button->setZ(kControlsZ);
        button->setImage(isOpen ? "button_menu_blue_02.png" : "button_menu_blue_04.png");
        button->find<engine::Label>("text")->setTextColor(isOpen ? COLOR_BLUE : COLOR_GREY);
        button->onTap([this, difficulty = tab.difficulty] { choose(difficulty); });
    }
    root_->find("guaka_back")->setVisible(isOpen_.front());
    initData(Difficulty::Normal);

    const int width = static_cast<int>(size.width);
    // Two clouds begin in the left half, two in the right and one at the right edge, so the sky is
    // not empty at first. Later ones enter at the right edge.
    for (const auto& [lo, hi] : {std::pair(20, width / 2), std::pair(20, width / 2), std::pair(width / 2, width),
                                 std::pair(width / 2, width), std::pair(width, width)}) {
        addCloud(lo, hi);
    }
    every(kCloudInterval, [this, width] { addCloud(width, width); });
}

void PointsPage::choose(Difficulty difficulty) {
    const Tab& tab = kTabs[static_cast<int>(difficulty) - 1];
    // Returns before anything is redrawn, so the page keeps the difficulty it shows.
    if (!isOpen_[static_cast<int>(difficulty) - 1]) {
        ShowText::createAndRun(tab.closed);
        return;
    }
    initData(difficulty);
    Node* marker = root_->find("guaka_back");
    marker->setVisible(true);
    marker->setPosition(root_->find(tab.name)->position());
}

void PointsPage::initData(Difficulty difficulty) {
    // The old stages go with this assignment, so no pointer from `view_.stage` may be kept across
    // it.
    view_ = ChapterView(chapter_, difficulty);
    stars_->show(view_);
    for (int number = 1; number <= kBarracks; ++number) {
        showBarracks(*root_->find<ui::Button>(fmt::format("Points{}", number)), view_.stage(number));
    }
    showRoute();
}

void PointsPage::showBarracks(ui::Button& barracks, const StageView* stage) {
    const bool isOpen = stage && stage->open;
    // A closed barracks can still have the tap handler of the difficulty shown before; this keeps
    // it from being used.
    barracks.setTouchEnabled(isOpen);
    barracks.setImage(isOpen ? "bingying.png" : "bingying_02.png");
    barracks.find("pointNum")->setVisible(isOpen);
    barracks.find("tanhao")->setVisible(!isOpen);
    CardParts::showStars(barracks, "star", isOpen ? stage->record.maxPassStar : 0);

    Node* land = barracks.parent();
    // Comes before the returns below, so that a box from the last drawing goes even if this stage
    // has none.
    land->removeChild(kTaxTagBase + barracks.tag());
    if (!isOpen) return;
    // Keeps the id and not `stage`, which is lost with the next `initData`.
    barracks.onTap([id = stage->tempID()] {
        auto* popup = runningScene().emplace<PointSecondLayer>(id);
        const bool isFirst = !PlayerInfo::getHelpIndext(Lesson::FirstStage);
        OlderGuide::pointAt(isFirst ? popup->attract() : popup->formation(),
                            isFirst ? Lesson::FirstStage : Lesson::Deployment);
    });
    if (!stage->record.isPass || stage->row->text("intervalHour").empty()) return;
    auto* box = land->add(std::make_unique<TaxBox>(*stage, [this] { initData(view_.difficulty); }), {},
                          kTaxTagBase + barracks.tag());
    box->setPosition(barracks.position() + kTaxOffset);
}

/// Each layer bars what lies beyond so many open barracks.
void PointsPage::showRoute() {
    // With three barracks open only layer `l3` shows, and with none open `l0`. With all six open
    // no layer matches, and nothing is barred. Stages beyond the sixth have no barracks and are
    // left out.
    const auto open = std::ranges::count_if(
        view_.stages, [](const StageView& stage) { return stage.open && stage.row->integer("guanKa") <= kBarracks; });
    for (int number = 0; number < kBarracks; ++number) {
        route_->layer(fmt::format("l{}", number))->setVisible(number == open);
    }
}

/// It starts between two places and crosses to the left edge, always at the same speed for its luck.
void PointsPage::addCloud(float lo, float hi) {
    constexpr int kKinds = 4, kFastest = 30, kSlowest = 40;
    base::Random& random = base::Random::cosmetics();
    const Size size = root_->size();
    auto* cloud = root_->add(
        std::make_unique<engine::Sprite>(fmt::format("guanka_yun_0{}.png", random.between(1, kKinds))), kCloudZ);
    // The position is then that of the left edge, so at minus its own width the cloud has just
    // left the screen.
    cloud->setAnchor(Anchor::Left);
    const Vec2 start(random.between(static_cast<int>(lo), static_cast<int>(hi)),
                     random.between(0, static_cast<int>(size.height)));
    cloud->setPosition(start);
    const float crossing = static_cast<float>(random.between(kFastest, kSlowest));
    // `crossing` is the time for the full way, from the right edge until out of sight. A cloud
    // that starts nearer takes its share: with a page 1000 wide, a cloud of 200, a start at 400
    // and a crossing of 36 seconds, it is 36 * 600 / 1200 = 18.
    const float seconds = crossing * (start.x + cloud->width()) / (size.width + cloud->width());
    // Each cloud removes itself at the end, or the timer would pile them up.
    cloud->run(act::sequence({act::moveTo(seconds, {-cloud->width(), start.y}), act::removeSelf()}));
}

}  // namespace salient
