/*
 * Tests card draws through the requests that a client sends, then compares the replies with the
 * account as it is stored afterwards. The tests cover the free draws of a day, what a single draw
 * is paid with, and what a draw of ten gives. Waiting is done by advancing base::Clock in
 * milliseconds, while the replies count in seconds, so 600'000 here answers to 600 there.
 */
#include <set>

#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Player.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kCup = 9116;

int qualityOf(const Award& troop) {
    return troopRow(troop.id).integer("starLevel");
}

TEST(Draws, TheFirstIsATroopForTheTutorialAndFiveADayAreFree) {
    TestPlayer client;
    const int money = client.snapshot.player->money;
    const auto first = client.ask(ExtractCardRequest{.cardType = 1});
    const Award troop = Tool::splitGoods1(first.tempID);
    EXPECT_TRUE(troop.type == Constant::TYPETAB::SOLDIER && qualityOf(troop) == 2 && first.soilderSnaps.empty());
    EXPECT_EQ(client.pushes<DepotTimeResetNotify>().at(0).leftTimes.at(0), 600);

    for (int draw = 1; draw < 5; ++draw) {
        base::Clock::advance(600'000);
        EXPECT_EQ(client.ask(ExtractCardRequest{.cardType = 1}).result, 1);
    }
    EXPECT_EQ(client.account().record.money, money);
    base::Clock::advance(600'000);
    // The fifth wait is over by now, so it is the spent allowance and not the waiting time that
    // makes the next draw cost coins.
    EXPECT_EQ(client.ask(GetExtractCardRequest{}).freeTime, 0);
    client.ask(ExtractCardRequest{.cardType = 1});
    EXPECT_EQ(client.account().record.money, money - 5000) << "the sixth costs";

    const auto used = client.ask(GetExtractCardRequest{});
    EXPECT_EQ(used.leftTimes.at(0), 40'200) << "the next is free at midnight, and it is ten to one";
    // Five waits of 600 s have led to 12:50, which leaves 11 h 10 min or 40,200 s, so this step
    // lands exactly on midnight.
    base::Clock::advance(40'200'000);
    const auto renewed = client.ask(GetExtractCardRequest{});
    EXPECT_EQ(std::pair(renewed.leftTimes.at(0), renewed.freeTime), std::pair(0, 5));
}

TEST(Draws, ASingleDrawTakesWhatIsCheapest) {
    TestPlayer client;
    client.edit([](Player& player) {
        player.record.gold = 250;
        grant(player, goods(kCup, 1));
    });
    const auto holdings = [&] {
        const Account account = client.account();
        return std::pair(countOf(account, goods(kCup, 1)), account.record.gold);
    };
    const auto draw = [&](int pool) { return client.ask(ExtractCardRequest{.cardType = pool}).result == 1; };
    EXPECT_TRUE(draw(2));
    EXPECT_EQ(holdings(), std::pair(1, 250));
    EXPECT_TRUE(draw(2));
    EXPECT_EQ(holdings(), std::pair(0, 250));
    // With the free draw and the cup gone, this one takes 200 diamonds: 250 - 200 leaves 50, too
    // few for the next.
    EXPECT_TRUE(draw(2));
    EXPECT_EQ(holdings(), std::pair(0, 50));
    EXPECT_FALSE(draw(2));
    EXPECT_EQ(client.warning(), "钻石不足");

    EXPECT_FALSE(draw(3)) << "for VIP 8";
    EXPECT_FALSE(draw(4));
    client.edit([](Player& player) { player.record.vipLevel = 8, player.record.gold = 400; });
    EXPECT_TRUE(draw(3));
}

TEST(Draws, TenHoldAGoodTroopAndNoTroopTwiceAndGiveWhatTheySay) {
    TestPlayer client("veteran");
    // Keeps the test from passing without a single troop having been replaced, in which case the
    // checks inside that branch would never have run.
    bool hasReplaced = false;
    for (int round = 0; round < 30; ++round) {
        client.edit([](Player& player) { player.record.gold = 3600; });
        const int pool = 2 + round % 2;
        Account before = client.account();
        const auto reply = client.ask(TenExtractCardRequest{.cardType = pool});
        ASSERT_EQ(reply.tempIDs.size(), 10U);

        std::set<int> troops;
        std::vector<Award> given;
        int bestQuality = 0;
        for (const std::string& text : reply.tempIDs) {
            Award award = Tool::splitGoods1(text);
            // Goods may repeat within a reply. For anything else the insertion fails on a second
            // appearance of the same id.
            EXPECT_TRUE(award.type == Constant::TYPETAB::GOODS || troops.insert(award.id).second) << text;
            if (award.type == Constant::TYPETAB::SOLDIER) bestQuality = std::max(bestQuality, qualityOf(award));
            if (const AwardSnap* replaced = findBy(reply.soilderSnaps, &AwardSnap::id, award.id)) {
                EXPECT_GT(countOf(before, award), 0);
                EXPECT_EQ(replaced->number, troopRow(award.id).integer("splitCount") / 2);
                // From here on the award is what was really given in place of the troop, so the
                // sums below expect the replacement.
                award = {Constant::TYPETAB{replaced->type}, replaced->id, replaced->number};
                hasReplaced = true;
            }
            // Turns the old account into the expected one. Comparing only after the loop lets
            // several awards of the same goods add up first.
            grant(before, award);
            given.push_back(award);
        }
        const Account after = client.account();
        for (const Award& award : given) EXPECT_EQ(countOf(after, award), countOf(before, award)) << award.id;
        EXPECT_GE(bestQuality, 3);
        const auto changes = client.pushes<SplitChangeNotify>();
        EXPECT_EQ(std::ranges::count(changes, 1, &SplitChangeNotify::isChange), std::ssize(reply.soilderSnaps));
    }
    EXPECT_TRUE(hasReplaced);
}

}  // namespace
}  // namespace salient::server
