/*
 * Opens the campaign's chapters and stage maps and the windows reached from them. Helpers turn
 * numbers and short scripts into openers, so a table row states only the place and the steps.
 * show() replaces the scene and clears what pops up; the scripts run around it, preparing the
 * player before and tapping on after.
 */
#include "client/Com/Routes/Campaign.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// Shows a scene, and closes whatever it begins with.
void show(Driver& driver, std::unique_ptr<Scene> scene) {
    Director::get().replaceScene(std::move(scene));
    // Popups need time to appear, for dismiss runs only once and would miss a later one.
    driver.wait(2.5);
    driver.run("dismiss");
}

Exhibit::Opener chapterMap(int bigChapter, int chapter) {
    return [=](Driver& driver) { show(driver, Routes::chapterMapScene(bigChapter, chapter)); };
}

/// Prepares the player, opens the map at a stage and plays on.
Exhibit::Opener atStage(int stageID, std::string_view before, std::string_view after = "") {
    // The order matters: stages passed and marks set by the first script have to exist before the
    // map scene is built. The markers exhibit passes stage 4, sets three marks and then opens the
    // map at stage 3. The views are captured without their text, so callers must pass literals or
    // other strings that outlive the opener.
    return [=](Driver& driver) {
        driver.run(before);
        show(driver, Routes::stageMapScene(stageID));
        driver.run(after);
    };
}

Exhibit::Opener bigChapter(int id, std::string_view after = "") {
    return [=](Driver& driver) {
        show(driver, Routes::chapterScene(id));
        driver.run(after);
    };
}

const Exhibit exhibits[] = {
    {"Chapter2", "rookie", bigChapter(1)},
    {"Chapter2-veteran", "veteran", bigChapter(1)},
    {"Chapter2-second", "veteran", bigChapter(2)},
    {"BossDetail", "veteran", bigChapter(1, "tap chapter5\nexpect BossDetail")},
    {"BossDetail-locked", "veteran", bigChapter(2, "tap chapter8")},

    {"CheckPoint", "rookie", chapterMap(1, 1)},
    {"CheckPoint-markers", "rookie", atStage(3, "pass 4 3\nmark 2 yellow\nmark 3 blue\nmark 4 red")},
    {"CheckPoint-plains", "veteran", atStage(19, "")},
    {"CheckPoint-valley", "veteran", atStage(36, "")},
    {"CheckPoint-elite", "veteran", chapterMap(1, 4)},
    {"CheckPoint-snow", "veteran", atStage(41, "")},
    {"CheckPoint-citadel", "veteran", atStage(59, "pass 58 2")},

    {"GuanqiaDetail", "veteran", atStage(40, "", "tap stage4")},
    {"GetStarTips", "veteran", atStage(40, "", "tap stage4\ntap btn_hanhao")},
    {"WipeOutLayer", "veteran", atStage(4, "", "tap stage4\ntap btn_1"), 3.5f},
    {"WipeOutLayer-three", "veteran", atStage(4, "", "tap stage4\ntap btn_2"), 3.7f},
    {"AwardGuanQia", "rookie", atStage(9, "pass 8 3", "tap Panel_10")},

    {"EncounterEventLayer", "veteran", atStage(3, "mark 3 yellow", "tap yellow")},
    {"EncounterEventLayer-field", "veteran", atStage(3, "mark 3 blue", "tap blue")},
    {"EvnetLayer", "veteran", atStage(3, "mark 3 red", "tap red")},
    {"EvnetLayer-result", "veteran", atStage(3, "mark 3 red", "tap red\ntap 调查")},
};

}  // namespace
}  // namespace drive
