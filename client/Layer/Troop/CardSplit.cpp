/*
 * Shows the troops of the chosen tab as a list of paired cards, with the selected one's details
 * beside it, and sends recruitments. The page's state is tab_ and selectID_: listTroops() builds
 * the rows of the tab and selects the first troop, while refresh() replaces the rows and keeps the
 * selection. Both write the details through showDetail(), which also decides whether the recruit
 * button can be pressed. The list calls back into fillRow() and fillSlot(), which read selectID_
 * to light the selected card, so the selection has to change before the list is redrawn.
 */
#include "client/Layer/Troop/CardSplit.h"

#include "client/Com/Routes/Bars.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Troops.h"
#include "client/Layer/Troop/NewDetail.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Network/NetworkManager.h"
#include "client/Roles/Role.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/List/TroopWays.h"
#include "client/Widget/Popup/HostingWindow.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Player.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

struct RosterTab {
    const char* button;
    std::optional<Occupation> occupation{};
};
// The first tab is the one shown at the start. It passes no occupation to troopRoster().
constexpr RosterTab kRosterTabs[] = {{"allBtnBg"},
                                     {"soldierBtnBg", Occupation::Infantry},
                                     {"tankBtnBg", Occupation::Tank},
                                     {"callonBtnBg", Occupation::Artillery}};

constexpr float kRowHeight = 110;
constexpr float kListMargin = 14;
constexpr Vec2 kSlotPlaces[] = {{6, 0}, {191, 0}};
// The slots of a row are tagged from here on: slot 0 has tag 1 and slot 1 has tag 2. tapSlot()
// subtracts it again to get the index.
constexpr int kFirstSlotTag = 1;
constexpr int kSlotCardTag = 10;
constexpr Vec2 kRecruitMark{173, 97};
constexpr float kOpeningSeconds = 0.2f;

/// A card of a troop that the player does not own, as a new one of it would be.
SoldierSnap nobodysCard(const Row& troop) {
    constexpr int kExpOfUpgrade = 100;
    constexpr int kPlainFightValue = 100;
    // The level, count and stage start at 1, and the star comes from the troop's row. A row whose
    // "zhanli" is empty gets the plain fight value of 100.
    SoldierSnap card{.soldierID = NewDetail::kNobodys,
                     .tempID = troop.integer("tempID"),
                     .level = 1,
                     .expOfUpgrade = kExpOfUpgrade,
                     .soldierCount = 1,
                     .jieDuan = 1,
                     .star = troop.integer("starLevel"),
                     .fightValue = troop.text("zhanli").empty() ? kPlainFightValue : troop.integer("zhanli")};
    // Each id in the comma-separated list becomes a skill of level 1, so "3,7" gives two of them.
    for (int skill : troop.integers("skillIDs", ',')) card.skillSnapList.push_back({.tempID = skill, .skillLevel = 1});
    return card;
}

void dim(Node& cover, bool dimmed) {
    cover.setOpacity(dimmed ? 255 : 0);
}

}  // namespace

void Routes::openBarracks(std::function<void()> onClosed) {
    auto* barracks = HostingWindow::open(std::make_unique<CardSplit>());
    // The callback removes the layer's parent, which takes the layer along, and only then runs
    // onClosed, so that the caller finds the page gone.
    barracks->setOnCloseTap(Owner::none(), [window = Ref(barracks->parent()), onClosed = std::move(onClosed)] {
        if (window) window->removeFromParent();
        if (onClosed) onClosed();
    });
}

CardSplit::CardSplit() {
    UIScale::setBmgScaleFill(add(Sprite::create({.img = "tongyong/beijingtu_1.jpg", .pos = VisibleRect::center()})));
    layout_ = add(csh::createNormal("res/ncsui/cardSplitLayer.json"));
    UIScale::place(layout_.get());
    // UIScale::place() has set the scale that fits the screen. It is kept as the goal of the
    // opening animation, which starts from 0.
    const float fullSize = layout_->scaleX();
    layout_->setScale(0);
    layout_->run(act::scaleTo(kOpeningSeconds, fullSize));

    // The list, the ways and the stars must exist before listTroops(), because its selection
    // writes into them. refresh() is registered before the request for fragments goes out, so it
    // is in place when the reply comes.
    buildList();
    wireButtons();
    listTroops();
    PlayerInfo::keepShown(this, [this] { refresh(); });
    fetchFragments();
}

void CardSplit::onEnter() {
    if (auto* bar = HostingWindow::bar()) {
        bar->useBackBtn();
        // The button belongs to the bar and may outlive this layer, hence the check of self.
        // onClose_ is read at the tap, so it may be set after the layer has entered.
        bar->backBtn()->onTap([self = Ref(this)] {
            if (self) self->onClose_();
        });
    }
}

void CardSplit::buildList() {
    const auto inside = [](const Node& area, float spacing) {
        // The height leaves a margin at both ends, the width only at the left: an area of 300 by
        // 400 gives a list of 286 by 372.
        const float height = area.height() - 2 * kListMargin;
        return ListOptions{.size = {area.width() - kListMargin, height},
                           .pos = {kListMargin, kListMargin},
                           .spacing = spacing,
                           .drawRunnerPra = {.pos = Vec2{kListMargin, kListMargin}}};
    };
    Node* right = layout_->find("bgRight");
    list_ = right->emplace<ListView1<RosterRow>>(inside(*right, kRowHeight));
    list_->setAdapter({.build =
                           [this](Cell& cell) {
                               // This line stands for an empty row, and fillRow() shows it only
                               // there.
                               cell.add(csh::createNormal("res/ncsui/cardSplitLine.json"))->setName("line");
                               for (int place = 0; const Vec2 position : kSlotPlaces) {
                                   const auto sheet = csh::createNormal("res/ncsui/cardSplitItem.json");
                                   Node* slot = cell.add(sheet->child("cardSplitItemContainer")->detach(), 0,
                                                         kFirstSlotTag + place++);
                                   slot->setPosition(position);
                                   auto* card = slot->find("Image_8")->add(
                                       std::make_unique<CardManager>(GOODSCARD_TYPE), {}, kSlotCardTag);
                                   card->showClickTips();
                                   // A touch on a slot also reaches the list below it, so a drag
                                   // that begins on a card can still scroll.
                                   slot->as<ui::Widget>()->setSwallowTouches(false);
                                   slot->as<ui::Widget>()->onTap([this, slot] { tapSlot(*slot); });
                               }
                           },
                       .fill = [this](Cell& cell, const RosterRow& row) { fillRow(cell, row); }});

    Node* tips = layout_->find("getTipsBg");
    ways_ = tips->emplace<TroopWays>(inside(*tips, 55));
    stars_ = layout_->find("lvAndStarBg/stars")->emplace<NewStarBar>(NewStarBar::Family::Large);
}

void CardSplit::wireButtons() {
    layout_->find<ui::Button>("detailBtn")->onTap([this] { callDetail(); });
    layout_->find<ui::Button>("detailBtn_0")->onTap([this] {
        // The id is copied into the callback, which therefore does not depend on this layer when
        // the atlas scene is made.
        Loading::goTo([id = selectID_] { return Routes::atlasScene(id); }, 0);
    });
    layout_->find<ui::Button>("recruitBtn")->onTap([this] { recruit(); });
    for (std::size_t tab = 0; tab < std::size(kRosterTabs); ++tab) {
        layout_->find<ui::Button>(kRosterTabs[tab].button)->onTap([this, tab] {
            // A tap on the open tab does nothing. Otherwise it would throw the selection back to
            // the first troop.
            if (tab != tab_) chooseTab(tab);
        });
    }
}

void CardSplit::fetchFragments() {
    // The player's own counts stand until then, and if the reply never comes.
    NetworkManager::sendPack(this, SoldierSplitRequest{}, Wait::None, [this](const SplitListReply& reply) {
        if (!reply.refused) PlayerInfo::noteTroopFragments(reply.splitSnapList);
    });
}

void CardSplit::chooseTab(std::size_t tab) {
    // Set before listTroops(), which reads it to choose the occupation.
    tab_ = tab;
    for (std::size_t i = 0; i < std::size(kRosterTabs); ++i) {
        const bool isChosen = i == tab;
        auto* button = layout_->find<ui::Button>(kRosterTabs[i].button);
        button->setImage(isChosen ? "button/btn_small_normal.png" : "button/btn_small_disable.png");
        for (const char* label : {"label", "label_0"}) {
            button->find<engine::Label>(label)->setTextColor(isChosen ? COLOR_WHITE : COLOR_BLACK);
        }
    }
    listTroops();
}

// The selection is made before setArray(), so the cells are filled with the right card lit. Empty
// rows are skipped, as they hold no troop. When the roster has no troop at all, the former
// selection and its details stay.
void CardSplit::listTroops() {
    const std::vector<RosterRow> rows = troopRoster(kRosterTabs[tab_].occupation);
    for (const RosterRow& row : rows) {
        if (row.empty()) continue;
        select(row.front());
        break;
    }
    list_->setArray(rows);
}

// Puts the new rows into the list's own array and has it redraw them, without setArray() and
// without touching selectID_. The details are written again only if the selected troop is in the
// new rows.
void CardSplit::refresh() {
    list_->array() = troopRoster(kRosterTabs[tab_].occupation);
    list_->updateModify();
    for (const RosterRow& row : list_->array()) {
        for (const RosterEntry& entry : row) {
            if (entry.id() == selectID_) showDetail(entry);
        }
    }
}

// A row can hold fewer troops than there are slots. With one entry the second slot is hidden, and
// with none both are, which leaves just the line. Hidden slots keep their old contents, since only
// visible ones are filled.
void CardSplit::fillRow(Cell& cell, const RosterRow& row) const {
    cell.find("line")->setVisible(row.empty());
    for (std::size_t place = 0; place < std::size(kSlotPlaces); ++place) {
        Node* slot = cell.child(kFirstSlotTag + static_cast<int>(place));
        slot->setVisible(place < row.size());
        if (slot->isVisible()) fillSlot(*slot, row[place]);
    }
}

void CardSplit::fillSlot(Node& slot, const RosterEntry& entry) const {
    slot.find<engine::Label>("name")->setText(entry.name);
    auto* card = slot.find("Image_8")->child<CardManager>(kSlotCardTag);
    // An owned troop is shown by the soldierID of the player's own card, any other by the id of
    // the troop.
    if (entry.isOwned()) {
        card->resetData(Constant::TYPETAB::SOLDIER, entry.soldierID, 1);
    } else {
        card->resetData(Constant::TYPETAB::SOLDIER, entry.id(), 1);
    }
    card->setLevelLabel(std::to_string(entry.level));
    ShowRedPoint::LogicRed(&slot, TroopRead::checkZhaoMu(entry.id()), kRecruitMark);
    // The cover lies only over troops that are neither owned nor ready to be recruited. One that
    // can be recruited stays bright although the player does not have it yet.
    dim(*slot.find("cover"), !entry.isOwned() && !entry.canRecruit());
    slot.find("selectLight")->setVisible(entry.id() == selectID_);

    for (const char* part : {"Image_12", "splitIcon", "number"}) slot.find(part)->setVisible(!entry.isOwned());
    for (const char* part : {"vsIcon", "vsLabel"}) slot.find(part)->setVisible(entry.isOwned());
    slot.find("ready")->setVisible(entry.canRecruit());
    slot.find<engine::Label>("number")->setText(fmt::format("{}/{}", entry.fragments, entry.fragmentsNeeded()));
    // The factor 100.0 makes this a floating-point division: 15 of 40 fragments give 37.5, where
    // whole numbers alone would give 0 for 15 / 40.
    slot.find<ui::LoadingBar>("ProgressBar_15")->setPercent(100.0 * entry.fragments / entry.fragmentsNeeded());
    slot.find<engine::Label>("vsLabel")->setText(std::to_string(entry.fight));
}

// Looks the row up at the time of the tap, from the cell that the slot sits in, so the handler
// made in buildList() needs to know no row.
void CardSplit::tapSlot(Node& slot) {
    const RosterRow& row = list_->itemOf(slot);
    const auto place = static_cast<std::size_t>(slot.tag() - kFirstSlotTag);
    if (place >= row.size() || row[place].id() == selectID_) return;
    // Selects a copy, so that the details do not hang on a reference into the list's rows. The
    // redraw after it moves the light from the old card to the new one.
    select(RosterEntry(row[place]));
    list_->updateModify();
}

// Does not redraw the list. Callers do that afterwards, or the light stays on the old card.
void CardSplit::select(const RosterEntry& entry) {
    selectID_ = entry.id();
    ways_->show(selectID_);
    showDetail(entry);
}

void CardSplit::showDetail(const RosterEntry& entry) {
    const auto write = [this](const char* label, double value) {
        layout_->find<engine::Label>(label)->setText(Tool::attributeText(value));
    };
    layout_->find<engine::Label>("nameLabel")->setText(entry.name);
    write("attack_0", entry.stats.physicAttack);
    write("hp_0", entry.stats.hpMax);
    write("defense_0", entry.stats.physicDefense);
    write("speed_0", entry.stats.attackSpeed);
    write("fight_0", entry.fight);
    stars_->updateStar(entry.quality());

    // The figure is built anew only for another troop or another stage, so a refresh of the same
    // card leaves it standing. The null check comes first, as there is no figure before the first
    // selection.
    if (!figure_ || figure_->args().id != entry.id() || figure_->args().jieduan != entry.jieDuan) {
        Node* ground = layout_->find("figure");
        ground->removeAllChildren();
        RoleArgs args;
        args.id = entry.id();
        args.jieduan = entry.jieDuan;
        figure_ = ground->emplace<Role>(args);
        figure_->HideUI();
        figure_->showLampstand();
    }
    // The icon's path comes from the figure, so this has to follow the block that builds it.
    layout_->find<ui::Image>("icon")->setImage(figure_->getRoleSpritePath());
    const auto occupation = Occupation{entry.troop->integer("occupation")};
    layout_->find<engine::Label>("lvLabel")->setText(
        fmt::format("{}/{}", entry.level, TroopCards::levelCap(occupation, entry.jieDuan)));

    auto* recruitButton = layout_->find<ui::Button>("recruitBtn");
    recruitButton->setTouchEnabled(entry.canRecruit());
    dim(*recruitButton->find("cover"), !entry.canRecruit());
}

// The button is switched off at once, so a second tap cannot send the request again while the
// first is under way. Nothing here switches it on directly: refresh() and listTroops() do so
// through showDetail(), if the troop shown then can be recruited.
void CardSplit::recruit() {
    auto* button = layout_->find<ui::Button>("recruitBtn");
    button->setTouchEnabled(false);
    const auto restore = [this] { refresh(); };
    NetworkManager::sendPack(
        this, ProSoldierRequest{.isAll = false, .soldierTempID = selectID_},
        [this, restore](const ReplyRecord& reply) {
            if (reply.refused) return restore();
            // The recruit marks are updated before the list is built, because fillSlot() reads
            // them. listTroops() then selects the first troop of the tab, which need not be the
            // one just recruited.
            TroopRead::updateZhaoMu();
            HelpLogic::sendNewMsg(WeakGuide::Recruit);
            listTroops();
        },
        restore);
}

// Opens the player's own card of the selected troop. When there is none, the window gets one made
// up from the troop's row, whose soldierID is kNobodys.
void CardSplit::callDetail() const {
    const SoldierSnap* card = Tool::cardOfTroop(selectID_);
    NewDetail::open()->update(card ? *card : nobodysCard(DataManager::requireItem("SoldierTemp", "tempID", selectID_)));
}

}  // namespace salient
