/*
 * Exchanges the troop in one of the editor's slots for a card from the player's list. `setDate`
 * selects the slot and clears the pick, a tap on a listed card sets `picked_`, and `exchangeTroop`
 * checks the command points and writes the card into the slot. Nothing is sent from here, so the
 * points left are counted locally, from one exchange to the next.
 */
#include "client/Layer/Legacy/Main/ManoeuveringSecond.h"

#include <algorithm>

#include "client/Com/Routes/MessageBox.h"
#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr int kColumns = 3;
constexpr float kCardShare = 0.72f;
constexpr Size kCardCell{164, 94};
constexpr Vec2 kPreviewPlace{144, 196};

// An empty slot or an unknown card counts as 0 points, so filling an empty slot costs the new
// troop's full points.
int levelPointOf(Id soldierID) {
    const SoldierSnap* card = PlayerInfo::findCard(soldierID);
    return card ? Tool::getSoldierLevelPoint(card->tempID).value_or(0) : 0;
}

}  // namespace

ManoeuveringSecond::ManoeuveringSecond(Manoeuvering::Slots& slots)
    : slots_(slots), levelPoint_less_(PlayerInfo::state.allPoint - PlayerInfo::state.currentPoint) {
    Node* panel = add(csh::createNormal("res/ccsui/ManoeuveringSecond.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);
    preview_ = panel->emplace<ManoeuveringCard>();
    preview_->setPosition(kPreviewPlace);
    for (int serial = 1; serial <= std::ssize(slots_); ++serial) {
        panel->find<ui::Button>(std::to_string(serial))->onTap([this, serial] { setDate(serial); });
    }
    panel->find<ui::Button>("确认更换")->onTap([this] { exchangeTroop(); });
    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });

    std::vector<Line> lines;
    for (const auto& [id, card] : PlayerInfo::state.soldierSnapList) {
        // Packs the ids three to a line: seven cards give lines of 3, 3 and 1.
        if (lines.empty() || std::ssize(lines.back()) == kColumns) lines.emplace_back();
        lines.back().push_back(id);
    }
    Node* area = panel->find("cards");
    list_ = area->emplace<ListView1<Line>>(ListOptions{.size = area->size(), .spacing = kCardCell.height});
    const auto build = [this](Cell& cell) {
        for (int column = 0; column < kColumns; ++column) {
            // The card is told its column, which `fillLine` reads back as `slot()` to find its id
            // in the line.
            auto* card = cell.emplace<ManoeuveringCard>(Vec2{}, column);
            card->setScale(kCardShare);
            // The centres of the columns lie at 82, 246 and 410.
            card->setPosition((column + 0.5f) * kCardCell.width, kCardCell.height / 2);
            // The id is read at the tap, not when the cell is built, because `fillLine` fills the
            // card later and may fill it again.
            CardParts::listenForTap(*card->background(), CardParts::Axis::Vertical,
                                    [this, card](const Touch&) { pick(card->par().soldierID); });
        }
    };
    list_->setAdapter({.array = std::move(lines), .build = build, .fill = [this](Cell& cell, const Line& line) {
                           fillLine(cell, line);
                       }});
    // Comes last, as it redraws the list. It also sets `slot_`, which the exchange uses without a
    // check.
    setDate(1);
}

void ManoeuveringSecond::setDate(int serial) {
    // Searches by serial because the editor's swaps move serials between array elements. The
    // result is used unchecked, so `serial` must be one of 1 to 6.
    slot_ = &*std::ranges::find(slots_, serial, &Manoeuvering::Slot::serial);
    preview_->initDate(slot_->card->par());
    for (int each = 1; each <= std::ssize(slots_); ++each) {
        view()
            ->find<ui::Button>(std::to_string(each))
            ->setImage(each == serial ? "kit/button_brass.png" : "kit/button_olive.png");
    }
    picked_ = {};
    list_->updateModify();
}

void ManoeuveringSecond::fillLine(Cell& cell, const Line& line) {
    for (Node* node : cell.children()) {
        auto* card = node->as<ManoeuveringCard>();
        card->setVisible(card->slot() < std::ssize(line));
        // Stops here for a column past the end of a short last line, which has no id to read.
        if (!card->isVisible()) continue;
        const Id id = line[card->slot()];
        if (const auto rows = DataManager::getDataBySoldierID(id)) card->initDate(ManoeuveringCardFill::of(*rows));
        const bool isTaken = isFielded(id);
        // A fielded card shows its own mark even if it is also the pick.
        card->showCoverLayer(isTaken || id == picked_, isTaken ? "yishangzhen.png" : "gou_yellow.png");
    }
}

bool ManoeuveringSecond::isFielded(Id soldierID) const {
    // For serials 1 to 6 the editor's cards count, since they may have changed after the last
    // save. The saved list is asked only about the serials beyond them.
    return std::ranges::any_of(slots_, [=](const auto& slot) { return slot.card->par().soldierID == soldierID; }) ||
           std::ranges::any_of(PlayerInfo::state.formationGridSnapList, [&](const FormationGridSnap& saved) {
               return saved.serial > std::ssize(slots_) && saved.soldierID == soldierID;
           });
}

void ManoeuveringSecond::pick(Id soldierID) {
    // Keeps a troop from standing in two slots.
    if (isFielded(soldierID)) return;
    picked_ = soldierID;
    list_->updateModify();
}

void ManoeuveringSecond::exchangeTroop() {
    const auto card = DataManager::getDataBySoldierID(picked_);
    if (!card) return;
    // Only the difference is charged. A troop of 8 points in place of one of 5 needs 3 more; the
    // other way round gives -3, which passes the check if none are left and returns 3 points.
    const int added = levelPointOf(picked_) - levelPointOf(slot_->card->par().soldierID);
    if (levelPoint_less_ < added) {
        Routes::showNotice("统帅点不足!");
        return;
    }
    levelPoint_less_ -= added;
    slot_->card->initDate(ManoeuveringCardFill::of(*card));
    // Selecting the same slot again refreshes the preview, drops the pick and redraws the marks,
    // so the replaced troop can be picked again.
    setDate(slot_->serial);
}

}  // namespace salient
