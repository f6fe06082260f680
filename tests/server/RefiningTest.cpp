/*
 * Tests the two ways of improving equipment, raising its stars and refining its properties,
 * through the requests of a player. Each test begins with a new Workshop, whose bag has known
 * contents in known slots, so the costs can be read from what is left. States that would take long
 * to reach are written straight into the item's dyProperty text.
 */
#include <set>

#include "common/Protocol/Goods.h"
#include "common/Stats/DyProperty.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kRifle = 11004;  // of quality 4
constexpr int kPistol = 30003;

/// A rifle and a pistol lie in the bag, with what it takes to work on them.
struct Workshop : TestPlayer {
    // The bag is emptied first, and the order of the grant matters: the tests look for the rifle
    // in slot 0 and the pistol in slot 1. The 30 stones are item 2000 and the 5 blueprints item
    // 3001.
    Workshop() : TestPlayer("rookie") {
        edit([](Player& player) {
            player.bag.clear();
            setLevel(player, 30);
            player.record.gold = 1000;
            grant(player, "1,11004,1|1,30003,1|1,2000,30|1,3001,5");
        });
    }

    // Fills in what both kinds of request share. The item lies in the bag, so the ids of soldier
    // and leader stay empty.
    template <class Request>
    Request about(int slot, int tempID) const {
        return {
            .slotNum = slot, .equipTempID = tempID, .soldierID = Id{}, .leaderID = Id{}, .locationType = Location::Bag};
    }
    // Type 1 pays with a stone and type 2 with diamonds.
    bool rise(Byte consumeType) {
        auto wish = about<EquipUpStarRequest>(0, kRifle);
        wish.consumeType = consumeType;
        return ask(wish).result == 1;
    }
    // The locks are codes of properties, not their places in the list.
    bool refine(std::vector<int> locks = {}) {
        auto wish = about<EquipMagicRequest>(0, kRifle);
        wish.locks = std::move(locks);
        return ask(wish).result == 1;
    }
    DyProperty property() { return DyProperty::parse(account().bag.at(0).snap->dyProperty); }
    int held(int tempID) { return countItems(account(), tempID); }
};

TEST(Refining, AStarTakesStonesOrDiamondsAndKeepsWhatIsLeftOver) {
    Workshop player;
    EXPECT_TRUE(player.rise(1));
    EXPECT_EQ(player.held(2000), 29);
    EXPECT_GE(player.property().exp, 10);
    EXPECT_LE(player.property().exp, 40);
    EXPECT_FALSE(player.rise(3));

    // No star yet and 49 exp, close enough for a single rise to bring the first star.
    player.edit([](Player& account) { account.bag.at(0).snap->dyProperty = "0|49"; });
    EXPECT_TRUE(player.rise(2));
    EXPECT_EQ(player.account().record.gold, 980);
    EXPECT_GE(player.property().star, 1);

    player.edit([](Player& account) { account.bag.at(0).snap->dyProperty = "9|3999#2,5,1"; });
    EXPECT_TRUE(player.rise(1));
    // The last star leaves no exp over, and the refined property behind the # is untouched.
    EXPECT_EQ(player.property(), (DyProperty{.star = 10, .refined = {{2, 5, 1}}}));
    EXPECT_FALSE(player.rise(1)) << "there is no eleventh";
    auto pistol = player.about<EquipUpStarRequest>(1, kPistol);
    pistol.consumeType = 1;
    EXPECT_TRUE(player.ask(pistol).refused);
}

TEST(Refining, LocksKeepPropertiesAndTheOthersAreDrawnAnew) {
    Workshop player;
    EXPECT_FALSE(player.refine({2})) << "it has nothing to lock yet";
    EXPECT_TRUE(player.refine());
    const auto first = player.property().refined;
    ASSERT_EQ(first.size(), 4u);
    // A set drops duplicates, so four entries prove that no property was drawn twice.
    std::set<int> codes;
    for (const RefinedProperty& property : first) codes.insert(property.code);
    EXPECT_EQ(codes.size(), 4u);

    EXPECT_TRUE(player.refine({first[1].code, first[3].code}));
    const auto second = player.property().refined;
    // A locked property keeps its place as well as its value, which is why the same indexes are
    // compared.
    EXPECT_EQ(second[1], first[1]);
    EXPECT_EQ(second[3], first[3]);
    EXPECT_NE(second, first);
    // Two refinings went through, and 5 - 2 leaves 3. The attempt that was refused at the start
    // has cost nothing.
    EXPECT_EQ(player.held(3001), 3);
    EXPECT_EQ(player.account().record.gold, 980);

    // With all four locked there would be nothing left to draw, and the same code may not be given
    // twice. Neither attempt uses up a blueprint, as the three refinings below show.
    EXPECT_FALSE(player.refine({second[0].code, second[1].code, second[2].code, second[3].code}));
    EXPECT_FALSE(player.refine({second[0].code, second[0].code}));
    EXPECT_TRUE(player.refine());
    EXPECT_TRUE(player.refine());
    EXPECT_TRUE(player.refine());
    EXPECT_FALSE(player.refine()) << "the blueprints are used up";
}

}  // namespace
}  // namespace salient::server
