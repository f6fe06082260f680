/*
 * Shows the line-up as cards on numbered places and keeps it in step with the working list that
 * Formation holds. The constructor fills the strip from that list; addCard() and removeCard() then
 * change both the list and entries_. Positions come from placeOf(), which moves the cards one
 * place on while a hired troop stands first. Taps are routed by tapped() to the host's callbacks,
 * and in Remove mode a tapped card leaves only if the host calls back.
 */
#include "client/Layer/Legacy/Main/FormationControl.h"

#include <algorithm>

#include "client/Global/CardRows.h"
#include "client/Global/Formation.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr int kPlaces = 9;
constexpr float kFlySeconds = 0.5f;
constexpr float kMoveUpSeconds = 0.3f;
constexpr float kRiseSeconds = 0.2f;
constexpr float kRise = 15;

// An unknown soldier counts as 0, so the descending sort puts it behind cards with a higher star
// level.
int qualityOf(Id soldierID) {
    const auto card = DataManager::getDataBySoldierID(soldierID);
    return card ? card->soldier->integer("starLevel") : 0;
}

}  // namespace

FormationControl::FormationControl(Mode mode)
    : mode_(mode),
      bg_(add(csh::createNormal("res/ccsui/Formation.json")->child("bg")->detach())),
      count_(OpenControl::getFormationCount().count) {
    bg_->setPosition(0, 0);
    const bool isFirstStrip = !PlayerInfo::state.NewFormation;
    std::vector<Id>& list = Formation::changeWorkingList();
    // Sorts the working list itself, not a copy. Star levels 3, 5, 3 become 5, 3, 3, with the two
    // threes in their former order.
    if (isFirstStrip) std::ranges::stable_sort(list, std::greater{}, qualityOf);

    for (int number = 1; number <= kPlaces; ++number) {
        bg_->find<ui::Widget>(fmt::format("slot{}", number))->onTap([this, number] { tapped(number - 1); });
    }
    drawPlaces();
    for (Id id : list) show(id).card->setPosition(placeOf(entries_.size() - 1));
}

// Index 2 stands on slot3, or on slot4 while there is a hired troop.
Vec2 FormationControl::placeOf(std::size_t index) const {
    return bg_->find(fmt::format("slot{}", index + 1 + (mercenary_ ? 1 : 0)))->position();
}

// The returned reference holds only until entries_ grows or shrinks again.
FormationControl::Entry& FormationControl::show(Id soldierID) {
    auto* card = bg_->emplace<CardManager>(MINICARD_TYPE);
    card->resetData(Constant::TYPETAB::SOLDIER, soldierID);
    return entries_.emplace_back(soldierID, card);
}

void FormationControl::drawPlaces() {
    for (int number = 1; number <= kPlaces; ++number) {
        const bool isOpen = number <= count_;
        Node* slot = bg_->find(fmt::format("slot{}", number));
        auto* sign = slot->find<ui::Image>("sign");
        sign->setImage(isOpen ? "budui/budui_icon_tianjia.png" : "budui/lock_02.png");
        sign->setVisible(!isOpen || mode_ == Mode::Select);
        const std::optional<int> level = isOpen ? std::nullopt : OpenControl::getOpenLevel(number);
        slot->find<engine::Label>("level")->setText(level ? fmt::format("{}级开启", *level) : "");
    }
}

bool FormationControl::hasRoom() const {
    if (std::ssize(entries_) + (mercenary_ ? 1 : 0) < count_) return true;
    ShowText::createAndRun("上阵数量达到上限");
    return false;
}

bool FormationControl::addCard(Id soldierID, std::optional<Vec2> from) {
    if (!hasRoom()) return false;
    Formation::changeWorkingList().push_back(soldierID);
    Entry& entry = show(soldierID);
    const Vec2 place = placeOf(entries_.size() - 1);
    entry.origin = from ? bg_->toLocal(*from) : place;
    entry.card->setPosition(entry.origin);
    entry.card->run(act::moveTo(kFlySeconds, place).eased(Ease::BackOut));
    return true;
}

bool FormationControl::setEmPloy(std::optional<CardSnap> mercenary) {
    // A swap takes over the place already held, so only a new hire needs room.
    if (mercenary && !mercenary_ && !hasRoom()) return false;
    if (mercenary_) mercenary_->removeFromParent();
    mercenary_ = nullptr;
    if (mercenary) {
        // Read while mercenary_ is still null; once it is set, placeOf(0) means slot2.
        const Vec2 place = placeOf(0);
        mercenary_ = bg_->emplace<CardManager>(MINICARD_TYPE);
        mercenary_->resetData(Constant::TYPETAB::SOLDIER, mercenary->tempID.value_or(0), {}, mercenary);
        mercenary_->setPosition(place);
    }
    for (std::size_t index = 0; index < entries_.size(); ++index) entries_[index].card->setPosition(placeOf(index));
    return true;
}

void FormationControl::removeCard(Id soldierID) {
    const auto found = std::ranges::find(entries_, soldierID, &Entry::soldierID);
    // An unknown id returns before the exchange, so isSliding_ goes up only when a slide really
    // starts.
    if (found == entries_.end() || std::exchange(isSliding_, true)) return;
    found->card->run(act::sequence({act::moveTo(kMoveUpSeconds, found->origin), act::removeSelf()}));
    std::erase(Formation::changeWorkingList(), soldierID);
    // Worked out before the erase, which invalidates `found`. With index 1 of four removed, the
    // old 2 and 3 slide to 1 and 2.
    const std::size_t first = found - entries_.begin();
    entries_.erase(found);
    for (std::size_t index = first; index < entries_.size(); ++index) {
        entries_[index].card->run(act::moveTo(kMoveUpSeconds, placeOf(index)));
    }
    delay(kMoveUpSeconds, [this] { isSliding_ = false; });
}

void FormationControl::tapped(std::size_t index) {
    if (isSliding_ || static_cast<int>(index) >= count_) return;
    // With a hired troop, a tap on slot1 is ignored, and slot3, index 2, becomes entry 1.
    if (mercenary_) {
        if (index == 0) return;
        --index;
    }
    if (index >= entries_.size()) {
        if (selectTap_) selectTap_();
    } else if (mode_ == Mode::Select) {
        select(entries_[index]);
    } else if (removeCall_) {
        // The id is copied because the host may answer later, when entries_ has changed.
        removeCall_(entries_[index].soldierID, [this, id = entries_[index].soldierID] { removeCard(id); });
    }
}

/// The selected card stands a little higher than the others.
void FormationControl::select(Entry& entry) {
    if (selected_ == entry.soldierID) return;
    selected_ = entry.soldierID;
    // Every card is sent to its height, which also lowers the one selected before.
    for (std::size_t index = 0; index < entries_.size(); ++index) {
        const bool isSelected = &entries_[index] == &entry;
        entries_[index].card->run(act::moveTo(kRiseSeconds, placeOf(index) + Vec2{0, isSelected ? kRise : 0}));
    }
    if (selectCall_) selectCall_(selected_);
}

}  // namespace salient
