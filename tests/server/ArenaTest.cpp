/*
 * Checks the arena from its ladder of ranks to the shop that spends its renown. Most tests ask for
 * the arena's state, fight or let time pass, and ask again, because a rank may have moved in
 * between. A lower number is a better rank, so a win lowers it and a lost defence raises it. The
 * clock begins at noon, which the tests of the evening letters count from.
 */
#include <algorithm>

#include "common/Protocol/Mail.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Qualifying.h"
#include "common/Protocol/Vip.h"
#include "server/Game/ArenaLadder.h"
#include "server/Game/OtherPlayers.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kDayMinutes = 24 * 60;

void passMinutes(int minutes) {
    // The LL makes the product 64 bits wide; as an int it would overflow after 35,791 minutes, not
    // quite 25 days.
    base::Clock::advance(minutes * 60'000LL);
}

std::vector<int> ranksOf(const std::vector<ArenaPlace>& places) {
    std::vector<int> ranks;
    for (const ArenaPlace& place : places) ranks.push_back(place.rank);
    return ranks;
}

QualifyingBattleRequest::Reply challengeFirst(TestPlayer& player) {
    // The list is fetched anew for each fight, since a win changes who stands next above. at(0)
    // throws if nobody is offered.
    const auto arena = player.ask(GetQualifyingRequest{});
    return player.ask(QualifyingBattleRequest{.challengedID = arena.qualifyingSnapList.at(0).playerID});
}

TEST(Arena, TheLadderOffersThoseNextAboveAndFillsUpAtItsTop) {
    TestPlayer test;
    test.edit([](Player& player) {
        const Id self = player.record.playerID;
        ArenaLadder& ladder = ArenaLadder::of(player);
        const int lowest = ladder.rankOf(self);
        EXPECT_EQ(ladder.places.back().playerID, self);
        // With less_equal as the order, two equal ranks also count as unsorted, so this proves
        // that no rank is held twice.
        EXPECT_TRUE(std::ranges::is_sorted(ladder.places, std::ranges::less_equal{}, &ArenaPlace::rank));
        EXPECT_EQ(ladder.places[19].rank, 20);
        // The player holds the last place, so the one before it is the lowest of the others.
        EXPECT_NEAR(ladder.places[ladder.places.size() - 2].rank, 3000, 10);
        EXPECT_GT(lowest, 3000);
        EXPECT_EQ(ladder.rivalsAbove(self).size(), 6);
        EXPECT_TRUE(ladder.rivalsBelow(self).empty());

        ladder.swap(self, ladder.places[1].playerID);
        // From rank 2 only rank 1 is above, so the list is filled up with 3 and 4 from below,
        // leaving out the player.
        EXPECT_EQ(ranksOf(ladder.rivalsAbove(self)), (std::vector{1, 3, 4}));
        EXPECT_EQ(ranksOf(ladder.rivalsBelow(self)), (std::vector{3, 4, 5}));
        // The two trade ranks, so the rival who was second now holds the player's old rank at the
        // end.
        EXPECT_EQ(ladder.places.back().rank, lowest);
    });
}

TEST(Arena, AWinTakesTheRankAndPaysForANewBest) {
    TestPlayer test("veteran");
    const auto before = test.ask(GetQualifyingRequest{});
    EXPECT_NEAR(before.rank, 150, 10);
    const Account start = test.account();
    const QualifyingSnap rival = before.qualifyingSnapList.at(0);
    const auto fight = test.ask(QualifyingBattleRequest{.challengedID = rival.playerID});
    EXPECT_TRUE(fight.isWin && fight.vobj);

    const auto after = test.ask(GetQualifyingRequest{});
    EXPECT_EQ(after.rank, rival.rank);
    EXPECT_EQ(after.leftTimes, after.totalTimes - 1);
    // In seconds: the five minutes that the attempts test waits between fights.
    EXPECT_EQ(after.cdTime, 300);
    const Account end = test.account();
    EXPECT_EQ(end.record.renown - start.record.renown, 30);
    EXPECT_EQ(end.record.honor - start.record.honor, 20);
    const int gold = end.record.gold - start.record.gold;
    EXPECT_GT(gold, 0);
    // The third number is the old rank plus the places won: going from 150 to 146 gives 154.
    EXPECT_EQ(fight.history, fmt::format("{},{},{},{}", before.rank, rival.rank, 2 * before.rank - rival.rank, gold));

    const auto log = test.ask(LookQualifyingLogRequest{});
    const QualifyingLogSnap& line = log.qualifyingLogSnapList.at(0);
    EXPECT_EQ(line.rivalName, rival.name);
    // A won attack is logged as 1, 1, 1; a lost defence, as the test of the absent player shows,
    // as 0, 0, 2.
    EXPECT_TRUE(line.flag == 1 && line.type == 1 && line.rankChange == 1);
    EXPECT_EQ(line.rangeNumber, before.rank - rival.rank);
    EXPECT_TRUE(test.ask(LookCameraRequest{.cameraID = line.cameraID}).vobj);
    EXPECT_TRUE(test.ask(LookCameraRequest{.cameraID = Id{7}}).refused);
}

TEST(Arena, ADefeatCostsNothingButTheAttempt) {
    TestPlayer test("rookie");
    test.edit([](Player& player) {
        player.record.level = 10;
        // Placed at 25, the weak player meets rivals far beyond him, so the fight is sure to be
        // lost.
        ArenaLadder::of(player).place(player.record.playerID, 25);
    });
    const int rank = test.ask(GetQualifyingRequest{}).rank;
    const auto fight = challengeFirst(test);
    EXPECT_TRUE(fight.vobj && !fight.isWin);
    EXPECT_EQ(fight.history, "");
    EXPECT_EQ(test.ask(GetQualifyingRequest{}).rank, rank);
    // A defeat still pays 15 renown, half of what a win brings.
    EXPECT_EQ(test.account().record.renown, 15);
}

TEST(Arena, AttemptsAndTheCoolDownAreKeptAndSold) {
    TestPlayer test("veteran");
    const auto buy = [&](VipFunction function) { return test.ask(VipFunRequest{.funID = function, .number = 0}); };
    // Attempts cannot be bought while some are left.
    EXPECT_TRUE(buy(VipFunction::BuyArenaAttempts).refused);
    EXPECT_FALSE(challengeFirst(test).refused);
    // Refused because of the cool-down. It uses up no attempt, as four more fights follow below.
    EXPECT_TRUE(challengeFirst(test).refused);

    passMinutes(1);
    const int gold = test.account().record.gold;
    EXPECT_EQ(buy(VipFunction::ClearArenaCoolDown).result, 1);
    // One of the five minutes has passed, and each of the four left costs 5 gold.
    EXPECT_EQ(test.account().record.gold, gold - 4 * 5);
    for (int i = 0; i < 4; ++i) {
        EXPECT_FALSE(challengeFirst(test).refused) << test.warning();
        passMinutes(5);
    }
    // The cool-down is over by now, so it is the lack of attempts that refuses this sixth fight.
    EXPECT_TRUE(challengeFirst(test).refused);
    EXPECT_EQ(buy(VipFunction::BuyArenaAttempts).result, 1);
    EXPECT_EQ(test.ask(VipFunTimesRequest{}).jingji, 1);
    EXPECT_FALSE(challengeFirst(test).refused);

    test.edit([](Player& player) { player.record.vipLevel = 2; });
    // The fight just before has started a new cool-down, so the refusal comes from the lower VIP
    // level and not from having nothing to clear.
    EXPECT_TRUE(buy(VipFunction::ClearArenaCoolDown).refused);
}

TEST(Arena, ThoseBelowAttackAnAbsentPlayerTwiceAtMost) {
    TestPlayer test("veteran");
    const std::size_t lines = test.ask(LookQualifyingLogRequest{}).qualifyingLogSnapList.size();
    const auto hasNews = [&] {
        // The mark is pushed in answer to this request, so it has to be sent before the pushes are
        // searched.
        test.ask(RedPointRequest{});
        return std::ranges::any_of(test.pushes<RedPointNotify>(),
                                   [](const RedPointNotify& push) { return push.key == CommonRedPoint::Type::Arena; });
    };
    passMinutes(5 * 60);
    EXPECT_FALSE(hasNews());

    // He has become too weak to hold his rank.
    test.edit([](Player& player) {
        player.formation.resize(1);
        player.findSoldier(player.formation[0].soldierID)->level = 1;
    });
    const int rank = test.ask(GetQualifyingRequest{}).rank;
    passMinutes(3 * kDayMinutes);
    EXPECT_TRUE(hasNews());
    EXPECT_GT(test.ask(GetQualifyingRequest{}).rank, rank);
    const auto log = test.ask(LookQualifyingLogRequest{}).qualifyingLogSnapList;
    // Three days went by, yet only two attacks were added.
    EXPECT_EQ(log.size(), lines + 2);
    EXPECT_TRUE(log[0].flag == 0 && log[0].type == 0 && log[0].rankChange == 2);
    // The ladder and the log have been asked for since, and the mark is not raised again.
    EXPECT_FALSE(hasNews());
}

TEST(Arena, EveryEveningMailsTheRewardOfTheRank) {
    TestPlayer test("veteran");
    const auto rewards = [&] {
        auto mails = test.ask(GetAllMailRequest{}).mailSnaps;
        std::erase_if(mails, [](const MailSnap& mail) { return mail.sender != "竞技场"; });
        return mails;
    };
    EXPECT_TRUE(rewards().empty());
    // Leads to 20:59; the letter comes with the minute that follows, at 21:00.
    passMinutes(8 * 60 + 59);
    EXPECT_TRUE(rewards().empty());
    passMinutes(1);
    ASSERT_EQ(rewards().size(), 1);
    EXPECT_EQ(rewards()[0].mailItem, "3,1,25|1,9117,2|2,2,20000");
    passMinutes(10 * kDayMinutes);
    const auto letters = rewards();
    // Ten more evenings bring only three letters, those of the last three days. With i = 1, 2 and
    // 3 they were sent two days ago, one day ago and just now.
    ASSERT_EQ(letters.size(), 4);
    for (int i = 1; i < 4; ++i) {
        EXPECT_EQ(letters[i].sendTime, base::Clock::nowMs() - (3 - i) * TestPlayer::kDayMs) << "each is of its evening";
    }
}

TEST(Arena, ALetterTellsTheRankOfItsEveningWhateverTheNightHasBrought) {
    TestPlayer test("veteran");
    test.edit([](Player& player) {
        player.formation.resize(1);
        player.findSoldier(player.formation[0].soldierID)->level = 1;
    });
    // Now it is 8 o'clock the next day. The letter of 21:00 and the defeat at midnight both lie in
    // the stretch without a request, so the letter could easily take the later rank.
    passMinutes(20 * 60);
    const auto mails = test.ask(GetAllMailRequest{}).mailSnaps;
    const int lost = test.ask(LookQualifyingLogRequest{}).qualifyingLogSnapList[0].rangeNumber;
    EXPECT_GT(lost, 0) << "at midnight";
    // Undoes the night's loss: if he stands at 156 after losing 6 places, the letter has to say
    // 150.
    const int rank = test.ask(GetQualifyingRequest{}).rank - lost;
    const std::string letter = std::ranges::find(mails, "竞技场", &MailSnap::sender)->content;
    // The text around the number is searched too, so that 15 is not found within 150 or 115.
    EXPECT_NE(letter.find(fmt::format("排名第{}。", rank)), std::string::npos) << letter;
}

TEST(PrestigeShop, TakesRenownAndRefusesWhatItDoesNotSell) {
    TestPlayer test("veteran");
    constexpr int kTruce = 702;
    test.edit([](Player& player) { player.record.renown = 100; });
    const auto buy = [&](int shopID, int number = 1) {
        return !test.ask(ShopBuyItemRequest{.shopID = shopID, .number = number}).refused;
    };
    // None of these may cost anything: the push below shows 40, which is the full 100 less the
    // price of 60.
    EXPECT_FALSE(buy(1) || buy(kTruce, 2) || buy(kTruce, -1));
    EXPECT_TRUE(buy(kTruce));
    const auto pushes = test.pushes<AttributeChangeNotify>();
    EXPECT_TRUE(std::ranges::any_of(
        pushes, [](const AttributeChangeNotify& push) { return push.xhpType == Attribute::Renown && push.tar == 40; }));
    // The 40 left do not cover a second one.
    EXPECT_FALSE(buy(kTruce));
    EXPECT_EQ(test.warning(), "声望不足");
}

}  // namespace
}  // namespace salient::server
