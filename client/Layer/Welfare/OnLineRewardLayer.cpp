/*
 * Lists timed rewards of two kinds in one window: for the time spent online today, or for logging
 * in on the first days. rewardType_ decides on the texts, the table, the request and the claim.
 * showOnline() and showDays() turn a reply into the same Reward rows, and showRewards() hands
 * these to the list, which fills its cells through fillRow(). For online rewards tick() then
 * counts the list's own rows down, and showState() swaps countdown and button. The reply to a
 * claim takes the same path as that to a view.
 */
#include "client/Layer/Welfare/OnLineRewardLayer.h"

#include <algorithm>

#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/RewardCard.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Openers.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Sign.h"

namespace salient {
namespace {

// All that differs in wording and data between the two kinds; textsOf() picks the set.
struct TimedRewardTexts {
    const char* title;
    const char* awardTitle;
    int helpPage;
    const char* table;
};
constexpr TimedRewardTexts kOnlineTexts{"在线奖励", "在线奖励", 15, "OnlineTemp"};
constexpr TimedRewardTexts kDayTexts{"开服8日登陆奖励", "开服登录奖励", 16, "keepLoginTemp"};

constexpr ListOptions kRewardList{
    .size = {740, 395}, .pos = {22, 14}, .spacing = 100, .drawRunnerPra = {.pos = {{14, 14}}}};
constexpr Vec2 kFirstCard{64, 37};
constexpr float kCardPitch = 100;
// Tag of the ticking action. showOnline() stops the old one by it before starting another;
// otherwise two would run after a claim, and the countdown would lose two seconds at a time.
constexpr int kOnlineTicks = 1;

const TimedRewardTexts& textsOf(Routes::TimedReward type) {
    return type == Routes::TimedReward::Online ? kOnlineTexts : kDayTexts;
}

}  // namespace

void Routes::openTimedRewards(TimedReward kind) {
    runningScene().emplace<OnLineRewardLayer>(kind);
}

OnLineRewardLayer::OnLineRewardLayer(Routes::TimedReward rewardType)
    : Window({.back = "not_package/public/tongyongkuang.png", .size = {778, 522}, .closeImg = "kit/close.png"}),
      rewardType_(rewardType) {
    const TimedRewardTexts& texts = textsOf(rewardType);
    Node* header = bg()->add(csh::createNormal("res/ncsui/TimedRewards.json"));
    header->find<engine::Label>("title")->setText(texts.title);
    header->find<ui::Button>("btn_help")->onTap([page = texts.helpPage] { Tool::createHelpLayer(page); });
    if (isOnline()) {
        NetworkManager::keepFresh(this, OnlineLeftTimeRequest{}, Wait::Overlay,
                                  [this](const OnlineReply& reply) { showOnline(reply); });
    } else {
        NetworkManager::keepFresh(this, KeepLoginRequest{}, Wait::Overlay,
                                  [this](const KeepLoginReply& reply) { showDays(reply); });
    }
}

void OnLineRewardLayer::onExit() {
    EventHelper::sendEvent(Constant::Event::NET_NEWTASK_EIGHTDAYLOGIN_CLOSE);
}

// Say the rows take 300, 600 and 1200 seconds, step is 1 and left is 200. Then next is 1, the
// player has been online for 600 - 200 = 400 seconds, and the last two rows still take 200 and
// 800. With all three claimed, step is 3 and next stays at 2, the last row. The table needs at
// least one row, or next would be -1.
void OnLineRewardLayer::showOnline(const OnlineReply& reply) {
    const Rows& rows = DataManager::getTempData(kOnlineTexts.table);
    // `left` tells how long the player has been online: it is what the next reward still takes, or else the last one.
    const int next = std::min(reply.step, static_cast<int>(rows.size()) - 1);
    const int online = rows.at(next)->integer("time") - reply.left;
    std::vector<Reward> rewards;
    for (const Row* row : rows) {
        const int seconds = row->integer("time");
        // The number of rewards built so far is this row's index, so step counts the claimed
        // rewards from the top of the table.
        const bool isClaimed = std::ssize(rewards) < reply.step;
        rewards.push_back({.tempID = row->integer("tempID"),
                           .caption = fmt::format("当日累计在线时间{}分钟", seconds / 60.0),
                           .rewardArray = Tool::splitActivityAward(row->text("reward")),
                           .leftTime = isClaimed ? 0 : seconds - online,
                           .isClaimed = isClaimed,
                           .isOpen = !isClaimed});
    }
    // Must come before the ticking starts: tick() uses list_, which the first call creates.
    showRewards(std::move(rewards));
    // Whole seconds from now, or a reward would look ready before the server gives it away.
    stopAction(kOnlineTicks);
    every(
        1, [this] { tick(); }, kOnlineTicks);
}

// With lastReceiveDay 3, days 1 to 3 are claimed and day 4 is open, unless todayIsReceive says
// that today's claim is done; then no day is open. leftTime stays 0, so these rows show no
// countdown.
void OnLineRewardLayer::showDays(const KeepLoginReply& reply) {
    std::vector<Reward> rewards;
    for (const Row* row : DataManager::getTempData(kDayTexts.table)) {
        const int day = row->integer("tempID");
        rewards.push_back({.tempID = day,
                           .caption = row->text("time"),
                           .rewardArray = Tool::splitActivityAward(row->text("reward")),
                           .isClaimed = day <= reply.lastReceiveDay,
                           .isOpen = day - 1 == reply.lastReceiveDay && reply.todayIsReceive == 0});
    }
    showRewards(std::move(rewards));
}

// The first reply creates the list. Later ones only swap its array, so the list and its callbacks
// stay.
void OnLineRewardLayer::showRewards(std::vector<Reward> rewards) {
    if (list_) {
        list_->array() = std::move(rewards);
        return list_->updateModify();
    }
    list_ = bg()->emplace<ListView1<Reward>>(kRewardList);
    list_->setAdapter({.array = std::move(rewards),
                       .build = cellLayout("res/ccsui/onLineRewardCell.json"),
                       .fill = [this](Cell& row, const Reward& reward) { fillRow(row, reward); }});
}

void OnLineRewardLayer::tick() {
    // Claimed rows fall below zero as well, which does no harm: leftTime counts only together with
    // isOpen.
    for (Reward& reward : list_->array()) --reward.leftTime;
    // Redoes just the countdown and the buttons; captions and cards do not change from second to
    // second.
    for (Cell* row : list_->tableView()->cells()) showState(*row, list_->itemOf(*row));
}

void OnLineRewardLayer::fillRow(Cell& row, const Reward& reward) {
    row.find<engine::Label>("titleLabel")->setText(reward.caption);
    // The handler holds its own copy of the reward, which tick() does not count down. claim()
    // reads only tempID and rewardArray from it, and these do not age.
    row.find<ui::Button>("getBtn")->onTap([this, reward] { claim(reward); });
    row.find<engine::Label>("getBtnLabel_0")->setText(reward.isClaimed ? "已领取" : "领取奖励");
    fillCards(*row.find("cards"), reward.rewardArray);
    showState(row, reward);
}

// One of three things shows: the countdown for an open reward with seconds left, getBtn for an
// open one at zero or below, getBtnGray for one that is not open, be it claimed or a later day.
void OnLineRewardLayer::showState(Cell& row, const Reward& reward) {
    const bool isWaiting = reward.isOpen && reward.leftTime > 0;
    auto* countdown = row.find<engine::Label>("leftTimeLabel");
    countdown->setVisible(isWaiting);
    if (isWaiting) countdown->setText(Tool::timeToData(reward.leftTime));

    row.find("getBtn")->setVisible(reward.isOpen && !isWaiting);
    row.find("getBtnGray")->setVisible(!reward.isOpen);
}

// Cells are filled again and again, so cards are added only while there are too few, and spare
// ones are hidden. A row that had three cards and now needs two keeps the third for later. The
// holder may contain nothing but GoodsCard1 nodes.
void OnLineRewardLayer::fillCards(Node& holder, const std::vector<Award>& rewards) {
    while (holder.childCount() < rewards.size()) {
        const auto place = static_cast<float>(holder.childCount());
        holder.add(std::make_unique<GoodsCard1>(GoodsCard1Desc{.pos = kFirstCard + Vec2{place * kCardPitch, 0}}));
    }
    const std::vector<Node*> cards = holder.children();
    for (std::size_t i = 0; i < cards.size(); ++i) {
        cards[i]->setVisible(i < rewards.size());
        if (i < rewards.size()) cards[i]->as<GoodsCard1>()->resetData(rewardCard(rewards[i]));
    }
}

void OnLineRewardLayer::claim(const Reward& reward) {
    // Copies the awards and the title, as the reply comes after this call, when the rows may have
    // been rebuilt.
    const auto showAwards = [awards = reward.rewardArray, title = textsOf(rewardType_).awardTitle] {
        PanelParts::showAwards(awards, title);
    };
    if (!isOnline()) {
        // The request names no day, so which one is claimed is up to the server.
        NetworkManager::sendClaim(this, KeepLoginReceiveAwardRequest{},
                                  [this, showAwards](const KeepLoginReply& reply) {
                                      if (reply.refused) return;
                                      showDays(reply);
                                      PanelParts::clearMark(ActivityTab::baTian);
                                      showAwards();
                                  });
        return;
    }
    const auto claimed = [this, showAwards](const OnlineReply& reply) {
        if (reply.refused) return;
        showOnline(reply);
        // Looks at the rows that showOnline() has just renewed. If the next reward has also run
        // down, say to -100 seconds, the mark stays.
        const auto waits = [](const Reward& other) { return other.isOpen && other.leftTime <= 0; };
        if (std::ranges::none_of(list_->array(), waits)) PanelParts::clearMark(ActivityTab::zaiXian);
        showAwards();
    };
    NetworkManager::sendClaim(this, OnlineRewardRequest{.tempID = reward.tempID}, claimed);
}

}  // namespace salient
