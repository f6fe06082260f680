/*
 * Checks how rewards, equipment, experience, stamina and line-ups change an account and what the
 * client is told about it. Most tests change the player inside edit() or send a request, then read
 * the pushes that resulted. These pushes carry new totals instead of differences, so they are
 * compared with client.snapshot, which holds the state at entry, or with fixed amounts. They
 * belong to the latest edit or request and must be read before the next.
 */
#include "server/Game/Awards.h"

#include "common/Protocol/Goods.h"
#include "common/Protocol/Guide.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "server/Game/Army.h"
#include "server/Game/Items.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Stamina.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kRifle = 11001;
constexpr int kPistolFragment = 40031;

/// The new value of an attribute among the last pushes.
std::optional<int> pushed(const TestPlayer& client, Attribute attribute) {
    // Without such a push the result is empty, which lets a test tell "not sent" from "sent as 0".
    const auto changes = client.pushes<AttributeChangeNotify>();
    const auto* change = findBy(changes, &AttributeChangeNotify::xhpType, attribute);
    return change ? std::optional(change->tar) : std::nullopt;
}

TEST(Awards, EachKindArrivesWithItsPush) {
    TestPlayer client;
    client.edit(
        [](Player& player) { grant(player, "2,2,5|6,3,7|1,8001,2|1,11001,2|1,40031,3|11,133,1|12,105,1|13,133,4"); });
    EXPECT_EQ(pushed(client, Attribute::Money), client.snapshot.player->money + 5);
    EXPECT_EQ(pushed(client, Attribute::Honor), 7);
    // Gold was not granted, so it must not be pushed either.
    EXPECT_FALSE(pushed(client, Attribute::Gold));
    const SoldierSnap card = client.pushes<SoldierChangeNotify>().at(0).soldierSnapList.at(0);
    EXPECT_TRUE(card.tempID == 133 && card.cardStatus == CardStatus::Added && card.hpMax > 0);
    EXPECT_EQ(client.pushes<LeaderChangeNotify>().at(0).leaderSnaps.at(0).tempID, 105);
    EXPECT_EQ(client.pushes<SplitChangeNotify>().at(0).curCount, 4);

    std::vector<std::tuple<int, int, Location>> places;
    // The pushes are held in a variable of the loop because a temporary would be destroyed before
    // the first pass, leaving its inner list dangling.
    for (const auto pushes = client.pushes<BagChangeNotify>();
         const BagGoodsSnap& place : pushes.at(0).bagGoodsSnapList) {
        places.emplace_back(place.snap->goodsTempID, place.count, place.locationType);
    }
    // Item 8001 shows 7 because the two new ones join five already in the bag. Rifles do not
    // stack: two of them fill two places.
    EXPECT_EQ(places, (decltype(places){{8001, 7, Location::Bag},
                                        {kRifle, 1, Location::Bag},
                                        {kRifle, 1, Location::Bag},
                                        {kPistolFragment, 3, Location::Fragment}}));

    client.edit([](Player& player) { take(player, {goods(8001, 7), goods(kPistolFragment, 3)}); });
    const auto emptied = client.pushes<BagChangeNotify>().at(0).bagGoodsSnapList;
    // An emptied place in the bag is sent with count 0 and without its item.
    EXPECT_TRUE(emptied.at(0).count == 0 && !emptied[0].snap);
    EXPECT_TRUE(emptied.at(1).count == 0 && emptied[1].snap) << "the client finds a fragment by its item";

    client.edit([](Player& player) { grant(player, "11,133,1"); });
    EXPECT_TRUE(client.pushes<SoldierChangeNotify>().empty());
    EXPECT_TRUE(client.pushes<SplitChangeNotify>().at(0).isChange) << "a troop comes once, and then as fragments";
}

TEST(Awards, EquipmentChangesItsWearerAndComesBackWhenHeGoes) {
    TestPlayer client("rookie");
    const SoldierSnap before = client.snapshot.soldierSnapList.at(0);
    // The rifle is made on the spot and never lay in the bag, so the one counted after the
    // soldier's removal can only be his.
    client.edit([&](Player& player) { wear(player, *player.findSoldier(before.soldierID), 0, makeItem(kRifle)); });
    EXPECT_GT(client.pushes<SoldierChangeNotify>().at(0).soldierSnapList.at(0).fightValue, before.fightValue);
    EXPECT_EQ(client.pushes<BagChangeNotify>().at(0).bagGoodsSnapList.at(0).snap->soldierID, before.soldierID);
    // The push also carries the fight value from before the change.
    EXPECT_EQ(client.pushes<FightValueNotify>().at(0).orgFightValue, client.snapshot.fightValue);

    client.edit([&](Player& player) { removeSoldier(player, before.soldierID); });
    EXPECT_EQ(client.pushes<SoldierRemoveNotify>().at(0).soldierIDs, std::vector{before.soldierID});
    // Removing the soldier does not destroy what he wore.
    EXPECT_EQ(countItems(client.account(), kRifle), 1);
    EXPECT_EQ(client.account().formation.size(), 2U);
}

TEST(Awards, ExperienceBringsLevelsAndCommandPointsFollowLater) {
    TestPlayer client;
    PlayerExpSnap gain;
    // Level 2 takes 31 points and level 3 another 49, so 5 remain towards level 4.
    client.edit([&](Player& player) { gain = gainExp(player, 31 + 49 + 5); });
    EXPECT_TRUE(gain.orgLevel == 1 && gain.level == 3 && gain.curExp == 5);
    EXPECT_EQ(pushed(client, Attribute::Level), 3);
    // The edit itself does not send the command points; the next request does, whatever it asks
    // for.
    EXPECT_TRUE(client.pushes<LevelPointNotify>().empty());
    client.ask(GetAllGuideRequest{});
    EXPECT_EQ(client.pushes<LevelPointNotify>().at(0).levelPoint, client.snapshot.levelpoint + 3);

    client.edit([&](Player& player) {
        gainExp(player, 100'000'000);
        gain = gainExp(player, 10);
    });
    // The first gain reaches level 100, the highest, so the 10 points after it add nothing.
    EXPECT_TRUE(gain.level == 100 && gain.addExp == 0);
}

TEST(Stamina, RecoversWithTheClockUpToTheCap) {
    // One point comes back every six minutes.
    constexpr std::int64_t kPointMs = 360'000;
    TestPlayer client;
    const auto after = [&](std::int64_t ms) {
        base::Clock::advance(ms);
        // Any request will do: handling it brings the stored stamina up to the current time.
        client.ask(GetAllGuideRequest{});
        return client.account().record.tiLi;
    };
    // Stamina is full from the start, so an hour adds nothing.
    EXPECT_EQ(after(TestPlayer::kHourMs), 120);
    client.edit([](Player& player) { spendStamina(player, 10); });
    // From 110, two and a half intervals give two whole points. The remaining half counts towards
    // the next, so half an interval later it is 113.
    EXPECT_EQ(after(kPointMs * 5 / 2), 112);
    EXPECT_EQ(after(kPointMs / 2), 113) << "the half point was kept";
    EXPECT_EQ(pushed(client, Attribute::TiLi), 113);
    // Setting the clock back an hour neither takes points away nor adds any.
    EXPECT_EQ(after(-TestPlayer::kHourMs), 113);
    // A day is worth 240 points, but stamina stops at 120.
    EXPECT_EQ(after(TestPlayer::kDayMs), 120);
}

TEST(Stamina, PurchasesArePricedLimitedAndForgottenOvernight) {
    TestPlayer client;
    EXPECT_EQ(client.ask(BuyPowerRequest{}).result, 1);
    EXPECT_EQ(pushed(client, Attribute::Gold), 250);
    EXPECT_EQ(pushed(client, Attribute::BuyTiLi), 80);
    EXPECT_EQ(client.ask(BuyPowerRequest{}).result, 1);
    // Two purchases a day are allowed here, and the third is refused.
    EXPECT_TRUE(client.ask(BuyPowerRequest{}).refused);
    EXPECT_EQ(client.ask(VipFunTimesRequest{}).buyPower, 2);

    base::Clock::advance(TestPlayer::kDayMs);
    // One diamond short of the price. This is answered with a result other than 1 and a warning.
    client.edit([](Player& player) { player.record.gold = 49; });
    EXPECT_NE(client.ask(BuyPowerRequest{}).result, 1);
    EXPECT_EQ(client.pushes<WarningNotify>().at(0).type, Warning::OfferRecharge)
        << "a lack of diamonds offers a recharge";
    // Yesterday's two are forgotten, and the failed attempt was not counted.
    EXPECT_EQ(client.ask(VipFunTimesRequest{}).buyPower, 0);
}

TEST(Formation, OnlyALegalLineUpIsSaved) {
    TestPlayer client;
    client.edit([](Player& player) { grant(player, "11,133,1"); });
    std::vector<Id> ids;
    for (const SoldierSnap& card : client.account().soldiers) ids.push_back(card.soldierID);
    // Each line breaks the rules in its own way: a soldier the player does not have, a slot beyond
    // the ninth, one soldier in two slots, two soldiers in one slot, and four soldiers at once.
    const std::vector<FormationGridSnap> illegal[] = {{{1, Id{77}}},
                                                      {{10, ids[0]}},
                                                      {{1, ids[0]}, {2, ids[0]}},
                                                      {{1, ids[0]}, {1, ids[1]}},
                                                      {{1, ids[0]}, {2, ids[1]}, {3, ids[2]}, {4, ids[3]}}};
    for (const auto& slots : illegal)
        EXPECT_TRUE(client.ask(ChangeFormationRequest{.formationGridSnaps = slots}).refused);

    // An empty ID stands for an empty slot. It is accepted but not kept, so slot 9 comes first
    // when the player enters again.
    EXPECT_EQ(client.ask(ChangeFormationRequest{.formationGridSnaps = {{1, Id{}}, {9, ids[3]}}}).result, 1);
    EXPECT_EQ(client.pushes<LevelPointNotify>().at(0).totalConsume, 12);
    EXPECT_EQ(client.enter().formationGridSnapList.at(0).serial, 9);
}

TEST(Accounts, TheVeteranAndTheGeneratedPlayersAreReadyToFight) {
    TestPlayer veteran("veteran");
    EXPECT_EQ(veteran.snapshot.formationGridSnapList.size(), 9U);
    EXPECT_GE(veteran.ask(GetAllGuideRequest{}).guideSteps.back(), 99);
    for (const Account& other : otherPlayers()) {
        EXPECT_GE(other.formation.size(), 3U) << other.record.name;
        // Compares addresses: the search must return the very account in the list and not a copy.
        EXPECT_EQ(findOtherPlayer(other.record.playerID), &other);
    }
    // The generated players range from one stronger than the veteran down to a beginner below
    // level 4.
    EXPECT_GT(otherPlayers().front().fightValue, veteran.snapshot.fightValue);
    EXPECT_LT(otherPlayers().back().record.level, 4);
}

}  // namespace
}  // namespace salient::server
