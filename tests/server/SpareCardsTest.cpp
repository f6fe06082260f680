/*
 * Checks the two ways to give up troop cards: selling them for money and merging them into another
 * card. The fixture adds two cards to a stored account. The tests compare copies of that account
 * from before and after a request sent through TestPlayer::ask. Refused requests must leave the
 * cards where they are, while an accepted one must settle cards, money, experience and worn
 * equipment together.
 */
#include "common/Protocol/Mail.h"
#include "common/Protocol/Soldier.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kMergeOrder = 4800;
constexpr int kPerCent = 60;

/// A rookie of level 20 with a trained reserve and a fresh one.
struct SpareCards : testing::Test {
    SpareCards() {
        player.edit([this](Player& account) {
            account.record.level = 20;
            source = addSoldier(account, 431).soldierID;
            target = addSoldier(account, 133).soldierID;
            // Set before gainExp, because jieDuan caps the level that experience can lift a card
            // to.
            account.findSoldier(source)->jieDuan = account.findSoldier(target)->jieDuan = 2;
            gainExp(account, *account.findSoldier(source), 1000);
            wear(account, *account.findSoldier(source), 0, {.goodsTempID = 12001, .goodsCount = 1, .level = 7});
            grant(account, "2,2,20000");
        });
        fielded = player.account().formation.front().soldierID;
    }

    TestPlayer player{"rookie"};
    Id source, target, fielded;
};

TEST_F(SpareCards, ASaleIsAllOrNothing) {
    const Account before = player.account();
    // The lists are empty, or pair the sellable source with an unknown card, with itself, or with
    // a card in the formation. A sale that stopped halfway would therefore show in the card count
    // below.
    for (const std::vector<Id>& bad : {std::vector<Id>{}, {source, Id{404}}, {source, source}, {source, fielded}}) {
        EXPECT_TRUE(player.ask(SaleSoldierRequest{.soldierIDs = bad}).refused);
    }
    EXPECT_EQ(player.account().soldiers.size(), before.soldiers.size());

    EXPECT_FALSE(player.ask(SaleSoldierRequest{.soldierIDs = {source, target}}).refused);
    const Account now = player.account();
    EXPECT_EQ(now.soldiers.size(), before.soldiers.size() - 2);
    EXPECT_EQ(now.record.money,
              before.record.money + troopRow(431).integer("saleValue") + troopRow(133).integer("saleValue"));
    // The source wears one 12001, which must return to the bag when its wearer is sold.
    EXPECT_EQ(countItems(now, 12001), countItems(before, 12001) + 1);
}

TEST_F(SpareCards, AMergePassesOnAShareAndReturnsTheEquipment) {
    const Account before = player.account();
    // Measured from a blank level-1 card, so the levels already climbed count along with the exp
    // in the current bar.
    const int gathered = expGained({.tempID = 431, .level = 1}, *before.findSoldier(source));
    EXPECT_EQ(gathered, 1000);
    const ExpInherRequest request{.soldierID = target, .soldierIDs = {source}, .inherType = 1};
    EXPECT_FALSE(player.ask(request).refused);

    const Account now = player.account();
    // Of the 1000 gathered, 1000 * 60 / 100 = 600 must arrive.
    EXPECT_EQ(expGained(*before.findSoldier(target), *now.findSoldier(target)), gathered * kPerCent / 100);
    EXPECT_EQ(now.findSoldier(source), nullptr);
    EXPECT_EQ(now.record.money, before.record.money - 2000);
    // Level 7 is what the fixture put on the source, so the item must come back with its level
    // kept.
    EXPECT_TRUE(std::ranges::any_of(
        now.bag, [](const BagGoodsSnap& place) { return place.snap->goodsTempID == 12001 && place.snap->level == 7; }));
    ASSERT_EQ(player.pushes<NewMailNotify>().size(), 1u);
    EXPECT_EQ(player.pushes<NewMailNotify>()[0].snap.mailItem, "");
}

TEST_F(SpareCards, AMergeNeedsItsPriceAndSomethingToGive) {
    const auto refused = [&](Id to, std::vector<Id> from, int way) {
        return player.ask(ExpInherRequest{.soldierID = to, .soldierIDs = std::move(from), .inherType = way}).refused;
    };
    EXPECT_TRUE(refused(target, {source}, 2)) << "there is no order for it";
    EXPECT_TRUE(refused(target, {source}, 3));
    EXPECT_TRUE(refused(target, {}, 1));
    EXPECT_TRUE(refused(target, {target}, 1));
    EXPECT_TRUE(refused(target, {fielded}, 1));
    EXPECT_TRUE(refused(source, {target}, 1)) << "it has gained experience, and the other has none";
    player.edit([&](Player& account) { account.findSoldier(source)->exp = 0; });
    EXPECT_TRUE(refused(source, {target}, 1)) << "nothing would arrive";
    EXPECT_TRUE(player.account().findSoldier(target));

    player.edit([](Player& account) {
        grant(account, goods(kMergeOrder, 1));
        // The order is now in the bag and the money is one short of 10'000, so the price alone
        // causes the next refusal.
        account.record.money = 9999;
    });
    EXPECT_TRUE(refused(target, {source}, 2));
    player.edit([](Player& account) { account.record.money = 10'000; });
    EXPECT_FALSE(refused(target, {source}, 2));
    EXPECT_EQ(countItems(player.account(), kMergeOrder), 0);
    EXPECT_EQ(player.account().record.money, 0);
}

}  // namespace
}  // namespace salient::server
