#include "client/Global/PlayerState.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/MailRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "common/Protocol/Mail.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

using namespace Constant::Event;
using RedPoints = test::SignedIn;

TEST_F(RedPoints, ABurstOfPushesIsOneRedraw) {
    const int& redraws = count(NET_TROOP_RED);
    NetworkManager::route(Packet::push(SplitChangeNotify{.owner = SplitOwner::Soldier, .tempID = 401, .curCount = 15}));
    NetworkManager::route(Packet::push(SplitChangeNotify{.owner = SplitOwner::Soldier, .tempID = 101, .curCount = 20}));
    pushValue(Attribute::Money, 8000);
    director.stepFor(1);
    EXPECT_EQ(redraws, 1);
    EXPECT_TRUE(TroopRead::checkZhaoMu(401));
    EXPECT_FALSE(TroopRead::checkZhaoMu(101)) << "owned already";
    EXPECT_TRUE(TroopRead::checkStar(kInfantry));

    pushValue(Attribute::Money, 7999);
    EXPECT_FALSE(TroopRead::checkStar());
}

TEST_F(RedPoints, EquipmentMarksFollowTheBagTheWearerAndThePurse) {
    EXPECT_FALSE(TroopRead::isHasRed());
    pushPlaces({place(Location::Bag, 0, 11001), place(Location::Bag, 1, 11101, 0), place(Location::Bag, 2, 14001)});
    EXPECT_TRUE(TroopRead::checkSlotNum(kInfantry, 0));
    EXPECT_FALSE(TroopRead::checkSlotNum(kInfantry, 1) || TroopRead::checkSlotNum(kTank) ||
                 TroopRead::checkSlotNum(kGun));

    auto rifle = place(Location::Soldier, 0, 11001, 1, kInfantry);
    rifle.snap->level = 9;
    pushPlaces({rifle, place(Location::Bag, 3, 2701, 2)});
    pushValue(Attribute::Money, 5000);
    EXPECT_FALSE(TroopRead::checkSlotNum());
    EXPECT_TRUE(TroopRead::checkEquipLv(kInfantry, 0));
    EXPECT_FALSE(TroopRead::checkEquipJinjie()) << "the second material is missing";

    rifle.snap->level = 10;
    pushPlaces({rifle, place(Location::Bag, 4, 2101, 3)});
    EXPECT_FALSE(TroopRead::checkEquipLv()) << "it has reached the player's level";
    EXPECT_TRUE(TroopRead::checkEquipJinjie(kInfantry, 0));
    EXPECT_TRUE(TroopRead::checkCreat(2102) && TroopRead::checkCreat(RecipeKind::Material));
    EXPECT_FALSE(TroopRead::checkCreat(RecipeKind::TroopEquipment));
}

TEST_F(RedPoints, ACardAdvancesOnlyFromItsLevelCap) {
    pushPlaces({place(Location::Bag, 0, 2201, 3), place(Location::Bag, 1, 2211)});
    for (const auto& [level, money, marked] : {std::tuple{9, 2000, false}, {10, 1999, false}, {10, 2000, true}}) {
        for (Id id : {kInfantry, kTank}) storedCard(id)->level = level;
        pushValue(Attribute::Money, money);
        EXPECT_EQ(TroopRead::checkJinjie(kInfantry), marked) << level << " " << money;
        EXPECT_FALSE(TroopRead::checkJinjie(kTank)) << "its badge is missing";
    }
}

TEST_F(RedPoints, SlotsThatOpenAreMarkedUntilLookedAt) {
    const int& openings = count(NET_NEW_GRILD_UPDATE);
    pushValue(Attribute::Level, 25);
    EXPECT_EQ(openings, 1);
    EXPECT_FALSE(TroopRead::getFormation(3));
    EXPECT_TRUE(TroopRead::clickFormation(4) && TroopRead::isHasRed() && TroopRead::clickFormation(5));
    EXPECT_FALSE(TroopRead::isHasRed());
}

TEST_F(RedPoints, CommanderMarks) {
    pushPlaces({place(Location::Fragment, 0, 40131), place(Location::Fragment, 1, 40132),
                place(Location::Fragment, 2, 40133)});
    EXPECT_TRUE(CommanderRed::isEquipMakeRedByEquipID(30103) && CommanderRed::isEquipMakeRedBySlotNum(2));
    EXPECT_FALSE(CommanderRed::isEquipMakeRedBySlotNum(1) || CommanderRed::isHasRed());

    const auto coat = place(Location::Bag, 1, 30103);
    pushPlaces({place(Location::Bag, 0, 9117, 10), coat});
    EXPECT_TRUE(CommanderRed::isUnLockRed(115));
    EXPECT_FALSE(CommanderRed::isUnLockRed(101) || CommanderRed::isUnLockRed(120));
    EXPECT_TRUE(CommanderRed::isEquipRedBySlotNum(120, 2));
    EXPECT_FALSE(CommanderRed::isEquipRed(115));
    pushPlaces({emptied(coat)});
    EXPECT_FALSE(CommanderRed::isEquipRed());

    pushValue(Attribute::Money, 2000);
    EXPECT_FALSE(CommanderRed::isUpgradeRed());
    pushValue(Attribute::Honor, 50);
    EXPECT_TRUE(CommanderRed::isUpgradeRed(120));

    playerState().player.level = 100;
    push(LeaderChangeNotify{.leaderSnaps = {{kCommander, 120, CommanderDataManager::getMaxPinjie(), 1, 2}}});
    EXPECT_FALSE(CommanderRed::isUpgradeRed()) << "the top rank costs nothing, and leads nowhere";
    EXPECT_TRUE(CommanderRed::isPointRed(120));
}

TEST_F(RedPoints, FeatureMarks) {
    push(RedPointNotify{.key = CommonRedPoint::Type::VipAward});
    EXPECT_TRUE(ActivityRed::isRed(ActivityTab::vipAward));
    EXPECT_FALSE(ActivityRed::isHasRed() || ActivityRed::isHasYellow());
    push(RedPointNotify{.key = CommonRedPoint::Type::EatChicken});
    EXPECT_TRUE(ActivityRed::isHasRed() && ActivityRed::isHasYellow());
    for (ActivityTab tab : {ActivityTab::gongGao, ActivityTab::buChong}) ActivityRed::removeRedPointToListData(tab);
    EXPECT_FALSE(ActivityRed::isHasRed());

    answer<GetAllMailRequest>({.mailSnaps = {{.isRead = true}, {}, {}}});
    EXPECT_EQ(PlayerInfo::state.mailUnreadNum, 2);
    push(UnreadMailNotify{});
    EXPECT_FALSE(MailRed::isHasRed());
}

TEST_F(RedPoints, ABadgeIsMadeOnceAndStaysWhereItWasPut) {
    Node* button = director.runningScene()->emplace<Node>();
    ShowRedPoint::LogicRed(button, false);
    EXPECT_EQ(button->childCount(), 0u);
    ShowRedPoint::LogicRed(button, true, {85, 60});
    ShowRedPoint::LogicRed(button, false);
    EXPECT_FALSE(button->child(ShowRedPoint::kRedTag)->isVisible());
    ShowRedPoint::LogicRed(button, true, {20, 20});
    EXPECT_EQ(button->childCount(), 1u);
    EXPECT_TRUE(button->child(ShowRedPoint::kRedTag)->isVisible());
    EXPECT_EQ(button->child(ShowRedPoint::kRedTag)->position(), (Vec2{85, 60}));
}

}  // namespace
}  // namespace salient
