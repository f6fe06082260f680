/*
 * Stacks one block per sweep in a scroll list and plays them back on a timetable. The constructor
 * builds all blocks first, since the scroll marks need their final places and the full height, and
 * then gives each to reveal() with its start time. Everything is scheduled up front: the callback
 * at a block's end scrolls to the next, and that of the last calls finish(), which stamps the list
 * and lets the player scroll.
 */
#include "client/Layer/Campaign/WipeOutLayer.h"

#include <algorithm>

#include "client/Global/LevelUp.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"
#include "engine/UI/LoadingBar.h"
#include "engine/UI/ScrollView.h"

namespace salient {
namespace {

constexpr std::array kOrdinals{"一", "二", "三"};

// The list is built from the bottom, where the closing stamp has its room.
constexpr float kStampHeight = 190;
constexpr float kBlockGap = 50;
constexpr float kBlockRise = 25;
constexpr float kRisePerCard = 10;
constexpr int kCardsInARow = 5;
constexpr Vec2 kCardPitch{87, -50};
constexpr float kCardScale = 0.9f;

// Seconds from the start of a block.
constexpr float kPlayerAt = 0.5f;
constexpr float kLotteryAt = 1;
constexpr float kPickupsAt = 1.5f;
// Shorter than the 2 s a block needs, so the next one starts 0.2 s before the scroll to it. Three
// blocks start at 0, 1.8 and 3.6 s, and finish() comes at 5.6 s.
constexpr float kNextBlockAt = 1.8f;
constexpr float kSingleCoversDelay = 0.3f;
constexpr float kFadeSeconds = 0.5f;
constexpr float kScrollSeconds = 0.5f;

// The scroll marks that bring the second and the third sweep into view.
constexpr float kSecondMarkHeight = 190;
constexpr float kThirdMarkHeight = 270;
constexpr float kThirdMarkExtra = 3;

std::vector<Award> pickupsOf(const GuanKaAwardSnap& report) {
    std::vector<Award> awards;
    const auto append = [&](const std::vector<int>& types, const std::vector<int>& ids,
                            const std::vector<int>& counts) {
        std::ranges::copy(Tool::zipAwards(types, ids, counts), std::back_inserter(awards));
    };
    // These lists come without types, so a type list as long as the IDs is made for them, filled
    // with GOODS.
    const auto goods = [](const std::vector<int>& ids) {
        return std::vector(ids.size(), static_cast<int>(Constant::TYPETAB::GOODS));
    };
    append(report.splitTypes, report.splitIDs, report.splitCounts);
    append(goods(report.baoXiangIDs), report.baoXiangIDs, report.baoXiangCounts);
    append(report.runMonsterAwardTypes, report.runMonsterAwardIDs, report.runMonsterAwardCounts);
    append(goods(report.goodsIDs), report.goodsIDs, report.goodsCounts);
    append(report.fixBonusTypes, report.fixBonusIDs, report.fixBonusCounts);
    return awards;
}

void fillPlayer(Node& row, const PlayerExpSnap& exp) {
    const int needed = PlayerInfo::expNeededAt(exp.level);
    row.find<ui::Image>("playerIcon")->setImage(Tool::getPlayerIcon());
    row.find<engine::Label>("nameBg/label")->setText(PlayerInfo::state.player.name);
    row.find<engine::Label>("expAddLabel")
        ->setText(exp.addExp > 0 ? fmt::format("Exp+{}", exp.addExp) : "无法获得经验");
    row.find<engine::Label>("lvLabel")->setText(std::to_string(exp.level));
    row.find<engine::Label>("expLabel")->setText(Tool::numberFormat(exp.curExp) + "/" + Tool::numberFormat(needed));
    // 50 of 200 gives 25 percent. Where no experience is needed the bar stays empty instead of
    // dividing by zero.
    row.find<ui::LoadingBar>("expBar")->setPercent(needed > 0 ? 100.0f * exp.curExp / needed : 0);
}

void fillLottery(Node& row, const std::vector<GuanKaRandomSnap>& cards) {
    for (std::size_t i = 0; i < std::min<std::size_t>(cards.size(), Campaign::kLuckyCards); ++i) {
        Node* cover = row.find(fmt::format("bg_{}_cover", i + 1));
        // A card marked isRandomTarget loses its cover; the others lie beneath theirs.
        cover->setVisible(!cards[i].isRandomTarget);
        auto* card = row.find("luckyCards")->emplace<CardManager>(MINICARD_TYPE);
        card->resetData(Constant::TYPETAB{cards[i].type}, cards[i].ID, cards[i].count);
        card->setPosition(cover->position());
        card->setScale(cover->scaleX());
    }
}

void fillPickups(Node& holder, const std::vector<Award>& awards) {
    for (int i = 0; i < std::ssize(awards); ++i) {
        auto* card = holder.emplace<CardManager>(GOODSCARD_TYPE);
        card->resetData(awards[i]);
        card->showClickTips();
        card->setLocalNode(holder.ancestor<ui::ScrollView>());
        card->setScale(kCardScale);
        // Rows grow downward: the seventh card, i = 6, is in column 1 of row 1, at (87, -50).
        card->setPosition(kCardPitch.x * (i % kCardsInARow), kCardPitch.y * (i / kCardsInARow));
    }
}

void fadeIn(Node* part, float at) {
    part->setOpacity(0);
    part->run(act::sequence({act::delay(at), act::fadeIn(kFadeSeconds)}));
}

// Hides nothing itself: the part stays unseen before `at` only if it is already hidden.
void showAt(Node* part, float at) {
    part->run(act::sequence({act::delay(at), act::show()}));
}

}  // namespace

WipeOutLayer::WipeOutLayer(const std::vector<GuanKaAwardSnap>& reports)
    : HostedPanel("res/ncsui/wipeOutBg.json", "closeBtn"), list_(bg().find<ui::ScrollView>("list")) {
    // Reports beyond the third are dropped, as there are only three ordinals for the titles.
    std::vector<Node*> blocks(std::min(reports.size(), kOrdinals.size()));
    float base = kStampHeight;
    // Counts down from the last sweep, as each block stands on the one below. Testing before the
    // decrement keeps the unsigned index from wrapping inside the loop.
    for (std::size_t sweep = blocks.size(); sweep-- > 0;) {
        blocks[sweep] = addBlock(reports[sweep], sweep, base);
        base = blocks[sweep]->y() + blocks[sweep]->height() + kBlockGap;
    }
    const float height = base - kBlockGap;
    list_->setInnerSize({list_->width(), height});
    list_->setTouchEnabled(false);

    const float coversDelay = blocks.size() == 1 ? kSingleCoversDelay : 0;
    for (std::size_t sweep = 0; sweep + 1 < blocks.size(); ++sweep) {
        // Percent runs from 0 at the top to 100 at the bottom, while y grows upward, hence the
        // subtraction. With a height of 1000 and the second block at y = 310 the first mark is 100
        // - 50 = 50; the second is 100 - 27 + 3 = 76.
        const float mark = sweep == 0 ? 100 - (blocks[1]->y() + kSecondMarkHeight) / height * 100
                                      : 100 - kThirdMarkHeight / height * 100 + kThirdMarkExtra;
        reveal(*blocks[sweep], kNextBlockAt * sweep, coversDelay,
               [this, mark] { list_->scrollToPercent(mark, kScrollSeconds); });
    }
    // With no reports `at` throws, so the caller has to bring at least one.
    reveal(*blocks.at(blocks.size() - 1), kNextBlockAt * (blocks.size() - 1), coversDelay, [this] { finish(); });
}

Node* WipeOutLayer::addBlock(const GuanKaAwardSnap& report, std::size_t sweep, float base) {
    const std::vector<Award> pickups = pickupsOf(report);
    Node* block = list_->content()->add(csh::createNormal("res/ncsui/wipeOutCell.json"));
    // Card rows grow downward, so more cards raise the block: four on a base of 190 put it at 190
    // + 40 + 25 = 255.
    block->setPosition(list_->width(), base + kRisePerCard * pickups.size() + kBlockRise);
    block->find<engine::Label>("titleLabel")->setText(fmt::format("第{}次扫荡奖励", kOrdinals[sweep]));
    fillPlayer(*block->find("playerBg"), report.playerExpSnap.value_or(PlayerExpSnap{}));
    fillLottery(*block->find("lotteryBg"), report.guanKaRandomSnapList);
    fillPickups(*block->find("pickupCards"), pickups);
    return block;
}

void WipeOutLayer::reveal(Node& block, float start, float coversDelay, std::function<void()> done) {
    fadeIn(block.find("titleSprite"), start);
    fadeIn(block.find("playerBg"), start + kPlayerAt);
    fadeIn(block.find("title"), start + kLotteryAt);
    // The cards turn up 1.5 s into the block, when covers that began without delay are fully
    // opaque, so the covered ones do not show early.
    showAt(block.find("luckyCards"), start + kLotteryAt + kFadeSeconds);
    for (const char* part : {"grounds", "covers"}) fadeIn(block.find(part), start + kLotteryAt + coversDelay);
    fadeIn(block.find("lotteryBg_0"), start + kPickupsAt);
    delay(start + kPickupsAt + kFadeSeconds, std::move(done));

    // A single sweep takes its time; of several, each shows its cards as their row begins to appear.
    showAt(block.find("pickupCards"), start + kPickupsAt + (coversDelay > 0 ? kFadeSeconds : 0));
}

void WipeOutLayer::finish() {
    list_->scrollToPercent(100, kScrollSeconds);
    list_->setTouchEnabled(true);
    auto* stamp = list_->content()->emplace<engine::Skeleton>("res/ui_animation/saodang.json");
    stamp->setPosition(list_->width() / 2, kStampHeight / 2);
    stamp->setAnimation("saodang");
    // Queued behind the stamping, so it loops once that has played.
    stamp->addAnimation("idle", true);
}

}  // namespace salient
