/*
 * Draws a goods card whose own picture is the quality ground, with an icon and a number on it.
 * `updateGoods` looks the thing up through `getData` and either draws it or falls back to the
 * empty look with id 0, for which a tap does nothing. `GoodsCardManager::resetData` wraps this for
 * cards that are filled repeatedly: it clears the marks, shows the parts, fills the card, and then
 * adds stars and a level, or the fragment mark, according to the type.
 */
#include "client/Widget/Card/NewGoodsCard.h"

#include "base/Log.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Bar/StarBar.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Card/GoodsDetail.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr Size kNewGoodsIconBox{84, 60};
constexpr int kEmptyPictureTag = 998;
constexpr int kEmptyLabelTag = 999;
constexpr int kGoodsStarBarTag = 1005;
constexpr int kFragmentMarkTag = 1006;
constexpr int kMarkZ = 100;
constexpr Vec2 kStarBarPosition{40, 52};

std::string iconOf(TYPETAB type, int id, const Row& row) {
    using namespace CardPictures;
    if (CardLookup::isTroop(type)) return portrait(row.text("cid"));
    if (type == TYPETAB::ZHIHUIGUAN) return icon(kCommanderFolder, id);
    return icon(type == TYPETAB::SKILL ? kSkillFolder : kItemFolder, id);
}

}  // namespace

NewGoodsCard::NewGoodsCard() {
    CardParts::adoptLayout(*this, "res/ccsui/NewGoodsCard.json");
    showEmpty();
}

void NewGoodsCard::updateGoods(int id, TYPETAB type, std::optional<int> num) {
    data_ = getData(id, type);
    id_ = data_ ? id : 0;
    type_ = type;
    if (data_) return updateUI(num);
    hideAll();
    showEmpty();
}

std::optional<CardRecord> NewGoodsCard::getData(int id, TYPETAB type) {
    // The range relies on the order of the enum. A type that fails the test is logged, looked up
    // among the goods and left without a name.
    const bool isNamed = type == TYPETAB::GOODS || (type >= TYPETAB::SOLDIER && type <= TYPETAB::SKILL);
    if (!isNamed) base::log("物品类型错误!");
    const Row* row = CardLookup::templateOf(isNamed ? type : TYPETAB::GOODS, id);
    if (!row) return std::nullopt;

    // A row without a quality gets the ground of quality 1. The count is what the player's bag
    // holds under this id.
    CardRecord record{
        .row = row,
        .iconName = iconOf(type, id, *row),
        .backName = CardPictures::qualityGround(CardLookup::optionalCell(*row, "goodsQuality").value_or(1)),
        .count = PlayerInfo::getBagItemCountByID(id)};
    if (isNamed) record.name = row->text(CardLookup::isTroop(type) ? "title" : "name");
    if (type == TYPETAB::SUIPIAN) record.name += CardLookup::kFragmentSuffix;
    return record;
}

void NewGoodsCard::updateUI(std::optional<int> num) {
    setImage(data_->backName);
    CardParts::fitIcon(*child<ui::Image>("img"), data_->iconName, kNewGoodsIconBox);
    // A given number replaces the bag count even when it is 0; only an absent one falls back to
    // the count.
    setNumText(std::to_string(num.value_or(data_->count)));
}

void NewGoodsCard::setNumText(std::string text) {
    find<engine::Label>("lab_num")->setText(std::move(text));
}

void NewGoodsCard::clearData() {
    // The pictures stay as they are, so `resetData` hides the parts before it calls this.
    id_ = 0;
    type_ = TYPETAB::GOODS;
    data_.reset();
}

void NewGoodsCard::hideNum() {
    child("bg_num")->setVisible(false);
}

void NewGoodsCard::hideAll() {
    CardParts::setVisible(*this, {"bg_num", "img"}, false);
}

void NewGoodsCard::showAll() {
    CardParts::setVisible(*this, {"bg_num", "img"}, true);
}

void NewGoodsCard::showAdd() {
    setImage(CardPictures::kEmptySlot);
}

void NewGoodsCard::showEmpty() {
    setImage("tongyong/dikuang_black.png");
}

void NewGoodsCard::showEmptyEquipImg(std::string_view picture) {
    auto* outline = child<ui::Image>(kEmptyPictureTag);
    // The first picture stays: a later call with another name shows the old one again.
    if (outline->image().empty()) outline->setImage(picture);
    outline->setVisible(true);
    showEmptyEquipLab();
}

void NewGoodsCard::hideEmptyEquipImg() {
    child(kEmptyPictureTag)->setVisible(false);
    hideEmptyEquipLab();
}

void NewGoodsCard::showEmptyEquipLab() {
    child(kEmptyLabelTag)->setVisible(true);
}

void NewGoodsCard::hideEmptyEquipLab() {
    child(kEmptyLabelTag)->setVisible(false);
}

void NewGoodsCard::showClickTips(bool enabled) {
    tap_.cancel();
    if (!enabled) return;
    tap_ = CardParts::listenForTap(*this, CardParts::Axis::Vertical, [this](const Touch&) {
        // The id is read when the tap comes, so the listener keeps working after a refill. No
        // wearer is passed, so an item shows its price.
        if (id_ != 0) GoodsDetail::open(id_, type_, {}, GoodsDetail::beside(worldPosition(), size()));
    });
}

void GoodsCardManager::resetData(std::optional<int> id, TYPETAB type, std::optional<int> num, std::optional<int> star) {
    // The card may still carry the marks of its former content, so both go before anything else is
    // decided.
    hideStarLevel();
    hideSplictIcon();
    if (!id) {
        hideAll();
        return clearData();
    }
    hideEmptyEquipImg();
    // This has to come before `updateGoods`, which hides the parts again when the id has no
    // template.
    showAll();
    updateGoods(*id, type, num);
    if (!data()) return;

    if (type == TYPETAB::SOLDIER) {
        showStarLevel(star.value_or(data()->row->integer("starLevel")));
        // For a soldier the number is a level and overwrites the count that `updateGoods` wrote:
        // 12 gives "Lv 12", and none gives "Lv 1".
        setNumText(fmt::format("Lv {}", num.value_or(1)));
    } else if (type == TYPETAB::ZHIHUIGUAN || type == TYPETAB::SUIPIAN) {
        showSplictIcon();
    }
}

void GoodsCardManager::showStarLevel(int star) {
    auto* bar = tryChild<StarBar>(kGoodsStarBarTag);
    // The bar is made on first need and from then on only hidden, so it has to be made visible
    // again below.
    if (!bar) bar = add(std::make_unique<StarBar>(StarBar::Look::Small), kMarkZ, kGoodsStarBarTag);
    bar->setPosition(kStarBarPosition);
    bar->setVisible(true);
    bar->setStar(star);
}

void GoodsCardManager::hideStarLevel() {
    if (Node* bar = tryChild(kGoodsStarBarTag)) bar->setVisible(false);
}

void GoodsCardManager::showSplictIcon() {
    child(kFragmentMarkTag)->setVisible(true);
}

void GoodsCardManager::hideSplictIcon() {
    child(kFragmentMarkTag)->setVisible(false);
}

}  // namespace salient
