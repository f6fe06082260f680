#include "server/Frame/World.h"

#include <algorithm>

#include "base/Error.h"
#include "base/Log.h"
#include "common/Protocol/Notice.h"
#include "server/Frame/Orders.h"
#include "server/Frame/Reports.h"
#include "server/Frame/Secrets.h"
#include "server/Game/ReadyMade.h"

namespace salient::server {
namespace {

/// Who had a lent user last, as a hash, by user.
struct Borrowers {
    static constexpr std::string_view kKey = "borrowers";
    std::map<std::string, std::string> byUser;
    FIELDS(byUser)
};

/// Outside a request there is nobody to refuse.
template <class Work>
std::vector<Packet> unrefused(Work work) {
    try {
        return work();
    } catch (const Refusal& refusal) {
        base::fail("the change was refused: {}", refusal.tip);
    }
}

/// The report that a role has made last, and its answer.
struct LastReport {
    static constexpr std::string_view kKey = "lastReport";
    std::string report;
    std::string answer;
    FIELDS(report, answer)
};

/// A request without its handler index, which is another each time that it is sent.
std::string contentOf(const base::Json& fields) {
    std::vector<base::Json> items = fields.items();
    items.erase(items.begin() + 1);
    return base::Json::array(std::move(items)).dump();
}

}  // namespace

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
        base::log("server: {} #{} of role {}", handler.name, header.index, session.roleID);
        return answer(handler, session, header, fields);
    } catch (const Refusal& refusal) {
        base::log("server: refused {} #{} of role {}: {}", toHex(header.type), header.index, session.roleID,
                  refusal.tip);
        return answerRefusal(header, refusal);
    } catch (const SaveError& error) {
        base::reportCurrentException();
        return answerRefusal(header, {error.tip});
    } catch (...) {
        base::reportCurrentException();
        return answerRefusal(header, {"服务器内部错误"});
    }
}

std::vector<Packet> World::answer(const Handler& handler, Session& session, PackHeader header,
                                  const base::Json& fields) {
    const bool isReport = ReportType::includes(header.type);
    try {
        Visit visit(*this, session);
        base::Json body = handler.serve(visit, fields);
        if (isReport) visit.player().state<LastReport>() = {contentOf(fields), body.dump()};
        auto packets = visit.commit(Packet{header.type, header.index, false, std::move(body)});
        session = visit.session;
        return packets;
    } catch (const Refusal&) {
        // Nothing has been begun since a report that is repeated, so it is refused before it could count again.
        if (!isReport) throw;
        Visit visit(*this, session);
        const LastReport& last = visit.player().state<LastReport>();
        if (last.report != contentOf(fields)) throw;
        return visit.commit(Packet{header.type, header.index, false, base::Json::parse(last.answer, "lastReport")});
    }
}

std::vector<Packet> World::edit(const Session& session, const std::function<void(Player&)>& change) {
    return unrefused([&] {
        Visit visit(*this, session);
        change(visit.player());
        return visit.commit();
    });
}

std::vector<Packet> World::passTime(const Session& session) {
    return unrefused([&] {
        Visit visit(*this, session);
        visit.player();
        return visit.commitNews();
    });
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
    loans_.clear();
}

std::string World::issueToken(std::string_view identity) {
    Store::Transaction transaction(store);
    const std::string token =
        store.issueToken(lentUsers_.empty() ? store.userFor(identity) : userLentTo(sha256(identity)));
    transaction.commit();
    return token;
}

const std::string& World::userLentTo(const std::string& borrower) {
    if (const auto loan = loans_.find(borrower); loan != loans_.end()) return loan->second;
    Documents documents(store, Id{});
    std::map<std::string, std::string>& borrowers = documents.get<Borrowers>().byUser;
    // His own comes first, then what nobody had before, and then what nobody has asked for yet.
    enum class Claim { Own, New, Former, Taken };
    const auto claimOn = [&](const std::string& user) {
        if (std::ranges::any_of(loans_, [&](const auto& loan) { return loan.second == user; })) return Claim::Taken;
        const auto former = borrowers.find(user);
        if (former == borrowers.end()) return Claim::New;
        return former->second == borrower ? Claim::Own : Claim::Former;
    };
    const auto best = std::ranges::min_element(lentUsers_, {}, claimOn);
    if (claimOn(*best) == Claim::Taken) return loans_[borrower] = lentUsers_.back();
    borrowers[*best] = borrower;
    documents.save();
    return loans_[borrower] = *best;
}

Packet warn(const Refusal& refusal) {
    return Packet::push(WarningNotify{.type = refusal.type, .tip = refusal.tip});
}

std::vector<Packet> answerRefusal(PackHeader request, const Refusal& refusal) {
    return {warn(refusal), Packet::reply(request, ReplyRecord{.refused = true})};
}

}  // namespace salient::server
