// Script commands and probes for the campaign.

#include <algorithm>
#include <map>
#include <span>

#include "base/Error.h"
#include "client/Global/PlayerInfo.h"
#include "server/Frame/Refusal.h"
#include "server/Game/Stages.h"
#include "server/Game/Stamina.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Probe.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

// Pointers to members let `mark` pick the field by the colour's name. Another colour makes `at`
// throw.
const std::map<std::string, int GuanKaSnap::*> kMarkers = {
    {"yellow", &GuanKaSnap::goldTan}, {"blue", &GuanKaSnap::silverTan}, {"red", &GuanKaSnap::redTan}};

const Command pass{"pass", "LAST_STAGE STARS", [](Driver& driver, const Args& args) {
                       driver.editPlayer([&](server::Player& player) {
                           // "pass 5 3" passes stages 1 to 5 in turn with 3 stars each, all within
                           // one edit.
                           for (int id = 1; id <= args.integer(0); ++id) passStage(player, id, args.integer(1));
                       });
                   }};

const Command mark{"mark", "STAGE yellow|blue|red", [](Driver& driver, const Args& args) {
                       driver.editPlayer([&](server::Player& player) {
                           server::found(player.findStage(args.integer(0))).*kMarkers.at(args.text(1)) = 1;
                       });
                   }};

const Command exhaust{"exhaust", "", [](Driver& driver, const Args&) {
                          // Spends exactly what the player has at that moment, so the script needs
                          // no amount.
                          driver.editPlayer([](server::Player& player) { spendStamina(player, staminaOf(player)); });
                      }};

/// What the campaign's screens put up unasked, and where it is tapped.
struct Prompt {
    // A target for `findTarget`; the prompt counts as up while this finds anything.
    std::string_view shown;
    std::string_view tapped;
};

/// The foremost come first.
constexpr Prompt kDismissed[] = {{"StoryTalkLayer", "480,320"}, {"NewTaskLayer", "NewTaskLayer>closeBtn"}};
// The reward entry must precede the plain "NewTaskLayer", which fits the same layer: the other way
// round, the layer would be closed with rewards still waiting. The "[1]" takes the topmost button,
// and the next round takes the one after it.
constexpr Prompt kCollected[] = {{"StoryTalkLayer", "480,320"},
                                 {"LvUpLayer", "480,100"},
                                 {"ShowCard", "ShowCard>确定"},
                                 {"AwardShow", "AwardShow>btn_ok"},
                                 {"NewTaskLayer>领取奖励", "NewTaskLayer>领取奖励[1]"},
                                 {"NewTaskLayer", "NewTaskLayer>closeBtn"}};

void answer(Driver& driver, std::span<const Prompt> prompts) {
    constexpr double kPause = 0.5;
    constexpr int kMostTaps = 60;
    const auto isShown = [](const Prompt& prompt) { return !findTarget(prompt.shown).empty(); };
    // Some of them leave others time to come first.
    driver.wait(kPause);
    // Searches from the front of the list after every tap, since closing one prompt may bring up
    // another. It ends once none is found after a pause; a prompt still up after 60 taps is an
    // error, so one that ignores its tap cannot hold the script forever.
    for (int taps = 0;; ++taps) {
        const auto prompt = std::ranges::find_if(prompts, isShown);
        if (prompt == prompts.end()) return;
        base::require(taps < kMostTaps, "\"{}\" does not go", prompt->shown);
        driver.tap(prompt->tapped);
        driver.wait(kPause);
    }
}

const Command dismiss{"dismiss", "", [](Driver& driver, const Args&) { answer(driver, kDismissed); }};
const Command collect{"collect", "", [](Driver& driver, const Args&) { answer(driver, kCollected); }};

/// -1 for a stage that is not open.
Probe::Reader ofStage(std::function<int(const GuanKaSnap&)> read) {
    // The reader looks the stage up at each call, so it follows changes while `state` waits.
    // `read` may also be a pointer to a member, which std::function applies to the stage.
    return [read](int stageID) {
        const GuanKaSnap* stage = PlayerInfo::findGuanka(stageID);
        return stage ? read(*stage) : -1;
    };
}

// The elements are constructed in place in the array, which matters because the registry keeps
// their addresses.
const Probe probes[] = {
    {"attempts", ofStage(&GuanKaSnap::passTimesDay)},
    {"markers", ofStage([](const GuanKaSnap& stage) { return stage.goldTan + stage.silverTan + stage.redTan; })},
};

}  // namespace
}  // namespace drive
