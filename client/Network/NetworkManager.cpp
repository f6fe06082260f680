#include "client/Network/NetworkManager.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "base/Error.h"
#include "base/Log.h"
#include "client/Com/Constant.h"
#include "client/Network/LoadingWidget.h"
#include "client/Network/Outbox.h"
#include "common/Protocol/Guide.h"
#include "common/Protocol/Printer.h"
#include "native/Game.h"

namespace salient::NetworkManager {
namespace {

constexpr int kFirstHandlerIndex = 101;
constexpr int kLastHandlerIndex = 1'000'000;
constexpr float kOverlayDelay = 0.1F;
/// Lets an overlay time out first, since it tells the player why.
constexpr float kDeadlineGrace = 0.5F;
/// A callback stays after its reply, since a server may answer twice, but not for ever: one without an owner would.
constexpr std::size_t kAnsweredKept = 16;

struct State {
    std::map<int, detail::Handler> responseHandler;
    std::deque<int> answered;  // Oldest first.
    int handlerIndex = kFirstHandlerIndex - 1;
    Subscription claim;  // Active while a claim is in flight.
    int claimIndex = 0;
    std::set<int> waitList;  // The requests whose overlay is still due.
    std::set<int> overdue;   // Those that have timed out, and may be served yet.
    Ref<LoadingWidget> loading;
    std::set<int> covered;  // The requests that the overlay waits for. The oldest times out with it.
    int packetsOnBus = 0;   // Pushes, and the replies held behind them, that wait for delivery.
};

State state;

void EnableSwitch(int index) {
    if (index == state.claimIndex) state.claim.cancel();
}

void giveUp(int index) {
    EnableSwitch(index);
    removeLoading(index);
    const auto dropped = state.responseHandler.extract(index);
    if (dropped && dropped.mapped().onLost && dropped.mapped().owner.isAlive()) base::guarded(dropped.mapped().onLost);
}

void timeOut(int index) {
    state.overdue.insert(index);
    EventHelper::sendEvent(Constant::Event::NET_RECORD_LOST);
    giveUp(index);
}

/// For a connection that has ended. It takes its turn on the bus, where replies may still be waiting behind pushes.
void giveUpAll() {
    state.claim.cancel();
    state.overdue.clear();
    std::set<int> indexes = state.waitList;
    for (const auto& [index, handler] : state.responseHandler) indexes.insert(index);
    EventHelper::enqueue([indexes = std::move(indexes)] { std::ranges::for_each(indexes, giveUp); });
}

void addLoading(int index) {
    if (state.waitList.erase(index) == 0) return;
    if (!state.loading || !state.loading->isRunning()) {
        removeLoading();  // One may lie under a pushed scene.
        const auto timeOutOldest = [] { timeOut(*std::exchange(state.covered, {}).begin()); };
        state.loading =
            Director::get().runningScene()->add(std::make_unique<LoadingWidget>(timeOutOldest), LoadingWidget::kZ);
    }
    state.covered.insert(index);
}

void waitResponse(int index) {
    state.waitList.insert(index);
    Director& director = Director::get();
    director.scheduler().after(
        director.runningScene(), kOverlayDelay, [index] { addLoading(index); }, TimeBase::Real);
}

/// Two taps may fall into one frame, and the answer may be faster than a finger.
void coverNow(int index) {
    state.waitList.insert(index);
    addLoading(index);
    Director::get().touches().closePlace();
}

/// Whoever waits for a reply must hear of its loss. The overlay's time-out does not do: it is the oldest request's, and
/// leaves with its scene.
void setDeadline(int index) {
    const auto expire = [index] {
        if (state.responseHandler.contains(index) && !std::ranges::count(state.answered, index)) timeOut(index);
    };
    Director::get().scheduler().after(Owner::none(), Constant::Network::REQUEST_TIMEOUT + kDeadlineGrace, expire,
                                      TimeBase::Real);
}

void noteAnswered(int index) {
    state.answered.push_back(index);
    if (state.answered.size() <= kAnsweredKept) return;
    state.responseHandler.erase(state.answered.front());
    state.answered.pop_front();
}

void answer(const Packet& reply) {
    EnableSwitch(reply.index);
    removeLoading(reply.index);
    if (state.overdue.erase(reply.index) > 0) EventHelper::sendEvent(Constant::Event::NET_RECORD_LOST);
    if (reply.refused) EventHelper::sendEvent(Constant::Event::NET_REFUSED);
    const auto found = state.responseHandler.find(reply.index);
    if (found == state.responseHandler.end()) return base::log("nobody waits for reply {}", reply.index);

    // A copy, since the callback may send requests, which change the store.
    const detail::Handler handler = found->second;
    found->second.onLost = nullptr;
    noteAnswered(reply.index);
    if (handler.owner.isAlive() && !handler.onReply(reply) && handler.onLost) handler.onLost();
}

}  // namespace

int detail::nextHandlerIndex() {
    Outbox::flush();
    state.handlerIndex = state.handlerIndex < kLastHandlerIndex ? state.handlerIndex + 1 : kFirstHandlerIndex;
    return state.handlerIndex;
}

void detail::send(int index, const base::Json& pack, Wait wait, Handler handler) {
    base::require(handler.onReply, "请求不能没有callback");
    std::erase_if(state.responseHandler, [](const auto& entry) { return !entry.second.owner.isAlive(); });
    if (handler.onLost || wait != Wait::None) setDeadline(index);
    state.responseHandler.insert_or_assign(index, std::move(handler));
    if (wait == Wait::Overlay) waitResponse(index);
    if (wait == Wait::AtOnce) coverNow(index);
    Game::NetReqRaw(pack.dump());
}

void detail::DisableSwitch() {
    // The overlay's time-out does not do: the overlay may be another request's, or leave with its scene.
    state.claim = Director::get().scheduler().after(
        Owner::none(), Constant::Network::REQUEST_TIMEOUT, [] {}, TimeBase::Real);
    state.claimIndex = state.handlerIndex;
}

std::string detail::pushEventName(PackType type) {
    return std::to_string(toNumber(type));
}

bool IsEnableSwitch() {
    return !state.claim.isActive();
}

void connect(const std::string& address, int port, const std::string& domain) {
    giveUpAll();
    Game::NetInitRaw(address, port, domain, recv);
}

void sendMaidian(int step) {
    NewGuideRequest request;
    request.guideStep = step;
    sendPack(request);
}

void removeLoading(std::optional<int> index) {
    if (index) {
        state.waitList.erase(*index);
        if (state.covered.erase(*index) == 0) return;
    } else {
        state.covered.clear();
    }
    if (state.loading && state.covered.empty()) state.loading->removeFromParent();
}

void HttpGet(Owner owner, const std::string& url, HttpCallback callback, float timeout) {
    base::log("GET {}", printUrl(url));
    auto whileOwned = [owner, callback = std::move(callback)](int status, const std::string& body) {
        if (owner.isAlive()) callback(status, body);
    };
    Game::HttpReqGet(url, std::move(whileOwned), timeout);
}

void recv(SocketReport report) {
    if (report.code == SocketCode::Message) return route(std::move(report.packet));

    base::log("socket code {}: {}", static_cast<int>(report.code), report.reason);
    EventHelper::sendEvent(Constant::Event::NETSTATE_CHANGE, report.code);
    if (report.code == SocketCode::Error || report.code == SocketCode::Closed) giveUpAll();
}

void route(Packet packet) {
    if (base::isLogEnabled()) base::log("{} #{}\n{}", toHex(packet.type), packet.index, printRecord(packet.body));
    if (!packet.isPush() && state.packetsOnBus == 0) return answer(packet);

    ++state.packetsOnBus;
    EventHelper::enqueue([packet = std::move(packet)]() mutable {
        --state.packetsOnBus;
        if (!packet.isPush()) return answer(packet);
        const std::string name = detail::pushEventName(packet.type);
        EventHelper::getEventDispatcher().dispatch(name, std::move(packet));
    });
}

void reset() {
    state = {};
    Outbox::reset();
}

}  // namespace salient::NetworkManager
