/*
 * Shows the arena's daily rewards as a horizontal row of tiers and lights the one that holds the
 * player's rank. The constructor builds an empty badge and list and asks for the arena's state; a
 * reply goes to `showRank`, which rebuilds the tiers from the local reward table and refreshes the
 * list. The list draws its cells through `updateData`, which needs nothing but the cell and its
 * tier. The first reply also scrolls to the player's tier.
 */
#include "client/Layer/Arena/DailyAwardLayer.h"

#include <algorithm>
#include <utility>

#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Qualifying.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Size kAwardWindowSize{938, 470};
constexpr Size kAwardPlate{790, 375};
constexpr Vec2 kCloseDrop{0, -35};

constexpr Vec2 kBadgePlace{150, 436};
constexpr Vec2 kCaptionPlace{66, 22};
constexpr Vec2 kRankPlace{160, 22};
constexpr float kNoteShare = 0.05f;
constexpr Color kNoteColor{240, 190, 93};

constexpr Size kTierListSize{780, 350};
constexpr float kTierSpacing = 167;
constexpr float kCardScale = 0.7f;
constexpr float kFirstCardShare = 0.76f;
constexpr float kCardPitch = 55;

/// Ranks with a picture of their own,
constexpr int kLastFigure = 3;
/// and the scales that long ranges need.
constexpr int kShortRank = 999;
constexpr int kLongRank = 10000;

// Longer text gets a smaller scale: 11-50 gets 0.8, 501-1000 gets 0.6 because its upper end
// exceeds 999, and a range from 10000 upward gets 0.5.
float scaleOfRange(int lowRank, int highRank) {
    if (lowRank <= kShortRank && highRank <= kShortRank) return 0.8f;
    return lowRank < kLongRank ? 0.6f : 0.5f;
}

}  // namespace

DailyAwardLayer::DailyAwardLayer()
    : ArenaWindow(
          "每日奖励",
          {.back = "jingjichang/paihangbangkuang.png", .size = kAwardWindowSize, .closeImg = "button/guanbi.png"},
          kAwardPlate) {
    clostBtn()->setPosition(clostBtn()->position() + kCloseDrop);
    auto* badge = bg()->add(Sprite::create({.img = "jingjichang/di.png", .pos = kBadgePlace}), 1);
    badge->add(Sprite::create({.img = "jingjichang/wodepaiming.png", .pos = kCaptionPlace}));
    rank_ = badge->emplace<engine::BitmapLabel>("", "res/ncsui/res/fnt/fnt_number2.fnt");
    rank_->setPosition(kRankPlace);
    // The note's height counts from the plate's centre: (0.05 - 0.5) * 375 = -168.75, which is
    // 18.75 above the plate's lower edge.
    middle()->add(Label::create({.text = "竞技场奖励每天21:00统一邮件发放，请注意领取",
                                 .fontSize = 15,
                                 .color = kNoteColor,
                                 .pos = {0, (kNoteShare - 0.5f) * kAwardPlate.height}}));
    list_ = middle()->emplace<ListView1<Tier>>(ListOptions{.size = kTierListSize,
                                                           .pos = -kTierListSize.center(),
                                                           .spacing = kTierSpacing,
                                                           .direction = ui::Direction::Horizontal,
                                                           .closeDrawRunner = true,
                                                           .closeBorder = true});
    list_->setAdapter({.build = cellLayout("res/ncsui/dailyAwardCell.json"), .fill = updateData});
    NetworkManager::keepFresh(this, GetQualifyingRequest{}, Wait::AtOnce,
                              [this](const GetQualifyingRequest::Reply& reply) { showRank(reply.rank); });
}

std::string DailyAwardLayer::rangeText(int lowRank, int highRank) {
    return lowRank == highRank ? std::to_string(lowRank) : fmt::format("{}-{}", lowRank, highRank);
}

std::vector<DailyAwardLayer::Tier> DailyAwardLayer::analyzeItemData(int rank) {
    std::vector<Tier> tiers;
    for (const Row* row : DataManager::getTempData("PaiWeiSaiRewardTemp")) {
        const int lowRank = row->integer("lowerRank");
        const int highRank = row->integer("highRank");
        // Both ends of a range belong to it, so rank 10 lights a tier of 6-10.
        tiers.push_back({lowRank, highRank, Tool::splitActivityAward(row->text("rankReward")),
                         lowRank <= rank && rank <= highRank});
    }
    return tiers;
}

void DailyAwardLayer::showRank(int rank) {
    rank_->setText(std::to_string(rank));
    list_->array() = analyzeItemData(rank);
    list_->updateModify();
    // The exchange returns the old value, so only the first reply goes on to scroll. Later ones
    // stop here once the list is refilled.
    if (std::exchange(isKnown_, true)) return;
    // The player wants to see his own.
    const auto own = std::ranges::find(list_->array(), true, &Tier::isLight) - list_->array().begin();
    list_->tableView()->scrollToItem(static_cast<int>(own));
}

void DailyAwardLayer::updateData(Cell& cell, const Tier& tier) {
    // Earlier cells are drawn above later ones, so where neighbours overlap the earlier one is on
    // top.
    cell.setZ(-cell.index());
    cell.find("coverBg")->setVisible(!tier.isLight);

    Node* cards = cell.find("lightBg/cards");
    // A cell can be filled more than once, so the cards of its former tier go first; otherwise
    // they would pile up.
    cards->removeAllChildren();
    // Cards hang in a column from 76% of the parent's height, each 55 below the one before.
    float y = kFirstCardShare * cards->parent()->height();
    for (const Award& award : tier.rankAwardArray) {
        auto* card = cards->emplace<CardManager>(GOODSCARD_TYPE);
        card->setScale(kCardScale);
        card->setPosition(cards->parent()->width() / 2, y);
        card->resetData(award);
        card->showClickTips();
        y -= kCardPitch;
    }

    // Only a single rank from 1 to 3 has a medal. A tier 1-3 or a lone rank 4 shows its text
    // instead, as "1-3" or "4".
    const bool hasFigure = tier.lowRank == tier.highRank && tier.lowRank <= kLastFigure;
    auto* medal = cell.find<ui::Image>("titleBg");
    medal->setVisible(hasFigure);
    if (hasFigure) {
        medal->setImage(fmt::format("rank/0{}.png", tier.lowRank));
        medal->find<ui::Image>("rankSprite")->setImage(fmt::format("rank/n{}.png", tier.lowRank));
    }
    auto* range = cell.find<engine::Label>("range");
    range->setVisible(!hasFigure);
    range->setText(rangeText(tier.lowRank, tier.highRank));
    range->setScale(scaleOfRange(tier.lowRank, tier.highRank));
}

}  // namespace salient
