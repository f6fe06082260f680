/*
 * Lists troop cards in columns of two and collects picks in saleCards_, a map from card ID to sale
 * value. A tab sets the quality, reload builds the columns from the host's source or the player's
 * own cards, and redraw refreshes the covers and the total. Taps change the picks according to the
 * picker's type. Confirming sends a sale to the server or hands the picked IDs to the host's
 * callback. After the picks change, the select-all tick and the list have to be brought up to
 * date.
 */
#include "client/Layer/Legacy/Cards/SaleCard.h"

#include <algorithm>

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/Formation.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Troops.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/ManoeuveringCard.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr Vec2 kPanelRise{0, 25};
constexpr std::size_t kMostPicked = 6;
constexpr float kNoTotalTitleY = 38;

/// The list and the places of a column's cards.
constexpr Size kCardListSize{680, 260};
constexpr Vec2 kCardListPlace{70, 28};
constexpr float kColumnWidth = 227;
// The upper place comes first. The number of places here also sets how many cards reload puts into
// a column.
constexpr Vec2 kCardPlaces[] = {{113, 191}, {113, 61}};

/// What the picker adds to each card, at its lower left and over it.
constexpr float kNoteSize = 11;
constexpr Vec2 kNotePlaces[] = {{7, 21}, {7, 9}};
constexpr Vec2 kNewMarkPlace{196, 107};

struct Purpose {
    const char* title;
    const char* confirm;  ///< The caption; null without a button.
};

// A type without a confirm caption gets no confirm button. The types not named here share the
// plain title and caption.
constexpr Purpose purposeOf(CardPick type) {
    switch (type) {
        case CardPick::Sale: return {"卡牌出售", "确认出售"};
        case CardPick::Look: return {"卡牌列表", nullptr};
        case CardPick::LineUp: return {"卡牌更换", "确认"};
        default: return {"卡牌列表", "确认"};
    }
}

constexpr const char* kFirstTab = "btn_all";

// The place of a tab in this array is the quality it stands for, and is compared with a troop's
// starLevel: btn_b gives 3, and btn_all gives 0, which lets all through. An unknown name gives 6,
// one past the last tab.
int qualityOf(std::string_view tab) {
    constexpr std::string_view kTabs[] = {"btn_all", "btn_d", "btn_c", "btn_b", "btn_a", "btn_s"};
    return static_cast<int>(std::ranges::find(kTabs, tab) - std::begin(kTabs));
}

}  // namespace

std::unique_ptr<CardPicker> Routes::cardPicker(CardPick mode, Id replaced) {
    return std::make_unique<SaleCard>(mode, replaced);
}

SaleCard::SaleCard(CardPick type, Id replaced)
    : type_(type), replaced_(replaced), points_(PlayerInfo::state.currentPoint) {
    Node* panel = add(csh::createNormal("res/ccsui/SaleCard.json"));
    panel->setPosition(VisibleRect::center() + kPanelRise);
    setView(*panel);
    tabs_ = panel->emplace<TabBar>("sale_card_tabs", std::vector<std::string>{},
                                   TabPictures{.on = "budui/budui_xuanzeanniu_01.png",
                                               .off = "budui/budui_xuanzeanniu_02.png",
                                               .dimCaption = COLOR_YELLOW_1});
    tabs_->setClickListener([this](const std::string& tab) { showTab(tab); });
    find<ui::Button>("关闭")->onTap([this] { close(); });
    find<ui::Button>("确认")->onTap([this] { confirm(); });
    find<ui::Widget>("btn_selectall")->onTap([this] { selectAll(); });
    // The list must exist before a tab is shown, since showTab reloads it. The purpose goes in
    // between, so that the caption and the points are set before the first cards.
    addList();
    showPurpose();
    showTab(kFirstTab);
}

void SaleCard::addList() {
    list_ = view()->emplace<ListView1<Column>>(ListOptions{.size = kCardListSize,
                                                           .pos = kCardListPlace,
                                                           .spacing = kColumnWidth,
                                                           .direction = ui::Direction::Horizontal,
                                                           .closeDrawRunner = true});
    list_->setAdapter({.build = [this](Cell& cell) { buildColumn(cell); },
                       .fill = [this](Cell& cell, const Column& column) { fillColumn(cell, column); }});
    list_->setClickListener([this](Node& node, ui::TouchPhase phase, bool isTap) {
        // Only the end of a touch counts. The event goes out even when the touch was no tap, while
        // the card is handled only for a tap.
        if (phase != ui::TouchPhase::Ended) return;
        EventHelper::sendEvent(Constant::Event::NET_SHANGZHEN_TANK_CARD_OK);
        const auto place = static_cast<std::size_t>(node.ancestor<ManoeuveringCard>()->slot());
        // The touched node is a card's background. Its ManoeuveringCard knows the slot, which is
        // the index into the column. The entry is copied, so tapCard does not depend on the list's
        // array staying as it is.
        if (isTap) tapCard(Entry(list_->itemOf(node).at(place)));
    });
}

void SaleCard::showPurpose() {
    const Purpose purpose = purposeOf(type_);
    const bool isSale = type_ == CardPick::Sale;
    view()->child<engine::Label>("title")->setText(purpose.title);
    find("btn_selectall")->setVisible(isSale);
    find("tsl_bg")->setVisible(type_ == CardPick::LineUp);
    showPoints(points_);

    Node* button = find("确认");
    button->setVisible(purpose.confirm != nullptr);
    if (!purpose.confirm) return;
    auto* caption = button->child<engine::Label>("title");
    caption->setText(purpose.confirm);
    // Only a sale keeps the total on the button. For the others it is hidden and the caption moves
    // to its own height.
    if (isSale) return;
    caption->setY(kNoTotalTitleY);
    button->child("total")->setVisible(false);
}

void SaleCard::onEnter() {
    // After a card update the picks may name cards that are gone or changed, so they are dropped
    // before the list is rebuilt.
    const auto startAnew = [this] {
        saleCards_.clear();
        reload();
    };
    listeners_.onAny(this, startAnew, Constant::Event::NET_CARD_UPDATE);
}

void SaleCard::setCallBack(Owner owner, std::function<void(const std::vector<Id>&)> callback) {
    callBackOwner_ = std::move(owner);
    callBack_ = std::move(callback);
}

// The constructor has already shown the first tab with the player's own cards, so it is shown
// again to load from the new source.
void SaleCard::setData(std::function<std::vector<PickableCard>(int)> source) {
    dataTap_ = std::move(source);
    showTab(kFirstTab);
}

// Null while the list has no first cell. The first child of a cell is the upper card, because
// buildColumn adds it first.
Node* SaleCard::card1() const {
    const Cell* first = list_->tableView()->cellAt(0);
    return first ? first->children().front()->as<ManoeuveringCard>()->background() : nullptr;
}

void SaleCard::showTab(const std::string& name) {
    tabs_->set_Logic_Click(name);
    // Has to be set before the reload, which reads it. The picks are not cleared here, so those
    // made under another tab remain and still count in the total.
    quality_ = qualityOf(name);
    reload();
}

std::vector<PickableCard> SaleCard::cardsOfQuality() const {
    // The host's source gets the quality and does its own filtering; the rules below hold only for
    // the player's own cards.
    if (dataTap_) return dataTap_(quality_);
    std::vector<PickableCard> cards;
    for (const auto& [id, card] : PlayerInfo::state.soldierSnapList) {
        const Row* troop = DataManager::getRoleProperty(card.tempID);
        // A card whose troop row is missing shows only under the tab for all qualities.
        const bool fits = quality_ == 0 || (troop && troop->integer("starLevel") == quality_);
        if (fits && !Formation::isSaved(id)) cards.push_back({.soldierID = id});
    }
    return cards;
}

void SaleCard::reload() {
    std::vector<Entry> entries;
    for (const PickableCard& offered : cardsOfQuality()) {
        // An offered card without data is left out, so each entry has its rows.
        if (auto card = DataManager::getDataBySoldierID(offered.soldierID)) {
            entries.push_back({*std::move(card), offered.inBattle});
        }
    }
    // Sorts downwards by formation, then level, then star: a level 30 card with 2 stars comes
    // before a level 20 one with 5, but a card saved in a formation comes before both. Such cards
    // can come only from a host's source, as the player's own list leaves them out.
    std::ranges::stable_sort(entries, std::greater{}, [](const Entry& entry) {
        const CardData& card = entry.card;
        return std::tuple(Formation::isSaved(card.serverData.soldierID), card.serverData.level,
                          card.soldier->integer("starLevel"));
    });

    std::vector<Column> columns;
    for (Entry& entry : entries) {
        // A new column starts when there is none yet or the last is full: five entries make
        // columns of two, two and one.
        if (columns.empty() || columns.back().size() == std::size(kCardPlaces)) columns.emplace_back();
        columns.back().push_back(std::move(entry));
    }
    list_->setArray(std::move(columns));
    // Must follow setArray, since isAllSelected looks at the cards now in the list.
    tickSelectAll(isAllSelected());
    redraw();
}

void SaleCard::redraw() {
    list_->updateModify();
    int total = 0;
    // Adds up all picks, not just the cards under the present tab.
    for (const auto& [id, money] : saleCards_) total += money;
    find<engine::Label>("money")->setText(fmt::format("+{}", total));
}

void SaleCard::buildColumn(Cell& cell) {
    // The running place becomes the card's slot, by which fillColumn and the click listener find
    // the entry.
    for (int place = 0; const Vec2 point : kCardPlaces) {
        auto* card = cell.emplace<ManoeuveringCard>(point, place++);
        for (int note = 1; const Vec2 corner : kNotePlaces) {
            card->background()->add(Label::create({.fontSize = kNoteSize,
                                                   .color = COLOR_YELLOW_1,
                                                   .pos = corner,
                                                   .ap = AnchorPoint::LeftMid,
                                                   .name = fmt::format("note{}", note++)}));
        }
        card->background()->add(
            Sprite::create({.img = "zhuye/yizhuangbei.png", .pos = kNewMarkPlace, .name = "newMark"}));
        list_->setClick(card->background());
    }
}

void SaleCard::fillColumn(Cell& cell, const Column& column) const {
    for (Node* node : cell.children()) {
        auto* card = node->as<ManoeuveringCard>();
        const auto place = static_cast<std::size_t>(card->slot());
        // A last column with a single card hides its lower place. Visibility is set both ways, so
        // a cell can take a full column after a short one.
        card->setVisible(place < column.size());
        if (card->isVisible()) fillCard(*card, column[place]);
    }
}

void SaleCard::fillCard(ManoeuveringCard& card, const Entry& entry) const {
    const auto& [rows, inBattle] = entry;
    const SoldierSnap& snap = rows.serverData;
    card.initDate(ManoeuveringCardFill::of(rows));
    const auto write = [&](const char* note, std::string text) {
        card.find<engine::Label>(note)->setText(std::move(text));
    };
    // A sale writes only the first note. The type is fixed for the picker's life, so the second
    // never holds an old text there.
    if (type_ == CardPick::Sale) {
        write("note1", "售价 " + rows.soldier->text("saleValue"));
    } else {
        write("note1", fmt::format("战斗力 {}", snap.fightValue));
        write("note2", "统率力 " + rows.soldier->text("levelPoint"));
    }
    card.find("newMark")->setVisible(TroopRead::getCard(snap.soldierID));
    card.showCoverLayer(saleCards_.contains(snap.soldierID));
    // The label is removed as well as shown, since the same card node may have held a card in
    // battle before.
    inBattle ? card.showCoverLabel() : card.removeCoverLabel();
}

void SaleCard::tapCard(const Entry& entry) {
    const CardData& card = entry.card;
    const Id id = card.serverData.soldierID;
    switch (type_) {
        case CardPick::Sale:
        case CardPick::UpToSix: toggle(card); break;
        case CardPick::Look:
            saleCards_.clear();
            Routes::openOlderCardDetail(id);
            TroopRead::clickCard(id);
            break;
        case CardPick::LineUp:
        case CardPick::One:
            choose(card);
            TroopRead::clickCard(id);
            break;
    }
    // One tap can complete the selection or break it, so the tick is worked out anew each time.
    tickSelectAll(isAllSelected());
    redraw();

    OlderGuide::pointOnPage(find("确认"));
}

void SaleCard::toggle(const CardData& card) {
    const Id id = card.serverData.soldierID;
    // A second tap takes the pick back. This comes before the limit, so a card can still be
    // dropped when six are picked.
    if (saleCards_.erase(id) > 0) return;
    if (type_ == CardPick::UpToSix && saleCards_.size() == kMostPicked) {
        ShowText::createAndRun("被吞噬卡牌最多6张!");
        return;
    }
    saleCards_[id] = card.soldier->integer("saleValue");
}

void SaleCard::choose(const CardData& card) {
    // Replaces the whole map, so only one card is picked at a time.
    saleCards_ = {{card.serverData.soldierID, card.soldier->integer("saleValue")}};
    const SoldierSnap* replaced = PlayerInfo::findCard(replaced_);
    const int freed = replaced ? Tool::getSoldierLevelPoint(replaced->tempID).value_or(0) : 0;
    // Starts from the points in use, not from points_, so trying several cards in turn does not
    // add them up. With 50 in use, a card of 8 in place of one of 5 gives 53. Without a replaced
    // card nothing is taken off.
    showPoints(PlayerInfo::state.currentPoint + card.soldier->integer("levelPoint") - freed);
}

void SaleCard::showPoints(int points) {
    points_ = points;
    find<engine::Label>("txt_tsl")->setText(fmt::format("{}/{}", points, PlayerInfo::state.allPoint));
    // The divisor is at least 1, which keeps a limit of 0 from dividing by zero. The bar stops at
    // 100 percent: 60 of 50 would be 120, though the text still says 60/50.
    const float share = static_cast<float>(points) / static_cast<float>(std::max(PlayerInfo::state.allPoint, 1));
    find<ui::LoadingBar>("change_type_tsl")->setPercent(std::min(100 * share, 100.0f));
}

bool SaleCard::isAllSelected() const {
    const auto isSelected = [this](const Entry& entry) { return saleCards_.contains(entry.card.serverData.soldierID); };
    // The count is checked because all_of is true for an empty list, which would tick the box with
    // no cards in it.
    return list_->getCount() > 0 && std::ranges::all_of(list_->array(), [&](const Column& column) {
               return std::ranges::all_of(column, isSelected);
           });
}

void SaleCard::tickSelectAll(bool ticked) {
    isSelectAll_ = ticked;
    find("btn_select2")->setVisible(ticked);
}

void SaleCard::selectAll() {
    tickSelectAll(!isSelectAll_);
    // Goes through the cards under the present tab only; picks under other tabs are neither added
    // nor removed.
    for (const Column& column : list_->array()) {
        for (const Entry& entry : column) {
            const Id id = entry.card.serverData.soldierID;
            if (isSelectAll_) {
                saleCards_[id] = entry.card.soldier->integer("saleValue");
            } else {
                saleCards_.erase(id);
            }
        }
    }
    redraw();
}

void SaleCard::confirm() {
    if (saleCards_.empty()) {
        ShowText::createAndRun("请选定卡牌!");
        return;
    }
    std::vector<Id> picked;
    for (const auto& [id, money] : saleCards_) picked.push_back(id);
    // The picks are left in place here; the listener from onEnter clears them when the card update
    // arrives.
    if (type_ == CardPick::Sale) return NetworkManager::sendPack(SaleSoldierRequest{.soldierIDs = std::move(picked)});
    // Taking up exactly the limit is allowed; only going over it stops the pick.
    if (type_ == CardPick::LineUp && points_ > PlayerInfo::state.allPoint) {
        ShowText::createAndRun("统率力不足!");
        return;
    }
    // A copy, since the host may replace or remove the picker.
    if (const auto callback = callBack_; callback && callBackOwner_.isAlive()) callback(picked);
}

}  // namespace salient
