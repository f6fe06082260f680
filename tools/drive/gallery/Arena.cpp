/*
 * Brings up the arena and the windows around it, one exhibit at a time. Some openers replace the
 * scene with the arena and tap their way to a window; the others call a route or a class directly
 * and skip the arena page. The table at the end ties each name to a player and to its opener.
 */
#include "client/Com/Routes/Arena.h"

#include "client/Com/Routes/LineUpViewer.h"
#include "client/Layer/Arena/Historiographer.h"
#include "client/Layer/Arena/JiangliLayer.h"
#include "client/Widget/Overlay.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// The arena, after some taps.
std::function<void(Driver&)> enter(std::vector<const char*> taps = {}) {
    // The taps are copied into the opener, since the vector is gone by the time the opener runs.
    return [=](Driver& driver) {
        Director::get().replaceScene(Routes::arenaScene());
        driver.expect("挑战");
        for (const char* target : taps) driver.tap(target);
    };
}

void showComputer(Driver&) {
    Routes::openLineUpViewer({.name = "黑鸦巡逻队", .level = 40, .fight = 23800},
                             {501400, 502400, 511400, 512400, 521400},
                             {.leaderName = "黑鸦元帅", .leaderID = 90, .camp = 1});
}

const Exhibit exhibits[] = {
    {"ArenaLayer", "veteran", enter()},
    {"PlayVideoLayer", "veteran", enter({"对战记录"})},
    {"HeroListLayer", "veteran", enter({"英雄榜"})},
    {"DailyAwardLayer", "veteran", enter({"每日奖励"})},
    {"Historiographer", "veteran", [](Driver&) { Historiographer::open("120,98,142,12"); }},
    {"QualifyingLayer", "veteran", enter({"Image_11_0"})},
    {"QualifyingLayer-computer", "veteran", showComputer},
    {"PrestigeShopLayer", "veteran", [](Driver&) { Routes::openPrestigeShop(); }},
    {"JiangliLayer", "veteran",
     [](Driver&) { runningScene().add(std::make_unique<JiangliLayer>(98), OverlayZ::kPopup); }},
};

}  // namespace
}  // namespace drive
