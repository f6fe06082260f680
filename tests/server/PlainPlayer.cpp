/*
 * Runs a simulated player through whole days on the test clock and sums up how he fared. A day
 * consists of three visits; a visit logs in anew, calls the steps for gifts, army, campaign,
 * rounds and earnings in a fixed order, and adds their time to the day's record. The account is
 * cached between requests, and whatever changes it or moves the clock has to clear that cache. The
 * other methods read the days' records and answer questions about progress, such as the day of a
 * stage or the longest pause.
 */
#include "tests/server/PlainPlayer.h"

#include <algorithm>

#include "common/Data/Campaign.h"
#include "server/Game/Items.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

// Must ascend: an hour that is not later than the present one is taken to mean tomorrow.
constexpr int kVisitHours[] = {8, 12, 18};
constexpr int kLastCampaignStage = 60;
constexpr int kErrandSeconds = 120;  // for gifts, letters, draws, shops and the troops

}  // namespace

void PlainPlayer::playDay() {
    // Comes first, because spend() and the campaign's results go into the last entry.
    days_.emplace_back();
    for (int number = 0; number < std::ssize(kVisitHours); ++number) {
        const int hour = kVisitHours[number];
        base::Clock::LocalTime time = base::Clock::toLocal(base::Clock::now());
        // At 18:30 the visit at 8 falls on the next day. A visit that ran past the hour of the
        // next one would push that to the next day too.
        if (hour <= time.hour) ++time.day;
        time.hour = hour;
        time.minute = 0;
        // fromLocal() and now() count in seconds, while advance() takes milliseconds.
        base::Clock::advance((base::Clock::fromLocal(time) - base::Clock::now()) * 1000);
        game_.session = {.zoneID = game_.credentials.zoneID};
        game_.enter();
        // The clock and the login bypass ask() and spend(), which otherwise clear the cached
        // account.
        account_.reset();
        visit(number);
    }
    const Account account = me();
    days_.back().level = account.record.level;
    days_.back().fightValue = account.fightValue;
    for (const auto& [currency, count] : purse()) days_.back().purse += fmt::format(", {} {}", count, currency);
}

// The order matters: gifts and draws come before the army grows, so that it can use them, and the
// campaign is fought with the army that results.
void PlainPlayer::visit(int number) {
    takeGifts();
    draw();
    // After the first day the mornings are enough for that.
    if (number == 0 || days_.size() == 1) growArmy();
    advanceCampaign();
    if (habit_ == Habit::Grows) takePartInTheDay(number);
    replayStages();
    if (habit_ == Habit::Grows) shop();
    spend(kErrandSeconds);
    fightArena();
    claimEarnings();
}

int PlainPlayer::dayOf(int stageID) const {
    for (std::size_t day = 0; day < days_.size(); ++day) {
        // Days are stored from index 0 and reported from 1, which leaves 0 free for a stage that
        // was not won.
        if (std::ranges::count(days_[day].newStages, stageID) > 0) return static_cast<int>(day) + 1;
    }
    return 0;
}

int PlainPlayer::dayOfLevel(int level) const {
    // Levels are noted at the end of a day, so the first day that ended at this level or above is
    // the answer.
    const auto day = std::ranges::find_if(days_, [=](const Day& each) { return each.level >= level; });
    return day == days_.end() ? 0 : static_cast<int>(day - days_.begin()) + 1;
}

int PlainPlayer::longestStandstill() const {
    int longest = 0;
    int last = 0;
    for (int day = 1; day <= std::ssize(days_); ++day) {
        if (days_[day - 1].newStages.empty()) {
            // With new stages on days 1 and 4, day 2 gives 1 and day 3 gives 2, so the result is
            // 2. A pause that lasts to the final day counts as well.
            longest = std::max(longest, day - last);
        } else {
            last = day;
            if (std::ranges::count(days_[day - 1].newStages, kLastCampaignStage) > 0) break;
        }
    }
    return longest;
}

int PlainPlayer::minutesADay() const {
    constexpr int kWeek = 7;
    int seconds = 0;
    // Index 7 is the eighth day. With nine days played, the seconds of two are added and divided
    // by 2; with seven or fewer the sum is 0 and the divisor is held at 1.
    for (int day = kWeek; day < std::ssize(days_); ++day) seconds += days_[day].seconds;
    return seconds / 60 / std::max<int>(1, std::ssize(days_) - kWeek);
}

std::map<std::string, int> PlainPlayer::purse() {
    const Account account = me();
    constexpr int kMedal = 9117;
    constexpr int kAutoPlayTicket = 9119;
    constexpr int kBadges[] = {2211, 2212, 2214};
    int badges = 0;
    for (const int badge : kBadges) badges += countItems(account, badge);
    // The map sorts by name, so the diary lists the currencies in the same order for each day.
    return {{"auto-play tickets", countItems(account, kAutoPlayTicket)},
            {"badges", badges},
            {"coins", account.record.money},
            {"diamonds", account.record.gold},
            {"medals", countItems(account, kMedal)},
            {"merit", account.record.honor},
            {"race tickets", countItems(account, Constant::kRaceTicketID)},
            {"renown", account.record.renown},
            {"stamina", staminaOf(account)},
            {"sweep tickets", countItems(account, Campaign::kSweepTicket)}};
}

std::string PlainPlayer::diary() const {
    std::string text;
    for (std::size_t day = 0; day < days_.size(); ++day) {
        const Day& each = days_[day];
        // The purse text brings its own leading comma, hence no separator between strength and
        // purse.
        text += fmt::format("day {}: {} minutes, level {}, strength {}{}; {} repeats; new stages {}\n", day + 1,
                            each.seconds / 60, each.level, each.fightValue, each.purse, each.repeats,
                            fmt::join(each.newStages, " "));
    }
    return text;
}

}  // namespace salient::server
