#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/FolderLock.h"
#include "client/Com/Engine.h"
#include "native/Game.h"
#include "server/Server.h"

namespace salient {

class SimulatedChannel;

struct AppOptions {
    Size screen{960, 640};       ///< only its shape matters; see `pictureSize`
    std::filesystem::path home;  ///< the writable folder
    std::string server;          ///< HOST[:PORT] of the root server; empty for the local one
    std::uint64_t seed = 0;
    server::Options localServer;          ///< but for its save file and seed, which follow from the above
    std::shared_ptr<ChannelSdk> channel;  ///< null for the one-key login
    /// Takes recharges without any money. Null when nothing can be recharged; it may be the login's channel too.
    std::shared_ptr<SimulatedChannel> testPayments;
    std::function<void(const std::string& url)> browser;
};

/// One run of the game, from start-up to shutdown. Whoever makes it gives it a first scene and steps its director: a
/// window, or the driver. Nothing of a run is left for the next but the writable folder.
class App {
public:
    /// Throws if the game cannot start; a `base::StartError` if the player can mend that.
    explicit App(const AppOptions& options);
    ~App();

    Director& director() { return *director_; }
    /// Null when the game talks to a server elsewhere.
    server::Server* localServer() { return localServer_ ? &*localServer_ : nullptr; }

private:
    /// While it lives, `exit` ends the process at once, as a kill would. Xlib calls that when the desktop's session
    /// ends, and static objects would be destroyed under the threads of the server and the bridge.
    struct ExitAtOnce {
        ExitAtOnce();
        ~ExitAtOnce();
    };

    void chooseRootServer(const AppOptions& options);

    ExitAtOnce exitAtOnce_;
    base::FolderLock homeLock_;
    std::optional<server::Server> localServer_;
    std::optional<Game::Session> bridge_;
    std::optional<Director> director_;
};

/// Reads a command line's "WxH". Throws a `base::StartError` if it is no usable size.
Size parseScreenSize(std::string_view text);

/// How much of a screen the game fills. The screens are laid out for shapes from 4:3 to 16:9; on any other, black bars
/// take the rest.
Size pictureSize(Size screen);

}  // namespace salient
