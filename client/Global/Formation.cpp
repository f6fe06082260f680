#include "client/Global/Formation.h"

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Formation.h"
#include "common/Rules/Slot.h"

namespace salient::Formation {
namespace {

void store(std::vector<FormationGridSnap> lineUp) {
    PlayerInfo::formationGridSnapList = std::move(lineUp);
    PlayerInfo::updateSkillAddtions();
    TroopRead::updateEquip();
    TroopRead::updateJinjie();
    TroopRead::updateStar();
}

template <class Request>
void save(Owner owner, const Request& request, std::function<void()> done, std::function<void()> failed = nullptr) {
    const auto tell = [owner = std::move(owner)](const std::function<void()>& callback) {
        if (callback && owner.isAlive()) callback();
    };
    const auto fail = [tell, failed = std::move(failed)] {
        revert();
        tell(failed);
    };
    auto onReply = [tell, done = std::move(done), fail](const FormationReply& reply) {
        if (reply.result != 1) return fail();
        store(reply.formationGridSnaps);
        tell(done);
    };
    NetworkManager::sendPack(Owner::none(), request, Wait::AtOnce, std::move(onReply), fail);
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

bool isSaved(Id soldierID) {
    return std::ranges::count(PlayerInfo::formationGridSnapList, soldierID, &FormationGridSnap::soldierID) > 0;
}

void revert() {
    PlayerInfo::NewFormation.reset();
    EventHelper::sendEvent(Constant::Event::NET_TROOP_RED);
}

int fightValue() {
    int sum = 0;
    for (Id id : workingList()) sum += PlayerInfo::findCard(id)->fightValue;
    return sum;
}

void sendFilterFormation(Owner owner, std::function<void()> done, std::function<void()> failed) {
    save(std::move(owner), FilterFormationRequest{.soldierIDs = workingList()}, std::move(done), std::move(failed));
}

void sendChangeFormation(Owner owner, std::vector<FormationGridSnap> slots, std::function<void()> done) {
    const ChangeFormationRequest request{.formationGridSnaps = slots};
    std::erase_if(slots, [](const FormationGridSnap& slot) { return !slot.soldierID; });
    NetworkManager::sendPack(Owner::none(), request, Wait::AtOnce,
                             [owner = std::move(owner), slots = std::move(slots),
                              done = std::move(done)](const ChangeFormationRequest::Reply& reply) {
                                 if (reply.result != 1) return;
                                 store(slots);
                                 if (done && owner.isAlive()) done();
                             });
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
