/*
 * Runs a strip of card slots for several modes. In the modes with the player's own line-up, uplist
 * rebuilds the entries from the working list that Formation shares, puts the mercenary in his slot
 * and refreshes the list, whose adapter fills each slot. Methods that change the line-up edit that
 * shared list first and then call uplist. The other modes get their entries through updateList.
 * Slot numbers count from 1, cell and vector indices from 0.
 */
#include "client/Widget/Card/FormationControlThree.h"

#include <algorithm>

#include "client/Global/Formation.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Rules/LineUp.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr int kSlotCount = 9;
constexpr float kSlotPitch = 95;
constexpr Vec2 kCardPosition{47, 54};
/// Just small enough for the frame of a selected card to lie within its slot, wherever the list ends.
constexpr float kSlotCardScale = 0.97F;
constexpr int kCardTag = 100;
constexpr int kLockLabelTag = 9118;
constexpr float kSelectionDelay = 0.1F;
constexpr int kSelectionAction = 1;

/// The sub-step of a weak guide that follows the selection of a card.
constexpr int kCardSelectedStep = 4;

/// How a mode's frame is laid out. The list's background lies in the middle between the arrows.
struct FrameShape {
    const char* image;
    float width;
    float leftArrow;
    float rightArrow;
    float arrowScale;
    Rect list;
};

constexpr FrameShape kStandardFrame{"frame/kapaidi_01.png", 800, 32, 768, 1, {{15, 10}, {665, 108}}};
constexpr FrameShape kTownFrame{"frame/kapaidi_03.png", 926, 165, 868, 0.8F, {{2, 10}, {665, 108}}};
constexpr FrameShape kNarrowFrame{"frame/kapaidi_01.png", 575, 34, 541, 1, {{5, 10}, {440, 108}}};

bool canBeImproved(Id soldierID) {
    using namespace TroopRead;
    return checkSlotNum(soldierID) || checkEquipLv(soldierID) || checkEquipJinjie(soldierID) ||
           checkJinjie(soldierID) || checkStar(soldierID) || checkSkill(soldierID);
}

int openingLevelOf(int index) {
    // An index without an opening level reads as level 0.
    return OpenControl::getOpenLevel(index).value_or(0);
}

CardManager* cardOf(const Cell& cell) {
    return cell.child<CardManager>(kCardTag);
}

}  // namespace

// count_ starts at all nine slots and is set anew only by uplist, so strips fed through updateList
// show no locks.
FormationControlThree::FormationControlThree(Mode mode) : mode_(mode), count_(kSlotCount) {
    const FrameShape& shape = mode == Mode::Town ? kTownFrame : showsOwnLineUp() ? kStandardFrame : kNarrowFrame;
    auto* frame = add(csh::createNormal("res/ncsui/zhuye_buttom.json"))->child<ui::Image>("Image_2");
    frame->setImage(shape.image);
    frame->setSize({shape.width, frame->height()});

    Node* well = frame->child("Image_8");
    // Leaves the list's left margin on the right as well: the standard frame gives 665 + 2 * 15 =
    // 695, centred at (32 + 768) / 2 = 400.
    well->setSize({shape.list.size.width + 2 * shape.list.origin.x, well->height()});
    well->setX((shape.leftArrow + shape.rightArrow) / 2);
    list_ = well->emplace<ListView1<Entry>>(ListOptions{.size = shape.list.size,
                                                        .pos = shape.list.origin,
                                                        .spacing = kSlotPitch,
                                                        .direction = ui::Direction::Horizontal,
                                                        .closeDrawRunner = true});
    list_->setAdapter({.build = [this](Cell& cell) { buildSlot(cell); },
                       .fill = [this](Cell& cell, const Entry& entry) { fillSlot(cell, entry); },
                       .tap = [this](Cell& cell, const Entry&) { tapSlot(cell); }});

    const auto placeArrow = [&](const char* name, float x, int step) {
        auto* arrow = frame->child<ui::Button>(name);
        arrow->setX(x);
        arrow->setScale(shape.arrowScale);
        arrow->onTap([this, step] { list_->setOffsetXIndex(step); });
    };
    placeArrow("Button_3", shape.leftArrow, -1);
    placeArrow("Button_3_0", shape.rightArrow, +1);
    // Comes last, because uplist writes into list_.
    if (showsOwnLineUp()) PlayerInfo::keepShown(this, [this] { uplist(); });
}

void FormationControlThree::uplist() {
    count_ = OpenControl::getFormationCount().count;
    const std::vector<Id>& cards = Formation::workingList();
    std::vector<Entry> entries(cards.begin(), cards.end());
    // Pads the line-up with empty entries, which also keeps the insert below in range when own
    // cards have left since the mercenary came.
    entries.resize(kSlotCount);
    // His place may have been taken by those whom the server still had in the line-up when a connection was lost.
    if (mercenary_ && std::ssize(cards) >= count_) mercenary_.reset();
    if (mercenary_) {
        // Slot 4 goes in before entries[3] and pushes the later cards back by one; the resize then
        // cuts off the tenth entry.
        entries.insert(entries.begin() + mercenary_->listIndext - 1, mercenary_->snap);
        entries.resize(kSlotCount);
    }
    // The selection stays with its slot, not with the soldier. If the card in slot 2 leaves, the
    // one that moves up from slot 3 becomes the selected one. A mercenary in the slot leaves the
    // selection's id unchanged.
    if (const Id* selected = click_ ? std::get_if<Id>(&entries[click_->index - 1]) : nullptr) {
        click_->soldierID = *selected;
    }
    show(std::move(entries));
}

void FormationControlThree::updateList(const std::vector<FormationGridSnap>& cards) {
    std::vector<Entry> entries;
    for (const FormationGridSnap& slot : cards) entries.push_back(slot.snap ? Entry(*slot.snap) : Entry());
    show(std::move(entries));
}

void FormationControlThree::updateList(const std::vector<int>& monsterIDs) {
    std::vector<Entry> entries;
    for (int id : monsterIDs) entries.emplace_back(Monster{id});
    show(std::move(entries));
}

void FormationControlThree::show(std::vector<Entry> entries) {
    list_->array() = std::move(entries);
    list_->updateModify();
}

// The mercenary takes up a slot too: with five open, four own cards and he fill the line-up, and
// the player is told so.
bool FormationControlThree::claimOpenSlot() const {
    if (std::ssize(Formation::workingList()) + (mercenary_ ? 1 : 0) < count_) return true;
    ShowText::createAndRun("上阵数量达到上限");
    return false;
}

bool FormationControlThree::addCard(Id soldierID) {
    if (!claimOpenSlot()) return false;
    Formation::changeWorkingList().push_back(soldierID);
    uplist();
    return true;
}

bool FormationControlThree::addMercenary(const EmploySnap& mercenary) {
    if (!claimOpenSlot()) return false;
    // He gets the slot after the own cards, 4 when there are three. He keeps it when more are
    // added, so the next own card appears in slot 5.
    mercenary_ = Mercenary{mercenary, static_cast<int>(Formation::workingList().size()) + 1};
    uplist();
    return true;
}

void FormationControlThree::removeCard(Id soldierID, bool keepSelection) {
    // A mercenary is not in the working list, so for his id this erases nothing and the next line
    // removes him.
    std::erase(Formation::changeWorkingList(), soldierID);
    if (mercenary_ && mercenary_->snap.soldierID == soldierID) mercenary_.reset();
    if (!keepSelection) click_ = Selection{};
    announceSelection();
}

void FormationControlThree::removeCardTap(Id soldierID, bool keepSelection) {
    if (!removeCall_) return;
    // Nothing is removed until the receiver runs the callback. That may happen after the strip is
    // gone, hence the check of the reference.
    removeCall_(soldierID, [strip = Ref(this), soldierID, keepSelection] {
        if (strip) strip->removeCard(soldierID, keepSelection);
    });
}

void FormationControlThree::setCurrent(Id soldierID) {
    needUpdateID_ = soldierID;
    // Calls that come while the delay runs only replace the id, so a burst of them ends in one
    // selection, that of the last.
    if (!hasAction(kSelectionAction))
        delay(
            kSelectionDelay, [this] { select(needUpdateID_); }, kSelectionAction);
}

void FormationControlThree::changeCurrent(Id newID, Id oldID) {
    // Replaced in place and before select, which then finds the new card in the old one's slot.
    std::ranges::replace(Formation::changeWorkingList(), oldID, newID);
    select(newID);
}

void FormationControlThree::select(Id soldierID) {
    // Drops a delayed selection that is still waiting, or it would soon override this one.
    stopAction(kSelectionAction);
    const std::vector<Id>& cards = Formation::workingList();
    const auto found = std::ranges::find(cards, soldierID);
    // A soldier who is not in the line-up selects slot 1, and uplist then puts in the id of
    // whoever stands there.
    click_ = Selection{soldierID, found == cards.end() ? 1 : static_cast<int>(found - cards.begin()) + 1};
    announceSelection();
}

void FormationControlThree::announceSelection() {
    // Comes first, as it may correct the soldier in click_ before the callback hears of it.
    uplist();
    // Passes a copy, so the callback may change the selection while it still reads its argument.
    if (selectCall_ && click_) selectCall_(Selection(*click_));
}

void FormationControlThree::markReserves() {
    marksReserves_ = true;
    uplist();
}

void FormationControlThree::buildSlot(Cell& cell) {
    auto* card = cell.add(std::make_unique<CardManager>(MINICARD_TYPE), 0, kCardTag);
    card->setPosition(kCardPosition);
    card->setScale(kSlotCardScale);
    // Lies above the card, at z-order 1 against 0.
    cell.add(csh::createNormal("res/ncsui/zhuye_slot.json"), 1)->setPosition(kCardPosition);
}

void FormationControlThree::fillCard(CardManager& card, const Entry& entry) const {
    if (const auto* own = std::get_if<Id>(&entry)) {
        card.resetData(TYPETAB::SOLDIER, *own, 1);
        // Replaces the plus with a bare slot where a tap could not add a card.
        if (!*own && (mode_ == Mode::Arena || !showsOwnLineUp())) card.showAdd("");
    } else if (const auto* hired = std::get_if<EmploySnap>(&entry)) {
        // The snap goes along because a hired card is not looked up among the player's own.
        card.resetData(TYPETAB::SOLDIER, hired->soldierID, 1, CardSnap::of(*hired));
    } else if (const auto* other = std::get_if<SoldierSnap>(&entry)) {
        card.resetData(TYPETAB::SOLDIER, other->soldierID, 1, CardSnap::of(*other));
    } else if (const Row* monster = DataManager::getMonster(std::get<Monster>(entry).tempID)) {
        // An enemy card hides no parts by its type, so the number is hidden separately.
        card.resetData(TYPETAB::NPCCARD, monster->integer("tempID"), 1, CardSnap{.level = monster->integer("level")});
        card.hideNum();
    } else {
        card.showAdd("");
    }
    // Comes after the filling, since a SOLDIER card hides only its number by itself.
    card.hideAttack();
}

void FormationControlThree::fillSlot(Cell& cell, const Entry& entry) {
    const int index = cell.index() + 1;
    CardManager& card = *cardOf(cell);
    fillCard(card, entry);
    if (click_ && click_->index == index && mode_ != Mode::Arena) {
        card.showClick();
    } else {
        card.hideClick();
    }

    // With count_ at 5, slots 6 to 9 are locked and name the level that opens them.
    const bool isLocked = index > count_;
    auto* lockLabel = cell.find<engine::Label>(kLockLabelTag);
    lockLabel->setVisible(isLocked);
    if (isLocked) {
        lockLabel->setText(fmt::format("{}级开启", openingLevelOf(index)));
        card.showLock();
    }
    cell.find("reserve")->setVisible(marksReserves_ && !isLocked && staysBehind(index));

    const bool showsRedPoints = mode_ == Mode::Town || mode_ == Mode::TroopScreen;
    cell.find("redPoint")
        ->setVisible(showsRedPoints &&
                     (TroopRead::getFormation(index) || (card.soldierID() && canBeImproved(card.soldierID()))));
}

bool FormationControlThree::staysBehind(int index) const {
    if (!mercenary_) return index > LineUp::kUnitsOnAMap;
    if (index == mercenary_->listIndext) return false;
    // Numbers the own cards as if the mercenary were not there: with him in slot 4, slot 5 holds
    // own card 4 while slot 3 stays 3. That number is compared with the limit for own units beside
    // a mercenary.
    return index - int{index > mercenary_->listIndext} > LineUp::ownUnitsOnAMap(true);
}

void FormationControlThree::tapSlot(Cell& cell) {
    const CardManager& card = *cardOf(cell);
    // Another player's strip opens the card's details and goes no further, as it does not show the
    // own line-up.
    if (mode_ == Mode::OtherPlayer) card.openDetail();
    if (mode_ == Mode::Arena || !showsOwnLineUp()) return;

    const int index = cell.index() + 1;
    TroopRead::clickFormation(index);
    // Hidden directly, since a tap need not lead to a refill of the slot.
    cell.find("redPoint")->setVisible(false);
    if (index > count_) {
        ShowText::createAndRun(fmt::format("{}级可开启上阵", openingLevelOf(index)));
    } else if (!card.soldierID()) {
        // An open but empty slot asks the owner of the strip for a card.
        if (selectTap_) selectTap_();
    } else if (selectCall_ && !mercenary_) {
        select(card.soldierID());
        GuideHost::of(parent() ? parent()->parent() : nullptr)
            .showLocalHelpLayer(cueAt(guideState.HELP_TROOP_BTNINDEXT, kCardSelectedStep));
    } else {
        // Reached without a selection callback or while a mercenary is in the line-up: a tap then
        // asks to remove the card and leaves the selected slot as it is.
        removeCardTap(card.soldierID(), true);
    }
}

Node* FormationControlThree::helpBtnAt(int index) const {
    // Null when the list has no cell for that slot at the moment.
    const Cell* cell = list_->tableView()->cellAt(index - 1);
    return cell ? cardOf(*cell) : nullptr;
}

Node* FormationControlThree::idByBtn(Id soldierID) const {
    // Searches only the cells that the list holds now. An empty id matches the first slot without
    // a soldier.
    for (const Cell* cell : list_->tableView()->cells()) {
        if (cardOf(*cell)->soldierID() == soldierID) return cardOf(*cell);
    }
    return nullptr;
}

}  // namespace salient
