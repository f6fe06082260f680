/*
 * Builds the older screen on which the player picks a big chapter, together with the scene that
 * holds it. The layer's constructor takes one card for each row of `BigChapterTemp`, with stage
 * counts read from `PlayerInfo` at that moment, and gives them to a gallery with `fillBigChapter`
 * as the way to fill a cell. The cell's buttons then lead to the chapter's own scene or to a
 * notice. The counts are a snapshot: they stay as they were until the layer is built again.
 */
#include "client/Layer/Legacy/Campaign/SelectChapterLayer.h"

#include <algorithm>

#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Com/Routes/Town.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Tutorial.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/Gallery.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/Older/OlderScenery.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr Vec2 kTitleDrop{0, -112};
constexpr float kSpacing = 250;
constexpr Size kCarouselSize{3 * kSpacing, kSpacing};
// Half of the carousel's width, 1.5 * 250 = 375 of 750, so the box lies evenly about the centre
// when placed by its left edge.
constexpr Vec2 kCarouselOffset{-1.5 * kSpacing, -150};

constexpr int kTaxTracking = 11350;
constexpr int kUnfinishedBigChapter = 3;

// `row` is borrowed from `DataManager`, so its table has to outlive the cards.
struct BigChapterCard {
    const Row* row;
    int opened = 0;  ///< The stages that the player has reached.
    int stages = 0;
};

std::vector<BigChapterCard> bigChapterCards() {
    std::vector<BigChapterCard> cards;
    for (const Row* row : DataManager::getTempData("BigChapterTemp")) {
        const Rows& stages = DataManager::getDataInsertTable("GuanKaTemp", "bigChapterID", row->integer("tempID"));
        // A stage counts as opened as soon as the player has a record of it, whatever the record
        // says. Ten stages with four records give 4 and 10.
        const auto opened = std::ranges::count_if(
            stages, [](const Row* stage) { return PlayerInfo::findGuanka(stage->integer("tempID")) != nullptr; });
        cards.push_back({row, static_cast<int>(opened), static_cast<int>(stages.size())});
    }
    return cards;
}

void enterBigChapter(int id) {
    if (id == kUnfinishedBigChapter) {
        ShowText::createAndRun("施工中,尽请期待");
    } else {
        Loading::goTo([id] { return Routes::olderBigChapterScene(id); }, 0);
    }
}

void explainTax() {
    Routes::showNotice("此功能暂未开放!");
    NetworkManager::sendMaidian(kTaxTracking);
}

void fillBigChapter(Cell& cell, const BigChapterCard& card) {
    cell.find("open")->setVisible(card.opened > 0);
    cell.find("locked")->setVisible(card.opened == 0);
    // Both faces have a picture and a name under the same names, so these are looked up inside the
    // visible face and not in the whole cell.
    const Node& face = *cell.find(card.opened > 0 ? "open" : "locked");
    face.find<ui::Image>("picture")->setImage(card.row->text("img"));
    face.find<engine::Label>("name")->setText(card.row->text("bigChapterName"));
    cell.find<engine::Label>("opened")->setText(std::to_string(card.opened));
    cell.find<engine::Label>("stages")->setText(std::to_string(card.stages));
    cell.find<ui::Button>("btn_tax")->onTap(explainTax);
    // Keeps the id by value, as `card` is a reference that need not live until the tap.
    cell.find<ui::Button>("btn_enter")->onTap([id = card.row->integer("tempID")] { enterBigChapter(id); });
}

}  // namespace

std::unique_ptr<Scene> Routes::olderChapterScene() {
    auto scene = std::make_unique<MainScene>();
    scene->isShowButtom(false);
    scene->hand()->useTaskBtn();
    scene->backTo(Routes::townScene);
    scene->emplace<SelectChapterLayer>();
    return scene;
}

SelectChapterLayer::SelectChapterLayer() {
    addOlderScenery(*this);
    add(csh::createNormal("res/ccsui/SelectChapterTitle.json"))->setPosition(VisibleRect::top() + kTitleDrop);

    auto* gallery = emplace<Gallery<BigChapterCard>>(
        GalleryOptions{.size = kCarouselSize, .pos = VisibleRect::center() + kCarouselOffset, .spacing = kSpacing});
    gallery->setAdapter(
        {.array = bigChapterCards(), .build = cellLayout("res/ccsui/SelectChapterItem.json"), .fill = fillBigChapter});
    // The button comes from the cell layout, so this has to follow `setAdapter`.
    OlderGuide::pointAt(gallery->find("btn_enter"), Lesson::FirstStage);
}

}  // namespace salient
