/*
 * Runs the static Game functions inside a session whose shipped files and home are temporary
 * folders. The callback given to SDKInit() writes its reports into heard as text, and poll() runs
 * Game::poll() and hands over what has gathered. restart() starts a new session over the same
 * home, which shows what was kept on disk.
 */
#include "native/Game.h"

#include <gtest/gtest.h>

#include "base/File.h"
#include "base/StartError.h"
#include "native/SimulatedChannel.h"

namespace salient {
namespace {

namespace fs = std::filesystem;

class GameTest : public testing::Test {
protected:
    GameTest() { restart(); }

    void restart(std::shared_ptr<ChannelSdk> channel = nullptr) {
        // emplace() ends the old session before it builds the new one. If the new one throws,
        // there is none, and a later restart() can try again.
        session.emplace(Game::Settings{shipped.path(), home.path(), std::move(channel),
                                       [this](const std::string& url) { pages.push_back(url); }});
        Game::SDKInit([this](SdkCode code, const std::string& first, const std::string& second) {
            heard += fmt::format("{}:{},{} ", static_cast<int>(code), first, second);
        });
    }

    std::string poll() {
        Game::poll(0);
        return std::exchange(heard, {});
    }

    // The folders are declared before the session, so they are removed only after it has ended.
    base::TemporaryFolder shipped;
    base::TemporaryFolder home;
    std::optional<Game::Session> session;
    std::vector<std::string> pages;
    std::string heard;
};

TEST_F(GameTest, SecretsAndIdentityOutliveARestartSealedAndPrivate) {
    const std::string id = Game::getUUID();
    Game::setProtected("token", "top-secret");
    Game::setProtected("other", "gone");
    Game::setProtected("other", "");
    restart();

    EXPECT_EQ(Game::getProtected("token"), "top-secret");
    EXPECT_EQ(Game::getProtected("other"), "");
    EXPECT_EQ(Game::getUUID(), id);
    for (const auto& entry : fs::recursive_directory_iterator(home.path())) {
        EXPECT_EQ(entry.status().permissions() & (fs::perms::group_all | fs::perms::others_all), fs::perms::none);
        EXPECT_EQ(base::readFile(entry).value_or("").find("top-secret"), std::string::npos);
    }
}

TEST_F(GameTest, AnIdentityThatCannotBeReadIsLeftAsItIs) {
    const std::string id = Game::getUUID();
    session.reset();
    for (const auto& file : fs::directory_iterator(home.path() / "protected")) {
        const std::string content = base::readFile(file).value();
        // One copy is a byte short, the other keeps its length but starts with x. A failed start
        // has to leave the bytes as they are instead of writing a new identity over them.
        for (const std::string& damaged : {content.substr(1), "x" + content.substr(1)}) {
            base::writeFile(file, damaged);
            EXPECT_THROW(restart(), base::StartError);
            EXPECT_EQ(base::readFile(file), damaged);
        }
        base::writeFile(file, content);
    }
    const fs::path key = home.path() / "protected/key";
    // A lost key must stop the start as well; once it is back, the old identity can be read again.
    fs::rename(key, home.path() / "mislaid");
    EXPECT_THROW(restart(), base::StartError);
    fs::rename(home.path() / "mislaid", key);
    restart();
    EXPECT_EQ(Game::getUUID(), id);
}

TEST_F(GameTest, WithoutAChannelTheSdkOnlyStarts) {
    Game::SDKDoStart();
    Game::SDKDoLogin();
    Game::SDKDoPay("{}");
    // Reports wait for poll(); none comes from within the SDK calls.
    EXPECT_EQ(heard, "");
    EXPECT_EQ(poll(), "1:0,0 ");
}

TEST_F(GameTest, AChannelLogsInPaysAndLogsOut) {
    const auto channel = std::make_shared<SimulatedChannel>();
    restart(channel);
    Game::SDKDoStart();
    EXPECT_EQ(poll(), "1:simulated,1 ");

    Game::SDKDoLogin();
    channel->signIn("session");
    Game::SDKDoPay("order");
    channel->signOut();
    // An empty second value leaves just the blank after the comma. The payment brings no report
    // here and shows only in the channel's orders.
    EXPECT_EQ(poll(), "2:session, 4:, ");
    EXPECT_EQ(channel->orders(), std::vector<std::string>{"order"});
}

TEST_F(GameTest, OnlyWebPagesAreOpened) {
    for (const char* url : {"file:///etc/passwd", "javascript:1", "--help", "http://a b", "https://a\nb", ""}) {
        EXPECT_FALSE(Game::OpenWeb(url)) << url;
    }
    EXPECT_TRUE(Game::OpenWeb("https://example.org/?a=1&b=2"));
    // The single entry also shows that the refused addresses never reached the opener.
    EXPECT_EQ(pages, std::vector<std::string>{"https://example.org/?a=1&b=2"});
}

TEST_F(GameTest, TheDatabaseIsPlacedAgainWhenTheShippedOneIsNewer) {
    base::writeFile(shipped.path() / "res/db", "first");
    const fs::path placed = Game::initDataBase("res", "db");
    EXPECT_EQ(base::readFile(home.path() / "res/db"), "first");

    base::writeFile(shipped.path() / "res/db", "second");
    // Sets the placed copy back an hour, since two files written in quick succession may carry the
    // same time.
    fs::last_write_time(placed, fs::last_write_time(placed) - std::chrono::hours(1));
    EXPECT_EQ(base::readFile(Game::initDataBase("res", "db")), "second");
}

}  // namespace
}  // namespace salient
