/*
 * Starts and ends one run of the game. The constructor opens the files, seeds the random numbers
 * and settles the server's address, then starts the bridge, which is polled every frame, and the
 * director. The destructor takes down the director before the managers, and the members that
 * remain go in reverse order of declaration: bridge, local server, folder lock and last the exit
 * guard. Reading a screen size and fitting the picture to it stand apart from this.
 */
#include "client/App/App.h"

#include "base/Error.h"
#include "base/File.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/StartError.h"
#include "client/Com/CacheManager.h"
#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/LoginState.h"
#include "client/Global/Resync.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"
#include "common/Data/ParseNumber.h"
#include "engine/Files/Files.h"
#include "engine/Files/Preferences.h"
#include "native/SimulatedChannel.h"

namespace salient {
namespace {

constexpr Size kDesignSize{960, 640};
constexpr const char* kUsualRootPort = "8501";
// Arrivals are handed over before anything else happens in a frame.
constexpr int kBridgePriority = std::numeric_limits<int>::min();

/// What belongs to the main thread is destroyed before all static objects.
thread_local struct Ending {
    bool isPlaying = false;

    // Runs when the thread ends or calls exit. If a run is still on, the process stops here with a
    // failure code, and no static destructor gets its turn.
    ~Ending() {
        if (isPlaying) std::_Exit(EXIT_FAILURE);
    }
} ending;

void openFiles(const std::filesystem::path& home) {
    engine::files::setWritableFolder(home);
    engine::files::setSearchPaths({base::installFolder(), home});
    engine::preferences::reload();
    base::setErrorLog(home / "errors.log");
    base::setLogEnabled(Config::debug);
    DataManager::open(base::installFolder() / "res" / Constant::DB_NAME);
}

}  // namespace

// The flag is thread-local, so the guard has to be made and destroyed on the same thread. As the
// first member of App it also clears the flag if a later step of the constructor throws.
App::ExitAtOnce::ExitAtOnce() {
    ending.isPlaying = true;
}

App::ExitAtOnce::~ExitAtOnce() {
    ending.isPlaying = false;
}

App::App(const AppOptions& options) : homeLock_(options.home, "--home") {
    // The folder's lock is a member, so it is taken before this opens anything in the folder.
    openFiles(options.home);
    base::Random::seedAll(options.seed);
    // Has to come before the payment address below, which is put together from the host and port
    // that it sets.
    chooseRootServer(options);
    std::shared_ptr<ChannelSdk> channel = options.channel;
    if (options.testPayments) {
        options.testPayments->setPaymentService(
            fmt::format("http://{}:{}/payment", Config::ROOT_SERVER_IP, Config::ROOT_SERVER_PORT));
        // A channel given explicitly keeps the login; the test payments take it over only when
        // there is none.
        if (!channel) channel = options.testPayments;
    }
    Config::charge = options.testPayments != nullptr;
    bridge_.emplace(Game::Settings{base::installFolder(), options.home, channel, options.browser});

    director_.emplace(kDesignSize, pictureSize(options.screen));
    // Passes on the fixed length of a frame and ignores the time that the scheduler hands in.
    const auto poll = [](float) { Game::poll(Director::kFrameSeconds); };
    director_->scheduler().eachFrame(Owner::none(), poll, kBridgePriority);
    PlayerInfo::watchForLeaps();
}

App::~App() {
    // Screens may still use the managers as they leave.
    director_.reset();
    NetworkManager::reset();
    LoginState::reset();
    chosenServer = {};
    CacheManager::reset();
    se::DestroyInstance();
    base::setErrorLog({});
}

void App::chooseRootServer(const AppOptions& options) {
    // With no address given, a server starts in this process, and its real ports are known only
    // once it has been constructed. The root and HTTP roles share one port, while login has its
    // own.
    if (options.server.empty()) {
        server::Options settings = options.localServer;
        settings.saveFile = options.home / "server.db";
        settings.seed = options.seed;
        settings.testPayments = options.testPayments != nullptr;
        Config::ROOT_SERVER_PORT = std::to_string(localServer_.emplace(std::move(settings)).httpPort());
        Config::ROOT_SERVER_IP = server::Server::kHost;
        Config::LOGIN_SERVER_IP = Config::HTTP_SERVER_IP = Config::ROOT_SERVER_IP;
        Config::LOGIN_SERVER_PORT = localServer_->loginPort();
        Config::HTTP_SERVER_PORT = Config::ROOT_SERVER_PORT;
        return;
    }
    // The colons of an IPv6 address stand inside its brackets.
    const size_t colon = options.server.ends_with(']') ? std::string::npos : options.server.rfind(':');
    // "[::1]:8501" splits into "[::1]" and "8501". Without a port, colon is npos, so substr keeps
    // the whole text as the host.
    Config::ROOT_SERVER_IP = options.server.substr(0, colon);
    Config::ROOT_SERVER_PORT = colon == std::string::npos ? kUsualRootPort : options.server.substr(colon + 1);
    // A port that cannot be parsed counts as 0, so both are refused.
    if (Config::ROOT_SERVER_IP.empty() || parseNumber<std::uint16_t>(Config::ROOT_SERVER_PORT).value_or(0) == 0) {
        throw base::StartError("\"{}\" is no address for --server. Give it as HOST or HOST:PORT, like 127.0.0.1:{}.",
                               options.server, kUsualRootPort);
    }
}

Size parseScreenSize(std::string_view text) {
    constexpr int kSmallest = 160;
    constexpr int kLargest = 8192;
    int width = 0;
    int height = 0;
    char rest = 0;
    // The trailing %c catches leftovers: "1280x720" fills two fields, but "1280x720p" fills three
    // and is refused. Five characters per number keep the values within an int.
    const bool read = std::sscanf(std::string(text).c_str(), "%5dx%5d%c", &width, &height, &rest) == 2;
    if (!read || std::min(width, height) < kSmallest || std::max(width, height) > kLargest) {
        throw base::StartError(
            "\"{}\" is no size for --size. Give its width and height in pixels, from {} "
            "to {}, like 1280x720.",
            text, kSmallest, kLargest);
    }
    return {width, height};
}

// Each side is capped by the other. A wide 2560x1080 gives 1920x1080, and a square 1000x1000 gives
// 1000x750.
Size pictureSize(Size screen) {
    return {std::min(screen.width, screen.height * 16 / 9), std::min(screen.height, screen.width * 3 / 4)};
}

}  // namespace salient
