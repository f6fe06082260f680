// Script commands and probes for the campaign.

#include <map>

#include "client/Global/HelpLogic.h"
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

const std::map<std::string, int GuanKaSnap::*> kMarkers = {
    {"yellow", &GuanKaSnap::goldTan}, {"blue", &GuanKaSnap::silverTan}, {"red", &GuanKaSnap::redTan}};

const Command pass{"pass", "LAST_STAGE STARS", [](Driver& driver, const Args& args) {
                       driver.editPlayer([&](server::Player& player) {
                           for (int id = 1; id <= args.integer(0); ++id) passStage(player, id, args.integer(1));
                       });
                   }};

const Command mark{"mark", "STAGE yellow|blue|red", [](Driver& driver, const Args& args) {
                       driver.editPlayer([&](server::Player& player) {
                           server::found(player.findStage(args.integer(0))).*kMarkers.at(args.text(1)) = 1;
                       });
                   }};

const Command exhaust{"exhaust", "", [](Driver& driver, const Args&) {
                          driver.editPlayer([](server::Player& player) { spendStamina(player, staminaOf(player)); });
                      }};

const Command guided{"guided", "STEPS", [](Driver& driver, const Args& args) {
                         for (int step = 0; step < args.integer(0); ++step) HelpLogic::sendNewMsg();
                         driver.step();
                     }};

/// Closes what the campaign's screens put up unasked: stories, and the list of tasks that are finished.
void dismissPrompts(Driver& driver, const Args&) {
    constexpr double kPause = 0.5;
    constexpr int kMostTaps = 30;
    for (int taps = 0; taps < kMostTaps; ++taps) {
        const bool isTalking = !findTarget("StoryTalkLayer").empty();
        if (!isTalking && findTarget("NewTaskLayer").empty()) return;
        driver.tap(isTalking ? "480,320" : "NewTaskLayer>closeBtn");
        driver.wait(kPause);
    }
}

const Command dismiss{"dismiss", "", dismissPrompts};

/// -1 for a stage that is not open.
Probe::Reader ofStage(std::function<int(const GuanKaSnap&)> read) {
    return [read](int stageID) {
        const GuanKaSnap* stage = PlayerInfo::findGuanka(stageID);
        return stage ? read(*stage) : -1;
    };
}

const Probe probes[] = {
    {"attempts", ofStage(&GuanKaSnap::passTimesDay)},
    {"markers", ofStage([](const GuanKaSnap& stage) { return stage.goldTan + stage.silverTan + stage.redTan; })},
};

}  // namespace
}  // namespace drive
