/*
 * Lets the player drag six cards between slots and fill the empty ones, then saves the result. A
 * touch goes from `grab` through moves of the held card to `release`, which swaps two cards,
 * slides the card home or, on a tap of an empty slot, opens the card picker. The array of slots
 * keeps its order: a swap exchanges serials and homes instead, and a save puts each troop at its
 * slot's serial. `held_` and `isDropping_` keep a new drag from starting while another is held or
 * still settling.
 */
#include "client/Layer/Legacy/Main/Manoeuvering.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Older/LineUpRoom.h"
#include "client/Widget/Older/OlderGuide.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr Vec2 kFirstCard{362, 379};
/// From serial to serial: every other one begins a row.
constexpr float kColumnStep = -236;
constexpr float kRowStep = -128;

constexpr float kSlideSeconds = 0.2f;
constexpr float kHeldScale = 1.02f;
constexpr int kHeldZ = 1;
constexpr float kTapTravel = 10;

}  // namespace

std::unique_ptr<OlderPanel> Routes::olderLineUpEditor(std::function<void()> onSaved) {
    return std::make_unique<Manoeuvering>(std::move(onSaved));
}

Manoeuvering::Manoeuvering(std::function<void()> onSaved) : onSaved_(std::move(onSaved)) {
    Node* panel = add(csh::createNormal("res/ccsui/Manoeuvering.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);

    const std::map<int, CardData> lineUp = DataManager::getFormationGrid();
    for (int index = 0; index < std::ssize(slots_); ++index) {
        const int serial = index + 1;
        // Serial 4 has index 3, so column 1 and row 1: it stands at (362 - 236, 379 - 128) = (126,
        // 251).
        const Vec2 home = kFirstCard + Vec2{index % 2 * kColumnStep, index / 2 * kRowStep};
        auto* card = panel->emplace<ManoeuveringCard>();
        card->setName(fmt::format("card{}", serial));
        card->setPosition(home);
        const auto fielded = lineUp.find(serial);
        // A serial that the saved line-up lacks still gets a card, with an empty fill, so that it
        // can be tapped or take a dropped troop.
        card->initDate(fielded == lineUp.end() ? ManoeuveringCardFill{} : ManoeuveringCardFill::of(fielded->second));
        slots_[index] = {card, serial, home};
    }
    setFightValue();

    confirm_ = panel->find<ui::Button>("确认");
    confirm_->onTap([this] { confirm(); });
    // The other handlers use `held_` without a check, so they rely on `grab` having set it before
    // it accepted the touch.
    panel->listenToTouches(
        {.began = [this](const Touch& touch) { return grab(touch); },
         .moved = [this](const Touch& touch) { held_->card->setPosition(held_->card->position() + touch.delta()); },
         .ended = [this](const Touch& touch) { release(touch); },
         .cancelled = [this](const Touch&) { putBack(); }});
}

// `other` is passed over. On release the held card lies under the finger and would otherwise be
// found as its own target.
Manoeuvering::Slot* Manoeuvering::slotAt(Vec2 world, const Slot* other) {
    const auto found = std::ranges::find_if(
        slots_, [=](const Slot& slot) { return &slot != other && slot.card->background()->hitTest(world); });
    return found == slots_.end() ? nullptr : &*found;
}

bool Manoeuvering::grab(const Touch& touch) {
    if (held_ || isDropping_) return false;
    held_ = slotAt(touch.location);
    if (!held_) return false;
    held_->card->setScale(kHeldScale);
    held_->card->setZ(kHeldZ);
    return true;
}

void Manoeuvering::release(const Touch& touch) {
    const Vec2 travel = touch.travel();
    Slot& slot = *held_;
    // The larger axis decides: a travel of (8, -10) is still a tap, one of (3, 11) is a drag.
    const bool isTap = std::max(std::abs(travel.x), std::abs(travel.y)) <= kTapTravel;
    Slot* target = isTap ? nullptr : slotAt(touch.location, held_);
    if (target) return exchange(*target);
    // After a drag, new touches wait until the slide home has ended. A tapped card has hardly
    // moved and blocks nothing.
    isDropping_ = !isTap;
    putBack();
    if (isTap && !slot.card->par().soldierID) choose(slot);
}

// Frees `held_` before the slide starts. The action keeps a reference to the slot, which stays
// valid because the array never moves its elements.
void Manoeuvering::putBack() {
    Slot& slot = *std::exchange(held_, nullptr);
    slot.card->setScale(1);
    slot.card->run(act::sequence({act::moveTo(kSlideSeconds, slot.home), act::call([this, &slot] {
                                      slot.card->setZ(0);
                                      isDropping_ = false;
                                  })}));
}

/// The two cards slide into each other's places.
void Manoeuvering::exchange(Slot& other) {
    // The cards stay in their array elements. After serial 1 is dropped on serial 4, element 0 has
    // serial 4 and element 3 has serial 1, so a slot must be looked up by its serial, not its
    // index. An empty target is swapped in the same way.
    std::swap(held_->home, other.home);
    std::swap(held_->serial, other.serial);
    isDropping_ = true;
    other.card->run(act::moveTo(kSlideSeconds, other.home));
    // Slides the held card to its new home, as `home` has been swapped by now, and clears
    // `isDropping_` at the end.
    putBack();
}

void Manoeuvering::choose(Slot& slot) {
    view()->run(act::sequence({act::scaleTo(kSlideSeconds, 0), act::call([this] { setVisible(false); })}));
    // The picker is added to the parent, not to the editor, so it stays visible when the editor
    // hides itself.
    CardPicker* picker = parent()->add(Routes::cardPicker(CardPick::LineUp));
    picker->setOnCloseTap(
        this, [this] { open(); }, true);
    picker->setCallBack(this, [this, &slot, picker](const std::vector<Id>& picked) {
        // A refused card leaves the picker open for another choice.
        if (!resetCard(slot, picked.front())) return;
        picker->close();
        // This sends all six slots, so earlier swaps that were not yet confirmed are saved too.
        network_request();
        OlderGuide::pointOnPage(confirm_);
    });
    picker->open();
    OlderGuide::pointOnPage(picker->card1());
}

/// Fills the slot, if the line-up has room for another troop. The slots beyond the editor's count too.
bool Manoeuvering::resetCard(Slot& slot, Id soldierID) {
    const auto isBeyond = [this](const FormationGridSnap& saved) { return saved.serial > std::ssize(slots_); };
    const auto isFilled = [](const Slot& filled) { return static_cast<bool>(filled.card->par().soldierID); };
    // The first six are counted from the cards on screen, which may differ from what is saved. Two
    // saved troops beyond serial 6 and three filled cards here make 5.
    const auto fielded = std::ranges::count_if(PlayerInfo::state.formationGridSnapList, isBeyond) +
                         std::ranges::count_if(slots_, isFilled);
    const auto card = DataManager::getDataBySoldierID(soldierID);
    // Checked before any card changes, so a refusal leaves the slots as they were.
    if (!card || !hasLineUpRoom(static_cast<int>(fielded))) return false;
    // After a failed save the list still offers a card that has its slot here.
    for (const Slot& taken : slots_) {
        if (taken.card->par().soldierID == soldierID) taken.card->initDate();
    }
    slot.card->initDate(ManoeuveringCardFill::of(*card));
    return true;
}

void Manoeuvering::setFightValue() {
    int total = 0;
    // Adds up these six slots alone; an empty one adds nothing.
    for (const Slot& slot : slots_) {
        if (const SoldierSnap* card = PlayerInfo::findCard(slot.card->par().soldierID)) total += card->fightValue;
    }
    view()->find<engine::Label>("fight_txt")->setText(fmt::format("战斗力： {}", total));
}

void Manoeuvering::network_request(std::function<void(bool isSaved)> done) {
    std::vector<Id> cards(slots_.size());
    // Swaps have left the array out of serial order. As they only exchange serials, 1 to 6 each
    // occur once and every entry is written.
    for (const Slot& slot : slots_) cards[slot.serial - 1] = slot.card->par().soldierID;
    PlayerInfo::updateFormation(cards, this, [this, done = std::move(done)](bool isSaved) {
        if (isSaved) {
            setFightValue();
            if (onSaved_) onSaved_();
        } else {
            base::log("跟换布阵失败!");
        }
        if (done) done(isSaved);
    });
}

void Manoeuvering::confirm() {
    // Disabled until the answer comes, so that a second tap can't send the same save again. On
    // failure it is enabled again and the editor stays open.
    confirm_->setEnabled(false);
    network_request([this](bool isSaved) {
        confirm_->setEnabled(true);
        if (isSaved) close();
    });
}

}  // namespace salient
