/*
 * Fills a horizontal list with award cards and closes on the confirm button. A cell gets its card,
 * and perhaps a reveal animation, when it is built; the award's data comes separately in
 * `fillCell`, which finds the card by its tag.
 */
#include "client/Widget/Card/AwardShow.h"

#include "client/Com/EventHelper.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/StoryCheck.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/csh.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kCardSpacing = 110;
constexpr int kAwardTag = 100;
constexpr int kRevealedCards = 4;
constexpr Vec2 kAwardPosition{50, 60};

// The card stays hidden until the animation's "show" event. The listener is attached before the
// animation starts, so that no early event is missed, and it holds the card by reference, so the
// card must live as long as it can fire.
void reveal(Cell& cell, CardManager& card) {
    card.setVisible(false);
    auto* cover = cell.emplace<engine::Skeleton>("res/ui_animation/card_selection.json");
    cover->setPosition(card.position());
    cover->listen(&card, [&card](const engine::SkeletonEvent& event) {
        if (event.name == "show") card.setVisible(true);
    });
    cover->setAnimation("change_special");
}

void buildCell(Cell& cell) {
    auto* card = cell.add(std::make_unique<CardManager>(GOODSCARD_TYPE), 0, kAwardTag);
    card->setPosition(kAwardPosition);
    card->showClickTips();
    // Only the cells with index 0 to 3 are revealed; later ones show their card at once.
    if (cell.index() < kRevealedCards) reveal(cell, *card);
}

void fillCell(Cell& cell, const AwardItem& award) {
    auto* card = cell.child<CardManager>(kAwardTag);
    card->resetData(award);
    // There is nothing to be added here, so a malformed award gets no plus.
    if (card->isAdd()) card->showAdd("");
}

}  // namespace

AwardShow::AwardShow(std::vector<AwardItem> awards, std::string title, std::optional<int> taskID) : taskID_(taskID) {
    Node* panel = add(csh::createNormal("res/ncsui/AwardShow.json"));
    panel->setPosition(VisibleRect::center());
    panel->find<engine::BitmapLabel>("title")->setText(std::move(title));
    panel->find<ui::Button>("btn_ok")->onTap([this] { close(); });

    Node* row = panel->child("row");
    auto* list = row->emplace<ListView1<AwardItem>>(ListOptions{.size = row->size(),
                                                                .spacing = kCardSpacing,
                                                                .direction = ui::Direction::Horizontal,
                                                                .closeDrawRunner = true,
                                                                .closeBorder = true});
    list->setAdapter({.array = std::move(awards), .build = buildCell, .fill = fillCell});
}

void AwardShow::close() {
    // The order matters here. The story needs the parent, which is gone after the removal, and the
    // hook is a member, so both come first. The removal may destroy this popup, so nothing after
    // it may use a member; the event is sent last, when the popup has left the scene.
    if (taskID_ && parent()) StoryCheck::talk(StoryMoment::TaskRewarded, *taskID_, *parent());
    helpCallBack_();
    removeFromParent();
    EventHelper::sendEvent(Constant::Event::NET_TASK_AWARD_CLOSE);
}

}  // namespace salient
