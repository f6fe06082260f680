/*
 * Tests the modes that are limited by the day: the endless challenge, the daily copies and the
 * races on the battlefield. A battle takes two requests in the first two modes, one to begin and
 * one to report, and the server has to match them, bear a repeated report and charge the right
 * day. A race is settled within its entry, but an opponent has to be matched beforehand. The
 * helpers wrap these sequences, and the clock is moved to reach new days.
 */
#include <algorithm>
#include <numeric>

#include "common/Data/DataManager.h"
#include "common/Protocol/ActivityCopy.h"
#include "common/Protocol/Bg.h"
#include "common/Protocol/Guild.h"
#include "common/Protocol/Rank.h"
#include "common/Protocol/Vip.h"
#include "common/Rules/LineUp.h"
#include "server/Game/Awards.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kTicket = 9115;

// The endless challenge

GetUnlimitedPassRequest::Reply stateOf(TestPlayer& player) {
    return player.ask(GetUnlimitedPassRequest{});
}

// Tells whether the server let the battle begin. The report has to name the same floor and
// difficulty.
bool begin(TestPlayer& player, int floor, int difficulty = 1) {
    return !player.ask(UnlimitedBattleRequest{.tempID = floor, .type = difficulty}).refused;
}

// Reports a battle with a rating of 3, which is worth 3 stars at difficulty 1 and 6 at difficulty
// 2.
FinishUnlimitedRequest::Reply finish(TestPlayer& player, int floor, bool isWin, int difficulty = 1) {
    return player.ask(FinishUnlimitedRequest{.tempID = floor, .type = difficulty, .isWin = isWin, .pingJia = 3});
}

// Wins the floors from first to last in order; first has to be the floor where the run stands. A
// failed ASSERT leaves this helper only, and the calling test goes on.
void climb(TestPlayer& player, int first, int last) {
    for (int floor = first; floor <= last; ++floor) {
        ASSERT_TRUE(begin(player, floor));
        ASSERT_FALSE(finish(player, floor, true).refused);
    }
}

TEST(Endless, ARunTakesOneAttemptAndCountsEachFloorOnce) {
    TestPlayer player("veteran");
    EXPECT_FALSE(begin(player, 2));
    EXPECT_TRUE(finish(player, 1, true).refused) << "it was not begun";
    ASSERT_TRUE(begin(player, 1, 2));
    EXPECT_TRUE(finish(player, 1, true, 3).refused) << "it was begun at another difficulty";
    EXPECT_FALSE(finish(player, 1, true, 2).refused);
    // A repeated report is accepted but adds nothing: the 6 stars below are those of one win, 3 *
    // 2.
    EXPECT_FALSE(finish(player, 1, true, 2).refused) << "the first answer may have been lost";

    const auto state = stateOf(player);
    EXPECT_EQ(state.left, 2);
    EXPECT_EQ(state.currentStar, 6);
    EXPECT_EQ(state.totalStar, 6);
    // The floor to be fought next, not the one that was won.
    EXPECT_EQ(state.snap->topID, 2);

    // A battle that was left is fought again, and the run goes on the next day.
    ASSERT_TRUE(begin(player, 2));
    // Entering again stands for a player who left during the battle.
    player.enter();
    base::Clock::advance(TestPlayer::kDayMs);
    ASSERT_TRUE(begin(player, 2));
    // The run was charged to the day on which it began, so going on with it leaves the new day's
    // three attempts whole.
    EXPECT_EQ(stateOf(player).left, 3);
}

TEST(Endless, ADefeatEndsTheRunAndTellsTheRank) {
    TestPlayer player("veteran");
    // Plays a run of its own, with floorsWon victories and then a defeat, and returns the type of
    // the last answer: -1 without a win, the new rank after a better run, 0 if the record stands.
    const auto lose = [&](int floorsWon) {
        climb(player, 1, floorsWon);
        begin(player, floorsWon + 1);
        return finish(player, floorsWon + 1, false).type;
    };
    EXPECT_EQ(lose(0), -1);
    const VipFunRequest reset{.funID = VipFunction::ResetEndless, .number = 0};
    player.ask(reset);
    EXPECT_EQ(player.warning(), "次数用完后才能重置");
    const int rank = lose(2);
    EXPECT_GT(rank, 0);
    EXPECT_EQ(player.ask(RankRequest{.type = RankType::Unlimit}).myRank, rank);
    // One floor is less than the two of the run before, so there is no new rank to tell.
    EXPECT_EQ(lose(1), 0);
    EXPECT_EQ(stateOf(player).snap->topID, 1);
    EXPECT_FALSE(begin(player, 1)) << "the day's three attempts are used up";

    player.edit([](Player& role) { role.record.vipLevel = 0; });
    // The VIP level is set to 0 and then to 3 so that the refusal and the success differ in
    // nothing else.
    EXPECT_TRUE(player.ask(reset).refused);
    player.edit([](Player& role) { role.record.vipLevel = 3; });
    EXPECT_EQ(player.ask(reset).result, 1);
    EXPECT_TRUE(begin(player, 1));
    EXPECT_TRUE(player.ask(reset).refused) << "once a day at this VIP level";
}

TEST(Endless, ABonusStandsUntilItIsBoughtOrTheFloorIsWon) {
    TestPlayer player("veteran");
    climb(player, 1, 2);
    const auto offers = player.ask(GetUnlimitedPropertyRequest{.ceng = 3}).tempIds;
    ASSERT_EQ(offers.size(), 3u);
    // Asking again must not draw other offers, or a player could go on until a good one came.
    EXPECT_EQ(player.ask(GetUnlimitedPropertyRequest{.ceng = 3}).tempIds, offers);
    const Row& cheap = DataManager::requireItem("Jiacheng", "tempID", offers[0]);
    EXPECT_FALSE(player.ask(ChoiceUnlimitedPropertyRequest{.tempID = offers[0]}).refused);
    // One purchase ends the offer, even if the stars would pay for another.
    EXPECT_TRUE(player.ask(ChoiceUnlimitedPropertyRequest{.tempID = offers[1]}).refused);

    const auto state = stateOf(player);
    // The two counts part here: totalStar is what can still be spent, while currentStar keeps the
    // 6 stars won on two floors.
    EXPECT_EQ(state.totalStar, 6 - cheap.integer("costStar"));
    EXPECT_EQ(state.currentStar, 6);
    EXPECT_FALSE(state.snap->isProp);
    const auto& run = *state.snap;
    // Adding the four up spares the test from knowing which of them the drawn bonus raises.
    EXPECT_EQ(run.hp + run.attack + run.defense + run.speed, cheap.integer("propNum"));

    // After floor 7 an offer stands for floor 8. Winning that floor without buying makes it lapse.
    climb(player, 3, 7);
    EXPECT_TRUE(stateOf(player).snap->isProp);
    climb(player, 8, 8);
    EXPECT_FALSE(stateOf(player).snap->isProp);
}

TEST(Endless, AFloorsRewardIsPaidWhenItIsReachedAndOnlyToldAfterwards) {
    TestPlayer player("veteran");
    climb(player, 1, 4);
    // Taken right before floor 5, so that the difference shows what reaching it paid.
    const Account before = player.account();
    climb(player, 5, 5);
    const auto reward = player.ask(GetUnlimitedRewardRequest{});
    // The second request comes before the comparison on purpose: if asking paid as well, the money
    // and goods below would be too many.
    player.ask(GetUnlimitedRewardRequest{});
    EXPECT_GT(reward.moneyBill, 0);
    EXPECT_EQ(player.account().record.money, before.record.money + reward.moneyBill);
    for (const RewardSnap& prize : reward.snaps) {
        const Award kind = goods(prize.id, 1);
        EXPECT_EQ(countOf(player.account(), kind), countOf(before, kind) + prize.number);
    }
    climb(player, 6, 6);
    EXPECT_TRUE(player.ask(GetUnlimitedRewardRequest{}).refused);
}

TEST(Endless, TheLastFloorEndsTheRun) {
    TestPlayer player;
    // A low level and a fresh account, so the run rests on the reports alone.
    player.edit([](Player& role) { role.record.level = 14; });
    climb(player, 1, 99);
    ASSERT_TRUE(begin(player, 100));
    EXPECT_EQ(finish(player, 100, true).type, 1) << "the new rank";
    // The run is over and the next one starts from the first floor.
    EXPECT_EQ(stateOf(player).snap->topID, 1);
    // 100 floors with 3 stars each at difficulty 1.
    EXPECT_EQ(player.ask(RankRequest{.type = RankType::Unlimit}).unlimitRankDataList.front().star, 300);
    const UnlimitedRankSnap first = player.ask(GetUnlimitedRankRequest{}).snaps.front();
    EXPECT_EQ(first.star, 300);
    EXPECT_EQ(first.ceng, 100);
}

// The daily copies

int attemptsAt(TestPlayer& player, int kind) {
    // The reply is kept in a local because findBy points into it. The kind has to be among the
    // copies sent.
    const auto snaps = player.ask(OpenDailyCopyRequest{}).dailyCopySnaps;
    return findBy(snaps, &DailyCopySnap::type, kind)->left;
}

TEST(DailyCopies, AWinTakesAnAttemptAndNeedsAnEntryOnTheRightDay) {
    TestPlayer player("veteran");
    // Copy 110 is open on Tuesdays, Thursdays and Saturdays.
    while (base::Clock::toLocal(base::Clock::now()).weekday != 1) base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_TRUE(player.ask(EnterCopyRequest{.copyID = 110}).refused);
    base::Clock::advance(TestPlayer::kDayMs);
    player.edit([](Player& role) { role.record.level = 9; });
    EXPECT_TRUE(player.ask(EnterCopyRequest{.copyID = 110}).refused);
    player.edit([](Player& role) { role.record.level = 10; });

    const CopyFinishRequest won{.copyID = 110, .isWin = true, .pickMoney = 0};
    // The level is sufficient by now, so the refusal comes from the missing entry.
    EXPECT_TRUE(player.ask(won).refused);
    EXPECT_EQ(player.ask(EnterCopyRequest{.copyID = 110}).result, 1);
    const auto awards = player.ask(won).guanKaAwardSnap;
    ASSERT_TRUE(awards && !awards->fixBonusIDs.empty());
    // The repeated report tells the same awards again, and the attempts below are down by one, not
    // two.
    EXPECT_EQ(player.ask(won).guanKaAwardSnap->fixBonusCounts, awards->fixBonusCounts);
    EXPECT_EQ(attemptsAt(player, 4), 0);
    EXPECT_EQ(attemptsAt(player, 1), 20);
    EXPECT_TRUE(player.ask(EnterCopyRequest{.copyID = 110}).refused);
    base::Clock::advance(TestPlayer::kDayMs);
    // Wednesday: the attempt is back although the copy is closed that day.
    EXPECT_EQ(attemptsAt(player, 4), 1);

    // A battle over midnight takes the attempt of the day on which it was begun.
    base::Clock::advance(TestPlayer::kDayMs);
    // Entered on Thursday and reported on Friday. Friday's count stays at 1, so the win was
    // charged to Thursday.
    EXPECT_EQ(player.ask(EnterCopyRequest{.copyID = 110}).result, 1);
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_FALSE(player.ask(won).refused);
    EXPECT_EQ(attemptsAt(player, 4), 1);
}

// The battlefield

constexpr int kVeteransField = 5;

// Has an opponent matched and enters at once. The match is needed before every race, as the entry
// uses it up.
EnterBgRequest::Reply race(TestPlayer& player, Id mercenary = {}, int position = 0) {
    player.ask(GetVsRequest{.bgTempID = kVeteransField});
    return player.ask(EnterBgRequest{.bgTempID = kVeteransField, .employID = mercenary, .position = position});
}

TEST(Battlefield, ARaceTakesATicketAndARunAndPaysAtTheEntry) {
    TestPlayer player("veteran");
    const auto tickets = [&] { return countOf(player.account(), goods(kTicket, 1)); };
    EXPECT_TRUE(player.ask(EnterBgRequest{.bgTempID = kVeteransField, .employID = Id{}, .position = 0}).refused)
        << "nobody is matched";
    const std::string opponent = player.ask(GetVsRequest{.bgTempID = kVeteransField}).vs->name;
    // Opening the battlefield shows the matched opponent and does not draw another.
    EXPECT_EQ(player.ask(OpenBgRequest{.bgTempID = kVeteransField}).vs->name, opponent);

    // The account is copied before the race, so the ticket and the goods paid can both be read off
    // the difference.
    const Account before = player.account();
    const auto result = race(player);
    ASSERT_TRUE(result.a && result.b);
    EXPECT_EQ(tickets(), countOf(before, goods(kTicket, 1)) - 1);
    EXPECT_EQ(player.ask(BgTimesRequest{}).remainTimes, 4);
    EXPECT_FALSE(player.ask(OpenBgRequest{.bgTempID = kVeteransField}).vs);
    const auto bosses = DataManager::requireItem("BattleGroundTemp", "bGTempID", kVeteransField).integers("bosses");
    for (const BgSnap& side : {*result.a, *result.b}) {
        // A race is a series of battles, one for each boss of the field, and both sides have to
        // report on every one.
        EXPECT_EQ(side.videos.size(), bosses.size());
        EXPECT_EQ(side.battleResults.size(), bosses.size());
        EXPECT_EQ(side.bossTimeMss.size(), bosses.size());
    }
    for (std::size_t i = 0; i < result.ids.size(); ++i) {
        const Award kind = goods(result.ids[i], 1);
        EXPECT_EQ(countOf(player.account(), kind), countOf(before, kind) + result.counts[i]);
    }
    EXPECT_TRUE(player.ask(BgResetTimesRequest{}).refused) << "there are runs left";
    // With the first race these make five, the runs of a day, so the sixth is refused and a reset
    // becomes possible.
    for (int run = 0; run < 4; ++run) EXPECT_FALSE(race(player).refused);
    EXPECT_TRUE(race(player).refused);
    EXPECT_EQ(player.ask(BgResetTimesRequest{}).result, 1);

    // The reset has just given new runs, so it is the missing ticket that stops this race.
    player.edit([&](Player& role) { take(role, goods(kTicket, countOf(role, goods(kTicket, 1)))); });
    EXPECT_TRUE(race(player).refused);
    player.edit([](Player& role) { role.record.level = 70; });
    EXPECT_TRUE(race(player).refused);
}

TEST(Battlefield, TheOpponentDoesNotDependOnWhatIsSaved) {
    // Starts from the same prepared account at each call, so the change is the only difference
    // between two opponents.
    const auto opponent = [](const std::function<void(Player&)>& change) {
        TestPlayer player("veteran");
        player.edit(change);
        return player.ask(GetVsRequest{.bgTempID = kVeteransField}).vs->name;
    };
    const std::string usual = opponent([](Player&) {});
    // If the saved line-up counted, a player could weaken it before the match and race with his
    // best troops.
    EXPECT_EQ(opponent([](Player& role) { role.formation.resize(1); }), usual) << "with one troop";
    EXPECT_EQ(opponent([](Player& role) {
                  role.leader().isUse = 0;
                  role.leaders.back().isUse = 1;
              }),
              usual)
        << "with a new commander";
}

/// Their armies differ in how fast they are for their strength.
TEST(Battlefield, WhoSendsHisBestTroopsWinsAboutEveryOtherRace) {
    constexpr int kDays = 8;
    constexpr int kRacesADay = 5;
    for (const auto& [account, field] : {std::pair{"comrade", 2}, std::pair{"veteran", kVeteransField}}) {
        TestPlayer player(account);
        player.edit([](Player& role) {
            // Eight days of five races need 40 tickets, all granted at the start.
            grant(role, goods(kTicket, kDays * kRacesADay));
            // Puts the strongest troops first, so the order of the formation follows their
            // strength.
            std::ranges::sort(role.formation, std::greater{}, [&](const FormationGridSnap& slot) {
                return role.findSoldier(slot.soldierID)->fightValue;
            });
        });
        int wins = 0;
        for (int race = 0; race < kDays * kRacesADay; ++race) {
            // The day changes before races 0, 5, 10 and so on, which gives every group of five its
            // full number of runs.
            if (race % kRacesADay == 0) base::Clock::advance(TestPlayer::kDayMs);
            player.ask(GetVsRequest{.bgTempID = field});
            const auto result = player.ask(EnterBgRequest{.bgTempID = field});
            ASSERT_FALSE(result.refused) << player.warning();
            wins += result.isWin;
        }
        // Of 40 races, 13 to 31 may be won: 40 * 3 / 10 = 12 and 40 * 8 / 10 = 32 are both
        // excluded. The range is wide because the armies suit the races differently.
        EXPECT_GT(wins, kDays * kRacesADay * 3 / 10) << account;
        EXPECT_LT(wins, kDays * kRacesADay * 8 / 10) << account;
    }
}

TEST(Battlefield, OnlyTheMercenaryWhoWasHiredRacesAndOnlyOnce) {
    TestPlayer player("veteran");
    const auto offers = player.ask(HireListRequest{.type = 1}).snaps;
    // Being on offer is not enough; he has to be hired before he may race.
    EXPECT_TRUE(race(player, offers[0].employID, 9).refused);
    ASSERT_TRUE(player.ask(GuYongHireRequest{.employID = offers[0].employID}).snap);
    // His slot is taken, so he stands elsewhere, and the player's card stays.
    const int taken = player.account().formation[0].serial;
    const auto result = race(player, offers[0].employID, taken);
    ASSERT_FALSE(result.refused);
    int fielded = 0;
    for (const auto slot :
         {&VArmy::s1, &VArmy::s2, &VArmy::s3, &VArmy::s4, &VArmy::s5, &VArmy::s6, &VArmy::s7, &VArmy::s8, &VArmy::s9}) {
        // A place of the army is optional, so the filled ones are counted through pointers to the
        // nine members. The total must not grow by the mercenary.
        fielded += (result.a->videos[0].left.army.*slot).has_value();
    }
    EXPECT_EQ(fielded, LineUp::kUnitsOnAMap) << "he is one of them";
    // The hire is used up by the one race, so he is refused even on another position.
    EXPECT_TRUE(race(player, offers[0].employID, 9).refused);
}

}  // namespace
}  // namespace salient::server
