#include "client/Scene/addCardManager.h"

#include "client/Network/NetworkManager.h"
#include "client/Scene/ShowCard.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Soldier.h"

namespace salient {
namespace {

void addCardListener(const SoldierChangeNotify& push) {
    for (const SoldierSnap& card : push.soldierSnapList) {
        if (card.cardStatus == CardStatus::Added) Tool::playCard({.id = card.tempID, .jieDuan = card.jieDuan});
    }
}

void addSplitListener(const SplitChangeNotify& push) {
    if (push.isChange != 1 || push.owner != SplitOwner::Soldier) return;
    Tool::playCard({.id = push.tempID, .type = Constant::TYPETAB::SUIPIAN, .number = push.curCount - push.orgCount});
}

}  // namespace

void addCardManager::start(const Owner& owner) {
    stop();
    listeners_.add(NetworkManager::addPushListener<SoldierChangeNotify>(owner, addCardListener));
    listeners_.add(NetworkManager::addPushListener<SplitChangeNotify>(owner, addSplitListener));
}

}  // namespace salient
