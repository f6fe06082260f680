/*
 * Lists what the recipes of one page make and passes the chosen product to the detail beside the
 * list. A tab's name leads to a page, rowsOf() turns the page's recipes into rows, and the grid
 * draws each slot through buildProduct() and drawProduct(). refresh(), registered with
 * `PlayerInfo::keepShown`, renews the red points and redraws the grid without choosing its rows
 * again. Routes::openEquipCreate() hosts the node in a window and supplies what the back button
 * does.
 */
#include "client/Layer/Equipment/EquipCreate.h"

#include "client/Com/Routes/Bars.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/Popup/HostingWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr ComposePage kPages[] = {ComposePage::Troop, ComposePage::Material, ComposePage::Commander};
constexpr int kProductCardTag = 100;
constexpr Vec2 kProductRedPoint{85, 60};

// The keys are values of the column that rowsOf() groups by, not positions, so the gap at 3 is no
// slip in the counting.
const GroupTitles kArms{{1, "步兵装备"}, {2, "坦克装备"}, {4, "火炮装备"}};
const GroupTitles kGrades{{1, "一阶材料"}, {2, "二阶材料"}, {3, "三阶材料"}, {4, "四阶材料"}, {5, "五阶材料"}};

// The click listener undoes this by cutting off the four characters of "btn_": "btn_2" gives page
// 2. A change to the prefix has to be made in both places.
std::string tabOf(ComposePage page) {
    return fmt::format("btn_{}", static_cast<int>(page));
}

// Makes the card of a slot once, under the tag by which drawProduct() finds it to fill it.
void buildProduct(Node& slot) {
    Node* place = slot.child("card");
    place->add(std::make_unique<GoodsCard1>(GoodsCard1Desc{.pos = place->size().center(), .isButton = CardTouch::None}),
               {}, kProductCardTag);
}

void drawProduct(Node& slot, const WarehouseItem& item) {
    auto* card = slot.find<GoodsCard1>(kProductCardTag);
    card->resetData({.cardID = item.snap.goodsTempID});
    // An item that tests false still carries its goodsTempID, so its card can be drawn, but locked
    // and without a red point.
    if (!item) card->setLock(true, true);
    ShowRedPoint::LogicRed(&slot, item && TroopRead::checkCreat(item.snap.goodsTempID), kProductRedPoint);
}

}  // namespace

EquipCreate::EquipCreate(ComposePage page) {
    Node* layer = add(csh::create("res/ccsui/vwk_cangku_bg.json"));
    root_ = layer->child(csh::kRootTag);
    UIScale::setUIScale(root_->child("panel"));
    if (auto* headBar = HostingWindow::bar()) {
        headBar->useBackBtn();
        headBar->backBtn()->onTap([self = Ref(this)] {
            // Runs a copy, because the callback may remove the window and with it this node and
            // `onClose_`, while it is still being executed. The bar isn't part of this node, so
            // `self` is checked first.
            if (self && self->onClose_) std::function(self->onClose_)();
        });
    }

    // Made before the grid, whose choice callback writes into it.
    detail_ = root_->find("bg1")->emplace<WarehousDetail>(WarehousDetail::Mode::Compose);
    Node* area = root_->find("bg2/bg");
    grid_ = area->emplace<WarehouseGrid>(
        ListOptions{
            .size = area->size(), .spacing = 77, .closeBorder = true, .drawRunnerPra = {.pos = Vec2{area->width(), 0}}},
        WarehouseGrid::Look{"res/ccsui/vwk_cangku_item.json", buildProduct, drawProduct},
        [this](const WarehouseItem& item) { detail_->resetData(item); });
    bar_ = root_->find("bg2/bg_bar")
               ->emplace<TabBar>("vwk_zhuangbei_bar", std::vector<std::string>{"部\n队", "材\n料", "指\n挥\n官"},
                                 TabPictures{"juntuan/btn_lage_blue_on.png", "juntuan/btn_lage_blue_off.png"});
    bar_->setClickListener([this](const std::string& tab) { show(ComposePage{Tool::toInt(tab.substr(4))}); });
    bar_->set_Logic_Click(tabOf(page));
    show(page);
    PlayerInfo::keepShown(this, [this] { refresh(); });
}

std::vector<WarehouseRow> EquipCreate::rowsOf(ComposePage page) {
    std::vector<WarehouseItem> products;
    for (const Row* recipe : DataManager::getDataInsertTable("EquipProductTemp", "proType", page)) {
        // A recipe without a product to show is left out.
        if (auto product = WarehouseItem::product(recipe->integer("equipTempID"))) products.push_back(product);
    }
    if (page == ComposePage::Troop) return groupRows(products, "occupationLimit", kArms);
    if (page == ComposePage::Material) return groupRows(products, "goodsQuality", kGrades);
    // The commander page has no groups, so its products follow each other without titles.
    std::vector<WarehouseRow> rows;
    appendRows(rows, std::move(products));
    return rows;
}

void EquipCreate::show(ComposePage page) {
    grid_->showRows(rowsOf(page));
}

void EquipCreate::refresh() {
    // Covers the tabs that aren't open as well, so that a red point can lead the player to them.
    for (const ComposePage page : kPages) {
        auto* tab = bar_->find<ui::Button>(tabOf(page));
        const bool canMake = TroopRead::checkCreat(RecipeKind{static_cast<int>(page)});
        ShowRedPoint::LogicRed(tab, canMake, Vec2{tab->width(), tab->height()} - Vec2{10, 10});
    }
    grid_->redraw();
}

void Routes::openEquipCreate(ComposePage page, std::function<void()> onClosed) {
    auto* browser = HostingWindow::open(std::make_unique<EquipCreate>(page));
    browser->setOnCloseTap([browser, onClosed = std::move(onClosed)] {
        // The window goes first, so `onClosed` finds the screen without it.
        browser->ancestor<HostingWindow>()->removeMe();
        if (onClosed) onClosed();
    });
}

}  // namespace salient
