/*
 * Tests the robbery of fragments from its opening to the losses that a robber suffers in turn. The
 * requests build on each other: ChangeEsRequest draws up a list of opponents for one fragment, and
 * BattleRequest then attacks a place in that list for the same fragment. Hours and days are passed
 * by moving base::Clock, so live points, truces and nightly robberies can be checked at once. Each
 * test works with a Robber of its own.
 */
#include <algorithm>

#include "common/Protocol/DuoBao.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Qualifying.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kWanted = 40131;  // the first fragment of the coat 30103
constexpr int kCoat = 30103;
// The last place in a list of five that begins with the strongest.
constexpr Byte kWeakest = 4;

/// A player of the level that opens the robbery, with an army that suits it.
struct Robber : TestPlayer {
    explicit Robber(int level = 16) : TestPlayer("rookie") {
        edit([=](Player& player) {
            setLevel(player, level);
            player.record.gold = 1000;
            // The troops are raised along with the player, or he would meet opponents of his level
            // with a beginner's army.
            for (SoldierSnap& card : player.soldiers) {
                card.level = level;
                card.jieDuan = 3;
                equip(player, card, 3);
            }
        });
    }

    // Category 1 only asks for the points and buys none.
    int livePoints() { return ask(BuyLivePointRequest{.cat = 1}).curLivePoint; }
    // With -1 the request tells the time left and adds no truce.
    int truce() { return ask(FbcRequest{.isGold = -1}).remainSec; }
    int held(int fragment) { return countItems(account(), fragment); }
    // Reading has an effect: lines that were sent once do not come again until he enters anew.
    std::vector<DuoBaoLogSnap> log() { return ask(ViewDuoBaoLogRequest{}).duoBaoLogSnaps; }
    // Needs a list for kWanted to have been asked for last, otherwise the server refuses.
    BattleRequest::Reply rob(Byte index = kWeakest) {
        return ask(BattleRequest{.splitTempID = kWanted, .index = index});
    }
};

TEST(Robbery, TheFirstWinCompletesTheFirstSet) {
    for (const int level : {16, 25, 45}) {
        Robber player(level);
        EXPECT_EQ(player.ask(DuoBaoOpenRequest{}).isSuc, 1);
        // Opened a second time on purpose: the count below must still be 1.
        EXPECT_EQ(player.ask(DuoBaoOpenRequest{}).isSuc, 1);
        EXPECT_EQ(player.held(40132), 1) << "they are given once";
        const auto targets = player.ask(ChangeEsRequest{.splitTempID = kWanted}).playerVsSnapList;
        ASSERT_EQ(targets.size(), 5u);
        EXPECT_GT(targets[0].fight, targets[4].fight);

        const auto battle = player.rob();
        ASSERT_TRUE(battle.vobj);
        EXPECT_EQ(battle.splitTempID, kWanted) << "at level " << level;
        EXPECT_EQ(battle.guanKaRandomSnapList.size(), 3u);
        // A robbery costs 2 of the 20 points.
        EXPECT_EQ(player.livePoints(), 18);
        EXPECT_TRUE(player.rob().refused) << "he has it now";
        EXPECT_EQ(player.ask(ProductEquipRequest{.equipTempID = kCoat}).result, 1);
        EXPECT_EQ(player.held(kCoat), 1);
        EXPECT_EQ(player.held(kWanted), 0);
    }
}

TEST(Robbery, TheOpponentsDoNotDependOnWhatIsSaved) {
    // Sets up a new player for each call, applies the change before the list is asked for, and
    // returns the strengths in the order of the list. Equal results therefore mean that the change
    // had no influence.
    const auto strengths = [](const std::function<void(Player&)>& change) {
        Robber player(45);
        player.edit([&](Player& account) {
            // Gives him a second commander, whom the last case below puts in charge.
            addLeader(account, 115);
            promote(account, account.leaders.front());
            change(account);
        });
        std::vector<int> fights;
        for (const PlayerVsSnap& target : player.ask(ChangeEsRequest{.splitTempID = kWanted}).playerVsSnapList)
            fights.push_back(target.fight);
        return fights;
    };
    const std::vector<int> usual = strengths([](Player&) {});
    EXPECT_EQ(strengths([](Player& account) { account.formation.resize(1); }), usual) << "with one troop";
    EXPECT_EQ(strengths([](Player& account) {
                  // The mark is moved from one commander to the other, so that only one is in use.
                  account.leader().isUse = 0;
                  account.leaders.back().isUse = 1;
              }),
              usual)
        << "with a new commander";
}

TEST(Robbery, OnlyAMissingFragmentOfAKnownRecipeCanBeRobbed) {
    Robber player;
    const auto list = [&](int fragment) { return player.ask(ChangeEsRequest{.splitTempID = fragment}); };
    EXPECT_TRUE(list(40141).refused) << "nobody has told him of the general's coat";
    // One fragment of a set is enough to make its recipe known. The others can then be robbed, but
    // not the one he already holds.
    player.edit([](Player& account) { grant(account, "1,40142,1"); });
    EXPECT_FALSE(list(40141).refused);
    EXPECT_TRUE(list(40142).refused);
    EXPECT_TRUE(list(2101).refused) << "a metal is no fragment";
    EXPECT_TRUE(player.rob().refused) << "the list is for another fragment";
}

TEST(Robbery, LivePointsComeBackWithTimeLevelsAndDiamonds) {
    Robber player;
    player.ask(ChangeEsRequest{.splitTempID = kWanted});
    // With a single troop against the strongest opponent he should keep losing. A win would bring
    // him the fragment, and the next robbery would be refused, as in the first test.
    player.edit([](Player& account) { account.formation.resize(1); });
    // Ten robberies at 2 points each use up all 20, whether won or lost.
    for (int robbery = 0; robbery < 10; ++robbery) EXPECT_TRUE(player.rob(0).vobj);
    EXPECT_EQ(player.livePoints(), 0);
    EXPECT_TRUE(player.rob(0).refused);
    // Fifty minutes bring back 2 points.
    base::Clock::advance(50 * 60'000);
    EXPECT_EQ(player.livePoints(), 2);

    const int gold = player.account().record.gold;
    // For category 3 the reply holds the price in curLivePoint, not the points. Category 2 then
    // pays those 20 diamonds for 10 points, which makes 2 + 10 = 12, and the next purchase would
    // cost 30.
    EXPECT_EQ(player.ask(BuyLivePointRequest{.cat = 3}).curLivePoint, 20);
    EXPECT_EQ(player.ask(BuyLivePointRequest{.cat = 2}).curLivePoint, 12);
    EXPECT_EQ(player.account().record.gold, gold - 20);
    EXPECT_EQ(player.ask(BuyLivePointRequest{.cat = 3}).curLivePoint, 30);
    // One more than the level needs, so he rises, and that fills the points from 12 up to 20.
    player.edit([](Player& account) { gainExp(account, account.record.expOfUpgrade + 1); });
    EXPECT_EQ(player.livePoints(), 20);
}

TEST(Robbery, TrucesAddUpAndEndWithARobbery) {
    Robber player;
    player.edit([](Player& account) { grant(account, "1,9118,1"); });
    // The one item granted gives four hours and is gone afterwards, so the second try is refused.
    EXPECT_EQ(player.ask(FbcRequest{.isGold = 0}).remainSec, 4 * 3600);
    EXPECT_TRUE(player.ask(FbcRequest{.isGold = 0}).refused);
    // Adds four hours to those still running instead of starting anew.
    EXPECT_EQ(player.ask(FbcRequest{.isGold = 1}).remainSec, 8 * 3600);
    base::Clock::advance(TestPlayer::kHourMs);
    EXPECT_EQ(player.truce(), 7 * 3600);
    EXPECT_TRUE(player.rob().refused);
    EXPECT_EQ(player.truce(), 7 * 3600) << "he has robbed nobody";
    player.ask(ChangeEsRequest{.splitTempID = kWanted});
    // The result does not matter here: the attack itself ends the truce.
    player.rob();
    EXPECT_EQ(player.truce(), 0);
}

TEST(Robbery, ARobberLosesAFragmentADayButNoLastOne) {
    Robber player;
    player.ask(DuoBaoOpenRequest{});
    // With two that he has already, these four make the 6 counted below.
    player.edit([](Player& account) { grant(account, "1,40031,1|1,40032,1|1,40033,1|1,40231,1"); });
    const auto fragments = [&] {
        int count = 0;
        for (const BagGoodsSnap& place : player.account().fragments) count += place.count;
        return count;
    };
    // Moves the clock and then sends a request, so that the server deals with the player at the
    // new time.
    const auto passHours = [&](int hours) {
        base::Clock::advance(hours * TestPlayer::kHourMs);
        player.ask(RedPointRequest{});
    };
    passHours(24);
    EXPECT_EQ(fragments(), 6) << "he has robbed nobody yet";

    player.ask(ChangeEsRequest{.splitTempID = 40331});
    player.ask(BattleRequest{.splitTempID = 40331, .index = 0});
    // Counted after the battle, so that a fragment won there does not disturb the comparison.
    const int before = fragments();
    // Fetches the lines written so far; the single line expected below must come from the night.
    player.log();
    passHours(11);
    // Two truces of four hours cover the hours from 11 to 19 after the robbery. At 21 hours, when
    // they are checked, they have run out, and the night went by without a loss.
    for (int truces = 0; truces < 2; ++truces) player.ask(FbcRequest{.isGold = 1});
    passHours(10);
    EXPECT_EQ(player.truce(), 0);
    EXPECT_EQ(fragments(), before) << "a truce over the night keeps the robbers away";
    passHours(24);
    EXPECT_EQ(fragments(), before - 1);
    const auto points = player.pushes<RedPointNotify>();
    // Counts by the key of each notice: he must have been told of the robbery.
    EXPECT_TRUE(std::ranges::count(points, CommonRedPoint::Type::RobResource, &RedPointNotify::key));
    const auto lines = player.log();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].content.substr(0, 2), "2#");
    // createTime is in milliseconds, while toLocal is given seconds.
    EXPECT_LT(base::Clock::toLocal(lines[0].createTime / 1000).hour, 5) << "when he slept, not when he came back";
    EXPECT_TRUE(player.log().empty()) << "each line is sent once";
    // Entering again makes the old lines available once more.
    player.enter();
    EXPECT_FALSE(player.log().empty());
    passHours(24);
    EXPECT_EQ(fragments(), before - 1) << "one is left of the coat, and the pistol is whole";
}

TEST(Robbery, ShowsThePlayersAmongTheOpponents) {
    Robber player;
    player.ask(ChangeEsRequest{.splitTempID = kWanted});
    // Places count from 1, unlike the index of a robbery, and ext names the fragment whose list is
    // meant. With five opponents, place 6 lies beyond the end.
    const auto look = [&](int place) {
        return player.ask(LookFormationRequest{.roleID = Id{place}, .fucID = 2, .ext = std::to_string(kWanted)});
    };
    EXPECT_FALSE(look(1).formationGridSnaps.empty());
    EXPECT_TRUE(look(5).formationGridSnaps.empty()) << "a computer's army is in the list";
    EXPECT_TRUE(look(6).refused);
}

}  // namespace
}  // namespace salient::server
