/*
 * Shows the special events in a pop-up, with a selectable list on the left and the chosen event's
 * texts, reward and claim button on the right. A server reply goes through show, which replaces
 * the event array, restores the selection, redraws both sides and starts a one-second countdown.
 * That countdown asks the server again once an event is due to begin or end. The array in events_
 * and the index selected_ are shared state: selected() does no bounds check, so it needs a
 * non-empty array and an index inside it.
 */
#include "client/Layer/Welfare/ExcitActivity.h"

#include <algorithm>

#include "base/Utf8.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

// These numbers are what rewardType carries, cast straight from the integer in the reply, so they
// must not be reordered. claim also writes Claimed back into the snapshot as an integer.
enum class EventReward { None = 0, Claimed = 1, Open = 2, Hidden = 3 };

constexpr ListOptions kEventList{.size = {290, 400}, .spacing = 90};
constexpr ListOptions kDetailList{.size = {550, 370}, .spacing = 32, .closeDrawRunner = true};
constexpr int kRewardSlots = 3;
constexpr Vec2 kEventMark{270, 78};

// Goes with the wrap width and the font size: 530 / 15 gives 35 full-width letters to a line.
// Change one of the three and heightOf no longer agrees with how the label wraps.
constexpr int kLettersInLine = 35;
constexpr float kOneLineHeight = 32;
constexpr float kLineHeight = 17;
constexpr float kRewardHeight = 100;
constexpr float kWrapWidth = 530;
constexpr float kEventFontSize = 15;
constexpr float kTextInset = 10;
constexpr int kTextTag = 1;
constexpr int kCountdownTag = 2;

/// Hours, however many, with minutes and seconds.
std::string countdownText(std::int64_t seconds) {
    // The countdown goes on subtracting after an event's end, so a negative rest is shown as zero.
    // Hours are not wrapped into days: 90061 seconds become "25:01:01".
    const std::int64_t left = std::max<std::int64_t>(0, seconds);
    if (left == 0) return "00:00:00";
    return fmt::format("{}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60);
}

/// The reward's text has a head, which is not for the player, and a star before its award string.
std::vector<Award> awardsOf(const ActivitySnap& event) {
    // "a*b" gives the awards of "b". Text without a star gives an empty list, so no reward slot is
    // filled.
    const std::size_t star = event.reward.find('*');
    return star == std::string::npos ? std::vector<Award>{} : Tool::splitActivityAward(event.reward.substr(star + 1));
}

}  // namespace

void Routes::openSpecialEvents() {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    auto panel = std::make_unique<ExcitActivity>();
    // The Ref must be taken before the panel is moved into the host, since panel.get() is null
    // afterwards. The callback tests it because the panel may be gone by the time it runs.
    const auto shown = [events = Ref(panel.get())] {
        if (events) events->network_request();
    };
    host->setCurrentBg(std::move(panel), shown);
}

ExcitActivity::ExcitActivity() {
    setAnchor(Anchor::Center);
    CardParts::adoptLayout(*this, "res/ccsui/vwk_activity_1.json");
    // Stays hidden until the first reply, when show turns it on.
    find("bg_title")->setVisible(false);
    find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });

    events_ = find("bg1")->emplace<ListView1<Event>>(kEventList);
    events_->setAdapter({.build = cellLayout("res/ccsui/vwk_activity_item.json"),
                         .fill = [this](Cell& row, const Event& event) { fillRow(row, event); },
                         .tap = [this](Cell& row, const Event&) { select(row.index()); }});
}

void ExcitActivity::network_request() {
    // This runs on opening and again from the countdown, so the earlier subscription is ended
    // first and two of them do not both feed show.
    freshness_.cancel();
    freshness_ = NetworkManager::keepFresh(this, GetAllActivityRequest{}, Wait::AtOnce,
                                           [this](const GetAllActivityRequest::Reply& reply) { show(reply); });
}

void ExcitActivity::show(const GetAllActivityRequest::Reply& reply) {
    std::vector<Event> events;
    std::int64_t unchanged = std::numeric_limits<std::int64_t>::max();
    for (const ActivitySnap& snap : reply.activitySnaps) {
        const bool isOpen = snap.openDates <= reply.currentTime;
        // Dates are in milliseconds, as the division shows, while left is in whole seconds. It
        // counts to the end even for an event that has not begun; fillRow hides the time in that
        // case.
        events.push_back({snap, (snap.closeDates - reply.currentTime) / 1000, isOpen});
        // Finds the nearest change among the events: the end of an open one or the start of a
        // coming one. Without events it stays at the maximum, so no refresh falls due.
        unchanged = std::min(unchanged, (isOpen ? snap.closeDates : snap.openDates) - reply.currentTime);
    }
    const auto tempID = [](const Event& event) { return event.snap.tempID; };
    // The selection is carried over by tempID because the new reply may order the events
    // differently. This has to read selected() before the array and selected_ are replaced below.
    // If the event is gone, or the list was empty, the first row is chosen.
    const auto shown = std::ranges::find(events, events_->getCount() > 0 ? tempID(selected()) : 0, tempID);
    selected_ = shown == events.end() ? 0 : static_cast<int>(shown - events.begin());
    events_->array() = std::move(events);
    find("bg_title")->setVisible(true);
    drawRows();
    select(selected_);
    // Each reply starts its own countdown, so the one from the previous reply is stopped;
    // otherwise left would drop by two a second.
    stopAction(kCountdownTag);
    // The test reads the counter before lowering it, which makes up for the fraction lost in the
    // division. With 5500 ms to go it starts at 5 and asks on the sixth tick, after the change has
    // happened. Then it is negative, so later ticks do not ask again while the reply is awaited.
    const auto countDown = [this, secondsLeft = unchanged / 1000]() mutable {
        for (Event& event : events_->array()) --event.left;
        events_->updateModify();
        if (secondsLeft-- == 0) network_request();  // One of them has begun or ended.
    };
    every(1, countDown, kCountdownTag);
}

void ExcitActivity::drawRows() {
    events_->updateModify();
    // The shared red point is set from the whole array, so it goes out only when no event has a
    // reward left to claim. It is run after a reply and after a claim.
    const bool canClaim = std::ranges::any_of(
        events_->array(), [](const Event& event) { return EventReward{event.snap.rewardType} == EventReward::Open; });
    canClaim ? CommonRedPoint::add(CommonRedPoint::Type::SpecialEvent)
             : CommonRedPoint::remove(CommonRedPoint::Type::SpecialEvent);
}

void ExcitActivity::fillRow(Cell& row, const Event& event) {
    const EventReward reward{event.snap.rewardType};
    // Exactly one of the three backgrounds is visible: bg3 for the selected row, else bg2 for an
    // event that has begun and bg1 for one that has not. The cover depends on the beginning alone,
    // so a selected row can have it too.
    const bool isSelected = row.index() == selected_;
    row.find<engine::Label>("lab_title")->setText(event.snap.title);
    row.find<engine::Label>("lab_time")->setText(countdownText(event.left));
    row.find<engine::Label>("lab_state")
        ->setText(reward == EventReward::Claimed ? "已领取"
                  : reward == EventReward::Open  ? "可领取"
                                                 : "");
    row.find("bg1")->setVisible(!isSelected && !event.isOpen);
    row.find("bg2")->setVisible(!isSelected && event.isOpen);
    row.find("bg3")->setVisible(isSelected);
    row.find("cover_layer")->setVisible(!event.isOpen);
    CardParts::setVisible(row, {"lab_state", "lab_time"}, event.isOpen);
    ShowRedPoint::LogicRed(row.find("img_up"), reward == EventReward::Open, kEventMark);
}

void ExcitActivity::select(int index) {
    // The index is set first, because both the row refresh and the details read it.
    selected_ = index;
    events_->updateModify();
    showDetails();
}

void ExcitActivity::showDetails() {
    // The right side is built anew instead of refilled, so nothing of the previous event, such as
    // a changed button image, stays behind. With no events it is left empty.
    if (details_) details_->removeFromParent();
    auto* title = find<engine::Label>("bg_title/lab_title");
    if (events_->getCount() == 0) return title->setText("");  // all are over

    const ActivitySnap& event = selected().snap;
    title->setText(event.name);
    details_ = find("bg_list")->emplace<ListView1<Paragraph>>(kDetailList);

    std::vector<Paragraph> paragraphs{{event.content}, {event.tip}};
    // Puts the reward between the content and the tip. An event with no reward text gets just the
    // two text rows.
    if (!event.reward.empty()) paragraphs.insert(paragraphs.begin() + 1, {.isReward = true});
    const auto build = [](Cell& cell) {
        Node* row = cell.add(csh::createNormal("res/ccsui/vwk_activity_item1.json"));
        row->find("bg")->add(Label::create({.fontSize = kEventFontSize,
                                            .color = Color::rgb(0x3a2a16),
                                            .lenth = kWrapWidth,
                                            .pos = {kTextInset, 0},
                                            .ap = AnchorPoint::LeftTop}),
                             0, kTextTag);
    };
    details_->setAdapter({.array = std::move(paragraphs),
                          .build = build,
                          .fill = [this](Cell& cell, const Paragraph& paragraph) { fillParagraph(cell, paragraph); },
                          .spacing = heightOf});
}

// Estimates a row's height from its letter count, before any label exists. 35 letters make one
// line and a height of 32; 36 letters make (36 + 34) / 35 = 2 lines and 32 + 17 = 49.
float ExcitActivity::heightOf(const Paragraph& paragraph) {
    if (paragraph.isReward) return kRewardHeight;
    const int letters = static_cast<int>(base::Utf8::length(paragraph.text));
    const int lines = (letters + kLettersInLine - 1) / kLettersInLine;
    return kOneLineHeight + kLineHeight * static_cast<float>(lines - 1);
}

void ExcitActivity::fillParagraph(Cell& cell, const Paragraph& paragraph) {
    // Every cell holds both the text part and the reward part, and the paragraph decides which one
    // shows. The text hangs from its top, so its y follows the row's height: 32 - 10 = 22 for one
    // line.
    Node* text = cell.find("bg");
    text->setVisible(!paragraph.isReward);
    text->setY(heightOf(paragraph) - kTextInset);
    text->child<engine::Label>(kTextTag)->setText(paragraph.text);
    Node* back = cell.find("back");
    back->setVisible(paragraph.isReward);
    if (paragraph.isReward) fillReward(*back);
}

void ExcitActivity::fillReward(Node& row) {
    const std::vector<Award> awards = awardsOf(selected().snap);
    // The slots are named bg1 to bg3, hence i + 1. Slots beyond the awards are hidden, and old
    // cards are removed first so that a second fill does not stack a new card on the last one.
    for (int i = 0; i < kRewardSlots; ++i) {
        Node* slot = row.find(fmt::format("bg{}", i + 1));
        slot->setVisible(i < std::ssize(awards));
        slot->removeAllChildren();
        if (!slot->isVisible()) continue;
        slot->emplace<GoodsCard1>(GoodsCard1Desc{.pos = slot->size().center()})
            ->resetData({.cardID = awards[i].id, .num = std::to_string(awards[i].num)});
    }

    const EventReward reward{selected().snap.rewardType};
    // With a claimed reward, or none to claim, the button gets the other image and takes no touch.
    const bool isClosed = reward == EventReward::Claimed || reward == EventReward::None;
    auto* button = row.find<ui::Button>("btn_confirm");
    button->find<engine::Label>("lab_txt")->setText(reward == EventReward::Claimed ? "已领取" : "领取");
    if (isClosed) button->setImage("button/zxjl_btn.png");
    button->onTap([this] { claim(); });
    button->setTouchEnabled(!isClosed);
}

void ExcitActivity::claim() {
    // The event's tempID and awards are copied now, because the player may select another event,
    // or a refresh may replace the array, before the answer comes.
    const auto claimed = [this, tempID = selected().snap.tempID,
                          awards = awardsOf(selected().snap)](const auto& reply) {
        if (reply.refused) return;
        runningScene().add(std::make_unique<AwardShow>(awards, "活动奖励"), OverlayZ::kPopup);
        // Marks the event locally, without waiting for the next refresh, so that the redraw below
        // locks the button and updates the red point. A refused claim changes nothing.
        for (Event& event : events_->array()) {
            if (event.snap.tempID == tempID) event.snap.rewardType = static_cast<int>(EventReward::Claimed);
        }
        drawRows();
        showDetails();
    };
    // The reward text is sent back whole, with the head that awardsOf cuts off.
    NetworkManager::sendClaim(
        this, GetRewardRequest{.tempID = selected().snap.tempID, .reward = selected().snap.reward}, claimed);
}

}  // namespace salient
