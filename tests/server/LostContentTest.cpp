/*
 * Puts numbers that the game data does not have into saved accounts, guild postings, shops and
 * letters, and checks what the player still sees and keeps. Cards, commanders and achievements
 * move to lists of absent ones and come back when their number is known again. Most steps follow
 * one pattern: take the account, change it, write it back past the server's own requests, and read
 * it anew, since it is the reading that sorts things out.
 */
#include "common/Protocol/Guild.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Mall.h"
#include "server/Game/Guilds.h"
#include "server/Game/Post.h"
#include "server/Game/Stalls.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

// Must stay a number that no troop of the game data uses, or nothing would be lost.
constexpr int kLostTroop = 99999;

/// Puts an account in the place of the stored one, as a save from other content would.
void store(TestPlayer& client, Account account) {
    client.world.store.writeDocument(client.credentials.roleID, "account",
                                     reflect::toJson(reflect::valueOf(account)).dump());
}

TEST(LostContent, CardsOfALostTroopWaitForItsReturn) {
    TestPlayer client("comrade");
    Account account = client.account();
    const std::size_t cards = account.soldiers.size();
    const std::size_t fielded = account.formation.size();
    // Keeps the real number, which is needed below to let the troop return.
    const int tempID = std::exchange(account.findSoldier(account.formation[0].soldierID)->tempID, kLostTroop);
    store(client, account);

    EXPECT_EQ(client.enter().soldierSnapList.size(), cards - 1);
    account = client.account();
    // The card also leaves the line-up, which would otherwise name a soldier who is not there.
    EXPECT_EQ(account.formation.size(), fielded - 1);
    ASSERT_EQ(account.absentSoldiers.size(), 1U);

    // Giving the absent card a known number stands for the return of the content. The next reading
    // moves it back among the soldiers.
    account.absentSoldiers[0].tempID = tempID;
    store(client, account);
    EXPECT_EQ(client.enter().soldierSnapList.size(), cards);
}

TEST(LostContent, TakesNeitherACommanderNorAnAchievementNorEquipmentAway) {
    static constexpr int kLost = 999999;
    TestPlayer client("veteran");
    const Account before = client.account();
    Account account = before;
    // Three things are lost at once: the commander in use, an achievement, and a piece of
    // equipment worn by a card of the line-up.
    account.leader().tempID = kLost;
    account.attainments.at(0).tempID = kLost;
    SoldierSnap& card = *account.findSoldier(account.formation.at(0).soldierID);
    card.soldierEquipslotList.at(0).snap->goodsTempID = kLost;
    store(client, account);

    client.session.roleID = {};  // a new login, which tidies the bag
    const auto snapshot = client.enter();
    EXPECT_EQ(snapshot.result, 1);
    EXPECT_EQ(snapshot.attainmentSnaps.size(), before.attainments.size() - 1);
    account = client.account();
    // Another commander has taken over, so the account is never without one in use.
    EXPECT_NE(account.leader().leaderID, before.leader().leaderID);
    // The unknown piece is taken off the card and put at the end of the bag with its number
    // unchanged, so it is not destroyed.
    EXPECT_EQ(account.bag.size(), before.bag.size() + 1);
    EXPECT_EQ(account.bag.back().snap->goodsTempID, kLost);

    account.absentLeaders.at(0).tempID = before.leader().tempID;
    account.absentAttainments.at(0).tempID = before.attainments[0].tempID;
    store(client, account);
    account = client.account();
    EXPECT_EQ(account.leaders.size(), before.leaders.size());
    // The commander who returns was in use when he went, and a substitute has been in use since.
    // Exactly one of them may keep the mark.
    EXPECT_EQ(std::ranges::count(account.leaders, 1, &LeaderSnap::isUse), 1);
    EXPECT_EQ(account.attainments.size(), before.attainments.size());
}

TEST(LostContent, AMercenaryOfALostTroopIsPaidAndComesHome) {
    TestPlayer client("veteran");
    // The posting changed below belongs to a guild, so the player founds one before he lends a
    // soldier.
    client.ask(CreateGuildRequest{.name = "双子星", .icon = "res/not_package/guild_icon/1.png"});
    client.ask(SendHireRequest{.soilderID = client.account().soldiers.back().soldierID});
    const int money = client.account().record.money;
    client.edit([](Player& player) { guildOf(player)->postings.at(0).offer.tempID = kLostTroop; });
    base::Clock::advance(TestPlayer::kHourMs);
    // The unknown troop cannot be listed, but the hour's earnings still arrive, as the purse
    // shows.
    EXPECT_TRUE(client.ask(HireRewardRequest{}).snaps.empty());
    EXPECT_GE(client.account().record.money, money + 300);
}

TEST(LostContent, IsLeftOutOfShopsAndLetters) {
    static constexpr int kLostOffer = 999999;
    TestPlayer client("comrade");
    const auto offers = client.ask(MallListRequest{.type = 1}).mallIDs;
    client.edit([](Player& player) {
        player.state<Stalls>().dealer.goods.push_back(kLostOffer);
        // Items are separated by a bar. The first names the lost troop and is left out, so
        // "3,1,10" remains, and taking it adds 10 diamonds.
        sendMail(player, {.title = "!", .mailItem = fmt::format("13,{},5|3,1,10", kLostTroop)});
    });
    EXPECT_EQ(client.ask(MallListRequest{.type = 1}).mallIDs, offers);

    const std::vector<MailSnap> mails = client.ask(GetAllMailRequest{}).mailSnaps;
    // Looks the letter up by its title, because the account may hold others.
    const auto mail = std::ranges::find(mails, "!", &MailSnap::title);
    ASSERT_NE(mail, mails.end());
    EXPECT_EQ(mail->mailItem, "3,1,10");
    const int diamonds = client.account().record.gold;
    EXPECT_FALSE(client.ask(SingleExtractMailItemRequest{.mailID = mail->mailID}).refused);
    EXPECT_EQ(client.account().record.gold, diamonds + 10);
}

}  // namespace
}  // namespace salient::server
