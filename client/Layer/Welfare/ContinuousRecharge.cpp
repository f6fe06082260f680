/*
 * Shows a gift for each recharge day in a list and a total gift beside it, and claims either.
 * Every accepted view is kept in state_, and the taps act on that copy. A successful claim shows
 * its awards, clears the tab's mark if nothing else can be claimed, and asks for a new view, which
 * brings the buttons up to date.
 */
#include <algorithm>

#include "client/Com/Routes/Vip.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Operat.h"

namespace salient {
namespace {

constexpr int kTotalReward = 0;  ///< What a claim names in place of a day.
constexpr int kTotalClaimable = 2;

constexpr float kGlowSeconds = 0.1f;
constexpr float kGlowScale = 0.95f;
constexpr Vec2 kTotalCard{43, 37};

constexpr ListOptions kDayList{.size = {287, 220}, .pos = {15, 15}, .spacing = 115};
constexpr float kDayScale = 0.85f;
constexpr int kDayCards = 4;
constexpr float kDayCardScale = 0.75f;
constexpr int kPoppingDays = 2;
constexpr float kDayPopSeconds = 0.2f;
constexpr float kDayPopDelay = 0.1f;

// The values of ChargeSnap::isRec, so the numbers must stay as they are.
enum class DayState { Recharge = 1, Open = 2, Taken = 3 };

// Numbers start at 1 and are also the tags of the cards: 1 to 4 lie at 59, 129, 199 and 269.
Vec2 dayCardPlace(int number) {
    return {70.0f * static_cast<float>(number) - 11, 37};
}

/// A gift for each day on which the player buys diamonds, and one for several such days.
class ContinuousRechargePanel : public Node {
public:
    ContinuousRechargePanel();

private:
    using Reply = ChargeOpenRequest::Reply;

    void buildTotal();
    void createLianXuListView();
    void fillDay(Cell& row, const ChargeSnap& day);
    void view(Wait wait);
    void show(const Reply& reply);
    void tapDay();
    void takeTotal();
    void take(int tempID, std::string title, const std::string& reward);

    // Replaced as a whole by show(), so references into it do not last beyond the next view.
    Reply state_;
    Ref<Node> layout_;
    Ref<Node> totalPanel_;
    Ref<CardManager> totalCard_;
    Ref<ListView1<ChargeSnap>> lianXulistView_;
};

ContinuousRechargePanel::ContinuousRechargePanel() {
    layout_ = add(csh::createNormal("res/yunyingUI/LianXuChongZhi.json"));
    PanelParts::floatUpAndDown(*layout_->find("img_chest"));
    buildTotal();
    createLianXuListView();
    PanelParts::keepViewing(*this, [this](Wait wait) { view(wait); });
}

void ContinuousRechargePanel::buildTotal() {
    totalPanel_ = layout_->find("MaxCardPanel");
    // Shrinks and grows without end, 0.2 seconds a round; show() makes it visible only while the
    // total can be claimed.
    totalPanel_->find("Image_12")
        ->run(act::forever(act::sequence({act::scaleTo(kGlowSeconds, 1), act::scaleTo(kGlowSeconds, kGlowScale)})));
    totalCard_ = totalPanel_->emplace<CardManager>(GOODSCARD_TYPE);
    totalCard_->setPosition(kTotalCard);
    totalPanel_->as<ui::Widget>()->onTap([this] { takeTotal(); });
}

void ContinuousRechargePanel::createLianXuListView() {
    lianXulistView_ = layout_->find("Image_1")->emplace<ListView1<ChargeSnap>>(kDayList);
    const auto build = [this](Cell& row) {
        Node* body = row.add(csh::createNormal("res/yunyingUI/LianXuChongZhiItem.json"));
        body->setPosition(row.size().center());
        body->setScale(kDayScale);
        for (int i = 1; i <= kDayCards; ++i) {
            auto* card = body->emplace<CardManager>(GOODSCARD_TYPE);
            card->setTag(i);
            card->setScale(kDayCardScale);
            card->setPosition(dayCardPlace(i));
            card->showClickTips();
            card->setLocalNode(lianXulistView_->tableView());
        }
        // No row is passed on: fillDay() shows the button in the first row alone, and tapDay()
        // reads the first day.
        body->find<ui::Button>("Button_14")->onTap([this] { tapDay(); });
        if (row.index() >= kPoppingDays) return;
        // Row 0 pops in after 0.2 seconds and row 1 after 0.3. The pop ends at kDayScale, to match
        // the rows that do not pop.
        body->setScale(0);
        body->run(act::sequence({act::delay(kDayPopDelay * static_cast<float>(row.index() + 2)),
                                 act::scaleTo(kDayPopSeconds, kDayScale).eased(engine::Ease::BackOut)}));
    };
    lianXulistView_->setAdapter(
        {.build = build, .fill = [this](Cell& row, const ChargeSnap& day) { fillDay(row, day); }});
}

void ContinuousRechargePanel::fillDay(Cell& row, const ChargeSnap& day) {
    const std::vector<Award> awards = Tool::splitActivityAward(day.reward);
    for (int i = 1; i <= kDayCards; ++i) {
        auto* card = row.children().front()->child<CardManager>(i);
        // The cards are made once for a row, so those without an award must be hidden at each
        // fill. Two awards show cards 1 and 2 and hide 3 and 4; awards beyond the fourth have no
        // card.
        card->setVisible(i <= std::ssize(awards));
        if (card->isVisible()) card->resetData(awards[i - 1]);
    }
    row.find<engine::Label>("Label_5")->setText(day.time);

    // The first entry of the reply is treated as the current day.
    const bool isToday = row.index() == 0;
    row.find("Image_1_1")->setVisible(isToday);
    auto* button = row.find<ui::Button>("Button_14");
    button->setVisible(isToday);
    switch (DayState{day.isRec}) {
        case DayState::Recharge: return PanelParts::showButton(*button, true, "充值");
        case DayState::Open: return PanelParts::showButton(*button, true, "领取");
        case DayState::Taken: return PanelParts::showButton(*button, false, "已经领取");
    }
}

void ContinuousRechargePanel::view(Wait wait) {
    NetworkManager::sendPack(this, ChargeOpenRequest{}, wait, [this](const Reply& reply) {
        if (!reply.refused) show(reply);
    });
}

void ContinuousRechargePanel::show(const Reply& reply) {
    // Kept before the list is refreshed, so that a tap always meets the data that is shown.
    state_ = reply;
    lianXulistView_->array() = reply.chargeSnaps;
    lianXulistView_->updateModify();

    // The time arrives in milliseconds.
    const base::Clock::LocalTime end = Tool::getCurrentDate(reply.closeTime / 1000);
    layout_->find<engine::Label>("Label_12")
        ->setText(fmt::format("{}月{}日{}时{}分{}秒前", end.month, end.day, end.hour, end.minute, end.second));
    layout_->find<engine::Label>("Label_15")->setText(std::to_string(reply.leftDay));
    layout_->find<engine::Label>("Label_6")->setText(fmt::format("{} 钻石", reply.needGold));

    const bool isClaimable = reply.total == kTotalClaimable;
    // The card has room for the first award only, while the claim's popup shows them all. With an
    // empty reward it keeps what it had.
    if (const auto rewards = Tool::splitActivityAward(reply.totalReward); !rewards.empty()) {
        totalCard_->resetData(rewards.front());
    }
    // The card gives its tips only while the gift cannot be claimed, when a tap on the panel has
    // no effect.
    totalCard_->showClickTips(!isClaimable);
    totalPanel_->find("Image_12")->setVisible(isClaimable);
    totalPanel_->find("Button_4")->setVisible(!isClaimable);
}

void ContinuousRechargePanel::tapDay() {
    // Needs at least one day. The button that leads here exists only in a row of the list, which
    // is filled from the same days.
    const ChargeSnap& today = state_.chargeSnaps.front();
    switch (DayState{today.isRec}) {
        case DayState::Recharge: return Routes::openVip();
        case DayState::Open: return take(today.tempID, "充值奖励", today.reward);
        case DayState::Taken: return;
    }
}

void ContinuousRechargePanel::takeTotal() {
    if (state_.total == kTotalClaimable) take(kTotalReward, "累计奖励", state_.totalReward);
}

void ContinuousRechargePanel::take(int tempID, std::string title, const std::string& reward) {
    // Judged on the state before the claim, and only by the other kind of gift. If a day and the
    // total are both open, claiming the day keeps the mark; claiming the total afterwards, with no
    // day open, clears it.
    const bool moreWaits =
        tempID == kTotalReward
            ? std::ranges::count(state_.chargeSnaps, static_cast<int>(DayState::Open), &ChargeSnap::isRec) > 0
            : state_.total == kTotalClaimable;
    // The reward is copied into the closure. The reference points into state_, which another view
    // may replace before the answer comes.
    const auto taken = [this, title, reward, moreWaits](const ChargeRewardRequest::Reply& reply) {
        if (reply.refused || reply.isSuccess != 1) return;
        ShowText::createAndRun("领取成功!", PanelParts::kToastSeconds);
        PanelParts::showAwards(Tool::splitActivityAward(reward), title);
        if (!moreWaits) PanelParts::clearMark(ActivityTab::lianXu);
        // Brings the new states of the day and the total; nothing is changed locally after a
        // claim.
        view(Wait::AtOnce);
    };
    NetworkManager::sendClaim(this, ChargeRewardRequest{.tempID = tempID}, taken);
}

}  // namespace

std::unique_ptr<Node> createLianXu() {
    return std::make_unique<ContinuousRechargePanel>();
}

}  // namespace salient
