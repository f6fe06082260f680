#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/File.h"
#include "client/Com/Engine.h"
#include "tools/drive/Command.h"

namespace salient {
class App;
}

namespace drive {

struct DriverOptions {
    std::uint64_t seed = 1;
    engine::Size size{960, 640};  ///< of the screen, in pixels
    std::filesystem::path home;   ///< the writable folder; a temporary one if empty
    std::string server;           ///< HOST:PORT; the local server if empty
    std::filesystem::path shots = base::installFolder() / "shots";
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
    void restart();
    /// Replaces whatever is on show with a plain backdrop.
    void showEmptyScene();

    /// Plays one frame, once no exchange is in flight.
    void step();
    void wait(double seconds);
    /// `what` completes the complaint "gave up waiting for ...".
    void waitUntil(const std::function<bool()>& condition, std::string_view what, double seconds = kPatience);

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
    void checkReports();

    DriverOptions options_;
    base::TemporaryFolder scratch_;
    std::unique_ptr<salient::App> app_;
    std::vector<std::string> tolerated_;
    std::filesystem::path scriptFolder_;
};

}  // namespace drive
