// The road into the game on a zone's socket: roles, their creation, the snapshot and the reconnect.

#include <algorithm>

#include "base/Utf8.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Share.h"
#include "server/Frame/World.h"
#include "server/Game/Events.h"
#include "server/Game/Items.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Roles.h"

namespace salient::server {
namespace {

constexpr int kRolesBadToken = 3;

constexpr int kCreateBadToken = -1;
constexpr int kCreateNameTaken = -2;
constexpr int kCreateBadLeader = -3;
constexpr int kCreateRoleExists = -4;
constexpr int kCreateIllegalName = -5;
constexpr int kCreateNameTooLong = -6;

constexpr int kEnterFailed = 2;
constexpr int kEnterBadToken = -2;
constexpr int kEnterNoSuchRole = -3;

constexpr std::size_t kMaxNameLength = 6;
constexpr int kNamesOffered = 10;

struct History {
    static constexpr std::string_view kKey = "history";
    bool hasEntered = false;   ///< From now on his starting cards may be sold, and no choice brings them again.
    bool lacksLeader = false;  ///< The player has yet to confirm the commander that was drawn for him.
    FIELDS(hasEntered, lacksLeader)
};

/// Starts the session anew as the token's user. False for a bad token, or one of another user than is claimed.
bool authenticate(Visit& visit, const std::optional<std::string>& token,
                  const std::optional<std::string>& claimedUser) {
    const auto user = visit.world.store.userOfToken(token.value_or(""));
    if (!user || (claimedUser && claimedUser != user)) return false;
    visit.session = {visit.session.zoneID, *user};
    return true;
}

/// Whether this is the socket of a zone that lets players in.
bool isZoneOpen(const Visit& visit) {
    constexpr int kNormal = 1;
    constexpr int kFirstMarked = 10;
    if (visit.session.zoneID == 0) return false;
    const Zone& zone = visit.world.zones.at(visit.session.zoneID - 1);
    return zone.isOpen && (zone.backState == kNormal || zone.backState >= kFirstMarked);
}

/// Without a zone a request means that of its socket.
bool isHere(const Visit& visit, const std::optional<int>& zoneID) {
    return zoneID.value_or(visit.session.zoneID) == visit.session.zoneID && isZoneOpen(visit);
}

void requireZone(const Visit& visit, const std::optional<int>& zoneID) {
    refuseUnless(isHere(visit, zoneID), "服务器暂未开启");
}

Id roleOf(Visit& visit) {
    return visit.world.store.findRole(visit.session.user, visit.session.zoneID);
}

bool isNameTaken(Visit& visit, const std::string& name) {
    return visit.world.store.isNameTaken(name, visit.session.zoneID) ||
           std::ranges::any_of(otherPlayers(), [&](const Account& other) { return other.record.name == name; });
}

RolesRequest::Reply findRole(Visit& visit, const RolesRequest& request) {
    if (!authenticate(visit, request.token, given(request.username))) return {.result = kRolesBadToken};
    requireZone(visit, request.zoneID);
    const Id roleID = roleOf(visit);
    const History history = Documents(visit.world.store, roleID).get<History>();
    return {.result = 1, .roleID = roleID, .lacksLeader = history.lacksLeader && !history.hasEntered};
}

GainRandomNamesRequest::Reply offerNames(Visit& visit, const GainRandomNamesRequest&) {
    GainRandomNamesRequest::Reply reply;
    for (int tries = 0; tries < 2 * kNamesOffered && std::ssize(reply.randomNames) < kNamesOffered; ++tries) {
        const std::string name = randomName(visit.world.random);
        if (!isNameTaken(visit, name) && std::ranges::count(reply.randomNames, name) == 0) {
            reply.randomNames.push_back(name);
        }
    }
    return reply;
}

CreateRoleRequest::Reply createRole(Visit& visit, const CreateRoleRequest& request) {
    if (!authenticate(visit, request.token, given(request.accountID))) return {.result = kCreateBadToken};
    requireZone(visit, request.zoneID);
    const std::string& name = given(request.name);
    if (roleOf(visit)) return {.result = kCreateRoleExists};
    if (!isStartingLeader(given(request.leaderTempID))) return {.result = kCreateBadLeader};
    if (base::Utf8::length(name) > kMaxNameLength) return {.result = kCreateNameTooLong};
    if (!isLegalName(name)) return {.result = kCreateIllegalName};
    if (isNameTaken(visit, name)) return {.result = kCreateNameTaken};
    const std::string headIcon = request.headIcon.value_or("1");
    refuseUnless(isAvatar(headIcon));

    Player& player = visit.create(name);
    player.record.sex = request.sex.value_or(1);
    player.record.headIcon = headIcon;
    furnishRole(player, *request.leaderTempID);
    player.state<History>().lacksLeader = true;
    return {.result = 1, .roleID = player.record.playerID, .name = name};
}

/// The request carries no token: it counts on a connection that has shown one, until the role first enters the game.
void chooseLeader(Visit& visit, const ChooseLeaderRequest& request) {
    refuseUnless(given(request.accountID) == visit.session.user && roleOf(visit), "TOKEN校验失败");
    requireZone(visit, request.zoneID);
    Player& player = visit.open(roleOf(visit), Visit::Telling::Nothing);
    History& history = player.state<History>();
    refuseUnless(isStartingLeader(given(request.leaderTempID)) && !history.hasEntered, "指挥官错误");
    chooseStartingLeader(player, *request.leaderTempID);
    history.lacksLeader = false;
}

/// The places of a bag up to the last that holds something. The client counts on the free ones among them.
std::vector<BagGoodsSnap> placesOf(const std::vector<BagGoodsSnap>& occupied) {
    std::vector<BagGoodsSnap> places;
    for (const BagGoodsSnap& held : occupied) {
        const auto slots = static_cast<std::size_t>(held.slotIndex) + 1;
        while (places.size() < slots) {
            places.push_back({.slotIndex = static_cast<int>(places.size()), .locationType = Location::Bag});
        }
        places[held.slotIndex] = held;
    }
    return places;
}

/// A connection that is in the game may ask for its own role's snapshot again, as it may ask for anything else.
EnterGameRequest::Reply enterGame(Visit& visit, const EnterGameRequest& request) {
    const bool isInGame = visit.session.roleID && request.roleID == visit.session.roleID;
    if (!isInGame && !authenticate(visit, request.token, given(request.accountID))) return {.result = kEnterBadToken};
    if (!isHere(visit, request.zoneID)) return {.result = kEnterFailed};
    if (!roleOf(visit) || request.roleID != roleOf(visit)) return {.result = kEnterNoSuchRole};
    Player& player = visit.open(*request.roleID, Visit::Telling::Nothing);
    visit.session.roleID = *request.roleID;
    player.state<History>().hasEntered = true;
    // Later on, open screens count on the places.
    if (!isInGame) tidyBag(player);
    player.settle();

    EnterGameRequest::Reply snapshot{.result = 1};
    player.announce(Entering{snapshot, isInGame});
    player.settle();
    snapshot.player = player.record;
    snapshot.fightValue = player.fightValue;
    snapshot.levelpoint = player.record.levelPoint;
    snapshot.totalConsumeLevelPoint = player.pointsInUse;
    snapshot.titleID = player.titleID;
    snapshot.soldierSnapList = player.soldiers;
    snapshot.soldierSplitSnapList = player.soldierSplits;
    snapshot.leaderSplitSnapList = player.leaderSplits;
    snapshot.formationGridSnapList = player.formation;
    snapshot.guanKaSnapList = player.stages;
    snapshot.bagGridList = placesOf(player.bag);
    snapshot.noBagGridList = player.fragments;
    snapshot.leaderSnapList = player.leaders;
    snapshot.attainmentSnaps = player.attainments;
    return snapshot;
}

ReconnectRequest::Reply reconnect(Visit& visit, const ReconnectRequest& request) {
    if (!authenticate(visit, request.token, std::nullopt) || !isZoneOpen(visit) || !roleOf(visit)) return {};
    visit.open(roleOf(visit), Visit::Telling::Changes).state<History>().hasEntered = true;
    visit.session.roleID = roleOf(visit);
    return {.isConnect = 1};
}

const Registration loginHandlers{findRole, offerNames, createRole, chooseLeader, enterGame, reconnect};

}  // namespace
}  // namespace salient::server
