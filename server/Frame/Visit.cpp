/*
 * Carries one request through a single database transaction. The role is loaded or created in
 * memory, changed by the caller, and written only when a commit method settles and saves it.
 * Dropping a `Visit` without that loses the role's changes and rolls back what the store was told
 * meanwhile. The packets for this client are assembled from the role's state before and after,
 * while those for other players go to `world.deliveries`.
 */
#include "server/Frame/Visit.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Error.h"
#include "server/Frame/World.h"
#include "server/Game/Changes.h"
#include "server/Game/Events.h"
#include "server/Game/Moments.h"

namespace salient::server {
namespace {

struct Calendar {
    static constexpr std::string_view kKey = "calendar";
    Occasions days;  ///< Those on which the role has made a request.
    FIELDS(days)
};

std::int64_t today() {
    return base::Clock::dayNumber(base::Clock::now());
}

}  // namespace

Visit::Visit(World& world, Session session) : world(world), session(std::move(session)), transaction_(world.store) {}

Player& Visit::player() {
    refuseUnless(session.roleID, "尚未进入游戏");
    // The first call loads the role, and later ones return the same object.
    return player_ ? *player_ : open(session.roleID, Telling::Changes);
}

Player& Visit::open(Id roleID, Telling telling) {
    base::require(!player_, "a request opened two roles");
    // A payment notice comes without a session.
    const int zoneID = session.zoneID ? session.zoneID : world.store.zoneOf(roleID);
    telling_ = telling;
    // Whoever enters the game may be in it already, on a connection that hangs.
    const TimePassed passed{.wasInGame = session.roleID == roleID || world.isPlaying(roleID)};
    try {
        player_ = std::make_unique<Player>(world.store, zoneID, roleID, world.random);
        if (player_->state<Calendar>().days.begin(today())) player_->announce(DayBegan{});
        player_->announce(passed);
    } catch (const base::Error&) {
        // Nothing has been asked yet, so it is what the role holds that makes no sense.
        base::reportCurrentException();
        refuse(kDamagedSave);
    }
    return *player_;
}

Player& Visit::create(std::string_view name) {
    base::require(!player_, "a request opened two roles");
    const Id roleID = world.store.addRole(session.user, session.zoneID, name);
    player_ = std::make_unique<Player>(world.store, session.zoneID, roleID, world.random);
    player_->record = {.playerID = roleID, .name = std::string(name), .userName = session.user};
    // Marks the day as begun without announcing `DayBegan`. `telling_` stays at Nothing here, so
    // `commit` sends the reply without pushes.
    player_->state<Calendar>().days.begin(today());
    return *player_;
}

std::vector<Packet> Visit::commit(std::optional<Packet> reply) {
    if (player_ && reply) player_->announce(RequestServed{});
    conclude();
    save();
    return describe(std::move(reply));
}

std::vector<Packet> Visit::commitNews() {
    conclude();
    // Described before saving, because the outcome decides whether to save. Without a save the
    // destructor of `transaction_` rolls back.
    std::vector<Packet> news = describe(std::nullopt);
    if (!news.empty() || (player_ && !player_->toOthers_.empty())) save();
    return news;
}

void Visit::conclude() {
    if (!player_) return;
    player_->announce(Committing{});
    player_->settle();
}

void Visit::save() {
    if (player_) {
        player_->own_.save();
        player_->zone_.save();
    }
    transaction_.commit();
    // Only after the commit, so that nobody hears of a change that was not saved.
    if (player_) std::ranges::move(player_->toOthers_, std::back_inserter(world.deliveries));
}

std::vector<Packet> Visit::describe(std::optional<Packet> reply) {
    std::vector<Packet> packets;
    // Only `open` sets this, and it either sets `player_` or throws, so the player can be used
    // below without a check.
    const bool pushes = telling_ == Telling::Changes;
    if (pushes) packets = describeChanges(player_->before_, *player_);
    if (pushes) std::ranges::move(player_->beforeReply_, std::back_inserter(packets));
    if (reply) packets.push_back(std::move(*reply));
    if (pushes) std::ranges::move(player_->afterReply_, std::back_inserter(packets));
    return packets;
}

}  // namespace salient::server
