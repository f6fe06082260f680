/*
 * Tests the older card widgets in a signed-in scene. Cards are put into the shared player state
 * first, then a picker, an advance page or a skill list is opened, and the shown nodes are read
 * back from the tree. Touches go through the director, and the helpers let the screen settle
 * before anything is read.
 */
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Layer/Legacy/Cards/UpStarList.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Older/ManoeuveringCard.h"
#include "engine/Text/Label.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

class OlderCardsTest : public test::SignedIn {
protected:
    CardPicker* openPicker(CardPick mode) {
        auto* picker = director.runningScene()->add(Routes::cardPicker(mode));
        picker->open();
        settle();
        return picker;
    }

    /// The cards that a node shows, column by column.
    static std::vector<const ManoeuveringCard*> cardsIn(const Node& node) {
        std::vector<const ManoeuveringCard*> cards;
        for (const Node* child : node.children()) {
            // A hidden card is left out, but the search still goes down into its children.
            if (const auto* card = dynamic_cast<const ManoeuveringCard*>(child); card && card->isVisible()) {
                cards.push_back(card);
            }
            for (const ManoeuveringCard* inner : cardsIn(*child)) cards.push_back(inner);
        }
        return cards;
    }

    void drag(Vec2 from, Vec2 travel) {
        director.touches().press(from);
        director.touches().move(from + travel);
        director.touches().release(from + travel);
        settle();
    }
};

TEST_F(OlderCardsTest, TheListPutsFieldedCardsFirstThenLevelsThenQualities) {
    const auto add = [](int id, int tempID, int level) {
        playerState().soldierSnapList[Id{id}] = card(Id{id}, tempID);
        playerState().soldierSnapList[Id{id}].level = level;
    };
    add(11, 133, 20);  // S
    add(12, 102, 30);  // B
    add(13, 132, 20);  // A
    CardPicker* picker = openPicker(CardPick::One);
    picker->setData([](int) {
        return std::vector<PickableCard>{{kGun}, {Id{13}}, {Id{11}}, {Id{12}}, {kTank, true}, {Id{404}}};
    });
    settle();
    std::vector<Id> order;
    for (const ManoeuveringCard* shown : cardsIn(*picker)) order.push_back(shown->par().soldierID);
    // The tank is fielded and leads. Level 30 beats 20 despite its lower quality B, then S beats A
    // at equal levels, and the gun comes last. Id 404 was not put into the player state and shows
    // no card.
    EXPECT_EQ(order, (std::vector{kTank, Id{12}, Id{11}, Id{13}, kGun}));
    EXPECT_EQ(picker->card1(), cardsIn(*picker).front()->background());
}

TEST_F(OlderCardsTest, ACardIsPickedByATapThatHoldsStillSideways) {
    // This makes the gun a new card, so that the pick has a mark to clear.
    TroopRead::checkNewCard(kGun);
    const CardPicker* picker = openPicker(CardPick::One);
    const ManoeuveringCard* gun = cardsIn(*picker).front();
    const Node* mark = gun->find("newMark");
    const Vec2 middle = gun->background()->worldBounds().center();

    // Moving 6 sideways is already too much for a tap, while 5 still passes, even with 30 along
    // the other axis.
    drag(middle, {6, 0});
    EXPECT_TRUE(!gun->isShow() && mark->isVisible());
    drag(middle, {5, 30});
    EXPECT_TRUE(gun->isShow() && !mark->isVisible());
}

TEST_F(OlderCardsTest, TheAdvanceNeverOffersAStageBelowTheCards) {
    // At stage 7 both sides show the seventh: the target may equal the card's stage but not fall
    // below it.
    playerState().soldierSnapList[kGun].jieDuan = 7;
    Routes::openOlderAdvance(kGun);
    for (const char* side : {"card_1", "card_2"}) {
        EXPECT_EQ(director.runningScene()->find(side)->find<engine::Label>("jieduan_name")->text(), "七阶");
    }
}

TEST_F(OlderCardsTest, AnArrowPointsAtTheSkillsThatTheNextStarOpens) {
    auto* skills = director.runningScene()->emplace<UpStarList>(ListOptions{.size = {390, 350}, .spacing = 175});
    const Node* arrow = skills->children().back();
    std::vector<UpStarRow> rows;
    // Their first skill opens at star 2, and their second at star 3.
    for (const int troop : {101, 131}) {
        for (GroupSkillEntry& skill : groupSkillsOf(troop, 1)) rows.push_back({skill});
    }
    skills->update(rows);
    EXPECT_TRUE(arrow->isVisible());
    // The list is 350 high with 175 for a row, so two rows are in view. The rows open at stars 2,
    // 3, 2, 3, which puts the second troop's star 2 skill out of sight until this swap makes it
    // row two.
    std::swap(rows[1], rows[2]);
    skills->update(rows);
    EXPECT_FALSE(arrow->isVisible()) << "both are in view";
}

}  // namespace
}  // namespace salient
