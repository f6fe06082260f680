#include "client/Layer/Login/Entry.h"

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerInfo.h"
#include "engine/Files/Preferences.h"
#include "native/Game.h"

namespace salient::Entry {

namespace preferences = engine::preferences;

void storeAccount(const std::string& token, const std::string& username) {
    Game::setProtected(Constant::KEY_GAME_TOKEN, token);
    preferences::setString(Constant::KEY_GAME_USERNAME, username);
}

void storeRole(Id roleID) {
    preferences::setString(Constant::KEY_GAME_ROLEID, roleID ? roleID.text() : "");
}

void watchConnection(Owner screen) {
    EventHelper::addListener(std::move(screen), Constant::Event::NETSTATE_CHANGE, [](SocketCode code) {
        if (code != SocketCode::Error && code != SocketCode::Closed) return;
        Routes::showMessageBox("与服务器连接断开", Routes::BoxStyle::Ok, Routes::openWelcome);
    });
}

void begin(const EnterGameRequest::Reply& snapshot) {
    PlayerInfo::update(snapshot);
    MsgQueue::init();
}

}  // namespace salient::Entry
