/*
 * Handles two line-ups: the saved one, which is replaced here when the server agrees to a request,
 * and the working list of picked cards. The requests go through `save`, which hands an agreed
 * line-up to `store` and answers a refusal or a lost reply with `revert`. `isFielded` and
 * `fightValue` read the working list, while `isSaved` and `freeSerial` read the saved line-up.
 */
#include "client/Global/Formation.h"

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Formation.h"
#include "common/Rules/LineUp.h"
#include "common/Rules/Slot.h"

namespace salient::Formation {
namespace {

/// The one way by which a saved line-up becomes the player's.
void store(std::vector<FormationGridSnap> lineUp) {
    // An empty slot comes as an entry with an empty card ID. Such entries go, since `freeSerial`
    // takes a slot for free only if no entry has its serial.
    eraseRecords(lineUp, &FormationGridSnap::soldierID, Id{});
    storeLineUp(std::move(lineUp));
    TroopRead::updateEquip();
    TroopRead::updateJinjie();
    TroopRead::updateStar();
    EventHelper::sendEvent(Constant::Event::NET_CARD_UPDATE);
}

/// `lineUpOf` gives the line-up that a reply has agreed to.
template <class Request, class LineUpOf>
void save(Owner owner, const Request& request, Wait wait, LineUpOf lineUpOf, std::function<void()> done,
          std::function<void()> failed = nullptr) {
    // The owner guards the callbacks alone. The request goes out under `Owner::none()`, so the
    // line-up is stored or the working list reverted even after the screen has closed.
    const auto tell = [owner = std::move(owner)](const std::function<void()>& callback) {
        if (callback && owner.isAlive()) callback();
    };
    const auto fail = [tell, failed = std::move(failed)] {
        revert();
        tell(failed);
    };
    auto onReply = [tell, done = std::move(done), fail, lineUpOf](const typename Request::Reply& reply) {
        if (reply.result != 1) return fail();
        store(lineUpOf(reply));
        tell(done);
    };
    NetworkManager::sendPack(Owner::none(), request, wait, std::move(onReply), fail);
}

std::vector<FormationGridSnap> lineUpIn(const FormationReply& reply) {
    return reply.formationGridSnaps;
}

/// What `ChangeFormationRequest` has asked for; its reply does not repeat it. Places say nothing of the player's order.
auto asAsked(const ChangeFormationRequest& request) {
    // The slots are copied for use when the reply comes. The saved order is read only then, so it
    // is the one in force at that moment.
    return [slots = request.formationGridSnaps](const auto&) {
        return LineUp::inOrderOf(PlayerInfo::state.formationGridSnapList, slots);
    };
}

Id fieldedAt(int serial) {
    const FormationGridSnap* slot =
        findRecord(PlayerInfo::state.formationGridSnapList, &FormationGridSnap::serial, Byte(serial));
    return slot ? slot->soldierID : Id{};
}

}  // namespace

const std::vector<Id>& workingList() {
    const auto isLost = [](Id id) { return PlayerInfo::findCard(id) == nullptr; };
    const std::optional<std::vector<Id>>& list = PlayerInfo::state.NewFormation;
    // A list whose cards are all still owned is returned untouched; otherwise `changeWorkingList`
    // builds or prunes it first.
    return list && std::ranges::none_of(*list, isLost) ? *list : changeWorkingList();
}

std::vector<Id>& changeWorkingList() {
    std::optional<std::vector<Id>>& list = playerState().NewFormation;
    // Only a missing list is filled from the saved line-up. One that the player has emptied stays
    // empty.
    if (!list) {
        list.emplace();
        for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList) list->push_back(slot.soldierID);
    }
    std::erase_if(*list, [](Id id) { return PlayerInfo::findCard(id) == nullptr; });
    // The reference points into the optional, so it must not be kept beyond a `revert`, which
    // destroys the list.
    return *list;
}

bool isFielded(Id soldierID) {
    return std::ranges::count(workingList(), soldierID) > 0;
}

bool isSaved(Id soldierID) {
    return std::ranges::count(PlayerInfo::state.formationGridSnapList, soldierID, &FormationGridSnap::soldierID) > 0;
}

void revert() {
    // Dropped rather than cleared, so that the next read copies the saved line-up anew.
    playerState().NewFormation.reset();
    EventHelper::sendEvent(Constant::Event::NET_TROOP_RED);
}

int fightValue() {
    int sum = 0;
    // `workingList` holds only cards that `findCard` finds, hence no test for null.
    for (Id id : workingList()) sum += PlayerInfo::findCard(id)->fightValue;
    return sum;
}

void sendFilterFormation(Owner owner, std::function<void()> done) {
    save(std::move(owner), FilterFormationRequest{.soldierIDs = workingList()}, Wait::AtOnce, lineUpIn,
         std::move(done));
}

void sendChangeFormation(Owner owner, std::vector<FormationGridSnap> slots, std::function<void()> done) {
    const ChangeFormationRequest request{.formationGridSnaps = std::move(slots)};
    save(std::move(owner), request, Wait::AtOnce, asAsked(request), std::move(done));
}

void addFormation(Owner owner, Id soldierID, std::function<void()> done) {
    save(std::move(owner), OnFormationRequest{.soldierID = soldierID}, Wait::AtOnce, lineUpIn, std::move(done));
}

void downFormation(Owner owner, Id soldierID, std::function<void()> done) {
    save(std::move(owner), OffFormationRequest{.soldierID = soldierID}, Wait::AtOnce, lineUpIn, std::move(done));
}

void changeFormation(Owner owner, Id on, Id off, std::function<void()> done) {
    save(std::move(owner), ExchangeFormationRequest{.onSoldierID = on, .offSoldierID = off}, Wait::AtOnce, lineUpIn,
         std::move(done));
}

void hire(std::optional<HiredUnit> unit) {
    playerState().emPloy = std::move(unit);
}

void placeHired(std::optional<int> serial) {
    // Without a mercenary the serial is ignored.
    if (playerState().emPloy) playerState().emPloy->pos = serial;
}

std::optional<int> freeSerial() {
    // Runs from s9 down to s1: if saved cards hold s9 and s8 but not s7, the result is the serial
    // of s7. The place of the hired mercenary himself is not looked at.
    for (int serial = serialOf(Slot::s9); serial >= serialOf(Slot::s1); --serial) {
        const auto holdsIt = [&](const FormationGridSnap& slot) { return slot.serial == serial; };
        if (std::ranges::none_of(PlayerInfo::state.formationGridSnapList, holdsIt)) return serial;
    }
    return std::nullopt;
}

}  // namespace salient::Formation

void salient::PlayerInfo::updateFormation(const std::vector<Id>& ids, const Owner& owner,
                                          std::function<void(bool isSaved)> done) {
    ChangeFormationRequest request;
    // Each slot gets an entry. With two IDs the first two slots of `kSlots` take them, and the
    // others keep the card that they hold in the saved line-up. IDs beyond the number of slots are
    // left out.
    for (std::size_t index = 0; index < kSlots.size(); ++index) {
        const int serial = serialOf(kSlots[index]);
        request.formationGridSnaps.push_back(
            {.serial = static_cast<Byte>(serial),
             .soldierID = index < ids.size() ? ids[index] : Formation::fieldedAt(serial)});
    }
    // Makes the two callbacks for `save`, of which one runs, if the owner still lives: `true`
    // after the line-up is stored, `false` after the working list is reverted.
    const auto tell = [done = std::move(done)](bool isSaved) {
        return [done, isSaved] {
            if (done) done(isSaved);
        };
    };
    Formation::save(owner, request, Wait::None, Formation::asAsked(request), tell(true), tell(false));
}
