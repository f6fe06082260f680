/*
 * Turns two kinds of network push into card popups: a soldier change gives one popup for each
 * added card, a split change at most one for gained fragments. Both listeners build reveal
 * requests and hand them to one helper, which queues them as a single celebration. A start drops
 * the earlier listeners first, so starting twice does not show each popup twice.
 */
#include "client/Scene/addCardManager.h"

#include <algorithm>
#include <vector>

#include "client/Network/NetworkManager.h"
#include "client/Scene/ShowCard.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Soldier.h"

namespace salient {
namespace {

void reveal(std::vector<RevealRequest> cards) {
    if (cards.empty()) return;
    // The closure owns the list, so it does not depend on the listener still running when the
    // queue gets to it.
    Celebrations::queue([cards = std::move(cards)] { std::ranges::for_each(cards, Tool::playCard); });
}

void addCardListener(const SoldierChangeNotify& push) {
    std::vector<RevealRequest> cards;
    for (const SoldierSnap& card : push.soldierSnapList) {
        if (card.cardStatus == CardStatus::Added) cards.push_back({.id = card.tempID, .jieDuan = card.jieDuan});
    }
    reveal(std::move(cards));
}

void addSplitListener(const SplitChangeNotify& push) {
    if (push.isChange != 1 || push.owner != SplitOwner::Soldier) return;
    // The popup shows the gain, not the new total: with orgCount 20 and curCount 35 the number is
    // 15.
    reveal({{.id = push.tempID, .type = Constant::TYPETAB::SUIPIAN, .number = push.curCount - push.orgCount}});
}

}  // namespace

void addCardManager::start(const Owner& owner) {
    stop();
    listeners_.add(NetworkManager::addPushListener<SoldierChangeNotify>(owner, addCardListener));
    listeners_.add(NetworkManager::addPushListener<SplitChangeNotify>(owner, addSplitListener));
}

}  // namespace salient
