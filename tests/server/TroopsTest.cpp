/*
 * Checks three ways to improve or gain a troop card: raising its star, advancing its stage and
 * building it from fragments. Each test grants the price through TestPlayer::edit, sends the
 * request and compares the stored account with an earlier copy. The amounts are chosen so that a
 * single missing condition explains most refusals, such as one fragment too few or a level below
 * the cap.
 */
#include "common/Protocol/Soldier.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kTank = 431;
constexpr int kManual = 2201;
constexpr int kTankBadge = 2212;

// The account must already hold a card of this tempID. The result refers into `account`, so
// writing through it inside an edit changes the player, and it must not outlive that account.
SoldierSnap& cardOf(Account& account, int tempID) {
    return *findBy(account.soldiers, &SoldierSnap::tempID, tempID);
}

TEST(Troops, AStarTakesItsPriceAndBringsItsSkill) {
    TestPlayer player("rookie");
    player.edit([](Player& account) { grant(account, "13,431,29|2,2,12000"); });
    const Account before = player.account();
    const SoldierSnap& card = *findBy(before.soldiers, &SoldierSnap::tempID, kTank);
    const UpStarRequest request{.soldierID = card.soldierID};

    EXPECT_EQ(player.ask(request).isSuc, 1);
    Account now = player.account();
    EXPECT_EQ(cardOf(now, kTank).star, card.star + 1);
    // The first skill's id gains a digit: 123 would become 1232.
    EXPECT_EQ(cardOf(now, kTank).skillSnapList.front().tempID, card.skillSnapList.front().tempID * 10 + 2);
    EXPECT_GT(cardOf(now, kTank).fightValue, card.fightValue);
    EXPECT_EQ(now.record.money, before.record.money - 2000);
    // 10 of the 29 fragments are spent. The 19 left are one short of the next star's 20, which is
    // why the repeated request fails.
    EXPECT_EQ(countOf(now, troopFragments(kTank, 1)), 19);

    EXPECT_TRUE(player.ask(request).refused) << "the next star takes 20 fragments";
    EXPECT_EQ(player.account().record.money, now.record.money);
    // Fragments and money are now plentiful, so only the highest star can be the reason for
    // refusal.
    player.edit([](Player& account) {
        grant(account, "13,431,900|2,2,2000000");
        cardOf(account, kTank).star = Constant::kMaxStar;
    });
    EXPECT_TRUE(player.ask(request).refused);
}

TEST(Troops, AnAdvanceIsForTheLevelCapAndLiftsIt) {
    TestPlayer player("rookie");
    Id tank;
    player.edit([&](Player& account) {
        tank = cardOf(account, kTank).soldierID;
        account.record.level = 30;
        grant(account, "2,2,2000");
        grant(account, goods(kManual, 3));
        grant(account, goods(kTankBadge, 1));
    });
    const RunJinJieRequest request{.soldierID = tank};
    // The materials and the money are there, so this refusal is about the level alone.
    EXPECT_TRUE(player.ask(request).refused);
    EXPECT_EQ(player.warning(), "部队等级不足");

    const auto train = [&] {
        // Far more experience than the stage allows, so the level returned is the cap itself: 10
        // at first, 20 after the advance.
        player.edit([&](Player& account) { gainExp(account, *account.findSoldier(tank), 100'000); });
        return player.account().findSoldier(tank)->level;
    };
    EXPECT_EQ(train(), 10);
    const Account before = player.account();
    EXPECT_EQ(player.ask(request).isSuccess, 1);
    const Account now = player.account();
    EXPECT_EQ(now.findSoldier(tank)->jieDuan, 2);
    EXPECT_EQ(now.findSoldier(tank)->level, 10);
    EXPECT_EQ(now.findSoldier(tank)->exp, before.findSoldier(tank)->exp);
    EXPECT_EQ(now.record.money, before.record.money - 2000);
    // Counts can't be negative, so a sum of 0 means that the three manuals and the badge are all
    // spent.
    EXPECT_EQ(countItems(now, kManual) + countItems(now, kTankBadge), 0);
    EXPECT_EQ(train(), 20);

    EXPECT_TRUE(player.ask(request).refused) << "the materials are gone";
    player.edit([&](Player& account) { account.findSoldier(tank)->jieDuan = 7; });
    EXPECT_TRUE(player.ask(request).refused);
}

TEST(Troops, ACompleteSetOfFragmentsBecomesACard) {
    TestPlayer player("rookie");
    const ProSoldierRequest request{.isAll = false, .soldierTempID = 133};
    player.edit([](Player& account) { grant(account, "13,133,59"); });
    EXPECT_TRUE(player.ask(request).refused);
    // 59 + 6 = 65 fragments. The card takes 60, which leaves the 5 checked below.
    player.edit([](Player& account) { grant(account, "13,133,6"); });
    EXPECT_FALSE(player.ask(request).refused);
    Account now = player.account();
    EXPECT_EQ(cardOf(now, 133).star, 5);
    EXPECT_EQ(countOf(now, troopFragments(133, 1)), 5);

    // With the 5 left over this makes 65 again, enough for a card, so owning it is what refuses
    // the request.
    player.edit([](Player& account) { grant(account, "13,133,60"); });
    EXPECT_TRUE(player.ask(request).refused) << "it is owned now";
    EXPECT_TRUE(player.ask(ProSoldierRequest{.soldierTempID = 9999}).refused);
}

}  // namespace
}  // namespace salient::server
