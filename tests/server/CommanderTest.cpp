/*
 * Tests how commanders are unlocked, promoted, trained, given skills and dressed, and how that
 * shows in the strength of the army. The fixture keeps one new player; tests edit his account into
 * the needed state, send a request and read the account again, because the helpers hand out
 * copies. Refusals are tried beside successes, often with a check that they cost nothing. Separate
 * tests use the armies of the other players to weigh the skills against each other and to see that
 * those armies are complete.
 */
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/CommanderEquipment.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/Items.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kOwn = 120;
constexpr int kOffered = 115;  // for ten medals
constexpr int kPistol = 30003;
constexpr int kMedal = Constant::kCommanderMedalID;

class Commanders : public testing::Test {
protected:
    TestPlayer client{"rookie"};

    // Finds the commander in a fresh copy of the account and returns him by value, since the
    // pointer dies with that copy. An unknown tempID gives an empty LeaderSnap. Call it again
    // after a request to see the change.
    LeaderSnap leader(int tempID = kOwn) {
        Account account = client.account();
        const LeaderSnap* found = findBy(account.leaders, &LeaderSnap::tempID, tempID);
        return found ? *found : LeaderSnap{};
    }
    // Only the kind counts, not the amount in it, so the tests pass 0.
    int held(const Award& kind) { return countOf(client.account(), kind); }
};

TEST_F(Commanders, MedalsUnlockThoseOnOfferOnce) {
    const auto unlock = [&](int tempID) { return client.ask(DuiHuanLeaderRequest{.tempID = tempID}).isSuccess; };
    // Nine medals are one short of the price.
    client.edit([](Player& player) { grant(player, goods(kMedal, 9)); });
    EXPECT_EQ(unlock(kOffered), 0);
    client.edit([](Player& player) { grant(player, goods(kMedal, 200)); });
    for (const int tempID : {kOwn, 90, 12345}) EXPECT_EQ(unlock(tempID), 0) << tempID;
    // 9 + 200 = 209: the refused attempts have taken nothing. The successful one below takes ten
    // and leaves 199.
    EXPECT_EQ(held(goods(kMedal, 0)), 209);

    EXPECT_EQ(unlock(kOffered), 1);
    EXPECT_EQ(held(goods(kMedal, 0)), 199);
    EXPECT_EQ(unlock(kOffered), 0);

    const int before = client.account().fightValue;
    EXPECT_EQ(client.ask(ExchangeLeaderRequest{.leaderID = leader(kOffered).leaderID}).leaderID,
              leader(kOffered).leaderID);
    EXPECT_EQ(client.account().leader().tempID, kOffered);
    EXPECT_NE(client.account().fightValue, before);
    // An unknown commander is answered with an empty id.
    EXPECT_FALSE(client.ask(ExchangeLeaderRequest{.leaderID = Id{424242}}).leaderID);
}

/// Skills are released in turn, so a first one that is too good makes every other a loss.
TEST(CommanderSkills, TheFirstAloneDoesNotBeatAllFour) {
    constexpr int kLevelsForAStep = 20;
    base::Random random(1);
    const Dice dice = diceOf(random);
    for (const Row* commander : DataManager::getTempData("ZhiHuiGuanTemp")) {
        const std::vector<int> skills = commander->integers("initSkills", ',');
        int wins = 0;
        for (const Account& owner : otherPlayers()) {
            BattleSide learned = battleSideOf(owner);
            learned.skills.clear();
            for (const int skill : skills)
                learned.skills.push_back({skill + owner.record.level / kLevelsForAStep, true});
            BattleSide beginner = learned;
            // The same army with the first skill alone, so the skills are all that differs.
            beginner.skills.resize(1);
            wins += simulateBattle(learned, beginner, dice).winner == Side::Left;
            // The sides are swapped for the second battle, so that an advantage of fighting on the
            // left cancels out. The wins of the full set are counted in both.
            wins += simulateBattle(beginner, learned, dice).winner == Side::Right;
        }
        const auto battles = 2 * std::ssize(otherPlayers());
        // The full set has to win more than a third of the battles. With 60 battles, 20 wins give
        // 3 * 20 = 60 and fail, while 21 pass.
        EXPECT_GT(3 * wins, battles) << commander->text("name") << " wins " << wins << " of " << battles;
    }
}

TEST_F(Commanders, APromotionTakesLevelMeritAndItsPrice) {
    const auto promoteOwn = [&] { return client.ask(PingZhiUpLeaderRequest{.leaderID = leader().leaderID}).isSuccess; };
    // Merit is granted before the level, so the first refusal can only come from the level. The
    // promotion then takes 50 of the 60.
    client.edit([](Player& player) { grant(player, merit(60)); });
    EXPECT_EQ(promoteOwn(), 0) << "the level is missing";
    client.edit([](Player& player) { setLevel(player, 5); });
    const Account before = client.account();
    EXPECT_EQ(promoteOwn(), 1);
    EXPECT_EQ(held(merit(0)), 10);
    EXPECT_EQ(held(coins(0)), before.record.money - 2000);
    EXPECT_TRUE(leader().jieDuan == 2 && leader().skillPoint == 2);
    EXPECT_GT(client.account().fightValue, before.fightValue);

    client.edit([](Player& player) {
        setLevel(player, 100);
        // Rank 9 is set by hand to reach the last promotion, which is paid in diamonds. At rank 10
        // the next attempt is refused although there is plenty left of everything.
        player.leader().jieDuan = 9;
        grant(player, {merit(20'000), diamonds(5000)});
    });
    const int rich = held(diamonds(0));
    EXPECT_EQ(promoteOwn(), 1);
    EXPECT_EQ(held(diamonds(0)), rich - 1500);
    EXPECT_EQ(promoteOwn(), 0) << "there is no higher rank";
}

TEST_F(Commanders, PointsMoveSkillsAlongAndComeBack) {
    const auto raise = [&](std::size_t skill) {
        return client
            .ask(SkillAddPointRequest{.leaderID = leader().leaderID,
                                      .skillID = leader().skillSnapList.at(skill).skillID})
            .isSuccess;
    };
    EXPECT_EQ(raise(1), 0) << "without a point";
    // Far more is granted than fits; the surplus is dropped at 19.
    client.edit([](Player& player) { grantSkillPoints(player.leader(), 100); });
    EXPECT_EQ(leader().skillPoint, 19) << "no more than the skills can take";

    const SkillSnap before = leader().skillSnapList.at(1);
    for (int level = 1; level <= 5; ++level) EXPECT_EQ(raise(1), 1);
    EXPECT_EQ(raise(1), 0) << "at the top";
    const SkillSnap raised = leader().skillSnapList.at(1);
    // The skill keeps its skillID while its tempID moves up by one with each level, here by five
    // in all. Code that has to recognise a skill over time must go by the skillID.
    EXPECT_TRUE(raised.skillID == before.skillID && raised.skillLevel == 5 && raised.tempID == before.tempID + 5);
    EXPECT_TRUE(raised.isUse) << "two troops of his camp are in the line-up";

    // The line-up decides whether a skill works.
    client.edit([](Player& player) { player.formation.resize(1); });
    EXPECT_FALSE(leader().skillSnapList.at(1).isUse);
    EXPECT_TRUE(leader().skillSnapList.at(0).isUse);

    const int rich = held(diamonds(0));
    EXPECT_EQ(client.ask(ClearLeaderSkillRequest{.leaderID = leader().leaderID}).isSuccess, 1);
    // Of the 19 points five were spent, which leaves 14. The reset brings them to 20, so it also
    // returns one point that a skill held before the test raised anything.
    EXPECT_TRUE(leader().skillPoint == 20 && leader().skillSnapList.at(1).tempID == before.tempID);
    EXPECT_EQ(held(diamonds(0)), rich - 100);
    // A refused reset comes after the price check above, when no points are left to return.
    EXPECT_EQ(client.ask(ClearLeaderSkillRequest{.leaderID = leader().leaderID}).isSuccess, 0) << "nothing is spent";
}

TEST_F(Commanders, AChosenSkillWorksWhateverTheLineUp) {
    const auto choose = [&](std::size_t skill) {
        const Id skillID = leader().skillSnapList.at(skill).skillID;
        return !client.ask(ChooseLeaderSkillRequest{.leaderID = leader().leaderID, .skillID = skillID}).refused;
    };
    client.edit([](Player& player) {
        grantSkillPoints(player.leader(), 2);
        for (int i = 1; i <= 2; ++i) raiseSkill(player.leader(), player.leader().skillSnapList.at(i));
        // One troop is too few for these skills to work by the line-up, so whatever works below
        // does so because it was chosen.
        player.formation.resize(1);
    });
    EXPECT_FALSE(choose(3)) << "it is not learned";
    EXPECT_TRUE(choose(1));
    EXPECT_TRUE(leader().skillSnapList.at(1).isUse);
    // A new choice replaces the old one, so the first skill stops.
    EXPECT_TRUE(choose(2));
    EXPECT_FALSE(leader().skillSnapList.at(1).isUse);
    EXPECT_TRUE(leader().skillSnapList.at(2).isUse);

    // The reset forgets the choice together with the points. Learning the skill again does not
    // bring it back into use.
    client.ask(ClearLeaderSkillRequest{.leaderID = leader().leaderID});
    client.edit([](Player& player) {
        grantSkillPoints(player.leader(), 1);
        raiseSkill(player.leader(), player.leader().skillSnapList.at(2));
    });
    EXPECT_FALSE(leader().skillSnapList.at(2).isUse);
}

TEST_F(Commanders, ExperienceStopsAtTheRankAndThePlayer) {
    client.edit([](Player& player) {
        setLevel(player, 30);
        // One call with far too much experience is enough to run into the limit, here level 5.
        gainExp(player, player.leader(), 1'000'000);
    });
    EXPECT_EQ(leader().level, 5) << "his rank's";
    client.edit([](Player& player) {
        // At rank 10 the rank no longer holds him back and the player's level of 30 does. Passing
        // levels 10, 20 and 30 brings the three points.
        player.leader().jieDuan = 10;
        gainExp(player, player.leader(), 1'000'000);
    });
    EXPECT_TRUE(leader().level == 30 && leader().skillPoint == 3) << "one point for every tenth level";
}

TEST_F(Commanders, DevouringTakesFodderAndCoins) {
    client.edit([](Player& player) {
        // One pistol is worn and two more go into the bag, so the bag counts below speak of two.
        wear(player, player.leader(), 0, makeItem(kPistol));
        grant(player, "1,30003,2|1,30004,1|1,30103,1");
    });
    std::map<int, std::vector<int>> slots;
    // Maps the number of an item to the bag slots that hold it, because the request names slots.
    // The refused requests leave the bag alone, so the slots stay valid until the meal.
    for (const BagGoodsSnap& place : client.account().bag) slots[place.snap->goodsTempID].push_back(place.slotIndex);
    const auto devour = [&](std::vector<int> slotNums, std::vector<int> ids) {
        return client
            .ask(LeaderEquipDevourRequest{.leaderID = leader().leaderID,
                                          .slotNum = 0,
                                          .equipTempID = kPistol,
                                          .slotNums = std::move(slotNums),
                                          .devourIDs = std::move(ids)})
            .result;
    };
    // Two pistols are in the bag, so the case that names this slot twice can be told only by the
    // slots, not by counting pistols.
    const int same = slots[kPistol].at(0);
    const struct {
        std::vector<int> slotNums;
        std::vector<int> ids;
        const char* what;
    } kRefused[] = {{{}, {}, "nothing"},
                    {{same, same}, {kPistol, kPistol}, "one piece twice"},
                    {{same}, {30004}, "another piece than is there"},
                    {slots[30103], {30103}, "another body part"}};
    for (const auto& [slotNums, ids, what] : kRefused) EXPECT_EQ(devour(slotNums, ids), 0) << what;

    const std::vector<int> meal{slots[kPistol][0], slots[kPistol][1], slots[30004][0]};
    const std::vector<int> ids{kPistol, kPistol, 30004};
    client.edit([](Player& player) { player.record.money = 0; });
    EXPECT_EQ(devour(meal, ids), 0) << "without coins";
    // The refusal for lack of coins must not eat the fodder.
    EXPECT_EQ(countItems(client.account(), kPistol), 2);

    client.edit([](Player& player) { player.record.money = 10'000; });
    // Worked out from the worn piece before the request changes it, with the same rule that sets
    // the price. Level, experience and coins are compared with this afterwards.
    const auto expected =
        CommanderEquipment::devour(*leader().leaderEquipslotList.at(0).snap,
                                   std::vector<GoodsSnap>{makeItem(kPistol), makeItem(kPistol), makeItem(30004)});
    const int before = client.account().fightValue;
    EXPECT_EQ(devour(meal, ids), 1);
    const GoodsSnap piece = *leader().leaderEquipslotList.at(0).snap;
    EXPECT_TRUE(piece.level == expected.level && piece.equipExp == expected.exp && piece.level > 1);
    EXPECT_EQ(held(coins(0)), 10'000 - expected.price);
    EXPECT_EQ(countItems(client.account(), kPistol) + countItems(client.account(), 30004), 0);
    EXPECT_GT(client.account().fightValue, before);
    // The better piece has to reach the battle too, not just the number shown as strength.
    EXPECT_GT(battleSideOf(client.account()).bonus.commander.physicAttack, 10);
}

TEST(OtherPlayers, TheirCommandersAreTrainedAndDressed) {
    for (const Account& player : otherPlayers()) {
        EXPECT_EQ(player.leader().skillPoint, 0);
        // Both directions are checked: from level 16 on there must be equipment, and below it
        // there must be none.
        EXPECT_EQ(!player.leader().leaderEquipslotList.empty(), player.record.level >= 16) << player.record.level;
    }
}

}  // namespace
}  // namespace salient::server
