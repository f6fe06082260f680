// The monthly sign-in.

#include "common/Protocol/Sign.h"

#include <algorithm>
#include <map>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

constexpr int kMonthsPerYear = 12;

struct SignIns {
    static constexpr std::string_view kKey = "signIns";
    int month = 0;  ///< Counted through the years.
    int total = 0;  ///< The days signed in it.
    bool isSigned = false;
    bool hasExtra = false;           ///< Today's reward has come a second time, for the VIP level.
    std::map<int, int> otherMonths;  ///< Their totals, for a clock that goes back to them.
    FIELDS(month, total, isSigned, hasExtra, otherMonths)
};

int calendarMonth(const SignIns& signIns) {
    return signIns.month % kMonthsPerYear + 1;
}

/// The day to sign or, once that is done, the day signed.
const Row& todaysRow(const SignIns& signIns) {
    return DataManager::requireItem("SignTemp", "month", calendarMonth(signIns), "tempID",
                                    std::max(1, signIns.total + (signIns.isSigned ? 0 : 1)));
}

/// Whether the player's VIP level doubles the day's reward. An ordinary day has no such level.
bool isDoubled(const Player& player, const Row& day) {
    const int vipLevel = day.integer("vipLevel");
    return vipLevel > 0 && player.record.vipLevel >= vipLevel;
}

SignReply describeSignIns(Player& player, const AllSignDetailRequest&) {
    const SignIns& signIns = player.state<SignIns>();
    return {.month = calendarMonth(signIns),
            .totalSign = signIns.total,
            .daySign = signIns.isSigned,
            .vipSign = signIns.hasExtra};
}

SignReply signIn(Player& player, const SignInRequest&) {
    SignIns& signIns = player.state<SignIns>();
    const Row& day = todaysRow(signIns);
    if (signIns.isSigned) {
        refuseUnless(!signIns.hasExtra && day.integer("vipLevel") > 0, "今天已经签到");
        if (!isDoubled(player, day)) refuse("VIP等级不足", Warning::OfferRecharge);
    } else {
        signIns.isSigned = true;
        ++signIns.total;
        grant(player, day.text("reward"));
        player.announce(DeedDone{Deed::SignIn});
    }
    signIns.hasExtra = isDoubled(player, day);
    if (signIns.hasExtra) grant(player, day.text("reward"));
    markAgain(player, CommonRedPoint::Type::DaliySign);
    return describeSignIns(player, {});
}

void markSignIn(Player& player, const RewardsCounted& counted) {
    const SignIns& signIns = player.state<SignIns>();
    const bool hasMore = !signIns.isSigned || (!signIns.hasExtra && isDoubled(player, todaysRow(signIns)));
    if (hasMore) counted.due.push_back(CommonRedPoint::Type::DaliySign);
}

void beginSignInDay(Player& player, const DayBegan&) {
    SignIns& signIns = player.state<SignIns>();
    signIns.isSigned = signIns.hasExtra = false;
    // An open sign-in screen follows the mark.
    markAgain(player, CommonRedPoint::Type::DaliySign);
}

/// Each month has its count.
void beginSignInMonth(Player& player, const TimePassed&) {
    SignIns& signIns = player.state<SignIns>();
    const base::Clock::LocalTime now = base::Clock::toLocal(base::Clock::now());
    const int month = now.year * kMonthsPerYear + now.month - 1;
    if (month == signIns.month) return;
    signIns.otherMonths[std::exchange(signIns.month, month)] = signIns.total;
    signIns.total = signIns.otherMonths[month];
}

const Registration signHandlers{describeSignIns, signIn, markSignIn, beginSignInDay, beginSignInMonth};

}  // namespace
}  // namespace salient::server
