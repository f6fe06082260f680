/*
 * Draws a compact card whose table name decides how its id is looked up. `resetData` stores the
 * fill and sets up the touch, then either draws the empty slot or has `lookUp` find the rows and
 * `show` draw them. The table name and the touch mode carry over between fills, while the id, the
 * fragment flag and the rows are set anew. `openDetail` works from what the last fill left.
 */
#include "client/Widget/Older/GoodsCard1.h"

#include "client/Global/CardRows.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/CardRecord.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Layout.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr Size kGoods1IconBox{80, 56};
constexpr Color kNumberColor{0, 255, 255};
constexpr Color kClaimedNumberColor{96, 96, 96};
constexpr Vec2 kDetailOffset{-110, 35};

// An absent table equals none of these names, so an item without a table falls through to the item
// folder.
std::string_view folderOf(const std::optional<std::string>& table) {
    if (table == CardTable::kTroop) return "";
    if (table == CardTable::kSkill) return CardPictures::kSkillFolder;
    return table == CardTable::kCommander ? CardPictures::kCommanderFolder : CardPictures::kItemFolder;
}

}  // namespace

GoodsCard1::GoodsCard1(const GoodsCard1Desc& desc) : tableName_(desc.tableName), touch_(desc.isButton) {
    bigBack_ = add(ui::loadLayout("res/cards/GoodsCard1.json"))->as<ui::Button>();
    bigBack_->setPosition(desc.pos);
    // The button itself takes touches only for `Own`; for `Detail`, `resetTouchEvent` attaches a
    // tap listener instead.
    bigBack_->setTouchEnabled(touch_ == CardTouch::Own);
    resetData({.cardID = desc.id});
}

void GoodsCard1::resetData(const GoodsCard1Fill& fill) {
    cardID_ = fill.cardID;
    tempID_ = cardID_.tempID();
    isSplit_ = fill.isSplit;
    // Cleared before the early return for an empty slot, so `openDetail` finds no row of the
    // earlier card there.
    data_ = data1_ = nullptr;
    if (fill.tableName) tableName_ = fill.tableName;
    // Comes after the assignment, so a reset wins over a table name given in the same fill.
    if (fill.isResetTableName) tableName_.reset();
    touch_ = fill.isButton.value_or(touch_);
    if (touch_ == CardTouch::Detail) resetTouchEvent();
    if (!cardID_) return showEmptySlot(fill.back_img);

    find("image")->setVisible(false);
    CardParts::setVisible(*this, {"sp_img", "bg"}, true);
    // Sets `data_` as well as returning the values, so it has to run before the check below.
    const Shown shown = lookUp(fill);
    if (!data_) return bigBack_->setImage("tongyong/tongyong_bingzhongbiankuang_huise.png");
    show(shown, fill.isGrayBg);
}

void GoodsCard1::showEmptySlot(std::string_view outline) {
    CardParts::setVisible(*this, {"sp_img", "sp_img1", "sp_img2", "sp_img3", "num", "bg"}, false);
    bigBack_->setImage(CardPictures::kEmptySlot);
    find("image")->setVisible(!outline.empty());
    CardParts::fitIcon(*find<ui::Image>("gray_img"), outline, kGoods1IconBox);
}

// Starts from the fill's own values and lets the rows override them. An item or skill that is
// found takes its quality from `goodsQuality`, or 1 without it, so `pingJie` counts only for a
// commander, where it is part of the key, and for a troop with no card found.
GoodsCard1::Shown GoodsCard1::lookUp(const GoodsCard1Fill& fill) {
    Shown shown{.quality = fill.pingJie.value_or(1), .grade = fill.starLevel, .num = fill.num};
    if (tableName_ == CardTable::kTroop) {
        lookUpTroop(fill, shown);
    } else if (tableName_ == CardTable::kCommander) {
        data_ =
            DataManager::getDataItemByTwoKey("ZhiHuiGuanJinJieTemp", "leaderTempID", tempID_, "pingJie", shown.quality);
    } else {
        data_ =
            tableName_ ? DataManager::getDataItem(*tableName_, "tempID", tempID_) : DataManager::getGoodsData(tempID_);
        if (data_) shown.quality = CardLookup::optionalCell(*data_, "goodsQuality").value_or(1);
    }
    return shown;
}

void GoodsCard1::lookUpTroop(const GoodsCard1Fill& fill, Shown& shown) {
    const Id soldierID = cardID_.soldierID();
    const auto card =
        fill.list ? DataManager::getDataBySoldierID(soldierID, *fill.list) : DataManager::getDataBySoldierID(soldierID);
    if (card) {
        // From here on the card's template stands in for the id: the row lookups below, the icon
        // and the popup all use `tempID_`. If no card is found, the template id from the fill
        // stays.
        tempID_ = card->serverData.tempID;
        shown.quality = card->serverData.jieDuan;
        // A level of 12 reads "lv12". `hideNum` only skips this step, so a `num` given in the fill
        // still shows.
        if (!fill.hideNum) shown.num = fmt::format("lv{}", card->serverData.level);
    }
    data_ = DataManager::getRoleProperty(tempID_);
    data1_ = DataManager::getDataItem("SoldierJieDuanFusion", "tempID", tempID_);
    if (data_) shown.grade = data_->integer("starLevel");
}

// Needs `data_`, which `resetData` has checked. The row's own image comes first, then the portrait
// from a troop's stage row, then a picture named by the id.
std::string GoodsCard1::iconName() const {
    const std::string_view folder = folderOf(tableName_);
    if (data_->has("img") && !data_->text("img").empty()) return std::string(folder) + data_->text("img");
    return data1_ ? CardPictures::portrait(data1_->text("cid")) : CardPictures::icon(folder, tempID_);
}

void GoodsCard1::show(const Shown& shown, bool isClaimed) {
    bigBack_->setImage(isClaimed ? "tongyong/tongyong_bingzhongbiankuang_grey.png" : "huodebudui/bar_bg.png");
    sp_bg()->setVisible(!isClaimed);
    sp_bg()->setImage(CardPictures::qualityFrame(shown.quality));
    CardParts::fitIcon(*find<ui::Image>("sp_img"), iconName(), kGoods1IconBox);

    auto* number = find<engine::Label>("num");
    number->setText(shown.num.value_or(""));
    number->setTextColor(isClaimed ? kClaimedNumberColor : kNumberColor);
    number->setOutline(isClaimed ? Color::White : Color::Black);
    CardParts::setVisible(*this, {"num", "sp_img3"}, shown.num.has_value());

    auto* grade = find<ui::Image>("sp_img1");
    grade->setVisible(shown.grade.has_value());
    if (shown.grade) grade->setImage(CardPictures::gradeLetter(*shown.grade));

    // Both marks share one image, so a fragment shows its own mark even if the id is also
    // equipment.
    const auto markName = isSplit_ ? CardPictures::kFragmentMark : isEquipMent(tempID_);
    auto* mark = find<ui::Image>("sp_img2");
    mark->setVisible(markName.has_value());
    if (markName) mark->setImage(*markName);
}

// Swaps only the frame's picture, which the next `resetData` sets again. `noEquipment` wins over
// `locked`.
void GoodsCard1::setLock(bool locked, bool noEquipment) {
    if (noEquipment) return bigBack_->setImage("tongyong/meizhuangbei.png");
    bigBack_->setImage(locked ? "budui/lock.png" : CardPictures::kEmptySlot);
}

std::optional<std::string_view> GoodsCard1::isEquipMent(int id) const {
    // Skills are left out because the lookup gets only the number, not the table it belongs to.
    const Row* equipment = tableName_ == CardTable::kSkill ? nullptr : DataManager::getEquipByTemp(id);
    if (!equipment) return std::nullopt;
    const std::string_view mark = CardPictures::wearerMark(Occupation{equipment->integer("occupationLimit")});
    return mark.empty() ? std::nullopt : std::optional(mark);
}

void GoodsCard1::resetTouchEvent() {
    if (touch_ == CardTouch::Own) return;
    // `resetData` comes here on each fill in `Detail` mode; cancelling first keeps a single
    // listener, so one tap opens one popup.
    tap_.cancel();
    tap_ = CardParts::listenForTap(*bigBack_, CardParts::Axis::Vertical, [this](const Touch&) { openDetail(); });
}

void GoodsCard1::openDetail() const {
    if (!data_) return;
    // Skills keep this type too. Only troops tell a fragment from a whole card; a commander has
    // one type for both.
    TYPETAB type = TYPETAB::GOODS;
    if (tableName_ == CardTable::kTroop) type = isSplit_ ? TYPETAB::SUIPIAN : TYPETAB::SOLDIER;
    if (tableName_ == CardTable::kCommander) type = TYPETAB::ZHIHUIGUAN;
    GoodsDetail::open(tempID_, type, {}, sp_bg()->worldPosition() + kDetailOffset);
}

}  // namespace salient
