/*
 * Walks through token login, role creation, choice of a commander, entering and resuming, and
 * checks the result codes on the way. Further tests cover the lending of ready-made accounts to
 * devices, saves with damaged documents, and the guide steps. Many tests replace the session to
 * imitate a new connection while the World and its store live on, which separates what belongs to
 * the connection from what is saved. Others write documents straight into the store and then look
 * at what the server makes of them.
 */
#include "base/Error.h"
#include "base/File.h"
#include "common/Protocol/Account.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Guide.h"
#include "common/Protocol/Guild.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Qualifying.h"
#include "common/Protocol/Share.h"
#include "server/Game/Awards.h"
#include "server/Game/OtherPlayers.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

/// A second device on a fresh connection to the first zone.
struct Newcomer : TestPlayer {
    // The session gets a zone but no role. The token has to come first, because the login request
    // turns it into the username that later requests need.
    Newcomer() {
        session = {.zoneID = 1};
        credentials.token = world.issueToken("imei:second");
        credentials.username = ask(TokenLoginRequest{.token = credentials.token}).username;
    }

    // Builds the request without sending it, so a test can alter a field such as the commander
    // before it asks.
    CreateRoleRequest creation(std::string name) const {
        return {.token = credentials.token,
                .accountID = credentials.username,
                .name = std::move(name),
                .leaderTempID = 120,
                .zoneID = 1,
                .headIcon = "3"};
    }
};

TEST(Login, ANewAccountCreatesARoleAndEntersWithTheCommanderItChose) {
    Newcomer client;
    const RolesRequest roles{.token = client.credentials.token, .username = client.credentials.username, .zoneID = 1};
    EXPECT_FALSE(client.ask(roles).roleID);
    const std::string name = client.ask(GainRandomNamesRequest{}).randomNames.at(0);
    client.credentials.roleID = client.ask(client.creation(name)).roleID;
    EXPECT_EQ(client.ask(roles).roleID, client.credentials.roleID);
    // Creation named commander 120, yet the role counts as lacking one until the separate choice
    // below is made.
    EXPECT_TRUE(client.ask(roles).lacksLeader);

    const ChooseLeaderRequest choice{.accountID = client.credentials.username, .zoneID = 1, .leaderTempID = 115};
    EXPECT_FALSE(client.ask(choice).refused);
    EXPECT_FALSE(client.ask(roles).lacksLeader);
    const auto snapshot = client.enter();
    EXPECT_EQ(client.packets.size(), 1U) << "nothing is pushed before the snapshot";
    EXPECT_EQ(snapshot.player->name, name);
    // The value is that of the choice, 115, and not the 120 given at creation.
    EXPECT_EQ(snapshot.player->credit, 115);
    EXPECT_EQ(snapshot.player->camp, 3);
    ASSERT_EQ(snapshot.leaderSnapList.size(), 1U);
    EXPECT_EQ(snapshot.leaderSnapList[0].isUse, 1);
    EXPECT_EQ(snapshot.soldierSnapList.size(), 3U);
    EXPECT_EQ(snapshot.formationGridSnapList.size(), 1U);
    EXPECT_GT(snapshot.soldierSnapList[0].hpMax, 0);
    EXPECT_GT(snapshot.fightValue, 0);
    EXPECT_TRUE(client.ask(choice).refused) << "the choice would now wipe out a played army";
}

TEST(Login, AReadyMadeAccountIsOnlyLent) {
    const base::TemporaryFolder folder;
    const Options options{.saveFile = folder.path() / "save.db"};
    // Issuing a token is what ties a device to a user, so asking twice for the same device shows
    // whether the tie holds.
    const auto userOf = [](World& world, std::string_view device) {
        return world.store.userOfToken(world.issueToken(device)).value();
    };
    std::string own;
    {
        // The block ends the life of this World before another one opens the same save file.
        World world(options);
        own = userOf(world, "imei:first");
        world.lendUsers({"veteran", "comrade"});
        EXPECT_EQ(userOf(world, "imei:first"), "veteran");
        EXPECT_EQ(userOf(world, "imei:second"), "comrade");
        EXPECT_EQ(userOf(world, "imei:first"), "veteran");
    }
    World next(options);
    // Nothing has been lent in this World yet, so the device gets its own account: the loan has
    // not replaced it in the save.
    EXPECT_EQ(userOf(next, "imei:first"), own);
    next.lendUsers({"veteran", "comrade"});
    // The second device asks first and would get "veteran" if loans simply went by order of
    // arrival. The save remembers its earlier loan.
    EXPECT_EQ(userOf(next, "imei:second"), "comrade") << "who had one gets it again";
    EXPECT_EQ(userOf(next, "imei:third"), "veteran") << "whose borrower has not come back";
    EXPECT_EQ(userOf(next, "imei:first"), "comrade") << "all the others get the last";
}

TEST(Login, AGuestTakesNobodysLentAccountForGood) {
    World world({});
    // Starts a new round of lending with the same three users and lets the devices ask in the
    // given order. The result is a map, so two rounds compare equal whatever that order was.
    const auto usersOf = [&](const std::vector<std::string>& devices) {
        world.lendUsers({"veteran", "comrade", "rookie"});
        std::map<std::string, std::string> users;
        for (const std::string& device : devices)
            users[device] = world.store.userOfToken(world.issueToken(device)).value();
        return users;
    };
    const auto before = usersOf({"first", "second", "third"});
    // The guest asks before the others and still gets the last user instead of the first, whose
    // borrower may yet come.
    EXPECT_EQ(usersOf({"guest", "first", "second"}).at("guest"), "rookie");
    EXPECT_EQ(usersOf({"guest", "third", "second", "first"}).at("guest"), "rookie") << "who had one gets it again";
    // The third device is given the same user as in the first round, although the guest has had
    // "rookie" twice in between.
    EXPECT_EQ(usersOf({"third", "second", "first"}), before);
}

TEST(Login, AConnectionThatIsResumedInsteadOfEnteringChoosesNoMoreCards) {
    Newcomer client;
    client.ask(client.creation("某人"));
    // A result of 1 means that the resume succeeded, so the refusal below is not due to a bad
    // token.
    EXPECT_EQ(client.ask(ReconnectRequest{.token = client.credentials.token}).isConnect, 1);
    EXPECT_TRUE(client.ask(ChooseLeaderRequest{.accountID = client.credentials.username, .leaderTempID = 115}).refused);
}

TEST(Login, RoleCreationSaysWhatIsWrong) {
    Newcomer client;
    // -2 stands for a name that is taken, -5 for an empty one or one with a forbidden character,
    // -6 for one that is too long. Length goes by characters, not bytes: seven are refused here,
    // while the six used below pass although they take 18 bytes in UTF-8.
    const std::pair<std::string, int> names[] = {
        {"新兵", -2}, {otherPlayers()[3].record.name, -2}, {"", -5}, {"a|b", -5}, {"a b", -5}, {"一二三四五六七", -6}};
    for (const auto& [name, result] : names) EXPECT_EQ(client.ask(client.creation(name)).result, result) << name;

    CreateRoleRequest request = client.creation("一二三四五六");
    request.leaderTempID = 90;
    // A refused commander leaves nothing behind, since the same name is accepted in the next
    // attempt.
    EXPECT_EQ(client.ask(request).result, -3);
    request.leaderTempID = 101;
    EXPECT_EQ(client.ask(request).result, 1);
    // The name is taken by now as well, but the answer is -4 and not -2: that the account already
    // has a role is found before the name is looked at.
    EXPECT_EQ(client.ask(request).result, -4);
}

TEST(Login, AReadyMadeRoleTakesAnotherNameThanAPlayers) {
    Newcomer client;
    EXPECT_EQ(client.ask(client.creation("列兵")).result, 1);
    const Credentials rookie = client.world.prepareAccount("rookie");
    // The player was first to take the name, so the ready-made role gets a 2 after it instead of
    // failing.
    EXPECT_TRUE(client.world.store.isNameTaken("列兵2", rookie.zoneID));
}

TEST(Login, EveryRoadChecksTheToken) {
    Newcomer client;
    // A second account in the same World. Below, its username and role are combined with the token
    // of the first, which is valid but belongs to somebody else.
    const Credentials victim = client.world.prepareAccount("new");
    const std::string& token = client.credentials.token;
    EXPECT_EQ(client.ask(RolesRequest{.token = token, .username = victim.username, .zoneID = 1}).result, 3);
    EXPECT_TRUE(
        client.ask(ChooseLeaderRequest{.accountID = victim.username, .zoneID = 1, .leaderTempID = 115}).refused);
    client.credentials.roleID = victim.roleID;
    // The token is still good here and the role is foreign, which gives -3. After the tokens are
    // revoked the same call gives -2.
    EXPECT_EQ(client.enter().result, -3);

    client.world.store.revokeTokens();
    EXPECT_EQ(client.ask(TokenLoginRequest{.token = token}).result, -6);
    EXPECT_EQ(client.ask(client.creation("某人")).result, -1);
    EXPECT_EQ(client.enter().result, -2);
    // Here the token belongs to the account itself, and its revocation alone makes the resume
    // fail.
    EXPECT_EQ(client.ask(ReconnectRequest{.token = victim.token}).isConnect, 0);
    EXPECT_TRUE(client.ask(BuyPowerRequest{}).refused);
}

TEST(Login, AResumedConnectionMayAskForItsSnapshotAgain) {
    TestPlayer client;
    // An empty purse makes the saved state recognisable in the snapshot that is asked for later.
    client.edit([](Player& player) { take(player, coins(player.record.money)); });
    client.session = {.zoneID = 1};
    EXPECT_EQ(client.ask(ReconnectRequest{.token = client.credentials.token}).isConnect, 1);
    EXPECT_FALSE(client.ask(GetAllGuideRequest{}).refused);

    client.world.store.revokeTokens();
    // The resumed connection is already bound to its role, so it may enter although its token has
    // been revoked. The fresh session below has nothing but the token and fails.
    EXPECT_EQ(client.enter().player.value().money, 0);
    client.session = {.zoneID = 1};
    EXPECT_EQ(client.enter().result, -2);
}

TEST(Login, ADamagedSaveIsNamedAndLeftAsItIs) {
    // The document is read from one TestPlayer with the role ID of another. This relies on both
    // getting the same ID; otherwise value() throws.
    const std::string sound = TestPlayer().world.store.readDocument(TestPlayer().credentials.roleID, "account").value();
    const auto with = [&](std::string_view text, std::string_view other) {
        // The text must occur in the save: if find() came back with npos, replace() would throw.
        // The first occurrence is the one that changes.
        std::string damaged = sound;
        return damaged.replace(damaged.find(text), text.size(), other);
    };
    // Three kinds of damage: text that is no longer JSON, a level of 777, and a key under the
    // wrong name.
    for (const std::string& damaged : {with("\"money\":", "\"money\":x"), with("\"level\":1", "\"level\":777"),
                                       with("\"leaders\"", "\"meaders\"")}) {
        TestPlayer client;
        client.world.store.writeDocument(client.credentials.roleID, "account", damaged);
        const base::QuietReports quiet;
        client.session = {.zoneID = 1};
        client.enter();
        EXPECT_EQ(client.warning(), kDamagedSave);
        // Compares the whole text, so even a partial repair or a save with default values would
        // show.
        EXPECT_EQ(client.world.store.readDocument(client.credentials.roleID, "account"), damaged);
        EXPECT_EQ(base::takeReports().size(), 1U);
    }
}

TEST(Login, WhatOneWrongBitHasTakenFromTheSaveIsMadeUpFor) {
    TestPlayer client("veteran");
    const Id role = client.credentials.roleID;
    Account account = client.account();
    // With no commander marked as in use, the first of the list has to step in.
    account.leader().isUse = 0;
    client.world.store.writeDocument(role, "account", reflect::toJson(reflect::valueOf(account)).dump());
    EXPECT_EQ(client.enter().result, 1);
    EXPECT_EQ(client.account().leader().leaderID, account.leaders.front().leaderID);

    client.world.store.writeDocument(role, "freeDraws", R"({"readyAt": [0]})");
    // The stored list has one entry and the reply must still have two, so the one that is lacking
    // is filled in.
    EXPECT_EQ(client.ask(GetExtractCardRequest{}).leftTimes, (std::vector{0, 0}));

    // Changes the first occurrence in a stored document and writes it back. Changes to the same
    // document add up, since the next call reads what this one wrote.
    const auto change = [&](Id owner, std::string_view key, std::string_view text, std::string_view other) {
        std::string json = client.world.store.readDocument(owner, key).value();
        json.replace(json.find(text), text.size(), other);
        client.world.store.writeDocument(owner, key, json);
    };
    const int rank = client.ask(GetQualifyingRequest{}).rank;
    change(role, "arenaLadder", "playerID", "qlayerID");
    // The first entry of the ladder has lost its player and is left out. The rest do not move up:
    // the list starts at rank 2 and the player's own rank stays the same.
    EXPECT_EQ(client.ask(QualifyingTenRankRequest{}).qualifyingSnapList.at(0).rank, 2);
    EXPECT_EQ(client.ask(GetQualifyingRequest{}).rank, rank);

    const auto guilds = client.ask(GuildRequest{}).suildSnapList.size();
    const auto guildsAfter = [&](std::string_view text, std::string_view other) {
        // Guilds are stored under the zone's number and not under a role.
        change(Id{client.credentials.zoneID}, "guilds", text, other);
        return client.ask(GuildRequest{}).suildSnapList.size();
    };
    EXPECT_EQ(guildsAfter(R"("job":1)", R"("job":3)"), guilds);
    EXPECT_EQ(guildsAfter(R"("level":5)", R"("mevel":5)"), guilds);
    // A wrong job or a lost level is made up for, but a guild without its members is dropped. The
    // other guilds of the document stay.
    EXPECT_EQ(guildsAfter(R"("members")", R"("lembers")"), guilds - 1);
}

TEST(Guide, StepsAreASetWithoutTheTrackingSteps) {
    TestPlayer client;
    // The second 2 adds nothing, 10501 and 11400 are accepted but not kept, and the reply comes
    // sorted: 1, 2.
    for (const int step : {2, 1, 10501, 2, 11400}) client.ask(NewGuideRequest{.guideStep = step});
    EXPECT_EQ(client.ask(GetAllGuideRequest{}).guideSteps, (std::vector{1, 2}));
    client.session = {};
    EXPECT_FALSE(client.ask(NewGuideRequest{.guideStep = 10501}).refused) << "sent on the login socket";
}

}  // namespace
}  // namespace salient::server
