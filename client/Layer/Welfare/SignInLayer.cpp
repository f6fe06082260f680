/*
 * Shows the month's sign-in as a list of rows with five targets each. A reply goes to show(),
 * which stores it in state_ and works out curSignID_; the list then fills its slots from both. A
 * tap on the signable day goes through SignDays::tapped(), whose reply comes back to show() before
 * the crater is played. Taps on other days open the details of the reward.
 */
#include "client/Layer/Welfare/SignInLayer.h"

#include "client/Com/Routes/Welfare.h"
#include "client/Layer/Welfare/RewardCard.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Openers.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Size kSignWindowSize{587, 472};
constexpr int kSignRules = 17;

constexpr float kTargetPitch = 106;
constexpr ListOptions kMonthList{
    .size = {550, 360}, .pos = {24, 14}, .spacing = kTargetPitch, .drawRunnerPra = {.pos = {{16, 14}}}};
// The columns of a row take the tags from this one on, 1 to 5, by which fillRow() finds them
// again.
constexpr int kTargetTag = 1;  ///< Of the first target in a row.
constexpr int kRewardTag = 100;
constexpr int kRewardZ = 1;
constexpr float kRewardScale = 0.86f;
constexpr Vec2 kCardMiddle{-3, -2};  ///< A card's picture reaches beyond its body.

// The name by which fillSlot() finds the crater to remove it.
constexpr std::string_view kCrater = "crater";
constexpr int kCraterZ = 4;
constexpr float kCraterScale = 0.65f;

}  // namespace

void Routes::openSignIn() {
    runningScene().emplace<SignInLayer>();
}

SignInLayer::SignInLayer()
    : Window({.back = "not_package/public/tongyongkuang.png", .size = kSignWindowSize, .closeImg = "kit/close.png"}) {
    header_ = bg()->add(csh::createNormal("res/ncsui/SignIn.json"));
    header_->find<ui::Button>("btn_rule")->onTap([] { Tool::createHelpLayer(kSignRules); });
    NetworkManager::keepFresh(this, AllSignDetailRequest{}, Wait::Overlay,
                              [this](const SignReply& reply) { show(reply); });
}

void SignInLayer::show(const SignReply& state) {
    // state_ starts without a month, so the first reply counts as a new month and creates the
    // list.
    const bool isNewMonth = state.month != state_.month;
    state_ = state;
    // With 4 days signed and both flags 0, today's is day 5. Once it is signed, totalSign is 5 and
    // nothing is added, so day 5 stays today's.
    curSignID_ = state.totalSign + (state.daySign == 1 || state.vipSign == 1 ? 0 : 1);
    header_->find<engine::Label>("title")->setText(fmt::format("{}月签到奖励", state.month));
    header_->find<engine::Label>("count")->setText(std::to_string(state.totalSign));
    // Within a month the days stay the same, and only their looks have to be redone. The scroll
    // position is set just for a new month.
    if (!isNewMonth) return list_->updateModify();
    if (!list_) {
        list_ = bg()->emplace<ListView1<DayRow>>(kMonthList);
        list_->setAdapter({.build = [this](Cell& row) { buildRow(row); },
                           .fill = [this](Cell& row, const DayRow& days) { fillRow(row, days); }});
    }
    list_->setArray(SignDays::ofMonth(state.month));
    // Day 11 is in row (11 - 1) / 5 = 2, counted from zero.
    list_->tableView()->scrollToItem((curSignID_ - 1) / SignDays::kPerRow);
}

// Builds the five slots of a cell once; fillRow() gives them their days later, and may do so
// repeatedly.
void SignInLayer::buildRow(Cell& row) {
    for (int column = 0; column < SignDays::kPerRow; ++column) {
        Node* slot = row.add(csh::createNormal("res/ncsui/SignInDay.json"), 0, kTargetTag + column);
        // Centres the slot in its column: the first is at x = 53, the last at 477.
        slot->setPosition(kTargetPitch * (static_cast<float>(column) + 0.5f), row.height() / 2);
        auto* card =
            slot->add(std::make_unique<GoodsCard1>(GoodsCard1Desc{.pos = kCardMiddle, .isButton = CardTouch::None}),
                      kRewardZ, kRewardTag);
        card->setPosition(slot->size().center());
        card->setScale(kRewardScale);
        CardParts::listenForTap(*card->bigBack(), CardParts::Axis::Vertical, [this, slot, column](const Touch&) {
            // Looked up at the tap and not stored, because the cell may show another row by then.
            const DayRow& days = list_->itemOf(*slot);
            // A short last row has no day for its hidden columns. The day is copied so that it
            // does not depend on the list's array while the tap is handled.
            if (column < std::ssize(days)) tapped(*slot, SignDay(days[column]));
        });
    }
}

void SignInLayer::fillRow(Cell& row, const DayRow& days) {
    for (int column = 0; column < SignDays::kPerRow; ++column) {
        Node* slot = row.child(kTargetTag + column);
        slot->setVisible(column < std::ssize(days));
        if (slot->isVisible()) fillSlot(*slot, days[column]);
    }
}

void SignInLayer::fillSlot(Node& slot, const SignDay& day) {
    slot.setName(fmt::format("day_{}", day.tempID));
    const bool isToday = day.tempID == curSignID_;
    // A day signed today is not over while its VIP extra can still be taken. It then shows the
    // hole along with the glow and the fresh background.
    const bool isOver = day.tempID < curSignID_ || (isToday && state_.daySign == 1 && !isSignable(day));
    slot.find("glow")->setVisible(isSignable(day));
    slot.find<ui::Image>("bg")->setImage(isOver ? "qiandao/qd_bazi_02.png" : "qiandao/qd_bazi_01.png");
    slot.find("hole")->setVisible(day.tempID < curSignID_ || (isToday && state_.daySign == 1));
    slot.find("badge")->setVisible(!day.img.empty());
    if (!day.img.empty()) {
        slot.find<ui::Image>("badge")->setImage(fmt::format("qiandao/{}.png", isOver ? day.grayImg : day.img));
    }
    GoodsCard1Fill fill = rewardCard(day.reward);
    fill.isGrayBg = isOver;
    slot.child<GoodsCard1>(kRewardTag)->resetData(fill);
    // The crater is today's; the slot may have come to show another day.
    if (!isToday || !isOver) slot.removeChild(kCrater);
}

// An unsigned day qualifies at any VIP level. Once daySign is 1, only a day with a vipLevel above
// 0 does, and only until vipSign is set. The player's own level is not looked at here;
// SignDays::tapped() checks it and offers the recharge.
bool SignInLayer::isSignable(const SignDay& day) const {
    const bool hasMore = state_.daySign == 0 || day.vipLevel > 0;
    return day.tempID == curSignID_ && state_.vipSign == 0 && hasMore;
}

void SignInLayer::tapped(Node& slot, const SignDay& day) {
    if (!isSignable(day)) return slot.child<GoodsCard1>(kRewardTag)->openDetail();
    // The month is captured because show() overwrites state_ before the comparison below.
    SignDays::tapped(*this, state_, day, [this, slot = Ref(&slot), month = state_.month](const SignReply& reply) {
        // Runs before the crater is added, since filling a slot can remove a crater.
        show(reply);
        // If a new month has begun, the list holds other days and this slot no longer stands for
        // the one tapped.
        if (reply.month != month) return;
        auto* crater =
            slot->add(std::make_unique<SkeletonPlayer>("res/ui_animation/dankeng.json", kCraterScale), kCraterZ);
        crater->setName(std::string(kCrater));
        crater->setPosition(slot->size().center());
        crater->Play("crater");
    });
}

}  // namespace salient
