/*
 * Puts together the window of one piece of equipment and passes events between its two panels. A
 * piece without a wearer gets the detail panel alone, in the middle; a worn one gets detail on the
 * right and level-up on the left. New levels run from the level-up panel to the detail panel, and
 * after a resync the window reads the wearer's equipment afresh. Each way out goes through
 * close(), which lets the panels shrink before the layer is removed.
 */
#include "client/Layer/Commander/CommanderEquipLayer.h"

#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Global/Commanders.h"
#include "client/Global/Records.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

constexpr Vec2 kMiddlePlace{480, 300};
constexpr Vec2 kLeftPlace{270, 300};
constexpr Vec2 kRightPlace{670, 300};
constexpr float kGrowSeconds = 0.4f;

// Requests name a commander by leaderID, while the window keeps his template ID. If he cannot be
// found the result is an empty Id.
Id leaderIDOf(int leaderTempID) {
    const CommanderEntry* wearer = PlayerInfo::getCommanderByID(leaderTempID);
    return wearer ? wearer->leaderID : Id{};
}

}  // namespace

void CommanderEquipLayer::open(const Piece& piece) {
    runningScene().add(std::make_unique<CommanderEquipLayer>(piece), OverlayZ::kPopup);
}

void Routes::showCommanderEquipment(int equipTempID, int level, int equipExp) {
    CommanderEquipLayer::open({.equipTempID = equipTempID, .level = level, .equipExp = equipExp});
}

CommanderEquipLayer::CommanderEquipLayer(const Piece& piece)
    : piece_(piece), bodyPart_(DataManager::requireItem("EquipTemp", "tempID", piece.equipTempID).integer("bodypart")) {
    equipDetail_ = emplace<CommanderEquipDetail>(piece.equipTempID, piece.level, piece.leaderTempID);
    equipDetail_->btn_close()->onTap([this] { close(); });
    addPanel(equipDetail_.get(), piece.leaderTempID ? kRightPlace : kMiddlePlace);
    // From here on the piece has a wearer. refresh(), change() and takeOff() are hooked up only
    // below, which is why they read leaderTempID without a check; without a wearer equipLvUp_
    // stays null.
    if (!piece.leaderTempID) return;

    equipDetail_->btn_change()->onTap([this] { change(); });
    equipDetail_->btn_off()->onTap([this] { takeOff(); });
    equipLvUp_ =
        emplace<CommanderEquipLvUp>(piece.equipTempID, piece.level, piece.equipExp, piece.leaderTempID.value());
    equipLvUp_->onLevel = [this](int level) { equipDetail_->setLevel(level); };
    addPanel(equipLvUp_.get(), kLeftPlace);
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] { refresh(); });
}

/// Shows the piece as it is now, and goes with one that is no longer worn.
void CommanderEquipLayer::refresh() {
    const CommanderEntry* wearer = PlayerInfo::getCommanderByID(*piece_.leaderTempID);
    const BagGoodsSnap* worn =
        wearer ? findRecord(wearer->equipSnapList, &BagGoodsSnap::slotIndex, bodyPart_) : nullptr;
    // The window closes if the wearer is gone, the slot is empty or it holds another template. A
    // different piece of the same template is not told apart: its level and experience are simply
    // taken over.
    if (!worn || !worn->snap || worn->snap->goodsTempID != piece_.equipTempID) return close();
    equipLvUp_->update(worn->snap->level, worn->snap->equipExp);
}

void CommanderEquipLayer::addPanel(Node* panel, Vec2 place) {
    panel->setPosition(place);
    panel->setScale(0);
    panel->run(popIn(kGrowSeconds));
}

void CommanderEquipLayer::close(std::function<void()> after) {
    // Only the first call gets through, so a second tap or a refresh during the shrinking neither
    // runs another `after` nor removes the layer twice.
    if (!beginClosing()) return;
    for (Node* panel : {static_cast<Node*>(equipDetail_.get()), static_cast<Node*>(equipLvUp_.get())}) {
        if (panel) panel->run(popOut(kGrowSeconds));
    }
    delay(kGrowSeconds, [this, after = std::move(after)] {
        // `after` runs before the layer is removed, since the callback that holds it belongs to
        // the layer.
        if (after) after();
        removeFromParent();
    });
}

void CommanderEquipLayer::change() {
    // The arguments are worked out before the closing starts and captured by value, so opening the
    // next page needs nothing from this window.
    const TakeOnArgs place{.leaderID = leaderIDOf(*piece_.leaderTempID), .bodyPart = bodyPart_};
    close([place] { Routes::openTakeOnEquipment(place); });
}

void CommanderEquipLayer::takeOff() {
    const TakeOffEquipRequest request{.slotNum = bodyPart_,
                                      .equipTempID = piece_.equipTempID,
                                      .soldierID = Id{},
                                      .leaderID = leaderIDOf(*piece_.leaderTempID),
                                      .locationType = Location::Leader};
    NetworkManager::sendPack(this, request, Wait::AtOnce, [this](const auto&) { close(); });
}

}  // namespace salient
