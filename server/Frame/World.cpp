#include "server/Frame/World.h"

#include <algorithm>

#include "base/Error.h"
#include "base/Log.h"
#include "common/Protocol/Notice.h"
#include "server/Frame/Orders.h"
#include "server/Game/ReadyMade.h"

namespace salient::server {

World::World(const Options& options)
    : store(options.saveFile),
      random(options.seed),
      zones(options.zones),
      zonePorts(zones.size()),
      takesPayments(options.testPayments) {
    base::require(!zones.empty(), "the server needs at least one zone");
}

std::vector<Packet> World::serve(Session& session, PackHeader header, const base::Json& fields) {
    try {
        const Handler& handler = found(Registry::findHandler(header.type), "该功能暂未开放");
        base::log("server: {} #{}", handler.name, header.index);
        Visit visit(*this, session);
        base::Json body = handler.serve(visit, fields);
        auto packets = visit.commit(Packet{header.type, header.index, false, std::move(body)});
        session = visit.session;
        return packets;
    } catch (const Refusal& refusal) {
        base::log("server: refused {}: {}", toHex(header.type), refusal.tip);
        return answerRefusal(header, refusal);
    } catch (const SaveError& error) {
        base::reportCurrentException();
        return answerRefusal(header, {error.tip});
    } catch (...) {
        base::reportCurrentException();
        return answerRefusal(header, {"服务器内部错误"});
    }
}

std::vector<Packet> World::edit(const Session& session, const std::function<void(Player&)>& change) {
    try {
        Visit visit(*this, session);
        change(visit.player());
        return visit.commit();
    } catch (const Refusal& refusal) {
        base::fail("the change was refused: {}", refusal.tip);
    }
}

void World::show(const Session& session, const std::function<void(Player&)>& read) {
    Visit visit(*this, session);
    read(visit.player());
}

World::Settlement World::settlePayment(std::string_view payID, std::string_view secret) {
    Visit visit(*this, {});
    const std::optional<Order> order = Orders::close(store, payID, secret);
    if (!order) return {};
    visit.open(order->roleID, Visit::Telling::Changes).announce(OrderPaid{order->shopID});
    return {order->roleID, visit.commit()};
}

Credentials World::prepareAccount(std::string_view name) {
    constexpr int kZoneID = 1;
    Visit visit(*this, {.zoneID = kZoneID, .user = std::string(name)});
    if (!store.findRole(name, kZoneID)) makeReadyRole(visit, name);
    const Credentials credentials{store.issueToken(name), std::string(name), store.findRole(name, kZoneID), kZoneID,
                                  zones.front().name,     zonePorts.front()};
    visit.commit();
    return credentials;
}

void World::lendUsers(std::vector<std::string> users) {
    lentUsers_ = std::move(users);
    borrowers_.clear();
}

std::string World::issueToken(std::string_view identity) {
    Store::Transaction transaction(store);
    const std::string token = store.issueToken(lentUsers_.empty() ? store.userFor(identity) : userLentTo(identity));
    transaction.commit();
    return token;
}

const std::string& World::userLentTo(std::string_view identity) {
    const auto known = std::ranges::find(borrowers_, identity);
    const std::size_t arrival = known - borrowers_.begin();
    if (known == borrowers_.end()) borrowers_.emplace_back(identity);
    return lentUsers_[std::min(arrival, lentUsers_.size() - 1)];
}

std::vector<Packet> answerRefusal(PackHeader request, const Refusal& refusal) {
    return {Packet::push(WarningNotify{.type = static_cast<int>(refusal.type), .tip = refusal.tip}),
            Packet::reply(request, ReplyRecord{.refused = true})};
}

}  // namespace salient::server
