/*
 * Shows one piece of equipment in a popup and keeps it true to the server's records. The piece is
 * held in snap_, which resetData() draws from and which follow() replaces when a bag push brings a
 * changed record for the same slot. From there showCardAction() redraws at once or after a
 * level-up animation, and refresh() hands the new record to the side panel as well. A preview
 * takes a second path: an event puts another property text into preview_, which covers the piece's
 * own text until the way back is chosen.
 */
#include "client/Layer/Legacy/Equipment/EquipmentFull.h"

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Legacy/Equipment/EquipProperties.h"
#include "client/Layer/Legacy/Equipment/EquipmentChange.h"
#include "client/Layer/Legacy/Equipment/EquipmentRise.h"
#include "client/Layer/Legacy/Equipment/EquipmentRiseLv.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

// Wherever the middle of the screen lies, the popup ends 190 to its right and the panel 180 to its
// left, so their positions are 370 apart.
constexpr float kSlideSeconds = 0.2f;
constexpr float kPanelStartX = -400;
constexpr Vec2 kFrameShift{190, 0};
constexpr Vec2 kPanelShift{-180, 0};

// Marks the rows added in code, so that clearRows() can tell them from the nodes of the layout
// itself, such as lab_none in bg1.
constexpr int kRowTag = 1;
constexpr float kPropertyHeight = 33;
constexpr float kStatHeight = 30;

/// The columns of `EquipLevelTemp` with the codes that name them.
constexpr std::pair<int, const char*> kBaseStats[] = {
    {1, "hp"}, {2, "physicAttack"}, {3, "physicDefense"}, {4, "attackSpeed"}};

// Takes out one tagged child at a time until tryChild() finds no more. Each redraw needs this
// first, or the new rows would lie on the old ones.
void clearRows(Node& box) {
    while (Node* row = box.tryChild(kRowTag)) row->removeFromParent();
}

}  // namespace

std::unique_ptr<OlderPanel> Routes::olderEquipmentPopup(Vec2 pos, const GoodsSnap& piece) {
    return std::make_unique<EquipmentFull>(pos, piece);
}

// The order matters: createUI() looks its nodes up through view(), and resetData() fills the card_
// that createUI() has made.
EquipmentFull::EquipmentFull(Vec2 pos, const GoodsSnap& piece) : snap_(piece) {
    Node* bigBack = add(csh::createNormal("res/ccsui/vwk_equip_full.json"));
    bigBack->setPosition(pos);
    setView(*bigBack);
    createUI();
    resetData();
}

void EquipmentFull::createUI() {
    Node* place = view()->find("card");
    card_ = place->emplace<MiniCard>(MiniCardDesc{.pos = place->size().center()});
    view()->find<ui::Button>("btn_close")->onTap([this] { close(); });
    view()->find<ui::Button>("btn_gaizao")->onTap([this] {
        openPanel<EquipmentChange>(OpenControl::func::equipChange);
    });
    view()->find<ui::Button>("btn_shengxing")->onTap([this] {
        openPanel<EquipmentRise>(OpenControl::func::equipRise);
    });
    view()->find<ui::Button>("btn_shengji")->onTap([this] { openPanel<EquipmentRiseLv>(OpenControl::func::equipUp); });
    view()->find<ui::Button>("btn_back")->onTap([] {
        // The button changes nothing by itself. The event comes back through the listener from
        // onEnter(), and preview() then restores the popup.
        EventHelper::sendEvent(Constant::Event::NET_CHANGE_LOOK_UPDATE, {.type = EquipPreview::kBack});
    });
}

template <class Panel>
void EquipmentFull::openPanel(OpenControl::func function) {
    // The old panel goes before the check, so a tap on a function that getData() does not grant
    // still closes what was open.
    if (panel_) panel_->removeFromParent();
    if (!OpenControl::getData(function, OpenControl::Tip::Show)) return;
    const Vec2 middle = VisibleRect::center();
    // The panel gets the record as it is now; later ones reach it through refresh(). It starts at
    // a negative x and slides in while the popup moves aside, both in 0.2 seconds.
    panel_ = emplace<Panel>(Vec2{kPanelStartX, middle.y}, snap_);
    view()->run(act::moveTo(kSlideSeconds, middle + kFrameShift));
    panel_->view()->run(act::moveTo(kSlideSeconds, middle + kPanelShift));
}

// Drawing

void EquipmentFull::resetData() {
    card_->initDate(MiniCardFill::ofItem(snap_.goodsTempID, ""));
    // Only the property text is swapped in a preview. The level and the basic stats still come
    // from snap_, while the star count and its bonuses follow the previewed text.
    const DyProperty property = DyProperty::parse(preview_.value_or(snap_.dyProperty));
    resetBg1(property);
    view()->find<engine::Label>("txt_lv")->setText(std::to_string(snap_.level));
    view()->find<engine::Label>("txt_star")->setText(std::to_string(property.star));

    Node& stars = *view()->find("bg3");
    clearRows(stars);
    for (int row = 0; const StarBonus& bonus : starBonusesOf(snap_, property.star)) {
        createOneUI(stars, row++, bonus.img, bonus.name, tenthsText(bonus.amount));
    }
    Node& stats = *view()->find("bg4");
    clearRows(stats);
    // Null when the table has no row for this item and level; bg4 then stays empty.
    const Row* level = DataManager::getEquipLvData(snap_.goodsTempID, snap_.level);
    for (int row = 0; const auto& [code, column] : kBaseStats) {
        // Skipped stats do not advance the row number, so no gap is left: if only hp and
        // attackSpeed differ from "0", they take rows 0 and 1.
        if (!level || level->text(column) == "0") continue;
        createOneUI(stats, row++, attributeIcon(code), attributeName(code), level->text(column));
    }
}

void EquipmentFull::resetBg1(const DyProperty& property) {
    Node& box = *view()->find("bg1");
    clearRows(box);
    const auto entries = getDyPropertyPaser(property);
    box.find("lab_none")->setVisible(entries.empty());
    float top = box.height();
    for (const PropertyEntry& entry : entries) {
        // The step down comes before the row is placed, as a row's position is its lower edge. In
        // a box 100 high the rows sit at 67, 34 and 1.
        top -= kPropertyHeight;
        Node* row = box.add(csh::createNormal("res/ccsui/vwk_equip_item2.json"), 0, kRowTag);
        row->setPosition(0, top);
        row->find<ui::Image>("img")->setImage(entry.img);
        auto* name = row->find<engine::Label>("lab_title");
        auto* value = row->find<engine::Label>("lab_txt");
        name->setText(entry.name);
        value->setText("+" + entry.valueText());
        for (engine::Label* text : {name, value}) {
            // A grade without a colour leaves the labels in the colour of the layout.
            if (const auto color = gradeColor(entry.grade)) text->setTextColor(*color);
        }
    }
}

void EquipmentFull::createOneUI(Node& box, int row, const std::string& img, const std::string& name,
                                const std::string& value) {
    Node* line = box.add(csh::createNormal("res/ccsui/vwk_equip_stat.json"), 0, kRowTag);
    // Counts down from the top: in a box 120 high, row 0 sits at 90 and row 1 at 60.
    line->setPosition(0, box.height() - kStatHeight * static_cast<float>(row + 1));
    line->find<ui::Image>("img")->setImage(img);
    line->find<engine::Label>("lab_title")->setText(name);
    line->find<engine::Label>("lab_txt")->setText(value);
}

// The piece changes

void EquipmentFull::onEnter() {
    using namespace Constant::Event;
    // A piece may be worn by a soldier or lie in a bag, and each has its own push. Both end in
    // follow().
    listeners_.add(EventHelper::addListener(this, NET_SOLDIER_BAG_UPDATE, [this] { followWearer(); }));
    listeners_.add(EventHelper::addListener(this, NET_BAG_UPDATE,
                                            [this](const BagChangeNotify& push) { follow(push.bagGoodsSnapList); }));
    listeners_.add(
        EventHelper::addListener(this, NET_CHANGE_LOOK_UPDATE, [this](const EquipPreview& wish) { preview(wish); }));
}

void EquipmentFull::onExit() {
    listeners_.clear();
}

void EquipmentFull::followWearer() {
    if (const SoldierSnap* wearer = PlayerInfo::findCard(snap_.soldierID)) follow(wearer->soldierEquipslotList);
}

// The piece is recognised by where it is, not by its item id, since the id is one of the things
// that may change. If nothing about it differs, the push may still have changed what the player
// owns, so the panel redraws its costs.
void EquipmentFull::follow(const std::vector<BagGoodsSnap>& places) {
    const auto isThis = [this](const BagGoodsSnap& place) {
        return place.snap && place.snap->slotNum == snap_.slotNum && place.snap->locationType == snap_.locationType &&
               place.snap->soldierID == snap_.soldierID;
    };
    const auto place = std::ranges::find_if(places, isThis);
    // The end test comes first, so a list without this place counts as unchanged and is not
    // dereferenced.
    const bool hasChanged =
        place != places.end() && (place->snap->goodsTempID != snap_.goodsTempID || place->snap->level != snap_.level ||
                                  place->snap->dyProperty != snap_.dyProperty);
    if (!hasChanged) {
        if (panel_) panel_->updateCosts();
        return;
    }
    // Must be taken before snap_ is overwritten: a rise from level 14 to 16 gives 2.
    const int levels = place->snap->level - snap_.level;
    snap_ = *place->snap;
    showCardAction(levels);
}

// Only a gain of one or two levels has an animation; any other change, such as 0 after a star-up,
// is drawn at once. With an animation the redraw waits for its event. A growth that is still
// playing is dropped, and nothing is lost, since refresh() reads the latest snap_.
void EquipmentFull::showCardAction(int levels) {
    if (growth_) growth_->removeFromParent();
    card_->setVisible(true);
    if (levels != 1 && levels != 2) return refresh();

    card_->setVisible(false);
    growth_ = card_->parent()->emplace<SkeletonPlayer>("res/ui_animation/wen_card.json");
    growth_->setPosition(card_->position());
    growth_->addEventHandler("effect", [this](const std::string& step) {
        // The delay puts the removal after this handler, so the player is not taken away in the
        // middle of its own event.
        if (step == "over") return growth_->delay(0, [this] { growth_->removeFromParent(); });
        card_->setVisible(true);
        refresh();
    });
    growth_->Play(levels == 1 ? "level_up" : "level_up_2");
}

void EquipmentFull::refresh() {
    resetData();
    if (panel_) panel_->EquipmentFull_call(snap_);
}

void EquipmentFull::preview(const EquipPreview& wish) {
    const bool isPreview = wish.type == EquipPreview::kShow;
    preview_ = isPreview ? std::optional(wish.data) : std::nullopt;
    // The event from btn_back names no button, so the one kept from the start of the preview is
    // the one that is switched on again.
    if (wish.btn) lookBtn_ = wish.btn;
    if (lookBtn_) lookBtn_->setTouchEnabled(!isPreview);
    view()->find("btn_back")->setVisible(isPreview);
    for (const char* action : {"btn_gaizao", "btn_shengxing", "btn_shengji"}) {
        view()->find(action)->setVisible(!isPreview);
    }
    resetData();
}

}  // namespace salient
