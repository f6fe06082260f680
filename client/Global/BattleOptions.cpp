/*
 * Handles the battle speed and the ticket for auto-battle. The chosen speed lives in
 * `GAME_TIMESCALE`, apart from the scheduler's own scale, so the scheduler can return to the
 * default while the choice is kept. `setGameSpeed` steps the choice, applies it and stores it;
 * `setSaveGameSpeed` reads it back. For auto-battle, `canAutoFight` repeats the check of
 * `mayAutoFight` and then pays, with `PASS_AOTU_ITEM` marking a run that is already paid.
 */
#include "client/Global/BattleOptions.h"

#include <cmath>

#include "client/Com/Constant.h"
#include "client/Com/Routes/Toast.h"
#include "client/Global/LoginState.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Global/Settings.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Goods.h"

namespace salient::Tool {
namespace {

using namespace Constant;

/// The speed that the player has chosen.
float& GAME_TIMESCALE = LoginState::make<float>(1);

constexpr int kAutoFightLevel = 4;
constexpr float kSpeedToastSeconds = 0.5f;
constexpr float kAutoFightToastSeconds = 0.8f;

/// The stored key thus holds the player's id twice; stored speeds live under exactly that.
std::string speedSetting() {
    return fmt::format("{}GameSpeed", PlayerInfo::state.player.playerID);
}

/// `speed` if the player has opened it, else the normal speed.
float speedIfOpen(float speed, OpenControl::func function) {
    const OpenControl::Answer answer = OpenControl::getData(function);
    // Only the answer "level too low" refuses the speed, and only then is `openlevel` read.
    if (answer.code != OpenControl::type::isLessLv) return speed;
    Routes::showToast(fmt::format("{}级开放{}倍加速!", *answer.openlevel, speed), kSpeedToastSeconds);
    return GAME_TIMESCALE1;
}

// Cycles 1, 2, 3 and back to 1 in terms of the three constants. A locked step also lands on the
// first: from the second speed with the third locked, the player sees the toast and returns to
// normal.
float nextSpeed(float speed) {
    if (speed == GAME_TIMESCALE1) return speedIfOpen(GAME_TIMESCALE2, OpenControl::func::doubleSpeed);
    if (speed == GAME_TIMESCALE2) return speedIfOpen(GAME_TIMESCALE3, OpenControl::func::tribleSpeed);
    return GAME_TIMESCALE1;
}

void spendTicket(int slot) {
    UseGoodsRequest request;
    request.slotNum = slot;
    request.goodsTempID = kAutoFightTicketID;
    request.soldierID = Id{};
    request.leaderID = Id{};
    request.number = 1;
    NetworkManager::sendPack(request);
    // Set on sending, without waiting for the reply, so another start in between spends no second
    // ticket.
    runState.PASS_AOTU_ITEM = true;
}

}  // namespace

void setInitGameSpeed() {
    Director::get().scheduler().setTimeScale(GAME_TIMESCALE_DEFAULT);
}

void setSaveGameSpeed() {
    const double speed = getFloatForKey(speedSetting(), GAME_TIMESCALE1);
    // Drops what lies beyond two decimals, since `nextSpeed` compares with ==. A stored
    // 1.2000000477 becomes 1.2 here, while the scheduler gets the value as read.
    GAME_TIMESCALE = static_cast<float>(std::floor(speed * 100) / 100);
    Director::get().scheduler().setTimeScale(static_cast<float>(speed));
}

void setGameSpeed() {
    GAME_TIMESCALE = nextSpeed(GAME_TIMESCALE);
    Director::get().scheduler().setTimeScale(GAME_TIMESCALE);
    setFloatForKey(speedSetting(), GAME_TIMESCALE);
}

const char* gameSpeedIcon() {
    // Rounded before the choice of picture; whatever is neither 2 nor 3 shows the plain icon.
    const long speed = std::lround(GAME_TIMESCALE);
    return speed == 3 ? "icon/jiasu3.png" : speed == 2 ? "icon/jiasu2.png" : "icon/jiasu.png";
}

bool mayAutoFight() {
    if (PlayerInfo::state.player.level < kAutoFightLevel) {
        Routes::showToast("等级达到4级，可使用托管券进行托管", kAutoFightToastSeconds);
        return false;
    }
    // A run that has paid goes on even when the bag holds no more tickets.
    if (runState.PASS_AOTU_ITEM || getItemNum(kAutoFightTicketID) > 0) return true;
    Routes::showToast("托管券不足，在线奖励和VIP可每天获得托管券", kAutoFightToastSeconds);
    return false;
}

bool canAutoFight() {
    if (!mayAutoFight()) return false;
    // With the flag unset, the yes above came from a count over 0, so a ticket is there for
    // `back()` to take.
    if (!runState.PASS_AOTU_ITEM) spendTicket(PlayerInfo::getBagItem(kAutoFightTicketID).back().slotIndex);
    return true;
}

int getItemNum(int goodsTempID) {
    return PlayerInfo::getBagItemCountByID(goodsTempID);
}

}  // namespace salient::Tool
