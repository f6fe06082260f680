// The driver's side of everything beyond the client: the local server, the channel, and waiting for both.

#include <chrono>
#include <thread>

#include "base/Error.h"
#include "client/App/App.h"
#include "client/Com/Constant.h"
#include "client/Com/Routes/Town.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/Login.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Login/Entry.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Guide.h"
#include "native/SimulatedChannel.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

using namespace salient;
using namespace std::chrono_literals;

namespace drive {
namespace {

/// A list with servers of every kind.
std::vector<server::Zone> sampleZones(int count) {
    const server::Zone kinds[] = {
        {"钢铁洪流", true, 0, 11}, {"黎明防线", true, 1, 12}, {"北境烽火", true, 0, 2}, {"大漠孤烟", true, 2, 1},
        {"长河落日", true, 0, 10}, {"雪原奇兵", false, 0, 1}, {"怒海登陆", true, 0, 3},
    };
    std::vector<server::Zone> zones;
    // Goes round the seven kinds: a count of 9 gives all of them and then the first two again.
    for (int zone = 0; zone < count; ++zone) zones.push_back(kinds[static_cast<size_t>(zone) % std::size(kinds)]);
    return zones;
}

/// What a fault of the local server holds back is not waited for, so that it can time out on the virtual clock.
bool isAnswerComing(server::Server* local) {
    // Compares what is in flight with what is held back: two requests with one withheld still have
    // an answer coming, one with one withheld has not. A busy socket counts in either case.
    const auto exceeds = [](server::Server::Withheld withheld) {
        const Game::Traffic traffic = Game::traffic();
        return traffic.socketWorking || traffic.requests > withheld.socket ||
               traffic.gets + (traffic.downloading ? 1 : 0) > withheld.http;
    };
    // The first test asks whether anything is in flight at all, and spares the server the question
    // when nothing is. Without a local server it decides alone.
    return exceeds({}) && (!local || exceeds(local->withheld()));
}

}  // namespace

void Driver::start() {
    using Login = SimulatedChannel::Login;
    const bool needsChannel = options_.hasChannel || options_.hasPayments;
    // Made before the game, which receives it in its options. Payments without a channel login use
    // the same channel with no login of its own.
    channel_ =
        needsChannel ? std::make_shared<SimulatedChannel>(options_.hasChannel ? Login::Own : Login::None) : nullptr;
    // The local server does not watch the clock, because step tells it when the day changes. The
    // browser callback holds `this`, so the driver must outlive the game, as owning it ensures.
    AppOptions app{.screen = options_.size,
                   .home = options_.home,
                   .server = options_.server,
                   .seed = options_.seed,
                   .localServer = {.watchesClock = false},
                   .channel = channel_,
                   .testPayments = options_.hasPayments ? channel_ : nullptr,
                   .browser = [this](const std::string& url) { pages_.push_back(url); }};
    if (options_.zones > 0) app.localServer.zones = sampleZones(options_.zones);
    app_ = std::make_unique<App>(app);
}

void Driver::login(std::string_view account, Landing landing) {
    if (PlayerInfo::isLoggedIn()) return;
    const server::Credentials credentials = server().useAccount(account);
    // The account, role and server are stored before connecting, as the request to enter follows
    // at once.
    Entry::storeAccount(credentials.token, credentials.username);
    Entry::storeRole(credentials.roleID);
    chosenServer = {credentials.zoneID, credentials.zoneName, std::string(server::Server::kHost), credentials.port};

    // Gives the request a plain scene as its owner.
    showEmptyScene();
    NetworkManager::connect(chosenServer.GAME_SERVER_IP_ADDRESS, chosenServer.GAME_SERVER_IP_PORT);
    NetworkManager::sendPack(
        &scene(), PlayerInfo::enterGameRequest(), Wait::None, [](const EnterGameRequest::Reply& reply) {
            base::require(reply.result == Constant::RESULT_NORMAL, "entering the game gave result {}", reply.result);
            Entry::begin(reply);
            ShowRedPoint::init();
        });
    waitUntil(PlayerInfo::isLoggedIn, "the snapshot");
    // Lets the pushes that follow the snapshot arrive before the town is built from the player's
    // state.
    catchUp();
    if (landing == Landing::Town) Director::get().replaceScene(Routes::townScene());
    step();
}

server::Server& Driver::server() {
    base::require(app_->localServer(), "this needs the local server");
    return *app_->localServer();
}

SimulatedChannel& Driver::channel() {
    base::require(channel_, "this needs the simulated channel: see \"channel on\" and \"channel payments\"");
    return *channel_;
}

void Driver::editPlayer(const std::function<void(server::Player&)>& change) {
    server().editPlayer(change);
    catchUp();
}

void Driver::readPlayer(const std::function<void(server::Player&)>& read) {
    server().readPlayer(read);
    catchUp();
}

void Driver::catchUp() {
    // Without an open socket no push can arrive, and the request below would wait in vain.
    if (!Game::traffic().socketOpen) return;
    // Nothing overtakes on the socket, so any reply shows that the pushes before it are in.
    const auto answered = std::make_shared<bool>(false);
    // Only the arrival of the reply matters; its contents are ignored.
    NetworkManager::sendPack(Owner::none(), GetAllGuideRequest{}, Wait::None,
                             [answered](const auto&) { *answered = true; });
    waitUntil([&] { return *answered; }, "the server's pushes");
    step();  // for the update events that they raise
}

void Driver::awaitExchanges() {
    constexpr auto kRealPatience = 20s;
    const auto deadline = std::chrono::steady_clock::now() + kRealPatience;
    while (isAnswerComing(app_->localServer())) {
        // Once patience has run out it stays so while anything is in flight, so later frames do
        // not each wait another 20 s. The virtual clock then moves on, and the game can time out
        // by itself. The flag is cleared when nothing more is coming.
        outOfPatience_ = outOfPatience_ || std::chrono::steady_clock::now() > deadline;
        if (outOfPatience_) return;
        std::this_thread::sleep_for(200us);
    }
    outOfPatience_ = false;
}

void Driver::outlastOverlay() {
    // An answer is handed over in the second frame after its request, and its callback may ask for more.
    constexpr int kFramesToAnswer = 2;
    // Ends when the overlay is gone, or after two frames in a row with no answer on its way, so an
    // overlay that nothing will remove does not hold up the script. An answer that is coming sets
    // the count back to 0.
    for (int idle = 0; idle < kFramesToAnswer && !findTarget("LoadingWidget").empty();) {
        idle = isAnswerComing(app_->localServer()) ? 0 : idle + 1;
        step();
    }
}

}  // namespace drive
