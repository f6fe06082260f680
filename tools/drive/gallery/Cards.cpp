/*
 * Lays out cards of the current and older kinds side by side, along with award popups and single
 * card reveals. The grids work through a shelf that puts each new card in the next cell, so the
 * order of calls decides where a card stands. Openers that need a card the player owns log in
 * first and only then make the shelf, which holds on to the scene of that moment. The tables of
 * troops and things are shared between layouts, so an entry added there moves the later cards too.
 */
#include "client/Global/PlayerInfo.h"
#include "client/Scene/ShowCard.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CommanderAvatar.h"
#include "client/Widget/Card/NewGoodsCard.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/EffMiniCard.h"
#include "client/Widget/Older/GoodsCard.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/Older/LeaderCard.h"
#include "client/Widget/Older/ManoeuveringCard.h"
#include "client/Widget/Older/NewMiniCard.h"
#include "common/Data/DataManager.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using enum Constant::TYPETAB;

/// Hands out the places of a grid in the middle of the scene, row by row.
class Shelf {
public:
    Shelf(Driver& driver, int columns, int rows, Size pitch)
        : scene_(driver.scene()), columns_(columns), pitch_(pitch) {
        // The first cell is the top left one, half the grid's span from the centre. With 7 columns
        // and 4 rows at a pitch of 112 by 116 it lies 336 to the left and 174 above.
        first_ = VisibleRect::center() + Vec2{pitch.width * (1 - columns) / 2, pitch.height * (rows - 1) / 2};
    }

    template <class Card, class... Args>
    Card* put(Args&&... args) {
        auto* card = scene_.emplace<Card>(std::forward<Args>(args)...);
        // Cells are counted from zero, left to right and then down. In 7 columns the tenth card
        // finds used_ at 9, so column 2 and row 1, which is 224 right of the first cell and 116
        // below it. Nothing stops at the last row: further cards go on below the grid.
        card->setPosition(first_ + Vec2{pitch_.width * (used_ % columns_), -pitch_.height * (used_ / columns_)});
        ++used_;
        return card;
    }

private:
    Scene& scene_;
    int columns_;
    Size pitch_;
    Vec2 first_;
    int used_ = 0;
};

constexpr int kTroops[] = {101, 231, 361, 402, 132, 262, 403};
constexpr Award kThings[] = {{MONEY, 2, 25000}, {GOOLD, 1, 300},    {GONGXUN, 3, 80},     {GOODS, 8002, 12},
                             {GOODS, 11001, 1}, {GOODS, 12202, 1},  {GOODS, 14403, 1},    {GOODS, 30104, 1},
                             {GOODS, 2105, 3},  {SUIPIAN, 133, 15}, {ZHIHUIGUAN, 101, 5}, {SKILL, 1002, 1}};

/// One of the veteran's cards. The town stays away, so that nothing else shows or takes touches.
const SoldierSnap& firstCard(Driver& driver) {
    // Besides finding a card this logs the player in, so it has to come before the shelf is made.
    // The veteran must own at least one card, for the first entry is taken as it stands.
    driver.login("veteran", Driver::Landing::Backdrop);
    return PlayerInfo::state.soldierSnapList.begin()->second;
}

void showCardsOfKind(Driver& driver, CardKind kind) {
    const Id owned = firstCard(driver).soldierID;
    Shelf shelf(driver, 7, 4, {112, 116});
    const auto put = [&] {
        auto* card = shelf.put<CardManager>(kind);
        card->showClickTips();
        return card;
    };
    for (int stage = 1; const int troop : kTroops) {
        // Values grow with the stage: the first troop gets 14 and 900, the seventh 98 and 44,100,
        // so short and long numbers are both seen.
        put()->resetData(SOLDIER, troop, 1, CardSnap{troop, 14 * stage, stage, stage, 900 * stage * stage});
        ++stage;
    }
    for (const Award& thing : kThings) put()->resetData(thing);
    // The sample is whichever monster stands last in the table, so it changes when rows are added
    // at the end.
    put()->resetData(NPCCARD, DataManager::getTempData("MonsterTemp").back()->integer("tempID"), 1);
    put()->resetData(GOODS, 0);
    put()->resetData(GOODS, 999999);
    put()->showLock();
    CardManager* chosen = put();
    // An owned card is looked up by its soldierID alone; the troops above bring a template number
    // and a snapshot instead.
    chosen->resetData(SOLDIER, owned);
    chosen->showClick();
    CardManager* worn = put();
    worn->resetData(GOODS, 11205, 1, CardSnap{.level = 30});
    worn->isEquiped = "苍龙突击队";
    worn->IsShowYellowBack(true);
}

const Exhibit miniCards{"CardManager", "", [](Driver& driver) { showCardsOfKind(driver, MINICARD_TYPE); }};
const Exhibit goodsCards{"CardManager-goods", "", [](Driver& driver) { showCardsOfKind(driver, GOODSCARD_TYPE); }};

const Exhibit detail{"GoodsDetail", "", [](Driver& driver) {
                         showCardsOfKind(driver, GOODSCARD_TYPE);
                         // The index follows the order in which the cards were put on the shelf,
                         // so a card inserted earlier changes which detail opens.
                         driver.tap("CardManager[11]");
                     }};

const Exhibit layoutCards{"GoodsCardManager", "", [](Driver& driver) {
                              const Id owned = firstCard(driver).soldierID;
                              Shelf shelf(driver, 7, 4, {112, 116});
                              // This reset takes the id before the type, the other way round from
                              // an Award.
                              for (const Award& thing : kThings)
                                  shelf.put<GoodsCardManager>()->resetData(thing.id, thing.type, thing.num);
                              shelf.put<GoodsCardManager>()->resetData(403, SOLDIER, 8, 6);
                              auto* free = shelf.put<GoodsCardManager>();
                              free->resetData();
                              free->showEmptyEquipImg("kit/tank.png");
                              // Stars run from 1 for the first troop to 7 for the last.
                              for (int star = 1; const int troop : kTroops) {
                                  auto* card = shelf.put<NewMiniCard>();
                                  card->resetData(troop);
                                  card->setStar(star++);
                              }
                              shelf.put<NewMiniCard>()->resetData(owned);
                              shelf.put<NewMiniCard>();
                          }};

const Exhibit olderCards{
    "GoodsCard1", "", [](Driver& driver) {
        const Id owned = firstCard(driver).soldierID;
        Shelf shelf(driver, 7, 4, {116, 124});
        const auto put = [&](const GoodsCard1Fill& fill) {
            auto* card = shelf.put<GoodsCard1>(GoodsCard1Desc{.pos = {}});
            card->resetData(fill);
            return card;
        };
        put({.cardID = 8002, .num = "x12"});
        put({.cardID = 12204});
        put({.cardID = 8002, .num = "x12", .isGrayBg = true});
        put({.cardID = owned, .tableName = CardTable::kTroop});
        put({.cardID = 133, .num = "x5", .pingJie = 5, .isSplit = true, .tableName = CardTable::kTroop});
        put({.cardID = 115, .starLevel = 3, .pingJie = 3, .tableName = CardTable::kCommander});
        put({.cardID = 1002, .tableName = CardTable::kSkill});
        put({});
        put({.back_img = "kit/tank.png"});
        put({})->setLock(true);
        put({})->setLock(true, true);
        shelf.put<GoodsCard>(GoodsCardDesc{.id = 2202, .pos = {}});
        auto* counted = shelf.put<GoodsCard>(GoodsCardDesc{.type = GoodsCardDesc::Form::NameAndCount, .pos = {}});
        counted->count = 7;
        counted->resetData(8012);
        shelf.put<GoodsCard>(GoodsCardDesc{.pos = {}});

        // Picked by index from kThings, here money, an item, fragments and a commander, and joined
        // by a troop, which that table lacks; reordering kThings changes this row.
        for (const Award& award : {kThings[0], kThings[6], kThings[9], kThings[10], Award{SOLDIER, 332, 1}}) {
            shelf.put<ItemCard>(ItemCardDesc{award.type, award.id, award.num});
        }
        shelf.put<MiniCard>()->initDate({.num = MiniCardFill::kLocked});
        shelf.put<MiniCard>(MiniCardDesc{.color = MiniCardDesc::Frame::Blue})->initDate({.num = "材料1"});
        shelf.put<MiniCard>(MiniCardDesc{.color = MiniCardDesc::Frame::Yellow, .prg = 60, .starLv = 4});
        auto* dealt = shelf.put<EffMiniCard>(ItemCardDesc{GOODS, 8301, 2});
        dealt->addData(true, false);
        dealt->playAction(0.2f);
        shelf.put<EffMiniCard>(ItemCardDesc{GOODS, 8302, 1})->playAction(1.1f, EffMiniCard::Variant::Gold);
    }};

const Exhibit statCards{"ManoeuveringCard", "", [](Driver& driver) {
                            const Id owned = firstCard(driver).soldierID;
                            Shelf shelf(driver, 3, 2, {250, 240});
                            const auto put = [&] {
                                auto* card = shelf.put<ManoeuveringCard>();
                                card->initDate({"青松步兵", 30, 4100, 860, 575, owned, 2, Occupation::Infantry});
                                return card;
                            };
                            put();
                            put()->showCoverLayer(true);
                            put()->showCoverLabel();
                            // Called on a card that put() has just filled, so it shows the effect
                            // of a reset without values.
                            put()->initDate();
                            auto* leader = shelf.put<LeaderCard>();
                            leader->initData({"别洛娃", 42, 3, 4});
                            leader->emplace<ui::Image>("generalico_b/101.png")->setScale(0.48f);
                        }};

const Exhibit moods{"CommanderAvatar-moods", "",
                    [](Driver& driver) {
                        const std::pair<int, const char*> poses[] = {{120, "idle"},    {115, "happy"}, {101, "speak"},
                                                                     {105, "angry"},   {114, "point"}, {90, "shock"},
                                                                     {199, "depress"}, {120, "die"}};
                        Shelf shelf(driver, 4, 2, {210, 220});
                        for (const auto& [id, mood] : poses) {
                            auto* avatar = shelf.put<CommanderAvatar>(AvatarDesc{.id = id, .scale = 0.68f});
                            // The shelf gives the middle of a cell, while the avatar is placed by
                            // the corner of its frame, so half the frame is taken off to centre
                            // it.
                            avatar->setPosition(avatar->position() - avatar->frameSize().center());
                            avatar->PlayByName(mood);
                        }
                    },
                    0.5f};

void showAwards(Driver& driver, std::string_view awards) {
    driver.scene().add(std::make_unique<AwardShow>(Tool::splitActivityAward(awards), "领取物品"), OverlayZ::kDetail);
}

const Exhibit awards{"AwardShow", "", [](Driver& driver) {
                         // Each award is written as type, id and count, with bars between awards.
                         showAwards(driver, "2,2,25000|11,333,1|1,8003,2|13,202,10|3,1,60|1,9117,1");
                     }};
// An odd id, an entry without fields, an odd type and then a well-formed entry, which tells
// whether reading goes on past the bad ones.
const Exhibit badAwards{"AwardShow-malformed", "",
                        [](Driver& driver) { showAwards(driver, "1,999999,1|oops|77,1,1|1,8001,3"); }};

const Exhibit reveal{"ShowCard", "", [](Driver&) { Tool::playCard({.id = 333}); }, 2.2f};
const Exhibit duplicate{"ShowCard-fragments", "",
                        [](Driver&) { Tool::playCard({.id = 402, .type = SUIPIAN, .number = 25}); }, 2.2f};

}  // namespace
}  // namespace drive
