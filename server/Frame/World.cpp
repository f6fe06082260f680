/*
 * Runs each request, edit, payment and login as a transaction of its own on the store. `serve`
 * finds the handler, `answer` runs it in a `Visit`, and what is thrown comes back as packets for
 * the client. `edit`, `passTime` and `settlePayment` use a `Visit` too, but have no request to
 * reply to. Because a `Visit` holds the store's only transaction, one must be gone before the next
 * begins or before `issueToken` is called.
 */
#include "server/Frame/World.h"

#include <algorithm>
#include <ranges>

#include "base/Error.h"
#include "base/Log.h"
#include "common/Protocol/Notice.h"
#include "server/Frame/Orders.h"
#include "server/Frame/Reports.h"
#include "server/Frame/Secrets.h"
#include "server/Game/ReadyMade.h"

namespace salient::server {
namespace {

/// Who borrows which user, as hashes. Only the first to have one keeps him for good.
struct Borrowers {
    static constexpr std::string_view kKey = "borrowers";
    // From a user to the hash of the borrower who keeps him.
    std::map<std::string, std::string> byUser;
    // Keyed the other way round, from the borrower's hash to a user.
    std::map<std::string, std::string> guests;  ///< The user that a borrower had last instead of one of his own.
    FIELDS(byUser, guests)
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
    // Drops the second item, so [5, 17, "a"] and [5, 18, "a"] both become [5,"a"]. The request
    // must have at least two items.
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
    // `prepareAccount` takes the first zone without checking.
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
        // Stored before the commit, so a report's effects and its remembered answer are saved
        // together or not at all.
        if (isReport) visit.player().state<LastReport>() = {contentOf(fields), body.dump()};
        auto packets = visit.commit(Packet{header.type, header.index, false, std::move(body)});
        // Copied back only after the commit, so a request that fails leaves the connection's
        // session as it was.
        session = visit.session;
        return packets;
    } catch (const Refusal&) {
        // Nothing has been begun since a report that is repeated, so it is refused before it could count again.
        if (!isReport) throw;
        // Unwinding has already destroyed the first visit and rolled back its transaction;
        // otherwise this one could not begin.
        Visit visit(*this, session);
        const LastReport& last = visit.player().state<LastReport>();
        // Another content means a new report, so the original refusal goes on to `serve`.
        if (last.report != contentOf(fields)) throw;
        // The old answer goes out under the new index, which is the one the client is waiting for.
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
        // Loading the role is what lets time pass for it; the returned player is not needed.
        visit.player();
        return visit.commitNews();
    });
}

void World::show(const Session& session, const std::function<void(Player&)>& read) {
    Visit visit(*this, session);
    // Without a commit, whatever `read` changes in the player is dropped with the visit.
    read(visit.player());
}

World::Settlement World::settlePayment(std::string_view payID, std::string_view secret) {
    // Begun before the order is closed, so closing and granting share one transaction: if the
    // grant fails, the order is open again.
    Visit visit(*this, {});
    const std::optional<Order> order = Orders::close(store, payID, secret);
    if (!order) return {};
    visit.open(order->roleID, Visit::Telling::Changes).announce(OrderPaid{order->shopID});
    return {order->roleID, visit.commit()};
}

Credentials World::prepareAccount(std::string_view name) {
    constexpr int kZoneID = 1;
    Visit visit(*this, {.zoneID = kZoneID, .user = std::string(name)});
    // A further call for the same name keeps the role and only issues another token.
    if (!store.findRole(name, kZoneID)) makeReadyRole(visit, name);
    const Credentials credentials{store.issueToken(name), std::string(name), store.findRole(name, kZoneID), kZoneID,
                                  zones.front().name,     zonePorts.front()};
    visit.commit();
    return credentials;
}

void World::lendUsers(std::vector<std::string> users) {
    lentUsers_ = std::move(users);
    // Forgets who has whom at present, but not the claims stored in `Borrowers`.
    loans_.clear();
}

std::string World::issueToken(std::string_view identity) {
    // Covers a newly stored user or claim together with the token.
    Store::Transaction transaction(store);
    const std::string token =
        store.issueToken(lentUsers_.empty() ? store.userFor(identity) : userLentTo(sha256(identity)));
    transaction.commit();
    return token;
}

const std::string& World::userLentTo(const std::string& borrower) {
    // A borrower keeps the same user until `lendUsers` is called again.
    if (const auto loan = loans_.find(borrower); loan != loans_.end()) return loan->second;
    Documents documents(store, Id{});
    auto& borrowers = documents.get<Borrowers>();
    // His own comes first, then what he had as a guest, what nobody had before, and what nobody has asked for yet.
    enum class Claim { Own, Guest, New, Absent, Taken };
    const auto claimOn = [&](const std::string& user) {
        // Goes first, so that even an owner or earlier guest does not get a user whom another has
        // now.
        if (std::ranges::any_of(loans_, [&](const auto& loan) { return loan.second == user; })) return Claim::Taken;
        const auto owner = borrowers.byUser.find(user);
        if (owner != borrowers.byUser.end() && owner->second == borrower) return Claim::Own;
        const auto stay = borrowers.guests.find(borrower);
        if (stay != borrowers.guests.end() && stay->second == user) return Claim::Guest;
        return owner == borrowers.byUser.end() ? Claim::New : Claim::Absent;
    };
    // The order of `Claim` is the ranking. Among equals the first in the list wins, so new users
    // are given out from the front. The list must not be empty, which `issueToken` has checked.
    const auto first = std::ranges::min_element(lentUsers_, {}, claimOn);
    const Claim claim = claimOn(*first);
    // Of those who belong to others a guest gets the last, whose owner is the least likely to come.
    const std::string& user =
        claim < Claim::Absent ? *first : *std::ranges::find(lentUsers_ | std::views::reverse, claim, claimOn);
    // Say A belongs to x and B to y, and neither has come yet. Then z gets B as a guest, y remains
    // its owner, and if y comes next he gets A as a guest. When all are `Taken`, the last user is
    // shared and no claim is recorded.
    if (claim == Claim::New) borrowers.byUser[user] = borrower;
    if (claim == Claim::Absent) borrowers.guests[borrower] = user;
    documents.save();
    return loans_[borrower] = user;
}

Packet warn(const Refusal& refusal) {
    return Packet::push(WarningNotify{.type = refusal.type, .tip = refusal.tip});
}

std::vector<Packet> answerRefusal(PackHeader request, const Refusal& refusal) {
    // The warning carries the tip, and the reply closes the request under its own header, marked
    // as refused.
    return {warn(refusal), Packet::reply(request, ReplyRecord{.refused = true})};
}

}  // namespace salient::server
