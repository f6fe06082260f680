/*
 * Lays out the line-up as a strip of six places and shows the chosen card's figure, stats,
 * equipment and skills. lineUp() turns PlayerInfo's slots into cells sorted with the cards first,
 * so a position in the strip, counted from 1, is not a slot's serial; Manoeuvering() maps back
 * before it saves. A tap on an open place goes through select() to showCard() or, if the place is
 * empty, to the card picker. Changes come back as events, on which rebuild() makes the cells anew
 * and brings cellIdx_ and cardID_ in step with them.
 */
#include "client/Layer/Legacy/Troop/TroopMain.h"

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Layer/Legacy/Troop/TownBack.h"
#include "client/Layer/Troop/TroopCards.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/LineUpRoom.h"
#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/Older/OlderScenery.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/TaskType.h"
#include "common/Data/Tool.h"
#include "common/Stats/Parsers.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kStripSlots = 6;
constexpr float kCellWidth = 110;
constexpr Size kStripSize{kStripSlots * kCellWidth, 130};
constexpr int kStripCardTag = 100;
constexpr Vec2 kCardAtRest{55, 55};
constexpr Vec2 kCardRaised{55, 75};
constexpr float kRaiseSeconds = 0.2f;
constexpr Vec2 kStripRedPoint{98, 66};
constexpr Vec2 kButtonRedPoint{86, 62};
constexpr Vec2 kTroopFigurePlace{106, 36};
constexpr float kTaskDelay = 0.3f;

}  // namespace

TroopMain::TroopMain() {
    addOlderScenery(*this);
    Node* page = add(csh::createNormal("res/older_troop/main.json"));
    UIScale::place(page);
    slots_ = page->find("slots")->emplace<SlotPanel>();
    listenToButtons();
    buildStrip();
    // Cards are sorted to the front, so if there is one at all, position 1 holds one.
    if (getCardNum() > 0) select(1);
    // lineUp() returns six cells even for an empty line-up, so front() is there, perhaps with an
    // empty id, and showCard() then hides the card.
    showCard(listView_->array().front().soldierID);
}

void TroopMain::onEnter() {
    using namespace Constant::Event;
    // These events rebuild the cells from PlayerInfo; those below only redraw the present ones.
    listeners_.onAny(
        this, [this] { rebuild(); }, NET_CARD_UPDATE, NET_CARD_JINJIE_UPDATE, NET_SKILL_UPDATE, NET_SOLDIER_BAG_UPDATE);
    const auto redraw = [this] {
        showRedPoints();
        listView_->updateModify();
        slots_->resetLeft();
    };
    listeners_.onAny(this, redraw, NET_NEW_CARD_UPDATE, NET_EQUIP_ZHAOMU_UPDATE, NET_ZHAOMU_UPDATE,
                     NET_COMMANDER_EQUIPMAKE_RED_UPDATE, NET_TROOP_RED);
}

void TroopMain::listenToButtons() {
    const auto onTap = [this](const char* name, std::function<void()> action) {
        find<ui::Button>(name)->onTap(std::move(action));
    };
    onTap("btn_lineup", [] { OlderPanel::openInWindow(Routes::olderLineUpEditor(), leadBackToTown); });
    onTap("btn_merge", [this] { Routes::openCardMerge(cardID_); });
    onTap("btn_advance", [this] {
        if (cardID_) Routes::openOlderAdvance(cardID_);
    });
    onTap("btn_barracks", [] { Routes::openBarracks(leadBackToTown); });
    onTap("btn_cards", [] { OlderPanel::openInWindow(Routes::cardPicker(CardPick::Look), leadBackToTown); });
    onTap("btn_down", [this] { takeOff(); });
    onTap("btn_change", [this] { replaceCard(); });
    onTap("btn_detail", [this] {
        if (cardID_) Routes::openOlderCardDetail(cardID_);
    });
}

// The strip

std::vector<TroopMain::GridCell> TroopMain::lineUp() {
    std::vector<GridCell> cells;
    // Starts with all taken slots, those beyond the strip included, as they use up the allowed
    // number too.
    int fielded = static_cast<int>(PlayerInfo::state.formationGridSnapList.size());
    const int open = OpenControl::getFormationCount().count;
    for (int serial = 1; serial <= kStripSlots; ++serial) {
        const auto slot =
            std::ranges::find(PlayerInfo::state.formationGridSnapList, serial, &FormationGridSnap::serial);
        const bool isTaken = slot != PlayerInfo::state.formationGridSnapList.end();
        // A free slot is open while the allowed number isn't reached, and then counts itself. With
        // serials 1 to 3 taken and 5 allowed, 4 and 5 are open and 6 is locked.
        const bool isOpen = isTaken || fielded < open;
        if (!isTaken && isOpen) ++fielded;
        cells.push_back({serial, isTaken ? slot->soldierID : Id{}, isOpen});
    }
    // The cards come first, then what can take another.
    std::ranges::stable_sort(cells, std::greater(), [](const GridCell& cell) {
        // Stable, so serials keep their order within a group: with cards in 2 and 5 and the rest
        // open, the strip reads 2, 5, 1, 3, 4, 6.
        return std::pair(static_cast<bool>(cell.soldierID), cell.isOpen);
    });
    return cells;
}

int TroopMain::fieldedBeyond() {
    return static_cast<int>(std::ranges::count_if(PlayerInfo::state.formationGridSnapList,
                                                  [](const auto& slot) { return slot.serial > kStripSlots; }));
}

int TroopMain::getCardNum() const {
    return static_cast<int>(std::ranges::count_if(
        listView_->array(), [](const GridCell& cell) { return static_cast<bool>(cell.soldierID); }));
}

void TroopMain::buildStrip() {
    listView_ = find("strip")->emplace<ListView1<GridCell>>(ListOptions{
        .size = kStripSize, .spacing = kCellWidth, .direction = ui::Direction::Horizontal, .closeDrawRunner = true});
    listView_->setAdapter({.array = lineUp(),
                           .build =
                               [](Cell& cell) {
                                   cell.add(
                                       std::make_unique<MiniCard>(MiniCardDesc{
                                           .pos = kCardAtRest, .style = Occupation::Infantry, .closeTouchTips = true}),
                                       {}, kStripCardTag);
                               },
                           .fill = [this](Cell& cell, const GridCell& grid) { fillCell(cell, grid); },
                           .tap = [this](Cell& cell, const GridCell&) { tapCell(cell.index() + 1); }});
}

void TroopMain::fillCell(Cell& cell, const GridCell& grid) {
    const int position = cell.index() + 1;
    auto* widget = cell.child<MiniCard>(kStripCardTag);
    const auto card = DataManager::getDataBySoldierID(grid.soldierID);
    widget->initDate(card ? MiniCardFill::of(*card) : MiniCardFill{.num = grid.isOpen ? "" : MiniCardFill::kLocked});
    // A card still moving is left to its action; placing it here would make it jump.
    if (!widget->hasActions()) widget->setPosition(position == cellIdx_ ? kCardRaised : kCardAtRest);
    const bool canImprove = card && (TroopRead::checkSlotNum(grid.soldierID) || TroopRead::checkJinjie(grid.soldierID));
    ShowRedPoint::LogicRed(widget, canImprove || TroopRead::getFormation(position), kStripRedPoint);
}

void TroopMain::tapCell(int position) {
    const GridCell grid = listView_->array()[static_cast<std::size_t>(position) - 1];
    if (!grid.isOpen) {
        // Cards beyond the strip also use up the allowed number: with one such card, a locked
        // place at position 6 asks for the level of the 7th slot.
        const auto level = OpenControl::getOpenLevel(position + fieldedBeyond());
        ShowText::createAndRun(level ? fmt::format("此格位{}级开启", *level) : "此格位尚未开启");
        return;
    }
    const bool wasNew = TroopRead::clickFormation(position);
    select(position);
    // select() has started the moves by now, and fillCell() doesn't place moving cards, so this
    // redraw doesn't cut them short.
    if (wasNew) listView_->updateModify();
    grid.soldierID ? showCard(grid.soldierID) : fieldInto(position);
}

void TroopMain::select(int position) {
    cellIdx_ = position;
    for (Cell* cell : listView_->tableView()->cells()) {
        Node* card = cell->child(kStripCardTag);
        const Vec2 place = cell->index() + 1 == position ? kCardRaised : kCardAtRest;
        // Ends a move still running from an earlier tap, which would pull the card towards its old
        // place.
        card->stopAllActions();
        card->run(act::moveTo(kRaiseSeconds, place));
    }
}

void TroopMain::rebuild() {
    const auto shownAt = [this](int position) {
        return position > 0 ? listView_->array()[static_cast<std::size_t>(position) - 1].soldierID : Id{};
    };
    // Has to be read before setArray() replaces the cells it looks into.
    const Id selected = shownAt(cellIdx_);
    std::vector<GridCell> cells = lineUp();
    const auto place = std::ranges::find(cells, selected, &GridCell::soldierID);
    // An empty id would match the first free slot, so it must not count as found. A found card
    // also means that cellIdx_ is at least 1, which the index below relies on.
    const bool isFielded = selected && place != cells.end();
    // The position stays, unless that would choose an empty slot.
    if (!isFielded) {
        // Cards come first, so an empty front means that the strip holds none, and 0 stands for no
        // choice.
        cellIdx_ = cells.front().soldierID ? 1 : 0;
    } else if (!cells[static_cast<std::size_t>(cellIdx_) - 1].soldierID) {
        // The chosen card has moved and its old position is empty: at position 3 before and now in
        // the second cell, it makes cellIdx_ 2.
        cellIdx_ = static_cast<int>(place - cells.begin()) + 1;
    }
    // fillCell() doesn't place a card with a running action, so the moves are stopped before the
    // new array goes in.
    for (Cell* cell : listView_->tableView()->cells()) cell->child(kStripCardTag)->stopAllActions();
    listView_->setArray(std::move(cells));
    showCard(shownAt(cellIdx_));
}

void TroopMain::showRedPoints() {
    const bool hasNewCard = std::ranges::any_of(PlayerInfo::state.soldierSnapList,
                                                [](const auto& entry) { return TroopRead::getCard(entry.first); });
    ShowRedPoint::LogicRed(find("btn_cards"), hasNewCard, kButtonRedPoint);
    ShowRedPoint::LogicRed(find("btn_barracks"), TroopRead::checkZhaoMu(), kButtonRedPoint);
    ShowRedPoint::LogicRed(find("btn_advance"), cardID_ && TroopRead::checkJinjie(cardID_), kButtonRedPoint);
}

// The chosen card

void TroopMain::showCard(Id soldierID) {
    // Set before showRedPoints(), which reads it for the advance button.
    cardID_ = soldierID;
    showRedPoints();
    slots_->show(soldierID);
    const auto card = DataManager::getDataBySoldierID(soldierID);
    find("card")->setVisible(card.has_value());
    if (!card) return;

    showTroopFigure(*find("soldier_layout"), card->serverData, kTroopFigurePlace);
    find<ui::Image>("grade")->setImage(CardPictures::gradeLetter(card->soldier->integer("starLevel")));
    find<ui::Image>("weakPic")->setImage(CardPictures::largeOccupationIcon(card->occupation()));
    find<ui::Image>("name")->setImage(CardPictures::nameBar(card->serverData.jieDuan));
    find<engine::Label>("lab_name")->setText(card->fusion().text("jieDuanName"));
    showStats(*card);
}

void TroopMain::showStats(const CardData& card) {
    const auto write = [this](const char* label, const std::string& text) {
        find<engine::Label>(label)->setText(text);
    };
    write("lv_txt", TroopCards::levelOfCap(card));
    write("fight_txt", std::to_string(card.serverData.fightValue));
    write("level_txt", card.soldier->text("levelPoint"));
    // The level's row holds the bare values, and the worn pieces add to four of them: 120 attack
    // in the row and 30 worn pass 150 to attributeText().
    const MainStats worn = EquipPropertyParser::getParser(card.serverData.soldierEquipslotList).mainStats();
    write("attack_txt", Tool::attributeText(card.level->number("physicAttack") + worn.physicAttack));
    write("live_txt", Tool::attributeText(card.level->number("hpMax") + worn.hpMax));
    write("defense_txt", Tool::attributeText(card.level->number("physicDefense") + worn.physicDefense));
    write("speed_txt", Tool::attributeText(card.level->number("attackSpeed") + worn.attackSpeed));
}

// Changing the line-up

void TroopMain::fieldInto(int position) {
    if (!hasLineUpRoom(getCardNum())) return;
    // Runs as the window closes. The raised place may still be empty then, so the choice goes back
    // to position 1 and rebuild() shows what stands there.
    const auto leave = [self = Ref(this)] {
        if (!self) return;
        self->cellIdx_ = 1;
        self->rebuild();
    };
    Ref picker = OlderPanel::openInWindow(Routes::cardPicker(CardPick::LineUp), leave);
    picker->setCallBack(this, [=, this](const std::vector<Id>& picked) {
        Manoeuvering(picked.front(), position, picker);
        delay(kTaskDelay, [] {
            for (const MsgQueue::TaskMsg& message : MsgQueue::getMsg()) {
                const Row* task = DataManager::getDataItem("TaskTemp", "tempID", message.tempID);
                if (!task || TaskType{task->integer("Tasktype")} != TaskType::Main) continue;
                // The return below ends the search at the first main task, so a pick takes at most
                // one message out of the queue and opens the task list once.
                MsgQueue::removeMsg(message.tempID);
                return Routes::openTaskList();
            }
        });
    });
}

void TroopMain::replaceCard() {
    if (!cardID_) return;
    // The callback reads cellIdx_ when a card is picked, not when the window opens; fieldInto()
    // fixes its position beforehand.
    Ref picker = OlderPanel::openInWindow(Routes::cardPicker(CardPick::LineUp, cardID_), leadBackToTown);
    picker->setCallBack(this,
                        [=, this](const std::vector<Id>& picked) { Manoeuvering(picked.front(), cellIdx_, picker); });
}

void TroopMain::takeOff() {
    if (!cardID_) return;
    if (getCardNum() <= 1) {
        ShowText::createAndRun("至少要上阵1个部队");
    } else {
        // An empty id clears the slot, and there is no picker to close.
        Manoeuvering({}, cellIdx_);
    }
}

void TroopMain::Manoeuvering(Id soldierID, int position, Ref<CardPicker> picker) {
    // Indexed by serial, less 1, while the loop counts positions. If the second cell has serial 5,
    // a change at position 2 goes into cards[4], and the other cells keep their cards.
    std::vector<Id> cards(kStripSlots);
    for (int place = 1; const GridCell& cell : listView_->array()) {
        cards[static_cast<std::size_t>(cell.serial) - 1] = place == position ? soldierID : cell.soldierID;
        ++place;
    }
    PlayerInfo::updateFormation(cards, this, [picker](bool isSaved) {
        if (!isSaved) return;
        TroopRead::updateEquip();
        TroopRead::updateJinjie();
        if (picker) picker->parent()->removeFromParent();
    });
}

}  // namespace salient
