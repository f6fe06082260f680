/*
 * Shows a unit or an item on a button and opens a detail popup on a tap. The constructor sets the
 * first look and fixes what later fills cannot change, such as whether an occupation may appear.
 * `initDate` keeps a fill and branches to `showEmpty`, or on to quality, pictures and
 * `showNumber`. What a tap describes is worked out only when it comes, from the last fill and the
 * marks of `addData`.
 */
#include "client/Widget/Older/MiniCard.h"

#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

using Constant::TYPETAB;

/// In the order of `MiniCardDesc::Frame`.
constexpr std::string_view kFrames[] = {"guanka_dikuang_green.png", "btn_zhanshu_01_normal.png",
                                        "guanka_dikuang_orange_02.png"};
constexpr Size kMiniIconBox{80, 56};
constexpr int kGradeBadgeTag = 99;
constexpr Color kNumberOutline{0, 0, 255};
constexpr float kNumberOutlineWidth = 2;
constexpr Vec2 kMiniDetailOffset{-115, 35};

}  // namespace

MiniCardFill MiniCardFill::of(const CardData& card) {
    return {.soldierID = card.serverData.soldierID,
            .name = card.fusion().text("jieDuanName"),
            .num = fmt::format("Lv {}", card.serverData.level),
            .img = CardPictures::portrait(card.fusion().text("cid")),
            .style = card.occupation(),
            .starLv = card.soldier->integer("starLevel")};
}

MiniCardFill MiniCardFill::ofItem(int tempID, std::string num) {
    const Row* item = DataManager::getGoodsData(tempID);
    if (!item) return {};
    return {.soldierID = tempID,
            .name = item->text("name"),
            .num = std::move(num),
            .img = std::string(CardPictures::kItemFolder) + item->text("img")};
}

MiniCard::MiniCard(const MiniCardDesc& desc)
    : Button(kFrames[static_cast<int>(desc.color)]),
      hasOccupation_(desc.style != Occupation::None),
      closeTouchTips_(desc.closeTouchTips) {
    // Must come first, since the lookups below find their parts in this layout.
    CardParts::adoptLayout(*this, "res/cards/MiniCard.json");
    setSize(desc.size);
    setPosition(desc.pos);
    setScale(desc.scale);
    // This concerns the button's own touches. The popup's tap is set up by `resetTouchEvent`,
    // which the constructor does not call, so a card opens nothing until `initDate`, `addData` or
    // the caller has run it.
    setTouchEnabled(desc.isBtn);
    setCascadeOpacity(true);

    child<engine::Label>("card_num")->setText(desc.num);
    child<engine::Label>("card_name")->setText(desc.textname);
    CardParts::fitIcon(*child<ui::Image>("card_hand_img"), desc.img, kMiniIconBox);
    child<ui::Image>("card_style_img")->setImage(CardPictures::occupationIcon(desc.style));
    child("card_style_img")->setVisible(hasOccupation_);
    child<ui::Image>("card_starLv_img")->setImage(CardPictures::gradeIcon(desc.starLv));
    child("card_starLv_img")->setVisible(desc.starLv != 0);
    child("card_prog_bg")->setVisible(desc.prg.has_value());
    find<ui::LoadingBar>("card_prog")->setPercent(desc.prg.value_or(0));
}

void MiniCard::initDate(const MiniCardFill& fill) {
    fill_ = fill;
    const bool isFilled = fill.name.has_value();
    CardParts::setVisible(*this, {"card_name", "card_hand_img", "card_hand_bgimg", "card_pinzhi_bgimg"}, isFilled);
    // The constructor's grade picture gives way to the badge from the first fill on. The two
    // buttons start hidden, and `showEmpty` brings back the one it needs.
    CardParts::setVisible(*this, {"card_starLv_img", "add_btn", "back_btn"}, false);
    auto* badge = child<ui::Image>(kGradeBadgeTag);
    badge->setVisible(isFilled && CardPictures::isGrade(fill.starLv));
    // Empty cards listen too, as this precedes the early return; `openDetail` ignores a tap whose
    // id comes out as 0.
    resetTouchEvent();
    if (!isFilled) return showEmpty();

    const auto card = getCardDate(fill.soldierID.soldierID());
    const auto item = DataManager::getAllItemData(fill.soldierID.tempID());
    // One of the player's troops wins over an item: its advance stage is the quality, an item
    // brings its own, and an id that is neither gets 1.
    quality_ = card ? card->serverData.jieDuan : item ? item->row.integer("goodsQuality") : 1;
    child<ui::Image>("card_pinzhi_bgimg")->setImage(CardPictures::qualityFrame(quality_));
    badge->setImage(CardPictures::gradeLetter(fill.starLv));
    child<engine::Label>("card_name")->setText(*fill.name);
    showNumber();
    if (fill.img) CardParts::fitIcon(*child<ui::Image>("card_hand_img"), *fill.img, kMiniIconBox);
    if (hasOccupation_ && fill.style) {
        child<ui::Image>("card_style_img")->setImage(CardPictures::occupationIcon(*fill.style));
        child("card_style_img")->setVisible(fill.style != Occupation::None);
    }
}

// The number chooses among three looks: none leaves the card bare, "-1" shows the lock with the
// text blanked, and another such as "0/5" is written out beside the add button.
void MiniCard::showEmpty() {
    const bool isLocked = fill_.num == MiniCardFill::kLocked;
    auto* number = child<engine::Label>("card_num");
    number->setVisible(fill_.num.has_value());
    if (fill_.num) number->setText(isLocked ? "" : *fill_.num);
    child("back_btn")->setVisible(isLocked);
    child("add_btn")->setVisible(fill_.num && !isLocked);
    child("card_style_img")->setVisible(false);
}

void MiniCard::showNumber() {
    auto* number = child<engine::Label>("card_num");
    // An earlier empty fill may have hidden the label, so it is shown again even when the fill
    // brings no new number.
    number->setVisible(true);
    if (!fill_.num) return;
    number->setText(*fill_.num);
    if (!fill_.isColor) return;
    number->setTextColor(fill_.isColor->numColor);
    number->setOutline(kNumberOutline, kNumberOutlineWidth);
    number->setScale(fill_.isColor->numSize);
}

void MiniCard::addData(bool isRunaway, bool isFragment, bool isTroop) {
    if (isRunaway) child("runaway")->setVisible(true);
    if (isFragment) child("fragment")->setVisible(true);
    // The marks are only ever switched on, so a later call with false does not undo them.
    // `openDetail` reads both to choose the type.
    isSplict_ |= isFragment;
    isSoldier_ |= isTroop;
    resetTouchEvent();
}

void MiniCard::resetTouchEvent() {
    if (closeTouchTips_) return;
    // Ends the old subscription first, so repeated fills do not leave several listeners that would
    // each open a popup.
    tap_.cancel();
    tap_ = CardParts::listenForTap(*child("card_hand_bgimg"), CardParts::Axis::Horizontal,
                                   [this](const Touch&) { openDetail(); });
}

// One of the player's cards is described by its template id, as a troop or, with the fragment
// mark, as a fragment. Without such a card or a troop mark, the id counts as goods if the item
// data knows it, and as a commander if not.
void MiniCard::openDetail() const {
    const auto card = getCardDate(fill_.soldierID.soldierID());
    int id = card ? card->serverData.tempID : fill_.soldierID.tempID();
    TYPETAB type = DataManager::getAllItemData(id) ? TYPETAB::GOODS : TYPETAB::ZHIHUIGUAN;
    if (card || isSoldier_) type = isSplict_ ? TYPETAB::SUIPIAN : TYPETAB::SOLDIER;
    // Only a whole troop that is not the player's takes `troopTempID`; a fragment keeps the id
    // from the fill.
    if (type == TYPETAB::SOLDIER && !card) id = troopTempID;
    if (id != 0)
        GoodsDetail::open(id, type, fill_.isEquiped, child("card_hand_bgimg")->worldPosition() + kMiniDetailOffset);
}

}  // namespace salient
