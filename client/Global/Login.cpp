/*
 * Sets up what a running login needs and takes it down again. `init` starts the clock, push
 * handlers, touch sound, tips and network recovery, and `endLogin` cuts the connection, drops the
 * listeners and goes to the start screen. The clock's subscription doubles as the flag behind
 * `isLoggedIn`, so starting and cancelling it marks the bounds of a login. A logout reported by
 * the SDK also ends in `endLogin`.
 */
#include "client/Global/Login.h"

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/Countdowns.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/LoginState.h"
#include "client/Global/Pushes/Pushes.h"
#include "client/Global/Recovery.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Resync.h"
#include "common/Protocol/Snapshot.h"
#include "engine/Files/Preferences.h"
#include "engine/UI/Button.h"
#include "native/Game.h"

namespace salient::PlayerInfo {
namespace {

/// Runs for exactly as long as the registrations of a login are in place.
Subscription timeScheduler;

void onSdkReport(SdkCode code, const std::string&, const std::string&) {
    if (code != SdkCode::LogoutSuccess) return;
    // `enterGameRequest` reads this same key, so the old token is replaced before the start screen
    // opens.
    Game::setProtected(Constant::KEY_GAME_TOKEN, "");
    endLogin();
}

}  // namespace

// Account and role come from the preferences but the zone from `chosenServer`, which must hold the
// choice before this is called.
EnterGameRequest enterGameRequest() {
    EnterGameRequest request;
    request.token = Game::getProtected(Constant::KEY_GAME_TOKEN);
    request.accountID = engine::preferences::getString(Constant::KEY_GAME_USERNAME);
    request.roleID = Id::parse(engine::preferences::getString(Constant::KEY_GAME_ROLEID));
    request.zoneID = chosenServer.GAME_CUR_SERVER_ID;
    request.zoneName = chosenServer.GAME_CUR_SERVER_NAME;
    return request;
}

bool isLoggedIn() {
    return timeScheduler.isActive();
}

void init() {
    // Later snapshots of the same login come through here too. Without this test a second touch
    // listener would be added and each tap would play its sound twice.
    if (!isLoggedIn()) {
        timeScheduler = updateGlobalTime();
        addPushHandlers();
        // No owner ends this listener; it stays until `endLogin` removes all listeners.
        EventHelper::addListener(Owner::none(), EventName<>{ui::kButtonTouchedEvent},
                                 [] { se::PlayEffect(se::sounds::button_touch); });
        CreatePlayerTips();
        watchForLosses();
        Game::SDKInit(onSdkReport);
    }
    HelpLogic::create();
}

void endLogin() {
    Game::NetDisconnect();  // What is still answered would show on the start screen.
    EventHelper::removeAllListener();
    // From here on `isLoggedIn` is false, which the delayed reset below depends on.
    timeScheduler.cancel();
    TroopRead::stop();

    Director& director = Director::get();
    director.scheduler().setTimeScale(Constant::GAME_TIMESCALE_DEFAULT);
    director.dropCoveredScenes();
    Routes::openWelcome();
    // The old screens live until this frame ends, and may read the state until then.
    director.scheduler().after(Owner::none(), 0, [] {
        // If a new login has begun by then, its first snapshot has already reset the state, and a
        // second reset would wipe what it stored.
        if (!isLoggedIn()) LoginState::reset();
    });
}

}  // namespace salient::PlayerInfo
