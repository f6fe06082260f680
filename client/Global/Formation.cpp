#include "client/Global/Formation.h"

#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Formation.h"
#include "common/Rules/Slot.h"

namespace salient::Formation {
namespace {

template <class Request>
void save(Owner owner, const Request& request, std::function<void()> done) {
    auto onReply = [owner = std::move(owner), done = std::move(done)](const FormationReply& reply) {
        if (reply.result != 1) return;
        PlayerInfo::formationGridSnapList = reply.formationGridSnaps;
        PlayerInfo::updateSkillAddtions();
        if (done && owner.isAlive()) done();
    };
    NetworkManager::sendPack(Owner::none(), request, Wait::AtOnce, std::move(onReply));
}

}  // namespace

std::vector<Id>& workingList() {
    std::optional<std::vector<Id>>& list = PlayerInfo::NewFormation;
    if (!list) {
        list.emplace();
        for (const FormationGridSnap& slot : PlayerInfo::formationGridSnapList) list->push_back(slot.soldierID);
    }
    std::erase_if(*list, [](Id id) { return PlayerInfo::findCard(id) == nullptr; });
    return *list;
}

bool isFielded(Id soldierID) {
    return std::ranges::count(workingList(), soldierID) > 0;
}

int fightValue() {
    int sum = 0;
    for (Id id : workingList()) sum += PlayerInfo::findCard(id)->fightValue;
    return sum;
}

void sendFilterFormation(Owner owner, std::function<void()> done) {
    save(std::move(owner), FilterFormationRequest{.soldierIDs = workingList()}, std::move(done));
}

void addFormation(Owner owner, Id soldierID, std::function<void()> done) {
    save(std::move(owner), OnFormationRequest{.soldierID = soldierID}, std::move(done));
}

void downFormation(Owner owner, Id soldierID, std::function<void()> done) {
    save(std::move(owner), OffFormationRequest{.soldierID = soldierID}, std::move(done));
}

void changeFormation(Owner owner, Id on, Id off, std::function<void()> done) {
    save(std::move(owner), ExchangeFormationRequest{.onSoldierID = on, .offSoldierID = off}, std::move(done));
}

std::optional<int> freeSerial() {
    for (int serial = serialOf(Slot::s9); serial >= serialOf(Slot::s1); --serial) {
        const auto holdsIt = [&](const FormationGridSnap& slot) { return slot.serial == serial; };
        if (std::ranges::none_of(PlayerInfo::formationGridSnapList, holdsIt)) return serial;
    }
    return std::nullopt;
}

}  // namespace salient::Formation
