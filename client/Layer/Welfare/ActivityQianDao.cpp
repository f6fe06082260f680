/*
 * Draws the month's sign-in calendar as rows of reward cards and lets the player sign the current
 * day. Each server state, whether fetched or returned by signing, goes through `show`: a new month
 * rebuilds the day list, and the same month only refills the cells. Cells are built once by column
 * and filled by place, and `placeOf` turns one into the other, since every second row runs from
 * right to left. What a day looks like and whether it can be tapped both follow from `today` and
 * the two sign flags in `state_`.
 */
#include "client/Layer/Welfare/Panels.h"
#include "client/Layer/Welfare/SignDays.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kSlotPitch = 88;
constexpr ListOptions kCalendar{
    .size = {440, 350}, .pos = {30, 16}, .spacing = 96, .drawRunnerPra = {.pos = {{20, 16}}}};
// Slots are tagged from this number by column, not by day, so `fillRow` finds them whichever way
// the row runs.
constexpr int kFirstSlotTag = 1;
constexpr int kSignCardTag = 100;
constexpr float kSignCardScale = 0.72f;
constexpr Vec2 kMonthPlace{528, 190};
constexpr std::size_t kRowsAtOnce = 1;
constexpr float kOtherRowsDelay = 5 / 60.0f;

// Rows count from 0: the first runs right, the second left, and so on.
bool runsRight(const Cell& row) {
    return row.index() % 2 == 0;
}

/// Where a column comes in its row, from 0.
int placeOf(const Cell& row, int column) {
    // In a row of five that runs left, column 0 has place 4 and column 4 has place 0.
    return runsRight(row) ? column : SignDays::kPerRow - 1 - column;
}

/// The tab of the monthly sign-in. The days run in a snake, each row going on where the one above has ended.
class ActivityQianDao : public Node {
public:
    ActivityQianDao();

private:
    using DayRow = std::vector<SignDay>;

    void show(const SignReply& state);
    void buildRow(Cell& row);
    void fillRow(Cell& row, const DayRow& days);
    void fillDay(Node& slot, const SignDay& day);
    void tapped(const SignDay& day);
    /// The day that is signed today, or was.
    int today() const { return state_.totalSign + (state_.daySign == 1 ? 0 : 1); }

    SignReply state_;  ///< Without a month until the server has told.
    std::vector<DayRow> signData_;
    Ref<ui::Image> month_;
    Ref<ListView1<DayRow>> list_;
};

ActivityQianDao::ActivityQianDao() {
    month_ = emplace<ui::Image>();
    month_->setPosition(kMonthPlace);
    list_ = emplace<ListView1<DayRow>>(kCalendar);
    list_->setAdapter({.build = [this](Cell& row) { buildRow(row); },
                       .fill = [this](Cell& row, const DayRow& days) { fillRow(row, days); }});
    NetworkManager::keepFresh(this, AllSignDetailRequest{}, Wait::Overlay,
                              [this](const SignReply& reply) { show(reply); });
}

void ActivityQianDao::show(const SignReply& state) {
    // Compared before `state_` is overwritten, or no month would ever count as new.
    const bool isNewMonth = state.month != state_.month;
    state_ = state;
    if (!isNewMonth) return list_->updateModify();
    // Set before the list gets its first row, because `fillRow` looks here to learn whether more
    // rows follow.
    signData_ = SignDays::ofMonth(state.month);
    month_->setImage(fmt::format("yunYingImg/{}.png", state.month));
    // So many cards take a while to make: the first row shows at once.
    list_->setArray({signData_.begin(), signData_.begin() + kRowsAtOnce});
    delay(kOtherRowsDelay, [this] {
        list_->setArray(signData_);
        // Days count from 1 and rows from 0: with five to a row, day 5 is in row 0 and day 6 in
        // row 1.
        list_->tableView()->scrollToItem((today() - 1) / SignDays::kPerRow);
    });
}

void ActivityQianDao::buildRow(Cell& row) {
    for (int column = 0; column < SignDays::kPerRow; ++column) {
        Node* slot = row.add(csh::createNormal("res/yunyingUI/MeiRiQianDaoItem.json"), 0, kFirstSlotTag + column);
        slot->setPosition(kSlotPitch * (static_cast<float>(column) + 0.5f), row.height() / 2);
        auto* card = slot->find("Panel_4")->add(std::make_unique<CardManager>(GOODSCARD_TYPE), 0, kSignCardTag);
        card->setScale(kSignCardScale);
        CardParts::listenForTap(*slot->find("Image_3"), CardParts::Axis::Vertical, [this, &row, column](const Touch&) {
            const DayRow& days = list_->itemOf(row);
            // Worked out at the tap, as the cell may by then serve a row that runs the other way.
            // A tap beyond the end of a short row is dropped.
            const int place = placeOf(row, column);
            if (place < std::ssize(days)) tapped(SignDay(days[place]));
        });
    }
}

void ActivityQianDao::fillRow(Cell& row, const DayRow& days) {
    // Measured against the whole month and not the list's present array, so the first row is
    // already right while it stands alone.
    const bool goesOn = row.index() + 1 < std::ssize(signData_);
    for (int column = 0; column < SignDays::kPerRow; ++column) {
        const int place = placeOf(row, column);
        const bool isLast = place + 1 == SignDays::kPerRow;
        Node* slot = row.child(kFirstSlotTag + column);
        slot->setVisible(place < std::ssize(days));
        if (!slot->isVisible()) continue;
        slot->find("Image_4_2")->setVisible(false);
        // True just where a visible slot stands to the right: in a row running right that is the
        // next day, in one running left the day before.
        slot->find("Image_4_1")->setVisible(runsRight(row) ? !isLast && place + 1 < std::ssize(days) : place > 0);
        // Marks the turn to the next row, so it appears only at the row's last place and not in
        // the month's last row.
        slot->find("Image_4_3")->setVisible(isLast && goesOn);
        fillDay(*slot, days[place]);
    }
}

void ActivityQianDao::fillDay(Node& slot, const SignDay& day) {
    slot.setName(fmt::format("day_{}", day.tempID));
    // With 7 days signed and `daySign` 0, today is day 8; with 8 signed and `daySign` 1 it is
    // still day 8.
    const bool isToday = day.tempID == today();
    const bool isPast = day.tempID < today();
    // A day with a VIP level has a second part to take, so the plain sign finishes the day only
    // when its `vipLevel` is 0.
    const bool isTakenToday = isToday && (state_.vipSign == 1 || (state_.daySign == 1 && day.vipLevel == 0));
    const bool waits = isToday && state_.daySign == 0;

    auto* ground = slot.find<ui::Image>("Image_3");
    ground->setImage(waits ? "yunYingImg/di01.png" : day.isShow ? "yunYingImg/di03.png" : "yunYingImg/di02.png");
    // The two marks part on a VIP day of which only the plain part is taken: `Image_7` shows,
    // `Image_8` does not yet.
    slot.find("Image_7")->setVisible(isPast || (isToday && !waits));
    slot.find("Image_8")->setVisible(isPast || isTakenToday);
    slot.find<engine::Label>("Panel_6/day")->setText(std::to_string(day.tempID));
    slot.find("Image_4")->setVisible(day.vipLevel > 0);
    slot.find("Panel_5")->setVisible(day.vipLevel > 0);
    slot.find<engine::Label>("Panel_5/level")->setText(std::to_string(day.vipLevel));

    auto* card = slot.find("Panel_4")->child<CardManager>(kSignCardTag);
    card->resetData(day.reward);
    card->showClickTips(!isToday || (state_.daySign == 1 && state_.vipSign == 1));
}

void ActivityQianDao::tapped(const SignDay& day) {
    // Counts the parts already taken, each flag being 0 or 1. At 0 today can be tapped, at 1 only
    // if the day has a VIP part left, at 2 no more.
    const int kinds = state_.daySign + state_.vipSign;
    if (day.tempID != today() || kinds == 2 || (kinds == 1 && day.vipLevel == 0)) return;
    // The reply comes back through `show`, so the cells and the flags change together.
    SignDays::tapped(*this, state_, day, [this](const SignReply& reply) { show(reply); });
}

}  // namespace

std::unique_ptr<Node> createQianDao() {
    return std::make_unique<ActivityQianDao>();
}

}  // namespace salient
