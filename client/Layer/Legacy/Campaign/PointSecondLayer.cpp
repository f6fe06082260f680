/*
 * Fills a window with one stage's data and the cards of the player's formation, and offers two
 * ways on from there. Rearranging swaps the window for an editor, which calls `showLineUp` to
 * bring the cards up to date. Attacking asks the server first and starts the stage only on a
 * result of 1, with `isEntering_` barring further taps in the meantime.
 */
#include "client/Layer/Legacy/Campaign/PointSecondLayer.h"

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Layer/Campaign/CheckPoint.h"
#include "client/Layer/Campaign/StageActions.h"
#include "client/Layer/Legacy/Campaign/ChapterView.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Older/LeaderCard.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/csh.h"
#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr Size kWindowSize{550, 488};
constexpr Vec2 kFirstCardPlace{260, 300};
constexpr float kCardColumn = 110;
constexpr float kCardRow = -120;
constexpr Vec2 kCommanderPlace{111, 262};
constexpr float kPortraitScale = 0.5f;
/// From the middle of the commander's frame to its lower edge, on which he stands.
constexpr float kFrameDepth = 101;
constexpr float kGrowSeconds = 0.2f;

}  // namespace

std::unique_ptr<Scene> PointSecondLayer::scene() {
    auto scene = std::make_unique<Scene>();
    scene->emplace<PointSecondLayer>();
    return scene;
}

PointSecondLayer::PointSecondLayer(int stageID)
    : Window({.back = "buzhen_dikuang_blue.png", .size = kWindowSize}),
      stage_(DataManager::requireItem("GuanKaTemp", "tempID", stageID)) {
    bg()->add(csh::createNormal("res/ccsui/PointSecond.json"));
    const Row& chapter = DataManager::requireItem("ChapterTemp", "tempID", stage_.integer("chapterID"));
    bg()->find<engine::Label>("title")->setText(chapter.text("chapterName"));
    bg()->find<engine::Label>("decTiLi")->setText(stage_.text("decTiLi"));

    for (const char* unfinished : {"敌情", "战术技能", "更换技能"}) {
        bg()->find<ui::Button>(unfinished)->onTap([] { Routes::showNotice("此功能暂未开放!"); });
    }
    bg()->find<ui::Button>("调整阵型")->onTap([this] { openEditor(); });
    bg()->find<ui::Button>("攻击")->onTap([this] { attack(); });

    auto* commander = bg()->emplace<LeaderCard>(kCommanderPlace);
    // Only the frame of the card is wanted, so its other parts are hidden. The portrait is added
    // after this loop, which would hide it as well.
    for (Node* part : commander->children()) part->setVisible(part->name() == "background");
    auto* portrait = commander->emplace<engine::Sprite>("generalico_b/1001.png");
    portrait->setAnchor(Anchor::Bottom);
    portrait->setPosition(kCommanderPlace - Vec2{0, kFrameDepth});
    portrait->setScale(kPortraitScale);

    for (int index = 0; index < std::ssize(cards_); ++index) {
        // Three to a row: index 4 is column 1 of row 1, at (260 + 110, 300 - 120) = (370, 180).
        const Vec2 place = kFirstCardPlace + Vec2{index % 3 * kCardColumn, index / 3 * kCardRow};
        cards_[index] = bg()->emplace<MiniCard>(MiniCardDesc{.pos = place, .style = Occupation::Infantry, .starLv = 1});
    }
    showLineUp();
}

void PointSecondLayer::showLineUp() {
    const std::map<int, CardData> lineUp = DataManager::getFormationGrid();
    for (int serial = 1; serial <= std::ssize(cards_); ++serial) {
        const auto fielded = lineUp.find(serial);
        // A place without a card gets an empty fill, which clears what it showed before the
        // line-up changed.
        cards_[serial - 1]->initDate(fielded == lineUp.end() ? MiniCardFill{} : MiniCardFill::of(fielded->second));
    }
}

void PointSecondLayer::openEditor() {
    // The editor is made at the first use and kept for later ones, so its handlers are set once.
    if (!editor_) {
        editor_ = add(Routes::olderLineUpEditor([this] { showLineUp(); }), bg()->z());
        editor_->setOnCloseTap(this, [this] {
            // Undoes the steps below: the window was left hidden at scale 0, and must be visible
            // again before it grows or the growth would not be seen.
            bg()->setVisible(true);
            bg()->run(act::scaleTo(kGrowSeconds, 1));
            OlderGuide::pointOnPage(attract());
        });
    }
    OlderGuide::pointOnPage(editor_->find(/*given*/ "card6"));
    // The window is hidden and the editor opened only once the shrinking is over.
    bg()->run(act::sequence({act::scaleTo(kGrowSeconds, 0), act::call([this] {
                                 bg()->setVisible(false);
                                 editor_->open();
                             })}));
}

void PointSecondLayer::attack() {
    // Sets the flag and reads its old value in one step, so a second tap during the request sends
    // nothing. After a success it stays set, and this popup attacks no more.
    if (std::exchange(isEntering_, true)) return;
    const auto onReply = [this](const EnterGuanKaRequest::Reply& reply) {
        isEntering_ = reply.result == 1;
        if (isEntering_) enter();
    };
    // The popup owns this request itself, so the callbacks can use a plain `this`. The last one
    // clears the flag when no reply is to be had, so that the player can try again.
    NetworkManager::sendPack(this, EnterGuanKaRequest{.guanKaTempID = stage_.integer("tempID")}, Wait::None, onReply,
                             [this] { isEntering_ = false; });
}

/// The result will lead back to the chapter's map. That of a boss has none, and leaves the last one in place.
void PointSecondLayer::enter() const {
    // Saved for a boss as well, so that the pages open at this chapter and difficulty next time.
    PageChoice::save(stage_);
    if (Difficulty{stage_.integer("guanKaDiff")} != Difficulty::Boss) {
        CheckPoint::saveShown(stage_.integer("bigChapterID"), stage_.integer("chapter"));
    }
    playStage(stage_);
}

}  // namespace salient
