#include "client/Network/NetworkManager.h"

#include <map>
#include <set>

#include "base/Error.h"
#include "base/Log.h"
#include "client/Network/LoadingWidget.h"
#include "common/Protocol/Guide.h"
#include "common/Protocol/Printer.h"
#include "native/Game.h"

namespace salient::NetworkManager {
namespace {

constexpr int kFirstHandlerIndex = 101;
constexpr int kLastHandlerIndex = 1'000'000;
constexpr float kOverlayDelay = 0.1F;

struct State {
    std::map<int, detail::Handler> responseHandler;
    int handlerIndex = kFirstHandlerIndex - 1;
    std::optional<int> claim;  // The handler index of the claim in flight.
    std::set<int> waitList;    // The requests whose overlay is still due.
    Ref<LoadingWidget> loading;
    int loadingIndex = 0;
    int packetsOnBus = 0;  // Pushes, and the replies held behind them, that wait for delivery.
};

State state;

void EnableSwitch(int index) {
    if (state.claim == index) state.claim.reset();
}

void requestTimeOut(int index) {
    EnableSwitch(index);
    const auto dropped = state.responseHandler.extract(index);
    if (dropped && dropped.mapped().onTimeOut && dropped.mapped().owner.isAlive()) dropped.mapped().onTimeOut();
}

void addLoading(int index) {
    if (state.waitList.erase(index) == 0 || (state.loading && state.loading->isRunning())) return;
    removeLoading();  // One may lie under a pushed scene.
    state.loading = Director::get().runningScene()->add(
        std::make_unique<LoadingWidget>([index] { requestTimeOut(index); }), LoadingWidget::kZ);
    state.loadingIndex = index;
}

void waitResponse(int index, float delay) {
    state.waitList.insert(index);
    Director& director = Director::get();
    director.scheduler().after(
        director.runningScene(), delay, [index] { addLoading(index); }, TimeBase::Real);
}

void answer(const Packet& reply) {
    EnableSwitch(reply.index);
    removeLoading(reply.index);
    const auto found = state.responseHandler.find(reply.index);
    if (found == state.responseHandler.end()) return base::log("nobody waits for reply {}", reply.index);

    // A copy, since the callback may send requests, which change the store.
    const detail::Handler handler = found->second;
    if (handler.owner.isAlive()) handler.onReply(reply);
}

}  // namespace

int detail::nextHandlerIndex() {
    state.handlerIndex = state.handlerIndex < kLastHandlerIndex ? state.handlerIndex + 1 : kFirstHandlerIndex;
    return state.handlerIndex;
}

void detail::send(int index, const base::Json& pack, Wait wait, Handler handler) {
    base::require(handler.onReply, "请求不能没有callback");
    std::erase_if(state.responseHandler, [](const auto& entry) { return !entry.second.owner.isAlive(); });
    state.responseHandler.insert_or_assign(index, std::move(handler));
    if (wait != Wait::None) waitResponse(index, wait == Wait::Overlay ? kOverlayDelay : 0);
    Game::NetReqRaw(pack.dump());
}

void detail::DisableSwitch() {
    state.claim = state.handlerIndex;
}

std::string detail::pushEventName(PackType type) {
    return std::to_string(toNumber(type));
}

bool IsEnableSwitch() {
    return !state.claim;
}

void connect(const std::string& address, int port, const std::string& domain) {
    state.claim.reset();
    Game::NetInitRaw(address, port, domain, recv);
}

void sendMaidian(int step) {
    NewGuideRequest request;
    request.guideStep = step;
    sendPack(request);
}

void removeLoading(std::optional<int> index) {
    if (index) state.waitList.erase(*index);
    if (state.loading && (!index || index == state.loadingIndex)) state.loading->removeFromParent();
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
    // A failed move alone leaves the connection as it was; after anything else no reply is coming.
    if (report.code != SocketCode::MoveFailed) state.claim.reset();
    EventHelper::sendEvent(Constant::Event::NETSTATE_CHANGE, report.code);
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
}

}  // namespace salient::NetworkManager
