/*
 * Checks the lists and the arithmetic behind the equipment screens. Most tests fill the shared
 * player state by hand with bag places, worn pieces, a level or money, and then call functions
 * that read it, so the state must be complete before the call. The last test needs a running scene
 * instead, as it moves a slider's knob with simulated touches.
 */
#include "client/Global/PlayerState.h"
#include "client/Layer/Equipment/EquipUpLv.h"
#include "client/Layer/Equipment/TakeOnEquipment.h"
#include "client/Layer/Equipment/UseExpGoodsLayer.h"
#include "client/Layer/Equipment/WarehousMain1.h"
#include "client/Widget/Popup/CountSlider.h"
#include "engine/UI/Panel.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

constexpr int kRifle = 11001;
constexpr int kBarrel = 14001;

class EquipmentTest : public test::SignedIn {
protected:
    // Reduces the offers to goods id and wearer's name, so that content and order are compared at
    // once. An empty name means that the piece lies in the bag.
    static std::vector<std::pair<int, std::string>> offered(Id soldierID, int bodyPart) {
        std::vector<std::pair<int, std::string>> offers;
        for (const auto& offer : TakeOnEquipment::offersFor({.soldierID = soldierID, .bodyPart = bodyPart})) {
            offers.emplace_back(offer.snap.goodsTempID, offer.soldierName);
        }
        return offers;
    }
};

TEST_F(EquipmentTest, TheChooserOffersWhatFitsFromTheBagAndFromOtherCards) {
    constexpr Id kSecondGun{4};
    playerState().soldierSnapList[kSecondGun] = card(kSecondGun, 162);
    playerState().soldierSnapList[kGun].soldierEquipslotList = {place(Location::Soldier, 0, kBarrel + 1, 1, kGun)};
    playerState().soldierSnapList[kSecondGun].soldierEquipslotList = {
        place(Location::Soldier, 0, kBarrel + 2, 1, kSecondGun)};
    playerState().bagGridList = {place(Location::Bag, 0, kRifle), emptied(place(Location::Bag, 1, kBarrel)),
                                 place(Location::Bag, 2, kBarrel), place(Location::Bag, 3, kBarrel + 100)};
    const std::string title = DataManager::getRoleProperty(162)->text("title");
    // The gun's own barrel, the rifle, the emptied place and the barrel numbered 100 higher are
    // left out. The piece from the bag comes before the one worn by the other card.
    EXPECT_EQ(offered(kGun, 0), (decltype(offered(kGun, 0)){{kBarrel, ""}, {kBarrel + 2, title}}));
    EXPECT_EQ(offered(kGun, 2).size(), 0U);
}

TEST_F(EquipmentTest, TheWarehouseListsWhatReservesWearAfterTheBag) {
    playerState().soldierSnapList[kGun].soldierEquipslotList = {place(Location::Soldier, 0, kBarrel, 1, kGun)};
    playerState().soldierSnapList[kInfantry].soldierEquipslotList = {place(Location::Soldier, 0, kRifle, 1, kInfantry)};
    playerState().bagGridList = {emptied(place(Location::Bag, 0, kRifle)), place(Location::Bag, 1, 8001, 5)};

    const auto all = WarehousMain1::rowsOf(WarehousMain1::Tab::All);
    EXPECT_EQ(all.size(), 51U) << "a row more for each worn piece";
    const auto& cells = all.front().cells;
    // The emptied bag place keeps its cell, so the five goods stay in the second cell and the worn
    // barrel follows them.
    EXPECT_TRUE(!cells[0] && cells[1].snap.goodsCount == 5 && cells[1].tackOnID.empty());
    EXPECT_TRUE(cells[2].snap.goodsTempID == kBarrel && !cells[2].tackOnID.empty());
    EXPECT_FALSE(cells[3]) << "the line-up's own equipment is not listed";

    // These 208 rifles bring the bag to 210 places, which take 53 rows of four. The worn barrel
    // adds one more.
    for (int slot = 2; slot < 210; ++slot) playerState().bagGridList.push_back(place(Location::Bag, slot, kRifle));
    EXPECT_EQ(WarehousMain1::rowsOf(WarehousMain1::Tab::All).size(), 54U) << "a full bag needs more than 50 rows";

    const auto groups = WarehousMain1::rowsOf(WarehousMain1::Tab::Equipment);
    EXPECT_EQ(groups.front().title, "步兵装备");
    // The rifles take a title and 208 / 4 = 52 rows, and the worn barrel a title and one row. The
    // emptied place and the infantry's rifle add nothing.
    EXPECT_EQ(groups.size(), 1 + 52U + 1 + 1);
    EXPECT_TRUE(WarehousMain1::rowsOf(WarehousMain1::Tab::Materials).empty());
}

TEST_F(EquipmentTest, ExperienceClimbsLevelsUpToTheCap) {
    struct Case {
        int exp;
        int level;
        int left;
        bool runsOver;
    };
    // The player's level is the cap. Exactly 21 stays on level 1 with a full bar, 22 moves on with
    // 1 left, and 60 gives 60 - 21 - 34 = 5 on level 3. The 5000 stop at level 3 too, cut to 49.
    playerState().player.level = 3;
    // The levels take 21, 34 and 49.
    for (const auto& [exp, level, left, runsOver] :
         {Case{20, 1, 20, false}, Case{21, 1, 21, false}, Case{22, 2, 1, true}, Case{60, 3, 5, true},
          Case{5000, 3, 49, true}}) {
        UseExpGoodsLayer::Unit unit{.kind = UseExpGoodsLayer::Units::Troops, .tempID = 101, .jieDuan = 1, .level = 1};
        EXPECT_EQ(unit.gain(exp), runsOver) << exp;
        EXPECT_EQ(std::pair(unit.level, unit.exp), std::pair(level, left)) << exp;
        EXPECT_EQ(unit.isFull(), exp == 5000);
    }
    const UseExpGoodsLayer::Unit veteran{
        .kind = UseExpGoodsLayer::Units::Troops, .tempID = 101, .jieDuan = 1, .level = 100};
    EXPECT_TRUE(veteran.isFull()) << "no level follows";
}

TEST_F(EquipmentTest, TheEstimateCountsWhatTheCoinsCover) {
    // The second level costs 68 and the third 108.
    for (const auto& [money, estimate] : {std::pair(0, 68), {175, 68}, {176, 176}, {1'000'000, 2388}}) {
        // With 175 the third level is one coin short, so the estimate stays at 68, while 176 = 68
        // + 108 covers both.
        playerState().player.money = money;
        EXPECT_EQ(EquipUpLv::estimate({.goodsTempID = kRifle, .level = 1}), estimate);
    }
    // The money is still the million from the loop, so this zero comes from the level and not from
    // a lack of coins.
    EXPECT_EQ(EquipUpLv::estimate({.goodsTempID = kRifle, .level = 10}), 0);
}

TEST_F(EquipmentTest, TheSliderFollowsTheFingerAndSettlesTheWayItWent) {
    auto* track = director.runningScene()->emplace<ui::Panel>(Size{367, 20});
    auto* knob = track->emplace<ui::Button>("", Size{40, 40});
    auto* fewer = track->emplace<ui::Button>();
    auto* more = track->emplace<ui::Button>();
    track->setPosition({200, 300});
    CountSlider slider({.knob = knob, .fewer = fewer, .more = more, .length = 367}, 10, [](const CountSlider&) {});
    EXPECT_EQ(slider.count(), 1);
    director.step();

    const auto drag = [&](std::initializer_list<float> places) {
        // The track starts at x 200, so the places are offsets along it. The press has to hit the
        // knob where the last drag left it.
        director.touches().press(knob->worldPosition());
        for (const float x : places) director.touches().move({200 + x, 300});
        director.touches().release({200 + *std::prev(places.end()), 300});
        return slider.count();
    };
    EXPECT_EQ(drag({100, 150}), 5) << "between 4 and 5, to the right";
    EXPECT_EQ(drag({170, 150}), 4) << "the same to the left";
    EXPECT_EQ(drag({300, 600}), 10) << "however far past the end";
    EXPECT_EQ(drag({600, 190}), 5) << "and back, where the finger finds the knob again";
    // A count above the limit of 10 is ignored and not cut down to 10.
    slider.setProgress(11);
    EXPECT_EQ(slider.count(), 5);

    // With nothing to choose from, the count starts at 0 instead of 1.
    const CountSlider none({.knob = knob, .fewer = fewer, .more = more, .length = 367}, 0, [](const CountSlider&) {});
    EXPECT_EQ(none.count(), 0);
}

}  // namespace
}  // namespace salient
