/*
 * Starts shared popups, and fetches troop cards with one of two requests that answer through the
 * same reply handler. SeeSoldierAndShow is SeeSoldier with the detail popup as its callback.
 */
#include "client/Widget/Openers.h"

#include "client/Com/Routes/Troop.h"
#include "client/Com/Routes/Vip.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/GuildHelpLayer.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Guild.h"

namespace salient::Tool {

void SeeSoldier(Owner owner, Id ownerID, Id soldierID, std::function<void(const SoldierSnap&)> callback, bool isHired) {
    const auto onReply = [callback = std::move(callback)](const SoldierReply& reply) {
        // A reply without a card ends here, with no word to the caller.
        if (reply.snap) callback(*reply.snap);
    };
    // A mercenary is looked up by ownerID alone; soldierID goes unused then.
    if (isHired) {
        NetworkManager::sendPack(std::move(owner), LookEmployRequest{.employID = ownerID}, Wait::AtOnce, onReply);
    } else {
        NetworkManager::sendPack(std::move(owner), SeeSoldierDetailRequest{.berID = ownerID, .soldierID = soldierID},
                                 Wait::AtOnce, onReply);
    }
}

void SeeSoldierAndShow(Id ownerID, Id soldierID, bool isHired) {
    // The running scene owns the request, which ties the answer to that scene.
    SeeSoldier(&runningScene(), ownerID, soldierID, Routes::openForeignCard, isHired);
}

void createHelpLayer(int wordsID) {
    const Row& page = DataManager::requireItem("words", "tempID", wordsID);
    GuildHelpLayer::create(page.text("title"), page.text("words"));
}

void openVipLayer() {
    Routes::openVip();
}

void setAllChildrenOpacity(Node& node) {
    node.setCascadeOpacity(true);
}

}  // namespace salient::Tool
