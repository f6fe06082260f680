/*
 * Shows the card, name, level and attributes of a piece, using the stats of its template at its
 * level. update() can be repeated: it replaces the card and rewrites the rows, which
 * listAttributes() fills from the first one on.
 */
#include "client/Layer/Equipment/EquipmentInfo.h"

#include "client/Layer/Equipment/Attributes.h"
#include "client/Layer/Equipment/PanelParts.h"
#include "client/Widget/csh.h"
#include "common/Stats/EquipmentHelper.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

/// Lists what the row has of `attributes`, as far as `group` has rows for it. Answers whether it has any.
bool listAttributes(Node& group, const Row& stats, std::span<const EquipAttribute> attributes) {
    // One position runs through the attributes for all the rows together and skips those that are
    // 0. With values of 0, 12, 0 and 7 and three rows, the first two show 12 and 7 and the third
    // is hidden.
    auto attribute = attributes.begin();
    bool hasAny = false;
    for (Node* row : group.children()) {
        while (attribute != attributes.end() && stats.number(attribute->column) == 0) ++attribute;
        row->setVisible(attribute != attributes.end());
        if (!row->isVisible()) continue;
        hasAny = true;
        row->child<engine::Label>("lab_name")->setText(attribute->label);
        row->child<engine::Label>("lab_val")->setText(stats.text(attribute->column));
        ++attribute;
    }
    return hasAny;
}

}  // namespace

EquipmentInfo::EquipmentInfo(const GoodsSnap& piece) : root_(add(csh::createNormal("res/ncsui/Info_item.json"))) {
    update(piece);
}

void EquipmentInfo::update(const GoodsSnap& piece) {
    EquipmentPanel::showCard(*root_->child("img_bg"), piece);

    const auto info = EquipmentHelper::getInfo(piece.goodsTempID, piece.level);
    // By now the new card is up; without stats, the labels and rows keep what they showed before.
    if (!info) return;
    root_->child<engine::Label>("lab_name")->setText(info->name);
    root_->child<engine::Label>("lab_lv")->setText("等级: " + info->stats->text("equipLevel"));
    listAttributes(*root_->child("bg_1"), *info->stats, kBaseAttributes);
    const bool isSpecial = listAttributes(*root_->child("bg_2"), *info->stats, kSpecialAttributes);
    root_->child("emptyDesc")->setVisible(!isSpecial);
}

}  // namespace salient
