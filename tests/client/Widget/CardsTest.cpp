/*
 * Checks the card widgets by what a player would see and touch. looks() flattens a node into a
 * line of words, shows() searches that line, and detailAfter() sends a touch and gives the detail
 * popup that it leaves open. Most tests fill one card several times in a row, because the main
 * risk is a picture, an id or a touch handler left from the previous fill. The widgets differ in
 * what they clear and what they keep, so the expectations of one card do not carry over to
 * another.
 */
#include "client/Com/EventHelper.h"
#include "client/Global/PlayerState.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "client/Widget/Card/NewGoodsCard.h"
#include "client/Widget/Older/EffMiniCard.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/Older/ManoeuveringCard.h"
#include "client/Widget/Older/NewMiniCard.h"
#include "common/Data/Tool.h"
#include "common/Stats/Parsers.h"
#include "engine/Skeleton/Skeleton.h"
#include "tests/client/Widget/Screen.h"

namespace salient {
namespace {

using enum Constant::TYPETAB;

constexpr Vec2 kMiddle{480, 320};
// An owned troop's id, kept apart from the small template numbers. The fixture stores a troop
// under it.
constexpr Id kOwned{9000000001};

/// All that can be seen on a node, each followed by a space: its texts, and the names of its pictures.
std::string looks(const Node& node) {
    // A hidden node hides its whole subtree, so visible children below it are left out as well.
    if (!node.isVisible()) return "";
    const auto* image = dynamic_cast<const ui::Image*>(&node);
    std::string seen = image ? image->image() : node.visibleText();
    // A skeleton is named by its current animation, marked with ~ so that it cannot be taken for a
    // text or a picture.
    if (const auto* skeleton = dynamic_cast<const engine::Skeleton*>(&node)) seen = "~" + skeleton->animation();
    if (!seen.empty()) seen += ' ';
    for (const Node* child : node.children()) seen += looks(*child);
    return seen;
}

testing::AssertionResult shows(const Node* node, std::initializer_list<std::string_view> present,
                               std::initializer_list<std::string_view> absent = {}) {
    // A missing node fails even if only absent words are asked for, so a popup that did not open
    // cannot pass.
    if (!node) return testing::AssertionFailure() << "there is no such node";
    // The leading space lets the first word match too. As words are searched with a space on both
    // sides, "1" is not found in "15".
    const std::string seen = ' ' + looks(*node);
    const auto has = [&](std::string_view word) { return seen.find(fmt::format(" {} ", word)) != seen.npos; };
    if (std::ranges::all_of(present, has) && std::ranges::none_of(absent, has)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "it shows" << seen;
}

class CardsTest : public Screen {
protected:
    CardsTest() {
        driver.login("veteran", drive::Driver::Landing::Backdrop);
        // The key and soldierID must agree. Later expectations such as 41, 5150 and ~star_sm7 come
        // from these values.
        playerState().soldierSnapList[kOwned] = {
            .soldierID = kOwned, .tempID = 132, .level = 41, .jieDuan = 4, .star = 7, .fightValue = 5150};
    }

    template <class Card, class... Args>
    Card* put(Args&&... args) {
        auto* card = driver.scene().emplace<Card>(std::forward<Args>(args)...);
        card->setPosition(kMiddle);
        return card;
    }

    /// The popup that a touch leaves open. Any earlier one closes by it.
    GoodsDetail* detailAfter(Vec2 from, Vec2 travel = {}) {
        // Press and release happen without a move between them, so travel is simply the distance
        // between the two points.
        Director::get().touches().press(from);
        Director::get().touches().release(from + travel);
        driver.step();
        Node* panel = driver.scene().tryFind("container/bg1");
        // Null means that no detail is open, which the tests use as a plain false.
        return panel ? panel->ancestor<GoodsDetail>() : nullptr;
    }
};

TEST_F(CardsTest, OneCardShowsEachTypeWithoutTracesOfTheLast) {
    auto* card = put<CardManager>(MINICARD_TYPE);
    // The 3 must not appear: an owned troop shows its level instead of a count.
    card->resetData(SOLDIER, kOwned, 3);
    EXPECT_TRUE(shows(card,
                      {"tank_1_4.png", "tongyong/dikuang_purper.png", "card/kuang07.png", "41", "5150",
                       "frame/tank.png", "~star_sm7", "~7"},
                      {"3"}));
    EXPECT_EQ(card->soldierID(), kOwned);

    card->resetData(SUIPIAN, 133, 15);
    EXPECT_TRUE(shows(card, {"猛犸重坦碎片", "icon/suipian.png", "15", "card/kuang04.png", "~5"},
                      {"1", "frame/tank.png", "~star_sm7"}));
    // Filling the card with fragments has to forget the owned id, or the card would still stand
    // for the troop.
    EXPECT_FALSE(card->soldierID());

    // A plain number names a template, while an Id names an owned troop. The template comes with
    // level 1 and no fight value.
    card->resetData(SOLDIER, 101);
    EXPECT_TRUE(
        shows(card, {"灰鹰步兵", "1", "tongyong/dikuang_grey.png", "card/kuang02.png", "~star_sm1"}, {"~5", "5150"}));

    // The same 101 under another type is another entry, so the type has to take part in each
    // lookup.
    card->resetData(ZHIHUIGUAN, 101, 2);
    EXPECT_TRUE(shows(card, {"generalico_b/101.png", "别洛娃"}, {"frame/shibing.png", "~star_sm1"}));

    card->resetData(GOODS, 14403, 1, CardSnap::of(GoodsSnap{.level = 9}));
    EXPECT_TRUE(shows(card, {"tongyong/dikuang_blue.png", "9", "frame/pao.png"}));

    card->resetData(MONEY, 2, 500);
    // Compares the whole line, so anything left from the five fills before it would fail here.
    EXPECT_EQ(looks(*card), "tongyong/dikuang_blue.png itemico_s/2.png card/kuang02.png 500 金币 ");

    // Without this, a bag count of 0 would make the next check say little. A fill without a count
    // shows the number in the bag.
    ASSERT_GT(PlayerInfo::getBagItemCountByID(8001), 0);
    card->resetData(GOODS, 8001);
    EXPECT_TRUE(shows(card, {std::to_string(PlayerInfo::getBagItemCountByID(8001))}));
}

TEST_F(CardsTest, WhatCannotBeFoundIsAnEmptyCardThatOpensNothing) {
    auto* card = put<CardManager>(GOODSCARD_TYPE);
    card->showClickTips();
    // The fills fail in different ways: an unknown item, an unknown type, an unowned id, and a
    // known troop at a jieDuan that cannot be shown.
    const std::function<void()> fills[] = {
        [&] { card->resetData(GOODS, 999999); },
        [&] { card->resetData(Constant::TYPETAB{77}, 1); },
        [&] { card->resetData(SOLDIER, Id{404}); },
        [&] { card->resetData(SOLDIER, 101, 1, CardSnap{.jieDuan = 8}); },
    };
    for (const auto& fill : fills) {
        // Each bad fill follows a good one, so it has to clear the card and not merely leave it
        // empty.
        card->resetData(SOLDIER, kOwned);
        fill();
        EXPECT_EQ(looks(*card), "card/huidi2.png ");
        EXPECT_FALSE(card->soldierID() || detailAfter(kMiddle));
    }
    // The id 0 is not a failed lookup: it turns the card into an add slot.
    card->resetData(GOODS, 0);
    EXPECT_TRUE(card->isAdd());
}

TEST_F(CardsTest, OnlyATapOnAVisibleCardOpensItsDetail) {
    auto* card = put<CardManager>(GOODSCARD_TYPE);
    card->resetData(GOODS, 8002, 1);
    EXPECT_FALSE(detailAfter(kMiddle));
    card->showClickTips();
    // Moving 6 up spoils the tap, while the next touch moves 40 sideways and 5 up and still
    // counts. A sideways travel of 60 is too much.
    EXPECT_FALSE(detailAfter(kMiddle, {0, 6}));
    EXPECT_TRUE(shows(detailAfter(kMiddle, {40, 5}), {"中级经验药水", "icon/jibi_xiao.png", "250"}));
    EXPECT_FALSE(detailAfter(kMiddle, {60, 0}));

    Node* list = put<Node>();
    list->setSize({100, 100});
    // From here on only touches inside the list count. The list reaches right and up from its
    // position, so 9 below and left of the middle is outside, though still on the card.
    card->setLocalNode(list);
    EXPECT_FALSE(detailAfter(kMiddle - Vec2{9, 9}));
    // The note about who wears the item takes the place of the price.
    card->isEquiped = "野牛";
    EXPECT_TRUE(shows(detailAfter(kMiddle + Vec2{9, 9}), {"icon/hongdian.png", "野牛已装备"}, {"250"}));
    card->setVisible(false);
    EXPECT_FALSE(detailAfter(kMiddle + Vec2{9, 9}));
}

TEST_F(CardsTest, TheDetailNamesFragmentsOmitsAPriceOfNothingAndStaysOnScreen) {
    EXPECT_TRUE(shows(GoodsDetail::open(105, ZHIHUIGUAN, {}, kMiddle), {"格罗莫夫碎片"}, {"icon/jibi_xiao.png"}));
    // A price of nothing hides both the coin and the number, so no bare 0 is left.
    EXPECT_TRUE(shows(GoodsDetail::open(8301, GOODS, {}, kMiddle), {"军饷袋"}, {"icon/jibi_xiao.png", "0"}));
    // The requested point lies beyond the left edge and too near the top. The box is pushed back
    // until its left side is at 0 and its top at 640.
    GoodsDetail* detail = GoodsDetail::open(101, SUIPIAN, {}, {-50, 630});
    EXPECT_TRUE(shows(detail, {"灰鹰步兵碎片", "集齐10个可以招募灰鹰步兵，也可用于提升军衔。"}));
    const Rect box = detail->find("bg1")->worldBounds();
    EXPECT_EQ(box.origin, (Vec2{0, 640 - box.size.height}));
}

TEST_F(CardsTest, AwardsAreRevealedAndClosingTellsTheStoryTheHookAndTheListeners) {
    auto* popup = driver.scene().emplace<AwardShow>(std::vector<AwardItem>(6, {GOODS, 8001, 2}), "领取物品", 12);
    // Splitting at a picture's name gives one part more than the name occurs, hence the - 1.
    const auto shownCards = [&] { return Tool::stringSplitNew(looks(*popup), "itemico_s/8001.png").size() - 1; };
    // The cards come one after another: one of the six at once, and five after a second.
    EXPECT_EQ(shownCards(), 1U);
    driver.wait(1);
    EXPECT_EQ(shownCards(), 5U);

    popup->setHelpTap(popup, says("hook"));
    EventHelper::addListener(&driver.scene(), Constant::Event::NET_TASK_AWARD_CLOSE, says("event"));
    touch(popup->find("btn_ok"));
    // The story opens before the hook and the listeners have been checked, and the step gives them
    // a frame to run.
    driver.expect("StoryTalkLayer");
    driver.step();
    EXPECT_EQ(heard, "hook event ");
}

TEST_F(CardsTest, TheLayoutCardsShowLevelsStarsAndGlows) {
    auto* goods = put<GoodsCardManager>();
    goods->resetData(102, SOLDIER);
    EXPECT_TRUE(shows(goods, {"Lv 1", "soldier_1_3.png"}, {"icon/pingtu.png"}));
    // Troop 102 has three stars, so the third is lit and the fourth is not.
    EXPECT_TRUE(goods->find("star3")->isShown() && !goods->find("star4")->isShown());
    goods->resetData(102, SUIPIAN, 8);
    EXPECT_TRUE(shows(goods, {"8", "icon/pingtu.png"}, {"card/star.png"}));
    EXPECT_EQ(goods->data()->name, "山地猎兵碎片");
    // A fill without arguments leaves just the grey background.
    goods->resetData();
    EXPECT_EQ(looks(*goods), "tongyong/dikuang_grey.png ");

    auto* troop = put<NewMiniCard>();
    troop->resetData(kOwned);
    // An unknown id leaves this card as it was, so Lv41 is still there. CardManager would show an
    // empty card instead.
    troop->resetData(Id{404});
    EXPECT_TRUE(shows(troop, {"Lv41", "tongyong/dikuang_purper.png", "~animation"}));
    // Two stars are too few for the glow, so the animation left from the first fill has to go.
    troop->setStar(2);
    EXPECT_TRUE(shows(troop, {}, {"~animation"}));
}

TEST_F(CardsTest, TheCompactCardKeepsItsTableAndItsTouchFromFillToFill) {
    auto* card = put<GoodsCard1>(GoodsCard1Desc{.id = kOwned, .pos = {}, .tableName = CardTable::kTroop});
    EXPECT_TRUE(shows(card, {"lv41", "huodebudui/bar_purper_02.png", "huodebudui/a.png", "tank_1_4.png"}));
    // This card refuses 6 upwards but accepts 6 sideways.
    EXPECT_FALSE(detailAfter(kMiddle, {0, 6}));
    EXPECT_TRUE(shows(detailAfter(kMiddle, {6, 0}), {"野牛中坦"}));

    // No table is named, so 101 is looked up in the troop table given at creation.
    card->resetData({.cardID = 101, .pingJie = 7, .isSplit = true, .isButton = CardTouch::Own});
    EXPECT_TRUE(shows(card, {"huodebudui/bar_orange_02.png", "huodebudui/d.png", "icon/pingtu.png"}, {"lv41"}));
    EXPECT_TRUE(shows(detailAfter(kMiddle), {"灰鹰步兵碎片"}));

    // Dropping the kept table lets 12002 be found as an item. Without the reset it would be looked
    // up among the troops.
    card->resetData({.cardID = 12002, .isResetTableName = true});
    EXPECT_TRUE(shows(card, {"itemico_s/12002.png", "icon/tanke.png"}, {"huodebudui/d.png"}));
    // An unknown id greys the frame but keeps the previous picture.
    card->resetData({.cardID = 999999});
    EXPECT_TRUE(shows(card, {"tongyong/tongyong_bingzhongbiankuang_huise.png", "itemico_s/12002.png"}));
    card->resetData();
    EXPECT_FALSE(detailAfter(kMiddle));

    // The touch mode None from creation also survives a fill that does not mention it.
    put<GoodsCard1>(GoodsCard1Desc{.id = 8001, .pos = {}, .isButton = CardTouch::None})->resetData({.cardID = 8002});
    EXPECT_FALSE(detailAfter(kMiddle));
}

TEST_F(CardsTest, TheOlderMiniCardKeepsWhatAFillLeavesOut) {
    // The touches go 20 below the card's position, where its icon can be hit.
    const Vec2 icon = kMiddle - Vec2{0, 20};
    auto* card = put<MiniCard>();
    card->initDate({.num = MiniCardFill::kLocked});
    EXPECT_EQ(looks(*card), "guanka_dikuang_green.png cangku/cangkusuoding_suo.png ");
    EXPECT_FALSE(detailAfter(icon));

    // The next fill gives no num, so 材料1 has to stay. The lock goes because num is replaced here.
    card->initDate({.num = "材料1"});
    card->initDate({.soldierID = kOwned, .name = "野牛", .style = Occupation::Tank, .starLv = 4});
    EXPECT_TRUE(
        shows(card, {"材料1", "huodebudui/bar_purper_02.png", "huodebudui/a.png"}, {"icon_bingzhong_tank.png"}));
    // The opposite of GoodsCard1: 6 sideways spoils the tap and 6 upwards does not.
    EXPECT_FALSE(detailAfter(icon, {6, 0}));
    EXPECT_TRUE(shows(detailAfter(icon, {0, 6}), {"野牛中坦"}));
    // Removed so that it cannot take the touches meant for the cards placed at the same point
    // below.
    card->removeFromParent();

    // 101 names both a troop and a commander.
    for (const auto& [type, name] : {std::pair{SUIPIAN, "灰鹰步兵碎片"}, {ZHIHUIGUAN, "别洛娃碎片"}}) {
        auto* reward = put<ItemCard>(ItemCardDesc{type, 101, 5});
        EXPECT_TRUE(shows(detailAfter(icon), {name}));
        reward->removeFromParent();
    }
}

TEST_F(CardsTest, ADealtCardShowsAtItsEventAndOneShownEarlyIsNotDealt) {
    auto* dealt = put<EffMiniCard>(ItemCardDesc{GOODS, 8001, 2});
    auto* early = put<EffMiniCard>(ItemCardDesc{GOODS, 8001, 2});
    for (EffMiniCard* card : {dealt, early}) card->playAction(0.2f, EffMiniCard::Variant::Silver);
    // Showing the card early must cancel the pending animation, which would otherwise play over a
    // card already seen.
    early->ShowCard();
    driver.wait(0.4);
    // After 0.4 seconds the dealt card is still only its animation. The contents wait for an event
    // in it.
    EXPECT_EQ(looks(*dealt), "~wen_y ");
    EXPECT_TRUE(shows(early, {"初级经验药水"}, {"~wen_y"}));
    driver.wait(1);
    EXPECT_EQ(looks(*dealt), looks(*early));
}

TEST_F(CardsTest, TheStatCardAddsEquipmentAndHoldsOneSmallCard) {
    // A reference into the stored troop, so the equipment added next is what the card will read.
    auto& worn = storedCard(kOwned)->soldierEquipslotList;
    worn.emplace_back().snap = GoodsSnap{.goodsTempID = 12503, .level = 1};
    // Worked out with the parser and not written as a number, so a change to the item's data does
    // not break the test.
    const int bonus = static_cast<int>(EquipPropertyParser::getParser(worn).hpMax);
    // With a bonus of 0 the sum would be right even if the card ignored equipment.
    ASSERT_GT(bonus, 0);

    auto* card = put<ManoeuveringCard>();
    card->initDate({.name = "野牛", .live = 1200, .soldierID = kOwned, .starLv = 2});
    EXPECT_TRUE(shows(card, {std::to_string(1200 + bonus), "tank_1_4.png"}, {"lv41"}));
    // An unknown troop gets its 1200 without a bonus, and the small card of the previous fill has
    // to go.
    card->initDate({.name = "无名", .live = 1200, .soldierID = Id{404}});
    EXPECT_TRUE(shows(card, {"1200", "icon_pinzhi_c.png"}, {"tank_1_4.png"}));
    card->initDate();
    EXPECT_EQ(looks(*card), "buzhen_dikuang_blue_02.png budui_shengji_tianjia.png ");
}

}  // namespace
}  // namespace salient
