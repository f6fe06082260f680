/*
 * Tests what players do with items: wearing, strengthening, advancing, composing, selling and
 * using them, and the places of the bag that hold them. Most tests start from an Armoury, put
 * items into its emptied bag with give or grant, send requests through ask, and read the stored
 * account again for the outcome. Items are named by place and template together, so the order in
 * which a test hands them out decides the slot numbers it uses later.
 */
#include "common/Protocol/Goods.h"
#include "common/Protocol/Vitality.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kRifle = 11001;
constexpr int kTankGun = 12001;
constexpr int kPistol = 30003;

/// A player with two infantry cards and one tank.
struct Armoury : TestPlayer {
    Armoury() : TestPlayer("rookie") {
        edit([this](Player& player) {
            // The tests count on an empty bag: the first item given then lies in slot 0, the next
            // in slot 1, and so on.
            player.bag.clear();
            player.record.money = 1'000'000;
            player.record.level = 30;
            soldiers = {addSoldier(player, 401).soldierID, addSoldier(player, 402).soldierID};
            tank = addSoldier(player, 431).soldierID;
        });
    }

    // Each call fills a place of its own, even for a template that the bag already holds, so two
    // rifles of different levels stay apart.
    void give(int tempID, int level = 1) {
        edit([=](Player& player) {
            GoodsSnap item = makeItem(tempID);
            item.level = level;
            storeItem(player, item);
        });
    }
    GoodsSnap worn(Id soldierID) {
        // The account is kept in a local because places refers into it. The card must exist, since
        // the result of findSoldier is used unchecked.
        const Account owned = account();
        const auto& places = owned.findSoldier(soldierID)->soldierEquipslotList;
        // For a bare card this gives a default item, whose goodsTempID of 0 is what the tests
        // compare with.
        return places.empty() ? GoodsSnap{} : *places.at(0).snap;
    }
    // Without from the piece comes out of the bag, and slot is a place there. With from it comes
    // off that card, and slot counts among the places of its wearer.
    bool takeOn(int tempID, int slot, Id soldierID, Id from = {}) {
        return !ask(TakeOnEquipRequest{.slotNum = slot,
                                       .equipTempID = tempID,
                                       .soldierID = soldierID,
                                       .leaderID = Id{},
                                       .locationType = Location::Soldier,
                                       .tagID = from})
                    .refused;
    }
    /// A request about the rifle that the first soldier wears.
    template <class Request>
    Request aboutWorn(int tempID = kRifle) const {
        // Fits any request that has these five fields in this order. After an advance the caller
        // has to pass the new tempID, as the piece has changed its template.
        return {.slotNum = 0,
                .equipTempID = tempID,
                .soldierID = soldiers[0],
                .leaderID = Id{},
                .locationType = Location::Soldier};
    }

    std::array<Id, 2> soldiers;
    Id tank;
};

TEST(Equipment, ALoginPutsTheBestPiecesOfTheBagFirst) {
    Armoury player;
    constexpr int kFineRifle = 11003;
    for (const int piece : {kRifle, kPistol, kFineRifle}) player.give(piece);
    player.give(kRifle, 5);
    const auto bag = [&player] {
        std::vector<std::pair<int, int>> pieces;
        for (const BagGoodsSnap& place : player.enter().bagGridList) {
            pieces.emplace_back(place.snap->goodsTempID, place.snap->level);
        }
        return pieces;
    };
    using Pieces = decltype(bag());
    // The session is still open at this point, so entering again must leave each piece where it
    // was put.
    EXPECT_EQ(bag(), (Pieces{{kRifle, 1}, {kPistol, 1}, {kFineRifle, 1}, {kRifle, 5}})) << "open screens hold places";
    // A session with nothing but the zone makes the next enter a fresh login, which sorts the bag.
    // The rifle of level 5 comes before its twin of level 1 but after the pistol of level 1, so
    // level alone does not decide.
    player.session = {.zoneID = player.credentials.zoneID};
    EXPECT_EQ(bag(), (Pieces{{kFineRifle, 1}, {kPistol, 1}, {kRifle, 5}, {kRifle, 1}}));
}

TEST(Equipment, PassesFromTheBagToACardAndOnWithItsLevel) {
    Armoury player;
    // The bag now gets the rifle of level 7 in slot 0, that of level 2 in slot 1 and the tank gun
    // in slot 2; the slots in the requests below refer to this.
    player.give(kRifle, 7);
    player.give(kRifle, 2);
    player.give(kTankGun);
    EXPECT_FALSE(player.takeOn(kRifle, 2, player.soldiers[0])) << "another thing lies in that place";
    EXPECT_FALSE(player.takeOn(kTankGun, 2, player.soldiers[0])) << "a soldier carries no tank gun";
    EXPECT_TRUE(player.takeOn(kRifle, 0, player.soldiers[0]));
    EXPECT_TRUE(player.takeOn(kRifle, 1, player.soldiers[1]));

    EXPECT_FALSE(player.takeOn(kRifle, 0, player.soldiers[1], player.tank)) << "the tank does not wear it";
    // The second soldier already wears the rifle of level 2. It goes to the bag while the one of
    // level 7 changes hands, so exactly one rifle is counted there.
    EXPECT_TRUE(player.takeOn(kRifle, 0, player.soldiers[1], player.soldiers[0]));
    EXPECT_EQ(player.worn(player.soldiers[0]).goodsTempID, 0);
    EXPECT_EQ(player.worn(player.soldiers[1]).level, 7);
    EXPECT_EQ(countItems(player.account(), kRifle), 1) << "the piece that he wore before";

    EXPECT_TRUE(player.ask(player.aboutWorn<TakeOffEquipRequest>()).refused) << "he wears nothing any more";
    auto off = player.aboutWorn<TakeOffEquipRequest>();
    // The request was made out for the first soldier, so only its wearer has to be changed.
    off.soldierID = player.soldiers[1];
    EXPECT_FALSE(player.ask(off).refused);
    EXPECT_EQ(countItems(player.account(), kRifle), 2);
}

TEST(Equipment, ACommanderWearsOnlyHisOwnKind) {
    Armoury player;
    const Id leader = player.account().leader().leaderID;
    player.give(kRifle);
    player.give(kPistol);
    const auto takeOn = [&](int tempID, int slot) {
        return player.ask(TakeOnEquipRequest{.slotNum = slot,
                                             .equipTempID = tempID,
                                             .soldierID = Id{},
                                             .leaderID = leader,
                                             .locationType = Location::Leader,
                                             .tagID = Id{}});
    };
    EXPECT_TRUE(takeOn(kRifle, 0).refused);
    // The refused rifle still lies in slot 0, which is why the pistol is asked for in slot 1.
    EXPECT_FALSE(takeOn(kPistol, 1).refused);
    EXPECT_EQ(player.account().leader().leaderEquipslotList.at(0).snap->leaderID, leader);
}

TEST(Equipment, LevelsCostTheirPriceAndEndAtTheCap) {
    Armoury player;
    player.give(kRifle);
    player.takeOn(kRifle, 0, player.soldiers[0]);
    const int before = player.account().record.money;
    const auto reply = player.ask(player.aboutWorn<EquipStrengthRequest>());
    // The result is the number of levels gained, which can vary, so the checks that follow are
    // built on it instead of on a fixed level.
    EXPECT_EQ(player.worn(player.soldiers[0]).level, 1 + reply.result);
    EXPECT_EQ(before - player.account().record.money, 30 * 2 + 2 * 4) << "the price of one level, whatever was gained";

    EXPECT_FALSE(player.ask(player.aboutWorn<OneKeyUpRequest>()).refused);
    const auto steps = player.pushes<OneKeyLvUpNotify>().at(0).equipCritSnaps;
    EXPECT_EQ(steps.front().level, 1 + reply.result);
    // Each step tells the level it started from and its gain in crit. The last one must arrive
    // exactly at 10, the cap of this rifle.
    EXPECT_EQ(steps.back().level + steps.back().crit, 10);
    EXPECT_TRUE(player.packets.back().isPush()) << "the steps follow the reply";
    EXPECT_TRUE(player.ask(player.aboutWorn<OneKeyUpRequest>()).refused);
    EXPECT_TRUE(player.ask(player.aboutWorn<EquipStrengthRequest>()).refused);
}

TEST(Equipment, OneKeyStopsWithTheCoins) {
    Armoury player;
    player.give(kRifle);
    player.takeOn(kRifle, 0, player.soldiers[0]);
    // A first level costs 30 * 2 + 2 * 4 = 68 coins. With 67 nothing can be bought and the request
    // is refused; with 68 one step is paid and no coin is left.
    player.edit([](Player& owner) { owner.record.money = 67; });
    EXPECT_TRUE(player.ask(player.aboutWorn<OneKeyUpRequest>()).refused);
    player.edit([](Player& owner) { owner.record.money = 68; });
    EXPECT_FALSE(player.ask(player.aboutWorn<OneKeyUpRequest>()).refused);
    EXPECT_EQ(player.account().record.money, 0);
}

TEST(Equipment, AnAdvanceTakesItsPriceAndKeepsLevelAndPlace) {
    Armoury player;
    player.give(kRifle, 10);
    player.takeOn(kRifle, 0, player.soldiers[0]);
    EXPECT_NE(player.ask(player.aboutWorn<EquipJinJieRequest>()).result, 1);
    EXPECT_EQ(player.worn(player.soldiers[0]).goodsTempID, kRifle) << "the materials are lacking";
    // Five of each are granted, and the count of 3 for 2701 further down shows that the advance
    // takes two of them.
    player.edit([](Player& owner) { grant(owner, {goods(2701, 5), goods(2101, 5)}); });
    EXPECT_EQ(player.ask(player.aboutWorn<EquipJinJieRequest>()).result, 1);
    EXPECT_EQ(player.worn(player.soldiers[0]).goodsTempID, kRifle + 1);
    EXPECT_EQ(player.worn(player.soldiers[0]).level, 10);
    EXPECT_EQ(countItems(player.account(), 2701), 3);
    EXPECT_NE(player.ask(player.aboutWorn<EquipJinJieRequest>(kRifle + 1)).result, 1) << "it has yet to reach its cap";
}

TEST(Equipment, ComposingTakesTheIngredientsOrNothing) {
    struct Case {
        int product;
        const char* ingredients;
    };
    // The ingredients are written as type, template and count, so "1,2101,4" stands for four of
    // goods 2101. They are exactly enough for one product.
    for (const auto& [product, ingredients] :
         {Case{kRifle, "1,2101,4|1,2111,2"}, Case{2102, "1,2101,3"}, Case{kPistol, "1,40031,1|1,40032,1|1,40033,1"}}) {
        // A new player for every case, as otherwise the product of the last one would spoil the
        // count of bag places at the end.
        Armoury player;
        const int money = player.account().record.money;
        EXPECT_NE(player.ask(ProductEquipRequest{.equipTempID = product}).result, 1);
        EXPECT_EQ(player.account().record.money, money) << "a refusal costs nothing";
        player.edit([&](Player& owner) { grant(owner, ingredients); });
        EXPECT_EQ(player.ask(ProductEquipRequest{.equipTempID = product}).result, 1);
        EXPECT_EQ(countItems(player.account(), product), 1);
        EXPECT_TRUE(player.account().fragments.empty());
        EXPECT_EQ(player.account().bag.size(), 1U);
    }
}

TEST(Sales, PayForWhatLiesInThePlaceNamed) {
    Armoury player;
    player.give(kRifle, 5);
    player.takeOn(kRifle, 0, player.soldiers[0]);
    // The rifle has left the bag before this, so the biscuits take slot 0 and the purse slot 1.
    player.edit([](Player& owner) { grant(owner, "1,8001,5|1,8301,1"); });
    const int money = player.account().record.money;
    const auto sell = [&](int slot, int tempID, int count, Id soldierID = {}) {
        return !player
                    .ask(SaleGoodsRequest{.slotNum = slot,
                                          .goodsTempID = tempID,
                                          .saleCount = count,
                                          .soldierID = soldierID,
                                          .leaderID = Id{},
                                          .locationType = soldierID ? Location::Soldier : Location::None})
                    .refused;
    };
    EXPECT_FALSE(sell(0, kRifle, 1)) << "biscuits lie there";
    // Only five lie there, so both six and a negative count must be refused, or coins could be
    // made from nothing.
    EXPECT_FALSE(sell(0, 8001, 6));
    EXPECT_FALSE(sell(0, 8001, -1));
    EXPECT_FALSE(sell(1, 8301, 1)) << "a purse is worth nothing unopened";
    EXPECT_TRUE(sell(0, 8001, 2));
    EXPECT_TRUE(sell(0, kRifle, 1, player.soldiers[0]));
    // Two biscuits at 50 each and the rifle at 100 make 200 coins.
    EXPECT_EQ(player.account().record.money - money, 2 * 50 + 100);
    EXPECT_EQ(countItems(player.account(), 8001), 3);
}

TEST(Provisions, ExperienceFillsTheBarAndIsThenRefused) {
    Armoury player;
    player.edit([](Player& owner) {
        // The level of the player holds back that of his card, so at 2 a pile of potions soon
        // fills the bar and leaves the card at level 2.
        owner.record.level = 2;
        grant(owner, "1,8001,50|1,8011,50|1,8201,1|1,8302,2");
    });
    const auto use = [&](int tempID, int count, Id soldierID = {}, Id leaderID = {}) {
        return player.ask(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                                          .goodsTempID = tempID,
                                          .soldierID = soldierID,
                                          .leaderID = leaderID,
                                          .number = count});
    };
    // Returns a copy, because the account that findSoldier searches is gone once the expression
    // ends.
    const auto card = [&] { return *player.account().findSoldier(player.soldiers[0]); };
    EXPECT_FALSE(use(8001, 20, player.soldiers[0]).refused);
    EXPECT_EQ(card().level, 2);
    EXPECT_EQ(card().exp, card().expOfUpgrade);
    EXPECT_TRUE(use(8001, 1, player.soldiers[0]).refused);
    // All 20 of the first request are used up, 50 - 20 = 30, and the refused one takes nothing.
    EXPECT_EQ(countItems(player.account(), 8001), 30);
    const auto liveness = player.ask(GetAllVitalityRequest{}).vitalitySnapList;
    // Twenty potions in a single request bring this entry to 3, so it counts neither requests nor
    // every potion.
    EXPECT_EQ(std::ranges::find(liveness, 103, &VitalitySnap::tempID)->finishTimes, 3) << "potions count";

    const Id leader = player.account().leader().leaderID;
    EXPECT_FALSE(use(8011, 10, {}, leader).refused);
    EXPECT_EQ(player.account().leader().level, 2);
    EXPECT_TRUE(use(8011, 1, {}, leader).refused);

    const int stamina = player.account().record.tiLi + player.account().record.buyTiLi;
    EXPECT_FALSE(use(8201, 1).refused);
    // Stamina is kept in two fields. Their sum is compared, so the test does not depend on which
    // of them the 30 points go to.
    EXPECT_EQ(player.account().record.tiLi + player.account().record.buyTiLi, stamina + 30);
    const auto gifts = use(8302, 2).awardSnapList;
    EXPECT_EQ(gifts.at(0).number, 10);
    // The two gifts bring ten potions together, on top of the 30 that were left.
    EXPECT_EQ(countItems(player.account(), 8001), 40);
}

TEST(BagSlots, ComeByTenForDiamondsUntilAHundred) {
    TestPlayer player;
    const auto buy = [&](int slots) { return player.ask(ActiveSlotNumRequest{.slotCount = slots}); };
    EXPECT_TRUE(buy(20).refused);
    player.edit([](Player& owner) { owner.record.gold = 50; });
    // Ten places cost 30 diamonds: 50 - 30 leaves 20, too few for more, and later 90 - 30 leaves
    // the 60 checked at the end.
    EXPECT_EQ(buy(10).activeSlotNumArr, 90);
    EXPECT_TRUE(buy(10).refused) << "20 diamonds are left";
    player.edit([](Player& owner) { owner.record.gold = 90; });
    EXPECT_EQ(buy(10).activeSlotNumArr, 100);
    EXPECT_TRUE(buy(10).refused);
    EXPECT_EQ(player.account().record.gold, 60);
}

TEST(Entering, TheSnapshotHasTheFreePlacesOfTheBag) {
    Armoury player;
    for (int i = 0; i < 3; ++i) player.give(kRifle + 100 * i);
    player.edit([](Player& owner) { takeFromSlot(owner, 0); });
    const auto places = player.enter().bagGridList;
    ASSERT_EQ(places.size(), 3U);
    // The emptied place stays in the list without an item, so the others keep their index and the
    // third piece, 11201, is still found at 2.
    EXPECT_FALSE(places[0].snap);
    EXPECT_EQ(places[2].snap->goodsTempID, kRifle + 200);
}

}  // namespace
}  // namespace salient::server
