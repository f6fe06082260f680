/*
 * Builds the card for a reward. `cardOf` chooses by type: a troop goes through `createMiniCard`, a
 * fragment with a known template through `fragmentCard`, and the rest become a plain `MiniCard`.
 * Both of the first two end in `revealedCard`, which wraps the card in an `EffMiniCard` and shows
 * it at once.
 */
#include "client/Widget/Older/ItemCard.h"

#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/CardRecord.h"
#include "client/Widget/Older/EffMiniCard.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr int kCoinsID = 2;
constexpr float kNewTroopScale = 0.8f;

std::unique_ptr<EffMiniCard> revealedCard(Vec2 pos, float scale, const MiniCardFill& fill) {
    auto card = std::make_unique<EffMiniCard>(
        MiniCardDesc{.pos = pos, .style = Occupation::Infantry, .img = "icon_wupin_shuangqiang.png", .scale = scale});
    card->miniCard()->initDate(fill);
    // Shows the card without the turn, and keeps a later `playAction` from starting one.
    card->ShowCard();
    return card;
}

std::unique_ptr<Node> fragmentCard(const ItemCardDesc& desc, const Row& row) {
    const bool isTroop = desc.type == TYPETAB::SUIPIAN;
    MiniCardFill fill = isTroop ? ItemCard::newTroop(desc.id)
                                : MiniCardFill{.name = row.text("name"),
                                               .img = CardPictures::icon(CardPictures::kCommanderFolder, desc.id),
                                               .style = Occupation::None};
    fill.soldierID = desc.id;
    // Replaces the "Lv 1" that `newTroop` put there: 30 fragments read "30".
    fill.num = std::to_string(desc.num);
    fill.starLv = row.integer(isTroop ? "starLevel" : "star");
    auto card = revealedCard(desc.pos, 1, fill);
    card->addData(false, true, isTroop);
    return card;
}

std::unique_ptr<Node> cardOf(const ItemCardDesc& desc) {
    if (desc.type == TYPETAB::SOLDIER) return ItemCard::createMiniCard(desc.id, desc.pos);
    // A commander's reward counts as a fragment here, whereas a troop has a type for each.
    const bool isFragment = desc.type == TYPETAB::SUIPIAN || desc.type == TYPETAB::ZHIHUIGUAN;
    const Row* row = CardLookup::templateOf(isFragment ? desc.type : TYPETAB::GOODS, desc.id);
    if (row && isFragment) return fragmentCard(desc, *row);

    auto card = std::make_unique<MiniCard>(MiniCardDesc{.pos = desc.pos});
    // An id without a row gets an empty fill. That includes a fragment, which the check above lets
    // through to here.
    card->initDate(row ? MiniCardFill{.soldierID = desc.id,
                                      .name = row->text("name"),
                                      .num = std::to_string(desc.num),
                                      .img = CardPictures::icon(CardPictures::kItemFolder, desc.id)}
                       : MiniCardFill{});
    return card;
}

}  // namespace

ItemCard::ItemCard(const ItemCardDesc& desc) {
    CardParts::adoptLayout(*this, "res/cards/ItemCard.json");
    add(cardOf(desc));
}

MiniCardFill ItemCard::newTroop(int tempID) {
    const Row* troop = DataManager::getRoleProperty(tempID);
    const Row* stage = DataManager::getSoldierJieDuanFusion(tempID, 1);
    // Both rows are needed: the first stage gives name and portrait, the troop's row its arm.
    // Without either the fill is empty, though `fragmentCard` still adds id, count and grade to
    // it.
    if (!troop || !stage) return {};
    return {.name = stage->text("jieDuanName"),
            .num = "Lv 1",
            .img = CardPictures::portrait(stage->text("cid")),
            .style = Occupation{troop->integer("occupation")}};
}

std::unique_ptr<EffMiniCard> ItemCard::createMiniCard(int tempID, Vec2 pos) {
    return revealedCard(pos, kNewTroopScale, newTroop(tempID));
}

std::unique_ptr<MiniCard> ItemCard::createGoldCard(int amount, Vec2 pos) {
    return std::make_unique<MiniCard>(MiniCardDesc{.pos = pos,
                                                   .num = std::to_string(amount),
                                                   .textname = "金币",
                                                   .img = CardPictures::icon(CardPictures::kItemFolder, kCoinsID)});
}

// Only turns marks on: passing false leaves a mark as it is, so a second call cannot take one
// away.
void ItemCard::addData(bool isRunaway, bool isFragment) {
    if (isRunaway) child("runaway")->setVisible(true);
    if (isFragment) child("fragment")->setVisible(true);
}

}  // namespace salient
