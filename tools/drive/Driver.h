#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/File.h"
#include "client/Com/Engine.h"
#include "tools/drive/Command.h"

namespace salient {
class App;
class SimulatedChannel;
namespace server {
class Player;
class Server;
}  // namespace server
}  // namespace salient

namespace drive {

struct DriverOptions {
    std::uint64_t seed = 1;
    engine::Size size{960, 640};  ///< of the screen, in pixels
    std::filesystem::path home;   ///< the writable folder; a temporary one if empty
    std::string server;           ///< HOST:PORT; the local server if empty
    std::filesystem::path shots = base::installFolder() / "shots";
    bool hasChannel = false;   ///< logs in through a simulated channel SDK instead of the one-key button
    bool hasPayments = false;  ///< takes recharges through a simulated channel
    int zones = 0;             ///< how many game servers the local server lists; 0 for its own choice
    std::function<void(engine::Director&)> afterFrame;  ///< for whoever watches or measures the game
};

/// A whole game without a display, and a hand to play it with. Whatever goes wrong, here or in the game, throws.
class Driver {
public:
    /// How many seconds of game time it waits for something unless told otherwise.
    static constexpr double kPatience = 10;

    explicit Driver(DriverOptions options = {});
    ~Driver();

    const DriverOptions& options() const { return options_; }
    salient::App& app() { return *app_; }
    engine::Scene& scene();
    /// Ends the game and starts it again on the same writable folder.
    void restart() { restart(options_); }
    void restart(DriverOptions options);
    /// Starts it again as a new installation, in a temporary folder.
    void startAfresh();
    /// Replaces whatever is on show with a plain backdrop, a scene of this name.
    static constexpr std::string_view kBackdropName = "emptyScene";
    void showEmptyScene();
    /// The same with a second backdrop beneath, for a screen that leaves by popping its scene.
    void pushEmptyScene();

    /// Enters the game with a ready-made account of the local server, without the login road, and shows the town or
    /// else a plain backdrop. Does nothing when a player is in the game already.
    enum class Landing { Town, Backdrop };
    void login(std::string_view account, Landing landing = Landing::Town);

    /// The local server and the simulated channel. Each throws if the game runs without it.
    salient::server::Server& server();
    salient::SimulatedChannel& channel();
    /// Changes the player on the server, and plays until the screen has heard of it.
    void editPlayer(const std::function<void(salient::server::Player&)>& change);
    /// Shows the player as the server has him, once the screen has heard of everything.
    void readPlayer(const std::function<void(salient::server::Player&)>& read);
    /// Plays until whatever the server has pushed unasked has reached the screen.
    void catchUp();
    /// The web pages that the game has opened.
    const std::vector<std::string>& pages() const { return pages_; }

    /// Plays one frame, once no exchange is in flight.
    void step();
    void wait(double seconds);
    /// `what` completes the complaint "gave up waiting for ...".
    void waitUntil(const std::function<bool()>& condition, std::string_view what, double seconds = kPatience);

    /// Whether a target has shown since the script that asks about it began.
    bool hasShown(const std::string& target);
    /// Waits until a target shows, and returns it.
    engine::Node& expect(std::string_view target, double seconds = kPatience);
    /// Waits until a target shows and is at rest, and returns the point to touch.
    engine::Vec2 locate(std::string_view target);
    void tap(std::string_view target) { tapAt(locate(target)); }
    void tapAt(engine::Vec2 point, double heldSeconds = 0);
    void drag(engine::Vec2 from, engine::Vec2 to, double seconds);

    /// Saves a picture; a relative name lies in the shots folder.
    void shot(const std::filesystem::path& file);
    /// Reported errors that fit the pattern no longer fail the run.
    void tolerate(std::string pattern) { tolerated_.push_back(std::move(pattern)); }

    /// Runs script lines. A relative file is looked for beside the script that names it.
    void run(const Args& words);
    void run(std::string_view script, std::string_view source = "script");
    void runFile(const std::filesystem::path& file);

    /// Does `work`. If it throws, prints why with the visible texts, saves a picture named after `name`, and gives
    /// false.
    bool attempt(std::string_view name, const std::function<void()>& work);

private:
    void start();
    void awaitExchanges();
    /// Plays on while the wait overlay, which would take a touch, waits for an answer that is on its way.
    void outlastOverlay();
    /// The same while a popup has just come, and takes no touches yet.
    void letRead();
    void checkReports();
    void watchFor(const Args& words);
    void look();

    DriverOptions options_;
    base::TemporaryFolder scratch_;
    int installations_ = 0;
    std::unique_ptr<salient::App> app_;
    std::shared_ptr<salient::SimulatedChannel> channel_;
    std::vector<std::string> pages_;
    bool outOfPatience_ = false;  ///< what is in flight has not come back in real time, so the clock runs on
    std::vector<std::string> tolerated_;
    std::map<std::string, bool> watched_;  ///< The targets that `hasShown` is asked about, with its answers.
    std::filesystem::path scriptFolder_;
};

}  // namespace drive
