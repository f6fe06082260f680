// Troop cards that devour others, and that study skill books.

#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Guild.h"
#include "common/Stats/CardExperience.h"
#include "server/Game/Army.h"
#include "server/Game/Items.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kFamished = 132;
constexpr int kPreyTroops[] = {101, 102, 103, 161, 162, 163, 331};
constexpr int kCamouflage = 8501;
constexpr int kFieldworks = 8502;

/// A level-1 card, and seven trained ones that nobody needs.
struct DiningHall : TestPlayer {
    // The base class has already entered the game, so the session is ready for edit to add the
    // cards.
    DiningHall() : TestPlayer("veteran") {
        edit([this](Player& account) {
            target = addTrainedSoldier(account, kFamished, 1).soldierID;
            for (const int tempID : kPreyTroops) prey.push_back(addTrainedSoldier(account, tempID, 3).soldierID);
        });
    }

    Id target;
    std::vector<Id> prey;

    // An accepted meal removes the eaten cards from the account but not their ids from `prey`, so
    // a later meal in the same test has to name others.
    bool isRefused(std::vector<Id> devoured) {
        return ask(RunLevelUpRequest{.soldierID = target, .soldierIDs = std::move(devoured)}).refused;
    }
    // Returns a copy, because account() yields a temporary and a reference into it would dangle.
    SoldierSnap card(Id id) { return *account().findSoldier(id); }
};

TEST(Devouring, ACardGainsAllThatTheOthersHad) {
    DiningHall hall;
    hall.edit([&](Player& account) {
        equip(account, *account.findSoldier(hall.prey[0]), 2);
        // So that its stage does not stop it.
        account.findSoldier(hall.target)->jieDuan = 3;
    });
    // Copied before the meal, since the eaten cards and what they wore can't be looked up
    // afterwards.
    const Account before = hall.account();
    const int worn = before.findSoldier(hall.prey[0])->soldierEquipslotList.front().snap->goodsTempID;
    const int exp = devouredExp(*before.findSoldier(hall.prey[0])) + devouredExp(*before.findSoldier(hall.prey[1]));
    // The preview is computed from the old card, and the meal must then give exactly the same
    // level, exp and bar.
    const LevelProgress promised = progressWith(*before.findSoldier(hall.target), exp);

    EXPECT_FALSE(hall.isRefused({hall.prey[0], hall.prey[1]}));
    const Account now = hall.account();
    const SoldierSnap& card = *now.findSoldier(hall.target);
    EXPECT_EQ((LevelProgress{card.level, card.exp, card.expOfUpgrade}), promised);
    EXPECT_GT(card.level, 1);
    EXPECT_EQ(now.soldiers.size(), before.soldiers.size() - 2);
    // What the eaten card wore goes to the bag instead of vanishing with it.
    EXPECT_EQ(countItems(now, worn), countItems(before, worn) + 1);
}

TEST(Devouring, ABarThatItJustFillsIsTheNextLevel) {
    DiningHall hall;
    const int need = troopExp(kFamished, 1);
    hall.edit([&](Player& account) {
        SoldierSnap& card = *account.findSoldier(hall.target);
        // Gaining exactly the need by other means leaves level 1 with a full bar. Devouring the
        // same amount must go on to level 2.
        gainExp(account, card, need);
        ASSERT_EQ(card.level, 1) << "other experience leaves a full bar";
        SoldierSnap& prey = *account.findSoldier(hall.prey[0]);
        prey.level = 1;
        prey.exp = 0;
        // Leaves room for exactly this prey. If the need were 100 and the prey worth 30, the card
        // would start at 70, and 70 + 30 fills the bar to the point: level 2 with exp 0.
        card.exp = need - devouredExp(prey);
    });
    EXPECT_FALSE(hall.isRefused({hall.prey[0]}));
    EXPECT_EQ(hall.card(hall.target).level, 2);
    EXPECT_EQ(hall.card(hall.target).exp, 0);
}

TEST(Devouring, WhatIsNeededOrAskedForWronglyStays) {
    DiningHall hall;
    // The guild has to exist before a card can be lent through it, so the test stops here if it
    // can't be founded.
    ASSERT_EQ(hall.ask(CreateGuildRequest{.name = "双子星", .icon = "res/not_package/guild_icon/1.png"}).isSuccess, 1);
    ASSERT_FALSE(hall.ask(SendHireRequest{.soilderID = hall.prey[0]}).refused);
    const Account before = hall.account();
    const Id fielded = before.formation.front().soldierID;
    // Several lists pair the wrong id with prey[1], which could be eaten, so a meal carried out in
    // part would change the card count checked at the end.
    const std::vector<std::pair<const char*, std::vector<Id>>> meals{
        {"nothing", {}},
        {"a lent card", {hall.prey[0]}},
        {"a fielded card", {hall.prey[1], fielded}},
        {"itself", {hall.target}},
        {"an unknown card", {hall.prey[1], Id{12345}}},
        {"one card twice", {hall.prey[1], hall.prey[1]}},
        {"seven cards", hall.prey},
    };
    for (const auto& [what, meal] : meals) EXPECT_TRUE(hall.isRefused(meal)) << what;

    // Level 10 is the cap of the first stage. The next meal is still accepted because the bar has
    // room, but it only fills the bar and brings no level.
    hall.edit([&](Player& account) { account.findSoldier(hall.target)->level = 10; });
    EXPECT_FALSE(hall.isRefused({hall.prey[1], hall.prey[2], hall.prey[3]}));
    EXPECT_EQ(hall.card(hall.target).exp, hall.card(hall.target).expOfUpgrade);
    EXPECT_TRUE(hall.isRefused({hall.prey[4]})) << "at the cap of its stage, with a full bar";
    // Only the one accepted meal of three cards may have removed any.
    EXPECT_EQ(hall.account().soldiers.size(), before.soldiers.size() - 3);
}

TEST(Devouring, ThePreviewStopsAtTheTopLevel) {
    DiningHall hall;
    SoldierSnap card = hall.card(hall.target);
    const auto need = [&](int level) { return DataManager::getLevel(kFamished, level)->integer("exp"); };
    // The needs of levels 1 and 2 together end exactly at level 3 with an empty bar, while one
    // point less than the first need stays at level 1.
    EXPECT_EQ(progressWith(card, need(1) + need(2)), (LevelProgress{3, 0, need(3)})) << "a full bar is the next level";
    EXPECT_EQ(progressWith(card, need(1) - 1), (LevelProgress{1, need(1) - 1, need(1)}));
    // Changes the local copy alone. Far more experience than the last step needs must end at level
    // 100 with a full bar, not beyond it.
    card.level = 99;
    EXPECT_EQ(progressWith(card, 10'000'000), (LevelProgress{100, need(100), need(100)}));
}

TEST(SkillBooks, ABookTakesAFreePlace) {
    DiningHall hall;
    // True if the book was accepted. `count` goes into the request as it is, so a test can ask for
    // several at once.
    const auto study = [&](int book, int count = 1) {
        return !hall.ask(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                                         .goodsTempID = book,
                                         .soldierID = hall.target,
                                         .leaderID = Id{},
                                         .number = count})
                    .refused;
    };
    const int books = countItems(hall.account(), kCamouflage);
    EXPECT_FALSE(study(kCamouflage)) << "the first stage has no place";
    hall.edit([&](Player& account) { account.findSoldier(hall.target)->jieDuan = 2; });
    // A place is free now, yet two books in one request are refused, and the next line shows that
    // a single one is taken.
    EXPECT_FALSE(study(kCamouflage, 2));
    EXPECT_TRUE(study(kCamouflage));
    EXPECT_FALSE(study(kFieldworks)) << "the one place is taken";
    // Stage 3 opens a second place, so the next refusal comes from the skill being known and not
    // from a lack of room.
    hall.edit([&](Player& account) { account.findSoldier(hall.target)->jieDuan = 3; });
    EXPECT_FALSE(study(kCamouflage)) << "known already";
    // Four tries with this book, one of them accepted, must cost exactly one book.
    EXPECT_EQ(countItems(hall.account(), kCamouflage), books - 1);
    EXPECT_TRUE(study(kFieldworks));

    // A new star changes the active skill alone.
    hall.edit([&](Player& account) { ++account.findSoldier(hall.target)->star; });
    const std::vector<SkillSnap> skills = hall.card(hall.target).skillSnapList;
    ASSERT_EQ(skills.size(), 3u);
    // The last digit of the active skill's id is the star: a card with 3 stars has an id that ends
    // in 3. The two studied skills follow in the order of study and keep their ids.
    EXPECT_EQ(skills[0].tempID % 10, hall.card(hall.target).star);
    EXPECT_EQ(skills[1].tempID, 1901);
    EXPECT_EQ(skills[2].tempID, 1902);
}

}  // namespace
}  // namespace salient::server
