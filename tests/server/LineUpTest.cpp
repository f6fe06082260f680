/*
 * Sends formation and mercenary requests through a TestPlayer and compares the replies and the
 * stored account with what is expected. The formation test reads a reply as pairs of place and
 * card, in the order of the list. The mercenary test follows one offer through hiring, picking and
 * starting a battle, and watches the purse and the list of offers. Within a test the steps share
 * one player, so a step starts from what the one before it left behind.
 */
#include "common/Protocol/Guild.h"
#include "common/Rules/GuildRules.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

using Grid = std::vector<std::pair<int, Id>>;

// Keeps the reply's own order instead of sorting by place, so a comparison fails if either a place
// or the order of the list changes.
Grid gridOf(const FormationReply& reply) {
    Grid grid;
    for (const FormationGridSnap& slot : reply.formationGridSnaps) grid.emplace_back(slot.serial, slot.soldierID);
    return grid;
}

TEST(LineUp, CardsKeepTheirPlacesAndTheListKeepsItsOrder) {
    TestPlayer player;
    Id a, b, c, d;
    player.edit([&](Player& account) {
        for (Id* id : {&a, &b, &c, &d}) *id = addSoldier(account, 133).soldierID;
    });

    EXPECT_EQ(gridOf(player.ask(FilterFormationRequest{.soldierIDs = {a, b}})), (Grid{{1, a}, {4, b}}));
    // b keeps place 4, and c moves into place 1, which a has left. The list follows the request,
    // so 4 comes before 1.
    EXPECT_EQ(gridOf(player.ask(FilterFormationRequest{.soldierIDs = {b, c}})), (Grid{{4, b}, {1, c}}));
    // a does not get its old place 1 back, since c holds it now. It takes 7 and goes to the end of
    // the list.
    EXPECT_EQ(gridOf(player.ask(OnFormationRequest{.soldierID = a})), (Grid{{4, b}, {1, c}, {7, a}}));
    EXPECT_TRUE(player.ask(OnFormationRequest{.soldierID = d}).refused) << "three slots are open";
    // The card that comes in inherits both the place and the position in the list: d stands at 4
    // and comes first, as b did.
    EXPECT_EQ(gridOf(player.ask(ExchangeFormationRequest{.onSoldierID = d, .offSoldierID = b})),
              (Grid{{4, d}, {1, c}, {7, a}}));
    // The others do not close up: 4 and 7 stay as they are when 1 falls empty.
    EXPECT_EQ(gridOf(player.ask(OffFormationRequest{.soldierID = c})), (Grid{{4, d}, {7, a}}));

    EXPECT_TRUE(player.ask(OffFormationRequest{.soldierID = c}).refused);
    // A list is refused as a whole, even if it holds a valid card: a alone would do, but not a
    // twice or a beside Id(7).
    for (const std::vector<Id>& ids : {std::vector<Id>{}, {a, a}, {a, Id(7)}, {Id()}, std::vector<Id>(10, a)}) {
        EXPECT_TRUE(player.ask(FilterFormationRequest{.soldierIDs = ids}).refused);
    }

    // Places say nothing of the player's order, in which newcomers are last.
    player.ask(ChangeFormationRequest{.formationGridSnaps = {{1, b}, {4, a}, {9, d}}});
    std::vector<Id> order;
    for (const FormationGridSnap& slot : player.enter().formationGridSnapList) order.push_back(slot.soldierID);
    // Before the change the order was d, a. Both keep it although their places are now 9 and 4,
    // and b comes last in spite of place 1.
    EXPECT_EQ(order, (std::vector{d, a, b}));
}

TEST(LineUp, AMercenaryIsPaidWhenTheBattleBeginsAndEachLenderLendsOnceADay) {
    TestPlayer player;
    const auto offers = [&] { return player.ask(HireListRequest{.type = 1}).snaps; };
    const std::vector<EmploySnap> atFirst = offers();
    const EmploySnap& offer = atFirst.at(0);
    const GuYongHireRequest hire{.employID = offer.employID};
    const int purse = player.account().record.money;

    const auto price = static_cast<int>(hirePrice(offer));
    const auto pick = [&] {
        // Asks for the player's own first card alone. The first pick after a hire still takes the
        // mercenary into battle; a second pick without a new hire drops him, and then the start
        // costs nothing.
        player.ask(FilterFormationRequest{.soldierIDs = {player.account().formation[0].soldierID}});
    };
    const auto enter = [&] { return player.ask(EnterGuanKaRequest{.guanKaTempID = 1}).result == 1; };

    // He who could not start has not paid, nor does the next battle cost him the mercenary of the last.
    EXPECT_EQ(player.ask(hire).snap.value().soldierID, offer.soldierID);
    pick();
    EXPECT_EQ(player.account().record.money, purse);
    pick();
    EXPECT_TRUE(enter());
    EXPECT_EQ(player.account().record.money, purse);

    // Expects the purse to be full beforehand, because it compares with purse - price. That is why
    // the money is put back before the second call.
    const auto fight = [&] {
        EXPECT_TRUE(player.ask(hire).snap);
        pick();
        EXPECT_TRUE(enter());
        EXPECT_EQ(player.account().record.money, purse - price);
    };
    fight();
    EXPECT_TRUE(enter()) << "another attempt";
    EXPECT_EQ(player.account().record.money, purse - price);
    EXPECT_FALSE(player.account().findSoldier(offer.soldierID));
    EXPECT_EQ(offers().size(), atFirst.size() - 1);
    EXPECT_TRUE(player.ask(hire).refused);

    // A client that has lost something may never have heard that the battle could begin.
    player.enter();
    // Entering the game again before the battle is reported gives the lender back to the list.
    EXPECT_EQ(offers().size(), atFirst.size());
    player.edit([](Player& account) { account.record.money = 0; });
    pick();
    EXPECT_TRUE(enter());
    // The purse was emptied after the re-entry, so these coins can come from nothing but the
    // refund: 0 + price, paid by the time the next battle starts.
    EXPECT_EQ(player.account().record.money, price);
    player.edit([=](Player& account) { account.record.money = purse; });

    // Or it has won, and reports it now.
    fight();
    player.enter();
    player.ask(GuanKaFinishRequest{.guanKaTempID = 1, .isWin = true, .starLevel = 1});
    // The win is reported after the re-entry and still counts, so this time the lender stays used
    // up.
    EXPECT_EQ(offers().size(), atFirst.size() - 1);

    base::Clock::advance(TestPlayer::kDayMs);
    player.edit([](Player& account) { account.record.money = 0; });
    // The full list below shows that the lenders are free again on the new day, so it is the empty
    // purse that stands in the way.
    EXPECT_TRUE(player.ask(hire).refused);
    EXPECT_EQ(offers().size(), atFirst.size());
}

}  // namespace
}  // namespace salient::server
