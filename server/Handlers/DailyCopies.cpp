// The daily copies. The client fights them; a win takes an attempt, and counts only after an entry.

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/ActivityCopy.h"
#include "server/Frame/Reports.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"

namespace salient::server {
namespace {

/// The kind of the copies that pay troop experience; the others pay for a troop's advance.
constexpr int kExperienceKind = 4;

// Wins are counted by kind, so all copies of one kind draw on the same daily attempts.
struct CopyWins {
    int kind = 0;
    int today = 0;
    FIELDS(kind, today)
};

// enterCopy notes the copy, finishCopy accepts a result for that copy alone and clears it, and
// renewCopies starts the count afresh each day. An entered of 0 means that no copy is under way.
struct DailyCopies {
    static constexpr std::string_view kKey = "dailyCopies";
    std::vector<CopyWins> wins;
    int entered = 0;                 ///< The copy that may be finished.
    bool wasEnteredEarlier = false;  ///< On a day that is over, whose attempt it takes.
    FIELDS(wins, entered, wasEnteredEarlier)
};

// A kind without an entry has no wins yet and keeps all its attempts. The result never drops below
// zero: 3 wins against 2 attempts leave 0.
int attemptsLeft(Player& player, const Row& copy) {
    const CopyWins* wins = findBy(player.state<DailyCopies>().wins, &CopyWins::kind, copy.integer("kind"));
    return std::max(0, copy.integer("attempts") - (wins ? wins->today : 0));
}

void countWin(Player& player, int kind) {
    auto& wins = player.state<DailyCopies>().wins;
    CopyWins* held = findBy(wins, &CopyWins::kind, kind);
    // Uses the entry for this kind or appends one that starts at 0, so the first win makes it 1.
    ++(held ? *held : wins.emplace_back(CopyWins{.kind = kind})).today;
}

bool isOpenToday(const Row& copy) {
    const std::vector<int> days = copy.integers("days", ',');
    return std::ranges::count(days, base::Clock::toLocal(base::Clock::now()).weekday) > 0;
}

OpenDailyCopyRequest::Reply describeCopies(Player& player, const OpenDailyCopyRequest&) {
    OpenDailyCopyRequest::Reply reply{.currentTime = base::Clock::nowMs()};
    for (const Row* copy : DataManager::getTempData("dailyFuben")) {
        const int kind = copy->integer("kind");
        // Several rows may share a kind; the first of them in the table supplies the attempts
        // shown, and the rest are skipped.
        if (findBy(reply.dailyCopySnaps, &DailyCopySnap::type, kind)) continue;
        reply.dailyCopySnaps.push_back({kind, attemptsLeft(player, *copy)});
    }
    return reply;
}

EnterCopyRequest::Reply enterCopy(Player& player, const EnterCopyRequest& request) {
    const Row& copy = found(DataManager::getDataItem("dailyFuben", "fuBenID", given(request.copyID)));
    const bool paysExperience = copy.integer("kind") == kExperienceKind;
    requireOpen(player, paysExperience ? OpenControl::func::expCopy : OpenControl::func::upCopy);
    // The level must exceed openLevel: with 10 in the table, a player needs level 11.
    refuseUnless(player.record.level > copy.integer("openLevel"), "等级不足，尚不能进入该副本");
    refuseUnless(isOpenToday(copy), "该副本今天不开放");
    refuseUnless(attemptsLeft(player, copy) > 0, "今日次数已用完");
    auto& copies = player.state<DailyCopies>();
    // Entering takes no attempt. A second entry simply replaces the first, whose result is then
    // refused.
    copies.entered = *request.copyID;
    copies.wasEnteredEarlier = false;
    return {.result = 1};
}

CopyFinishRequest::Reply finishCopy(Player& player, const CopyFinishRequest& request) {
    auto& copies = player.state<DailyCopies>();
    refuseUnless(copies.entered != 0 && given(request.copyID) == copies.entered, "尚未进入该副本");
    // Cleared before the result is looked at, so a loss uses up the entry as well and a win
    // reported twice is paid once.
    copies.entered = 0;
    if (!given(request.isWin)) return {};

    const Row& copy = DataManager::requireItem("dailyFuben", "fuBenID", *request.copyID);
    // For a copy entered at 23:50 and won at 00:10, the reward is paid but the new day's count
    // stays untouched.
    if (!copies.wasEnteredEarlier) countWin(player, copy.integer("kind"));
    GuanKaAwardSnap report;
    for (const Award& award : Tool::splitActivityAward(copy.text("reward"))) {
        grant(player, award);
        // The three lists run in parallel: the same index describes one award.
        report.fixBonusTypes.push_back(static_cast<int>(award.type));
        report.fixBonusIDs.push_back(award.id);
        report.fixBonusCounts.push_back(award.num);
    }
    return {.guanKaAwardSnap = std::move(report)};
}

void renewCopies(Player& player, const DayBegan&) {
    auto& copies = player.state<DailyCopies>();
    copies.wins.clear();
    // The entered copy itself is kept, so a fight that runs past midnight can still be finished.
    // The next entry resets the flag.
    copies.wasEnteredEarlier = true;
}

const ReportType copyReport{CopyFinishRequest::kType};
const Registration dailyCopiesHandlers{describeCopies, enterCopy, finishCopy, renewCopies};

}  // namespace
}  // namespace salient::server
