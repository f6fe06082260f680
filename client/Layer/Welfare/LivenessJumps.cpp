/*
 * Maps each liveness task to the place where it can be done and takes the player there. Both
 * public functions look up the same table through jumpOf, so a button shown after hasLivenessJump
 * has a row for goToLivenessTask to follow. A row may depend on an unlocked feature and may apply
 * to one screen only.
 */
#include "client/Layer/Welfare/LivenessJumps.h"

#include <optional>
#include <vector>

#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Com/Routes/Guild.h"
#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/Profile.h"
#include "client/Com/Routes/Shop.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Network/Tracking.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

using OpenControl::func;

constexpr float kSlideSeconds = 0.5f;
constexpr Vec2 kFromTheRight{1, 0};

/// Leads to a scene, or else does something over the present one.
struct LivenessJump {
    int taskID;
    // The feature that must be unlocked first. Without one the jump is open to everybody.
    std::optional<func> gate;
    SceneMaker scene;
    // Takes precedence over scene. A row needs one of the two, as an empty scene maker cannot be
    // called.
    std::function<void()> open{};
    // Limits the row to one screen. Left unset, it serves whichever screen asks.
    std::optional<LivenessScreen> only{};
};

SceneMaker dailyPage(Routes::DailyPage page) {
    // Returns a maker and not a scene, so the page is built only when the jump is made and not
    // when the table is.
    return [page] { return Routes::dailyScene(page); };
}

void goToChapters() {
    NetworkManager::sendMaidian(Tracking::kChapters);
    CloudLoading::createAndRun([] { return Routes::chapterScene(); });
}

const std::vector<LivenessJump>& livenessJumps() {
    using enum LivenessScreen;
    const SceneMaker troops = [] { return Routes::troopScene(); };
    // Built once, on the first call. A task may have two rows if their screens differ, as 109, 113
    // and 114 do; otherwise the first match would hide the second. Task 116 has a row for Tab
    // alone, so it leads nowhere from Popup.
    static const std::vector<LivenessJump> table{
        {102, func::equipUp, troops},
        {103, func::troop, Routes::warehouseScene},
        {104, {}, Routes::olderChapterScene},
        {105, func::troop, troops},
        {106, {}, Routes::olderChapterScene},
        {107, func::shop, Routes::depotScene},
        {108, func::sports, Routes::arenaScene},
        {109, {}, {}, [] { PlayerInfo::buyPower(); }, Tab},
        {109, {}, {}, Routes::openProfile, Popup},
        {110, {}, {}, Routes::openCoinPurchase},
        {111, func::wireless, dailyPage(Routes::DailyPage::Endless)},
        {112, func::zhanchang, dailyPage(Routes::DailyPage::Battlefield)},
        {113, {}, {}, goToChapters, Tab},
        {113, {}, Routes::olderChapterScene, {}, Popup},
        {114, func::guild, Routes::guildScene, {}, Tab},
        {114, {}, Routes::olderChapterScene, {}, Popup},
        {115, func::guild, {}, Routes::openMercenaryCamp},
        {116, func::guild, Routes::guildScene, {}, Tab},
    };
    return table;
}

/// Null if there is nowhere to go.
const LivenessJump* jumpOf(int taskID, LivenessScreen screen) {
    const auto jump = std::ranges::find_if(livenessJumps(), [&](const LivenessJump& row) {
        // An unset screen takes the value asked for and so matches. For 113, Tab finds the row
        // with goToChapters and Popup the one with the older chapter scene.
        return row.taskID == taskID && row.only.value_or(screen) == screen;
    });
    return jump == livenessJumps().end() ? nullptr : &*jump;
}

}  // namespace

bool hasLivenessJump(int taskID, LivenessScreen screen) {
    return jumpOf(taskID, screen) != nullptr;
}

void goToLivenessTask(int taskID, LivenessScreen screen) {
    const LivenessJump* jump = jumpOf(taskID, screen);
    if (!jump) return;
    // The gate is tested before either kind of jump, so a locked feature gives just the message
    // with its opening level, or 0 if the answer has none.
    if (jump->gate) {
        const OpenControl::Answer answer = OpenControl::getData(*jump->gate);
        if (!answer) {
            ShowText::createAndRun(fmt::format("{}级开启此功能", answer.openlevel.value_or(0)));
            return;
        }
    }
    if (jump->open) return jump->open();
    // From the tab the maker is passed on to the loading step. From the pop-up the scene is made
    // right here and slides in from the right.
    if (screen == LivenessScreen::Tab) {
        Loading::goTo(jump->scene);
    } else {
        Director::get().replaceScene(jump->scene(), transition::slideIn(kSlideSeconds, kFromTheRight));
    }
}

}  // namespace salient
