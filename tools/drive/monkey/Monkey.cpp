#include "tools/drive/monkey/Monkey.h"

#include <algorithm>

#include "base/Error.h"
#include "base/Log.h"
#include "client/Global/Login.h"
#include "server/Server.h"
#include "tools/drive/Target.h"
#include "tools/drive/monkey/Mirror.h"

using namespace engine;

namespace drive {
namespace {

constexpr int kShortestRound = 30;
constexpr int kLongestRound = 400;
/// Half a second each: enough to sit out time-outs, a battle and the road of a new role.
constexpr int kMostTouchesHome = 1200;
/// Enough for a time-out, and for the pause that follows a stormy round's failed attempts at a resync.
constexpr double kAgreementSeconds = 300;

/// A round is calm, troubled or stormy: this many of its touches come with a fault.
constexpr double kFaultShares[] = {0, 0.02, 0.02, 0.06};

/// These lie in wait for the next requests: often more than one, to strike what follows from the first as well.
constexpr std::string_view kRequestFaults[] = {"drop",    "cut",     "cut",     "garble", "mute",
                                               "refuse",  "refuse",  "damage",  "damage", "delay 0.3",
                                               "delay 1", "delay 3", "delay 35"};
constexpr int kRequestsStruck[] = {1, 1, 1, 2, 3};
constexpr std::string_view kOtherFaults[] = {"disconnect", "disconnect", "revoke", "outage root down",
                                             "outage token garbage"};
constexpr double kOtherFaultShare = 0.15;

/// Some rounds begin hours later, so that stamina returns and days change under open screens.
constexpr double kLaterShare = 0.2;
constexpr int kLongestAbsenceMs = 30 * 3600 * 1000;

const std::string kDamagedRecord = "dropped a record of type *";

}  // namespace

Monkey::Monkey(Driver& driver, std::string_view name)
    : driver_(driver), random_(driver.options().seed + Director::get().frame() + std::hash<std::string_view>{}(name)) {
    driver_.tolerate(kDamagedRecord);
}

void Monkey::play(int taps) {
    std::optional<base::QuietReports> quiet;
    if (!base::isLogEnabled()) quiet.emplace();
    while (taps > 0) {
        if (random_.real() < kLaterShare) driver_.server().moveClock(random_.between(0, kLongestAbsenceMs));
        const double faultShare = random_.pick(kFaultShares);
        for (int left = std::min(taps, random_.between(kShortestRound, kLongestRound)); left > 0; --left, --taps) {
            if (random_.real() < faultShare) sabotage();
            hand_.fumble();
            noteTouch();
        }
        goHome();
        if (isOnBackdrop()) return;
    }
}

void Monkey::sabotage() {
    const std::string_view strike = random_.pick(kRequestFaults);
    const std::string fault = random_.real() < kOtherFaultShare
                                  ? fmt::format("server {}", random_.pick(kOtherFaults))
                                  : fmt::format("server {} \"\" {}", strike, random_.pick(kRequestsStruck));
    base::log("monkey: {}", fault);
    driver_.run(fault);
}

void Monkey::goHome() {
    driver_.server().heal();
    driver_.wait(Director::kFrameSeconds);
    if (!isOnBackdrop()) awaitAgreementOnScreen(driver_, kAgreementSeconds);
    for (int left = kMostTouchesHome; !isInWorkingTown(); --left) {
        if (isOnBackdrop()) return;
        base::require(left > 0, "{} touches did not lead back to the town from\n{}", kMostTouchesHome, describeTree());
        hand_.seekExit();
        noteTouch();
    }
    awaitAgreement(driver_, kAgreementSeconds);
    ledger_.close();
}

void Monkey::noteTouch() {
    ++touches_;
    if (!isOnBackdrop()) ledger_.audit();
}

/// What an exhibit stages there has made-up rewards, and may have no town behind it.
bool Monkey::isOnBackdrop() {
    return driver_.scene().name() == Driver::kBackdropName;
}

bool Monkey::isInWorkingTown() {
    const std::vector<Node*> towns = findTarget("NewMainLayer");
    if (towns.empty() || !salient::PlayerInfo::isLoggedIn() || !driver_.server().hasPlayer()) return false;
    const auto isOfTown = [&](const Node* node) { return node == towns.front() || node->isBelow(*towns.front()); };
    const std::vector<Node*> claimants = claimantsAt(Director::get().visibleRect().center());
    return std::ranges::count(claimants, towns.front()) > 0 || (!claimants.empty() && isOfTown(claimants.front()));
}

}  // namespace drive
