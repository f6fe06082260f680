/*
 * Keeps what identifies the player from one login step to the next, and builds the role request
 * out of it. `storeAccount` has to run before `createRoleRequest`, which reads the token and the
 * user name back, and the server must have been chosen by then. The server's answer then goes to
 * `refusalText` or to `roleCreated`.
 */
#include "client/Layer/Login/Entry.h"

#include "client/Com/CacheManager.h"
#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Com/Identity.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "engine/Files/Preferences.h"
#include "native/Game.h"

namespace salient::Entry {

namespace preferences = engine::preferences;

// The two values go to different stores, so a reader must use `getProtected` for the token and
// `getString` for the name.
void storeAccount(const std::string& token, const std::string& username) {
    Game::setProtected(Constant::KEY_GAME_TOKEN, token);
    preferences::setString(Constant::KEY_GAME_USERNAME, username);
}

void storeRole(Id roleID) {
    // A zero id is written as an empty text, so that it reads as no role rather than as a role
    // numbered 0.
    preferences::setString(Constant::KEY_GAME_ROLEID, roleID ? roleID.text() : "");
}

void watchConnection(Owner screen) {
    EventHelper::addListener(std::move(screen), Constant::Event::NETSTATE_CHANGE, [](SocketCode code) {
        // Other socket states pass without a message; only an error or a closed connection sends
        // the player back.
        if (code != SocketCode::Error && code != SocketCode::Closed) return;
        Routes::showMessageBox("与服务器连接断开", Routes::BoxStyle::Ok, Routes::openWelcome);
    });
}

void loadCreationSheets() {
    for (const char* sheet :
         {"res/package/createrole_1.plist", "res/package/common_1.plist", "res/package/common_2.plist"}) {
        CacheManager::addSpriteFrames(sheet);
    }
}

CreateRoleRequest createRoleRequest(std::string name, int camp, int leaderTempID) {
    constexpr const char* kInviterCode = "100";
    constexpr int kSex = 1;
    // Designated initializers must follow the order in which the struct declares its fields.
    return {.token = Game::getProtected(Constant::KEY_GAME_TOKEN),
            .accountID = preferences::getString(Constant::KEY_GAME_USERNAME),
            .name = std::move(name),
            .camp = camp,
            .sex = kSex,
            .publishChannel = Config::PUBLISH_CHANNEL,
            .leaderTempID = leaderTempID,
            .imei = getUUID(),
            .mac = getMAC(),
            .zoneID = chosenServer.GAME_CUR_SERVER_ID,
            .zoneName = chosenServer.GAME_CUR_SERVER_NAME,
            .berInvitCode = kInviterCode};
}

const char* refusalText(int result) {
    switch (result) {
        case -1: return "TOKEN校验失败";
        case -2: return "角色名重复";
        case -3: return "指挥官错误";
        case -4: return "已经存在一个角色";
        case -5: return "角色名非法";
        case -6: return "角色名不能超过6个字";
        // Any other code gets the general text, so callers may pass whatever the server returned.
        default: return "创建角色错误";
    }
}

void roleCreated(const CreateRoleRequest::Reply& reply) {
    for (const int step : {10610, 10601}) NetworkManager::sendMaidian(step);
    storeRole(reply.roleID);
    preferences::setString(Constant::KEY_GAME_ROLENAME, reply.name);
}

void begin(const EnterGameRequest::Reply& snapshot) {
    PlayerInfo::update(snapshot);
    MsgQueue::init();
}

}  // namespace salient::Entry
