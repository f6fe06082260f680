// The server is killed again and again in the middle of purchases, draws, payments, fights and claims. What it has
// confirmed must be there afterwards, and nothing may have come twice.

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include "base/Clock.h"
#include "base/Error.h"
#include "base/File.h"
#include "common/Protocol/Activity.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Operat.h"
#include "common/Protocol/Qualifying.h"
#include "common/Protocol/Sign.h"
#include "common/Protocol/Vip.h"
#include "server/Frame/World.h"
#include "server/Game/ArenaLadder.h"

namespace salient::server {
namespace {

using namespace std::chrono_literals;

constexpr int kDays = 2;
constexpr std::int64_t kDayMs = 24 * 3'600'000;
/// A few steps, so that most of them are hit in the end.
constexpr auto kLongestService = 200ms;

/// What somebody who outlives the server knows of it.
struct Witness {
    std::atomic<bool> isServing;
    std::atomic<int> confirmed;  ///< Steps.
    std::atomic<bool> hasOrdered;
    char payID[128];
    char secret[128];
};

/// A veteran who spends each day in the same steps. Each depends on nothing but its number and the saved state, so that
/// it is clear what must have been saved after it.
class Spender {
public:
    Spender(const std::filesystem::path& saveFile, Witness& witness)
        : world_({.saveFile = saveFile, .testPayments = true}), witness_(witness) {
        base::Clock::setVirtual(20'000 * kDayMs);
        const Credentials credentials = world_.prepareAccount("veteran");
        session_ = {credentials.zoneID, credentials.username, credentials.roleID};
    }
    ~Spender() { base::Clock::useSystem(); }

    static int stepCount() { return kDays * static_cast<int>(std::size(kSteps)); }

    void take(int step) {
        base::Clock::setVirtual((20'001 + step / std::ssize(kSteps)) * kDayMs + kDayMs / 2);
        world_.random = base::Random(step);
        (this->*kSteps[step % std::size(kSteps)])();
    }

    std::size_t state() {
        std::string documents;
        for (const char* key :
             {"account", "arena", "arenaLadder", "chargeRound", "doubledOffers", "firstRecharge", "freeDraws", "mail",
              "monthCard", "monthCardRewards", "purchases", "signIns", "vipGifts"}) {
            documents += world_.store.readDocument(session_.roleID, key).value_or("") + "\n";
        }
        return std::hash<std::string>{}(documents);
    }

private:
    template <class Request>
    typename Request::Reply ask(const Request& request) {
        const auto packets = world_.serve(session_, {Request::kType, 1}, getPack(request, 1));
        return findBy(packets, &Packet::index, 1)->template as<typename Request::Reply>().value();
    }
    template <class Request>
    void manage(const Request& request) {
        base::require(!ask(request).refused, "a step was refused");
    }

    bool settle() { return bool(world_.settlePayment(witness_.payID, witness_.secret).role); }

    void draw() { manage(ExtractCardRequest{.cardType = 2}); }
    void drawTen() { manage(TenExtractCardRequest{.cardType = 2}); }
    void buyCoins() { manage(VipFunRequest{.funID = VipFunction::BuyMoney, .number = 1}); }
    void signIn() { manage(SignInRequest{}); }
    void takeVipGift() { manage(VipRewardRequest{.type = 1}); }
    void order() {
        witness_.hasOrdered = false;
        const auto ticket = ask(ChargeTempRequest{.value = 2});
        ticket.payID.copy(witness_.payID, sizeof witness_.payID - 1);
        ticket.extraInfo.copy(witness_.secret, sizeof witness_.secret - 1);
        witness_.hasOrdered = true;
    }
    void pay() {
        // An order whose reply was lost is never paid.
        if (!witness_.hasOrdered) order();
        base::require(settle(), "a payment was not taken");
    }
    void fight() {
        // The channel may not have learnt that its notice arrived.
        base::require(!settle(), "a payment was taken twice");
        Player player(world_.store, session_.zoneID, session_.roleID, world_.random);
        const Id rival = ArenaLadder::of(player).rivalsAbove(session_.roleID).front().playerID;
        manage(QualifyingBattleRequest{.challengedID = rival});
    }

    static constexpr void (Spender::*kSteps[])() = {&Spender::draw,   &Spender::order,      &Spender::pay,
                                                    &Spender::fight,  &Spender::drawTen,    &Spender::buyCoins,
                                                    &Spender::signIn, &Spender::takeVipGift};

    World world_;
    Witness& witness_;
    Session session_;
};

/// Finds out where the last server stood, and goes on from there.
void goOn(const std::filesystem::path& saveFile, Witness& witness, const std::vector<std::size_t>& states) {
    Spender spender(saveFile, witness);
    int step = witness.confirmed;
    if (spender.state() != states[step]) ++step;
    base::require(spender.state() == states.at(step), "after step {} something is lost, or came twice",
                  witness.confirmed.load());
    // The last step may have been saved without anybody having heard of it.
    witness.confirmed = step;
    witness.isServing = true;
    for (; step < Spender::stepCount(); witness.confirmed = ++step) spender.take(step);
}

TEST(KillDeathTest, NothingConfirmedIsLostAndNothingComesTwice) {
    const base::TemporaryFolder folder;
    void* shared = mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Witness& witness = *new (shared) Witness{};

    std::vector<std::size_t> states;
    {
        Witness ofTheModel{};
        Spender model("", ofTheModel);
        states.push_back(model.state());
        for (int step = 0; step < Spender::stepCount(); ++step) {
            model.take(step);
            states.push_back(model.state());
        }
    }
    // Not seeded: where a kill lands is up to the machine anyway.
    std::mt19937 random(std::random_device{}());
    std::chrono::duration<double> longest = kLongestService;
    while (witness.confirmed < Spender::stepCount() && !HasFailure()) {
        const int before = witness.confirmed;
        witness.isServing = false;
        const pid_t server = fork();
        ASSERT_GE(server, 0);
        if (server == 0) _exit(base::guarded([&] { goOn(folder.path() / "save", witness, states); }) ? 0 : 1);

        int status = 0;
        bool hasEnded = false;
        for (; !witness.isServing && !hasEnded; hasEnded = waitpid(server, &status, WNOHANG) == server) {
            std::this_thread::sleep_for(1ms);
        }
        if (!hasEnded) {
            std::this_thread::sleep_for(longest * std::uniform_real_distribution()(random));
            kill(server, SIGKILL);
            waitpid(server, &status, 0);
        }
        EXPECT_TRUE(WIFSIGNALED(status) || WEXITSTATUS(status) == 0) << "after step " << witness.confirmed;
        // On a busy machine a step may take longer than that.
        longest = witness.confirmed == before ? longest * 1.25 : kLongestService;
    }
    munmap(shared, sizeof(Witness));
}

}  // namespace
}  // namespace salient::server
