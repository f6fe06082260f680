/*
 * Builds an item card from a layout and refills it by id. `resetData` first switches the parts
 * between a filled card and the add sign, then finds the row and writes name and icon, stopping at
 * the first thing that is missing.
 */
#include "client/Widget/Older/GoodsCard.h"

#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/CardPictures.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Layout.h"

namespace salient {
namespace {

using Form = GoodsCardDesc::Form;

constexpr Size kShortSize{100, 85};
constexpr Size kTallSize{100, 105};
constexpr float kShortHolderY = 35;
constexpr Size kGoodsIconBox{84, 58};

}  // namespace

GoodsCard::GoodsCard(const GoodsCardDesc& desc) : form_(desc.type), tableName_(desc.tableName) {
    const bool isShort = form_ == Form::Name;
    bigBack_ = add(ui::loadLayout("res/cards/GoodsCard.json", isShort ? kShortSize : kTallSize))->as<ui::Button>();
    bigBack_->setPosition(desc.pos);
    if (isShort) find("bag")->setY(kShortHolderY);
    resetData(desc.id);
}

void GoodsCard::resetData(std::optional<int> id) {
    cardID_ = id;
    CardParts::setVisible(*this, {"lab_name", "bag"}, id.has_value());
    find("lab_num")->setVisible(id && form_ == Form::NameAndCount);
    find("sp_add")->setVisible(!id);
    if (!id) return;

    // `count` is read only during a fill, so a new value needs another `resetData`. The
    // constructor's own fill finds it still empty.
    if (count) find<engine::Label>("lab_num")->setText(std::to_string(*count));
    data_ = tableName_ ? DataManager::getDataItem(*tableName_, "tempID", *id) : DataManager::getGoodsData(*id);
    if (!data_) return;
    find<engine::Label>("lab_name")->setText(data_->text("name"));
    if (data_->text("img").empty()) return;
    // An absent table name compares unequal to "SkillTemp", so a card without a table takes the
    // item folder.
    const std::string_view folder = tableName_ == "SkillTemp" ? CardPictures::kSkillFolder : CardPictures::kItemFolder;
    CardParts::fitIcon(*find<ui::Image>("sp_img"), std::string(folder) + data_->text("img"), kGoodsIconBox);
}

}  // namespace salient
