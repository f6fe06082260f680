/*
 * Walks from the login screen into the game against a local server and checks what must hold on
 * the way: where the token and session id may appear, which server address is used, and how pushes
 * and late replies are handled. The driver runs its commands in order, and the tests restart or
 * disturb the server between them.
 */
#include <gtest/gtest.h>

#include "base/Error.h"
#include "base/Log.h"
#include "client/Com/Constant.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Login/LoginServices.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Vip.h"
#include "native/Game.h"
#include "server/Game/Player.h"
#include "server/Server.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

constexpr auto kIntoTheGame =
    "tap Button_9\n gone GuildHelpLayer\n tap enterBtn\n expect AsyncLoading\n gone AsyncLoading";

TEST(LoginRoadTest, NoFileAndNoLogHoldsTheTokenOrTheSessionId) {
    drive::Driver driver({.hasChannel = true});
    testing::internal::CaptureStderr();
    base::setLogEnabled(true);
    base::guarded([&] {
        driver.run("account veteran\n channel login secret-session");
        driver.run(kIntoTheGame);
    });
    base::setLogEnabled(false);
    std::map<std::string, std::string> written{{"log", testing::internal::GetCapturedStderr()}};
    for (const auto& entry : std::filesystem::recursive_directory_iterator(driver.options().home)) {
        written[entry.path()] = base::readFile(entry).value_or("");
    }

    const std::string token = Game::getProtected(Constant::KEY_GAME_TOKEN);
    // An empty token would be found in any text, so the search needs a real one. The sid in the
    // log proves that the login was recorded at all.
    ASSERT_FALSE(token.empty());
    ASSERT_NE(written["log"].find("sid="), std::string::npos);
    for (const auto& [name, content] : written) {
        EXPECT_EQ(content.find(token), std::string::npos) << name;
        EXPECT_EQ(content.find("secret-session"), std::string::npos) << name;
    }
}

TEST(LoginRoadTest, TheStoredServerIsEnteredWhereTheListSaysThatItIsNow) {
    drive::Driver driver;
    driver.run("account veteran\n tap 一键登录");
    driver.run(kIntoTheGame);

    // Without its save the local server starts on other ports.
    for (const char* end : {"", "-wal", "-shm"}) {
        // The -wal and -shm files belong to the SQLite database, so they have to go with it for
        // the save to be wholly gone.
        std::filesystem::remove(driver.options().home / fmt::format("server.db{}", end));
    }
    driver.restart();
    driver.run("account veteran\n tap 一键登录");
    driver.run(kIntoTheGame);
    EXPECT_EQ(PlayerInfo::state.player.level, 60);
}

TEST(LoginRoadTest, TheSessionIdCannotAddToTheQuery) {
    const drive::Driver driver;
    // The space, the ampersand and the equals sign are encoded, so channel=x stays inside the sid
    // and the real channel follows it.
    EXPECT_TRUE(RootConfig{}.sidLoginUrl("a b&channel=x").ends_with("&sid=a+b%26channel%3Dx&channel=qv"));
}

TEST(LoginRoadTest, AfterARefusedReconnectTheNextLoginHandlesEachPushOnce) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    // The session is revoked before the line is cut, so that the reconnect is refused and a new
    // login is needed.
    driver.run("server revoke\n server disconnect\n tap 确定\n tap 一键登录");
    driver.run(kIntoTheGame);

    int updates = 0;
    EventHelper::addListener(Owner::none(), Constant::Event::NET_PLAYER_UPDATE, [&] { ++updates; });
    const int money = PlayerInfo::state.player.money;
    driver.editPlayer([](server::Player& player) { player.record.money += 5; });
    EXPECT_EQ(PlayerInfo::state.player.money, money + 5);
    // A handler left over from the first login would raise the event a second time for the same
    // push.
    EXPECT_EQ(updates, 1);
}

TEST(LoginRoadTest, ADelayedReplyComesOrTimesOutOnTheVirtualClock) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    int replies = 0;
    const auto ask = [&] {
        NetworkManager::sendPack(Owner::none(), VipInforRequest{}, Wait::Overlay, [&](const auto&) { ++replies; });
    };

    driver.run("server delay 5 VipInforRequest");
    ask();
    // After 4.9 seconds the overlay still stands, and the reply due at 5 takes it away within the
    // next 0.3.
    driver.run("wait 4.9\n expect LoadingWidget 0\n gone LoadingWidget 0.3");
    EXPECT_EQ(replies, 1);

    driver.run("server delay 35 VipInforRequest");
    ask();
    // The request gives up at about 30 seconds. The further 6 go past 35, when the reply is due,
    // and it must no longer be counted.
    driver.run("wait 30\n expect 请求超时，请稍候重试 0.3\n wait 6");
    EXPECT_EQ(replies, 1);
}

}  // namespace
}  // namespace salient
