/*
 * Shows the warehouse as tabs over one grid, with a panel for the chosen item beside it. rowsOf
 * turns the player's data into rows for a tab; show lays them out when a tab is chosen, and
 * refresh brings them up to date when the bag or the troops' equipment changes. The tabs All and
 * Other are filled up with free cells, while the grouped tabs have just the rows they need and can
 * be empty. tab_ is what show, refresh and the hint share.
 */
#include "client/Layer/Equipment/WarehousMain1.h"

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/QuickSale.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/TabBar.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

using Tab = WarehousMain1::Tab;
using Items = std::vector<WarehouseItem>;

/// What the tabs without groups show at the least.
constexpr int kBagRows = 50;
// buildSlot adds the card under this tag and drawSlot looks it up by it.
constexpr int kGoodsCardTag = 100;

// The number is the value of the occupationLimit column for the group, the text its heading. The
// two lists below go by childType in the same way.
const GroupTitles kWearers{{-1, "通用装备"}, {1, "步兵装备"}, {2, "坦克装备"}, {4, "火炮装备"}, {16, "指挥官装备"}};
const GroupTitles kPropKinds{{2, "经验道具"}, {3, "特殊道具"}};
const GroupTitles kMaterialKinds{{1, "图纸材料"}, {2, "制作材料"}, {3, "部队进阶材料"}, {4, "指挥官装备材料"},
                                 {5, "任务材料"}, {6, "其他材料"}, {7, "装备进阶材料"}};

/// What the cards outside the saved line-up wear.
Items wornByReserves() {
    Items items;
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) {
        if (Formation::isSaved(soldierID)) continue;
        // Sorted as a copy, so the order of the player's own data stays as it is.
        std::vector<BagGoodsSnap> worn = card.soldierEquipslotList;
        std::ranges::sort(worn, {}, &BagGoodsSnap::slotIndex);
        for (const BagGoodsSnap& place : worn) {
            if (!place.snap) continue;
            items.push_back(WarehouseItem::held(*place.snap));
            // The wearer's title marks the piece as worn: the badge and the detail panel go by
            // whether tackOnID is empty.
            items.back().tackOnID = DataManager::getRoleProperty(card.tempID)->text("title");
        }
    }
    return items;
}

Items bagItems(Constant::GoodsType type, WarehouseItem::Kind kind) {
    Items items;
    for (const BagGoodsSnap& place : PlayerInfo::getBagItemByType(type)) {
        WarehouseItem item = WarehouseItem::held(*place.snap);
        // The goods type alone isn't enough: SPECIAL goods are split by kind between the tabs
        // Props and Other.
        if (item.type == kind) items.push_back(std::move(item));
    }
    return items;
}

/// The bag place by place, then what is worn, and free cells to the end.
std::vector<WarehouseRow> everything() {
    const auto bagPlaces = static_cast<int>(PlayerInfo::state.bagGridList.size());
    const Items worn = wornByReserves();
    constexpr int kCells = WarehouseRow::kCells;
    // The bag's rows are rounded up, and one more row is added for each worn piece. If a row had 4
    // cells, 203 places would need 51 rows, and 3 worn pieces would make it 54, or 216 cells, of
    // which 10 stay free.
    const int rowCount = std::max(kBagRows, (bagPlaces + kCells - 1) / kCells) + static_cast<int>(worn.size());

    Items items;
    for (int slot = 0; slot < bagPlaces; ++slot) {
        const auto held = PlayerInfo::getBagItemBySlot(slot);
        // An empty place keeps a cell with its own slot number, so the items after it don't move
        // up.
        items.push_back(held ? WarehouseItem::held(*held->snap) : WarehouseItem{.place = {Location::Bag, slot}});
    }
    items.insert(items.end(), worn.begin(), worn.end());
    while (std::ssize(items) < rowCount * kCells) {
        // The number is taken from the list's length, which grows with each step, so no two free
        // cells get the same place. The one at index 206 gets -206.
        items.push_back({.place = {.slot = -static_cast<int>(items.size())}});
    }
    std::vector<WarehouseRow> rows;
    appendRows(rows, std::move(items));
    return rows;
}

std::vector<WarehouseRow> others() {
    Items items = bagItems(Constant::GoodsType::SPECIAL, WarehouseItem::Kind::Other);
    constexpr int kCells = kBagRows * WarehouseRow::kCells;
    // After three items the first free cell gets -4, and the numbers fall from there.
    for (int i = static_cast<int>(items.size()); i < kCells; ++i) items.push_back({.place = {.slot = -i - 1}});
    // Holds the tab to exactly kBagRows rows, however many items there are.
    items.resize(kCells);
    std::vector<WarehouseRow> rows;
    appendRows(rows, std::move(items));
    return rows;
}

bool hasGroups(Tab tab) {
    return tab != Tab::All && tab != Tab::Other;
}

std::string emptyHint(Tab tab) {
    switch (tab) {
        case Tab::Equipment: return "仓库中无任何装备";
        case Tab::Props: return "仓库中无任何道具";
        case Tab::Materials: return "仓库中无任何材料";
        // The other tabs are filled up with free cells, so they need no hint.
        default: return "";
    }
}

void buildSlot(Node& slot) {
    Node* place = slot.child("card");
    place->add(std::make_unique<CardManager>(GOODSCARD_TYPE), {}, kGoodsCardTag)->setPosition(place->size().center());
}

void drawSlot(Node& slot, const WarehouseItem& item) {
    auto* card = slot.find<CardManager>(kGoodsCardTag);
    if (item) {
        card->resetData(Constant::TYPETAB::GOODS, item.snap.goodsTempID, item.snap.goodsCount, CardSnap::of(item.snap));
    } else {
        // Cells are drawn again for other items, so a free one has to replace what its card showed
        // before.
        card->showAdd("");
    }
    slot.child("badge")->setVisible(!item.tackOnID.empty());
}

}  // namespace

WarehousMain1::WarehousMain1() : root_(add(csh::createNormal("res/ncsui/vwk_cangku_bg.json"))) {
    UIScale::place(this);
    // Made before the grid, whose callback passes the chosen item to it. show comes last in this
    // constructor because it needs the grid.
    detail_ = root_->child("left")->emplace<WarehousDetail>();
    Node* area = root_->find("list");
    grid_ = area->emplace<WarehouseGrid>(
        ListOptions{
            .size = area->size(), .spacing = 80, .closeBorder = true, .drawRunnerPra = {.pos = Vec2{area->width(), 0}}},
        WarehouseGrid::Look{"res/ncsui/vwk_cangku_item.json", buildSlot, drawSlot},
        [this](const WarehouseItem& item) { detail_->resetData(item); });
    auto* bar = root_->find("bar")->emplace<TabBar>(
        "vwk_cangku_bar", std::vector<std::string>{"全\n部", "装\n备", "道\n具", "材\n料", "其\n他"},
        TabPictures{"warehouse/tab_on.png", "warehouse/tab_off.png"});
    // The tab's number stands in the name from the fifth character on and is cast to Tab, so the
    // order of the titles must match the values of Tab.
    bar->setClickListener([this](const std::string& name) { show(Tab{Tool::toInt(name.substr(4))}); });
    show(Tab::All);
}

std::vector<WarehouseRow> WarehousMain1::rowsOf(Tab tab) {
    using Constant::GoodsType;
    using Kind = WarehouseItem::Kind;
    switch (tab) {
        case Tab::All: return everything();
        case Tab::Equipment: {
            Items items = bagItems(GoodsType::EQUIPMENT, Kind::Equipment);
            // Worn pieces join those of the bag before grouping, so both stand under the same
            // heading.
            std::ranges::copy(wornByReserves(), std::back_inserter(items));
            return groupRows(items, "occupationLimit", kWearers);
        }
        case Tab::Props: return groupRows(bagItems(GoodsType::SPECIAL, Kind::Usable), "childType", kPropKinds);
        case Tab::Materials:
            return groupRows(bagItems(GoodsType::MATERIAL, Kind::Material), "childType", kMaterialKinds);
        case Tab::Other: return others();
    }
    return {};
}

void WarehousMain1::onEnter() {
    // Worn pieces are listed too, so a change on a troop card matters as much as one in the bag.
    listeners_.onAny(
        this, [this] { refresh(); }, Constant::Event::NET_BAG_UPDATE, Constant::Event::NET_SOLDIER_BAG_UPDATE);
}

void WarehousMain1::onEnterTransitionFinish() {
    // Put off by a delay of zero, so the popup isn't opened from within the end of the transition
    // itself.
    delay(0, [this] { offerQuickSale(); });
}

void WarehousMain1::offerQuickSale() {
    NetworkManager::sendPack(OpenBagRequest{});
    QuickSale::offer();
}

void WarehousMain1::show(Tab tab) {
    // Set first, since showEmptyHint reads it.
    tab_ = tab;
    grid_->showRows(rowsOf(tab));
    showEmptyHint();
}

void WarehousMain1::refresh() {
    std::vector<WarehouseRow> rows = rowsOf(tab_);
    // When a grouped tab gains or loses rows the grid is laid out anew, as at a change of tab.
    // Otherwise the rows are exchanged in place.
    if (hasGroups(tab_) && std::ssize(rows) != grid_->getCount()) {
        grid_->showRows(std::move(rows));
    } else {
        grid_->replaceRows(std::move(rows));
        // The first cell is chosen again after the exchange. front is valid here because this tab
        // is filled up to a fixed number of cells.
        if (tab_ == Tab::Other) grid_->choose(grid_->array().front().cells.front().place);
    }
    showEmptyHint();
}

void WarehousMain1::showEmptyHint() {
    // Asked of the grid after it has its rows, so this must follow showRows or replaceRows.
    const bool isEmpty = grid_->getCount() == 0;
    root_->find("empty")->setVisible(isEmpty);
    root_->find("well")->setVisible(!isEmpty);
    root_->find<engine::Label>("lab_empty")->setText(emptyHint(tab_));
}

namespace {

class WarehouseLayer : public BaseLayer {
public:
    // Puts the warehouse on a full background, as the layer that warehouseScene adds to the main
    // scene.
    WarehouseLayer() {
        setBackground("tongyong/beijingtu_1.jpg");
        emplace<WarehousMain1>();
    }
};

}  // namespace

std::unique_ptr<Scene> Routes::warehouseScene() {
    auto scene = std::make_unique<NewMainScene>();
    scene->backToTown();
    scene->emplace<WarehouseLayer>();
    return scene;
}

}  // namespace salient
