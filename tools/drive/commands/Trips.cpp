// Going from the town to a battle and back, again and again, to see that nothing is left behind.

#include <unistd.h>

#include <fstream>

#include "base/Error.h"
#include "client/Global/LevelUp.h"
#include "server/Frame/Refusal.h"
#include "server/Game/Stages.h"
#include "server/Game/Stamina.h"
#include "server/Game/Training.h"
#include "tools/drive/Driver.h"

namespace drive {
namespace {

using namespace salient;

constexpr int kStage = 1;
/// High enough that one win brings no new level, and too low for ambushes on the way home.
constexpr int kLevel = 9;
constexpr int kStaminaForTrip = 20;
/// Long enough for the town's toasts and notices to have gone.
constexpr double kCalmSeconds = 60;

constexpr std::string_view kRoad = R"(
    dismiss
    tap 出征
    expect Chapter2
    wait 2
    dismiss
    tap chapter1
    expect CheckPoint
    wait 2.5
    dismiss
    tap stage1
    tap GuanqiaDetail>btn_fight
    tap ReadyFigthLayer>出*
    until s1 tap 100,300
    tap startFightBtn
    until continueBtn tap 100,300
    repeat 2 tap continueBtn
    tap LuckyDraw>#11954[2]
    wait 1
    tap returnBtn
    expect CheckPoint
    wait 2.5
    dismiss
    tap backBtn
    expect Chapter2
    wait 2
    dismiss
    tap backBtn
    expect NewMainLayer
    wait 2)";

struct Census {
    std::size_t nodes = Node::liveCount();
    std::size_t listeners = Director::get().events().size();
    std::size_t timers = Director::get().scheduler().size() + Director::get().actions().size();

    bool operator==(const Census&) const = default;
};

long residentKilobytes() {
    long totalPages = 0;
    long residentPages = 0;
    std::ifstream("/proc/self/statm") >> totalPages >> residentPages;
    return residentPages * sysconf(_SC_PAGESIZE) / 1024;
}

void prepare(Driver& driver) {
    driver.login("rookie");
    PlayerInfo::POP_LVUP_LAYER = false;
    driver.editPlayer([](server::Player& player) {
        setLevel(player, kLevel);
        passStage(player, kStage, 3);
    });
}

void makeTrip(Driver& driver) {
    // The player must neither run out of anything, nor rise a level and find more in the town.
    driver.editPlayer([](server::Player& player) {
        gainStamina(player, std::max(0, kStaminaForTrip - staminaOf(player)));
        server::found(player.findStage(kStage)).passTimesDay = 0;
        player.record.exp = 0;
    });
    driver.run(kRoad);
}

Census countAfter(Driver& driver, int trips) {
    for (int trip = 0; trip < trips; ++trip) makeTrip(driver);
    driver.wait(kCalmSeconds);
    const Census census;
    fmt::print("{} trips: {} nodes, {} listeners, {} timers, {} kB resident\n", trips, census.nodes, census.listeners,
               census.timers, residentKilobytes());
    return census;
}

const Command trips{"trips", "WARM_UP COUNT", [](Driver& driver, const Args& args) {
                        prepare(driver);
                        const Census before = countAfter(driver, args.integer(0));
                        base::require(countAfter(driver, args.integer(1)) == before, "the trips left something behind");
                    }};

}  // namespace
}  // namespace drive
