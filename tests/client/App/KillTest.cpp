// The whole game, client and local server, is killed again and again on one writable folder.

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include "base/Error.h"
#include "client/Com/Identity.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Settings.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Guide.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

constexpr int kFirstStep = 1000;  // Far from the tutorial's.
constexpr const char* kSetting = "turns";

/// What the game has seen confirmed, in memory that outlives it.
struct Ledger {
    std::atomic<int> turns;  ///< Each is one request and one setting.
    std::atomic<int> money;
    std::atomic<std::size_t> deviceHash;
};

void startAndCheck(drive::Driver& driver, Ledger& ledger) {
    driver.login("rookie", drive::Driver::Landing::Backdrop);
    const std::size_t deviceHash = std::hash<std::string>{}(getUUID());
    base::require(ledger.deviceHash == 0 || ledger.deviceHash == deviceHash, "the device's identity is lost");
    ledger.deviceHash = deviceHash;

    base::require(PlayerInfo::state.player.money >= ledger.money, "coins are lost");
    base::require(Tool::getIntegerForKey(kSetting) >= ledger.turns, "a setting is lost");
    for (int turn = 1; turn <= ledger.turns; ++turn) {
        base::require(PlayerInfo::getHelpIndext(kFirstStep + turn), "request {} is lost", turn);
    }
}

void playTurn(drive::Driver& driver, Ledger& ledger) {
    const int turn = ledger.turns + 1;
    const auto confirm = [&ledger, turn](const GuideStepsReply& reply) {
        base::require(!reply.refused, "request {} was refused", turn);
        Tool::setIntegerForKey(kSetting, turn);
        ledger.turns = turn;
    };
    NetworkManager::sendPack(Owner::none(), NewGuideRequest{.guideStep = kFirstStep + turn}, Wait::None, confirm);
    driver.editPlayer([](server::Player& player) { server::grant(player, server::coins(1)); });
    ledger.money = PlayerInfo::state.player.money;
}

/// Starts the game in a process of its own, which ends by itself only when something is wrong.
pid_t spawnGame(const std::filesystem::path& folder, Ledger& ledger) {
    const pid_t game = fork();
    base::require(game >= 0, "cannot fork");
    if (game > 0) return game;

    setenv("TMPDIR", folder.c_str(), 1);  // It will not get to clear up.
    base::guarded([&] {
        drive::Driver driver({.home = folder / "home"});
        for (startAndCheck(driver, ledger);;) playTurn(driver, ledger);
    });
    _exit(EXIT_FAILURE);
}

// A suite of this name runs before all others, while there are no threads that a fork would lose.
// For a long run: --gtest_filter=KillDeathTest.* --gtest_repeat=50
TEST(KillDeathTest, WhatWasConfirmedIsThereAtTheNextStart) {
    constexpr int kStarts = 8;  // Even, so that the last one checks.
    const base::TemporaryFolder folder;
    void* shared = mmap(nullptr, sizeof(Ledger), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Ledger& ledger = *new (shared) Ledger{};
    // Not seeded: where a kill lands is up to the machine anyway.
    std::mt19937 random(std::random_device{}());

    // Every other kill comes during start-up, as far as one can tell how long that takes; the rest during play.
    Clock::duration startUp = 200ms;
    for (int start = 1; start <= kStarts && !HasFailure(); ++start) {
        const int turnsBefore = ledger.turns;
        const auto begun = Clock::now();
        const pid_t game = spawnGame(folder.path(), ledger);
        int status = 0;
        bool hasEnded = false;
        const bool duringPlay = start % 2 == 0;
        if (duringPlay) {
            while (ledger.turns == turnsBefore && !hasEnded && Clock::now() < begun + 120s) {
                std::this_thread::sleep_for(1ms);
                hasEnded = waitpid(game, &status, WNOHANG) == game;
            }
            startUp = Clock::now() - begun;
            EXPECT_GT(ledger.turns, turnsBefore) << "start " << start << " did not get to play";
        }
        if (!hasEnded) {
            std::this_thread::sleep_for((duringPlay ? 300ms : startUp) * std::uniform_real_distribution()(random));
            kill(game, SIGKILL);
            waitpid(game, &status, 0);
        }
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "start " << start << " failed";
    }
    munmap(shared, sizeof(Ledger));
}

}  // namespace
}  // namespace salient
