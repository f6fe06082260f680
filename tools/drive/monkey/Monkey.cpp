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

/// A round is calm, troubled or stormy: this many of its touches come with a fault.
constexpr double kFaultShares[] = {0, 0.02, 0.02, 0.06};

/// Those that strike a request lie in wait for the next one.
constexpr std::string_view kFaults[] = {
    "server drop",   "server garble", "server disconnect", "server mute",    "server refuse",  "server refuse",
    "server damage", "server damage", "server delay 0.3",  "server delay 1", "server delay 3", "server delay 35",
};

constexpr std::string_view kDamagedRecord = "dropped a record of type *";

}  // namespace

Monkey::Monkey(Driver& driver, std::string_view name)
    : driver_(driver), random_(driver.options().seed + Director::get().frame() + std::hash<std::string_view>{}(name)) {
    driver_.tolerate(std::string(kDamagedRecord));
}

void Monkey::play(int taps) {
    std::optional<base::QuietReports> quiet;
    if (!base::isLogEnabled()) quiet.emplace();
    while (taps > 0) {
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
    const std::string_view fault = random_.pick(kFaults);
    base::log("monkey: {}", fault);
    driver_.run(fault);
}

void Monkey::goHome() {
    driver_.server().heal();
    driver_.wait(Director::kFrameSeconds);
    for (int left = kMostTouchesHome; !isInWorkingTown(); --left) {
        if (isOnBackdrop()) return;
        base::require(left > 0, "{} touches did not lead back to the town from\n{}", kMostTouchesHome, describeTree());
        hand_.seekExit();
        noteTouch();
    }
    requireClientMirrorsServer(driver_);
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
