/*
 * Lets the player refine a piece again while locking the properties he wants to keep. The piece's
 * properties become rows with a tick each; the ticks fill the list of locks, which sets the price
 * and goes out with the request. A changed piece comes in through EquipmentFull_call, which
 * redraws everything and keeps the locks that still apply.
 */
#include "client/Layer/Legacy/Equipment/EquipmentChange.h"

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Layer/Legacy/Equipment/EquipmentFull.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kPricePerLock = 10;
constexpr std::size_t kMostLocks = 3;
constexpr int kMostProperties = 4;
constexpr float kFirstPropertyY = 157.5f;
constexpr float kPropertyPitch = 45;

}  // namespace

EquipmentChange::EquipmentChange(Vec2 pos, const GoodsSnap& piece)
    : EquipmentSidePanel("res/ccsui/vwk_equip_change.json", pos, piece) {
    Node* place = view()->find("card");
    card_ = place->emplace<MiniCard>(MiniCardDesc{.pos = place->size().center()});
    view()->find<ui::Button>("btn_confirm")->onTap([this] { network_request(); });
    view()->find<ui::Button>("btn_look")->onTap([this] { look(); });
    // Both updates draw into the view, and updateCard needs card_, so they follow once these
    // exist.
    updateProperty();
    updateCard();
}

void EquipmentChange::EquipmentFull_call(const GoodsSnap& piece) {
    // The new piece must be stored first, as both updates read it through snap().
    setSnap(piece);
    updateProperty();
    updateCard();
}

void EquipmentChange::updateProperty() {
    const std::vector<PropertyEntry> entries = getDyPropertyPaser(DyProperty::parse(snap().dyProperty));
    std::vector<RefinedProperty> stillLocked;
    // A lock survives only if the piece still has a property of the same code and value. Locks on
    // properties that are gone would otherwise be charged for and sent.
    std::ranges::copy_if(entries, std::back_inserter(stillLocked),
                         [this](const auto& entry) { return isLocked(entry); });
    locks_ = std::move(stillLocked);

    Node& box = *view()->find("properties");
    // Rows carry their number, from 1 to 4, as their tag. The old ones must go before new ones are
    // added under the same tags.
    for (int row = 1; row <= kMostProperties; ++row) box.removeChild(row);
    for (int line = 1; line < kMostProperties; ++line) {
        // Dividers stand between rows, so there is one fewer than rows: three properties show
        // dividers 1 and 2.
        box.find(fmt::format("img_xian{}", line))->setVisible(line < std::ssize(entries));
    }
    for (int row = 1; const PropertyEntry& entry : entries) createOneProperty(row++, entry);
    drawPrice();
}

void EquipmentChange::createOneProperty(int row, const PropertyEntry& entry) {
    Node* line = view()->find("properties")->add(csh::createNormal("res/ccsui/vwk_equip_item.json"), 0, row);
    // Rows go downwards from the first: the third stands at 157.5 - 2 * 45 = 67.5.
    line->setPosition(view()->find("properties")->width() / 2,
                      kFirstPropertyY - kPropertyPitch * static_cast<float>(row - 1));
    line->find<ui::Image>("img")->setImage(entry.img);
    line->find<engine::Label>("lab_name")->setText(entry.name);
    line->find<engine::Label>("lab_up")->setText("+" + entry.valueText());
    line->find<engine::Label>("lab_are")->setText(entry.are);
    for (const char* text : {"lab_name", "lab_up"}) {
        if (const auto color = gradeColor(entry.grade)) line->find<engine::Label>(text)->setTextColor(*color);
    }
    Node* tick = line->find("btn_gou");
    // Rows are built afresh on each update, so the tick is restored from the locks that were kept.
    tick->setVisible(isLocked(entry));
    // The property is copied because the entry belongs to a list that ends with updateProperty,
    // while the button can be tapped long after. The tick is in the same row as the button.
    line->find<ui::Button>("btn_check")->onTap([this, tick, property = RefinedProperty(entry)] {
        toggle(*tick, property);
    });
}

void EquipmentChange::toggle(Node& tick, const RefinedProperty& property) {
    // The tick's visibility is the switch itself: it is flipped first, and the list then follows
    // it. Both must agree, since an unticked property is looked up among the locks to be removed.
    tick.setVisible(!tick.isVisible());
    if (tick.isVisible()) {
        locks_.push_back(property);
    } else {
        locks_.erase(std::ranges::find(locks_, property));
    }
    drawPrice();
}

// Compares code and value only; the grade plays no part.
bool EquipmentChange::isLocked(const RefinedProperty& property) const {
    return std::ranges::any_of(locks_, [&](const RefinedProperty& lock) {
        return lock.code == property.code && lock.value == property.value;
    });
}

void EquipmentChange::drawPrice() {
    // Two locks show 20, and none show 0. This has to run after every change to locks_.
    view()->find<engine::Label>("lab_txt")->setText(std::to_string(kPricePerLock * locks_.size()));
}

void EquipmentChange::updateCard() {
    const Row* refining = DataManager::getDataItem("MagicTemp", "equipTempID", snap().goodsTempID);
    // A piece without a refining row counts as needing blueprint 0. Otherwise the card shows the
    // number owned against the one needed, such as "3/1".
    const int blueprint = refining ? refining->integer("needTuZhi") : 0;
    card_->initDate(MiniCardFill::ofItem(blueprint, fmt::format("{}/1", PlayerInfo::getBagItemCountByID(blueprint))));
}

void EquipmentChange::look() {
    const Row* best = DataManager::getDataItem("Preview", "EquipId", snap().goodsTempID);
    // Without a preview row for this piece the button does nothing.
    if (!best) return;
    EventHelper::sendEvent(Constant::Event::NET_CHANGE_LOOK_UPDATE,
                           {best->text("Attribute"), EquipPreview::kShow, view()->find<ui::Button>("btn_look")});
}

void EquipmentChange::network_request() {
    // Any number of rows can be ticked; the limit is applied only here, so a fourth lock brings
    // the message and nothing is sent.
    if (locks_.size() > kMostLocks) {
        ShowText::createAndRun("无法进行改造!");
        return;
    }
    auto refine = requestAbout<EquipMagicRequest>(snap());
    // Only the codes are sent. The values in locks_ serve to recognise the properties on this
    // side.
    for (const RefinedProperty& lock : locks_) refine.locks.push_back(lock.code);
    NetworkManager::sendPack(refine);
}

}  // namespace salient
