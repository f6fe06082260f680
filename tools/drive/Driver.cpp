/*
 * Runs the game frame by frame on a virtual clock and plays it by targets, touches and scripts.
 * Waits, taps and drags come down to step, which settles the exchanges, moves the clock, plays one
 * frame and throws if the game has reported an error that is not tolerated. A script line goes
 * through run to a command's handler, which calls back into the driver. What has shown so far is
 * noted in `watched_` along the way, since a script can ask about it later.
 */
#include "tools/drive/Driver.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "base/Clock.h"
#include "base/Error.h"
#include "client/App/App.h"
#include "client/Com/Routes/Login.h"
#include "engine/Host/Offscreen.h"
#include "engine/Render/ColorLayer.h"
#include "engine/Render/Renderer.h"
#include "engine/Render/TextureCache.h"
#include "tools/drive/Target.h"

using namespace engine;

namespace drive {
namespace {

/// Every run begins on Monday, 2 March 2026, at 10:00 in a zone eight hours east.
constexpr std::int64_t kStartMs = 1772416800000;
constexpr int kUtcOffset = 8 * 3600;

/// Recording a picture now and then finds faults in drawing code, at little cost.
constexpr int kFramesPerRecording = 30;
/// What comes and goes within one command is noticed if it stays so long.
constexpr int kFramesPerLook = 30;

long framesIn(double seconds) {
    return std::lround(seconds / Director::kFrameSeconds);
}

// Rounding the total rather than each frame keeps errors from adding up. At sixty frames a second
// the totals would be 17, 33 and 50 ms, so the steps are 17, 16 and 17.
std::int64_t msAtFrame(std::uint64_t frame) {
    return std::llround(static_cast<double>(frame) * Director::kFrameSeconds * 1000);
}

std::optional<Vec2> parsePoint(std::string_view target) {
    Vec2 point;
    char rest = 0;
    // The extra character catches leftovers: "12,34" fills two fields and is a point, while
    // "12,34x" fills three and is taken for a target's name.
    if (std::sscanf(std::string(target).c_str(), "%f,%f%c", &point.x, &point.y, &rest) != 2) return std::nullopt;
    return point;
}

std::unique_ptr<Scene> emptyScene() {
    auto empty = std::make_unique<Scene>();
    empty->setName(std::string(Driver::kBackdropName));
    // The lowest possible order keeps the colour beneath whatever else is added.
    empty->add(std::make_unique<ColorLayer>(Color::rgb(0x39442b)), std::numeric_limits<int>::min());
    return empty;
}

}  // namespace

Driver::Driver(DriverOptions options) : options_(std::move(options)) {
    if (options_.home.empty()) options_.home = scratch_.path();
    // Set before the game starts, and not again on a restart, so game time runs on across
    // restarts.
    base::Clock::setVirtual(kStartMs, kUtcOffset);
    start();
}

// Defined here because the header only declares App, and destroying the pointer needs the whole
// type.
Driver::~Driver() = default;

void Driver::restart(DriverOptions options) {
    awaitExchanges();  // What the player has done counts.
    // The old game goes before the new one is built, so the two never use the same folder at once.
    app_.reset();
    if (options.home.empty()) options.home = options_.home;
    options_ = std::move(options);
    start();
    step();
}

void Driver::startAfresh() {
    DriverOptions options = options_;
    options.home = scratch_.path() / std::to_string(++installations_);
    std::filesystem::create_directories(options.home);
    restart(options);
}

Scene& Driver::scene() {
    // A game just started has no running scene until its first step.
    if (!app_->director().runningScene()) step();
    return *app_->director().runningScene();
}

void Driver::showEmptyScene() {
    app_->director().replaceScene(emptyScene());
    step();
}

void Driver::pushEmptyScene() {
    showEmptyScene();
    app_->director().pushScene(emptyScene());
    step();
}

void Driver::step() {
    Director& director = app_->director();
    if (!director.nextScene()) salient::Routes::openWelcome();
    // Waiting happens in real time and before the clock moves, so a slow answer or load costs no
    // game time.
    awaitExchanges();
    TextureCache::finishLoads();
    const std::int64_t day = base::Clock::dayNumber(base::Clock::now());
    base::Clock::advance(msAtFrame(director.frame() + 1) - msAtFrame(director.frame()));
    // As a server does that watches the clock by itself.
    if (base::Clock::dayNumber(base::Clock::now()) != day && app_->localServer()) app_->localServer()->moveClock(0);
    director.step();
    if (director.frame() % kFramesPerRecording == 0) {
        Renderer renderer;
        renderer.begin(director.visibleRect());
        director.draw(renderer);
    }
    if (options_.afterFrame) options_.afterFrame(director);
    // A look searches the scene for targets, so it is not done each frame.
    if (director.frame() % kFramesPerLook == 0) look();
    checkReports();
}

void Driver::checkReports() {
    for (const std::string& message : base::takeReports()) {
        const auto fits = [&](const std::string& pattern) { return matches(pattern, message); };
        base::require(std::ranges::any_of(tolerated_, fits), "the game reported an error: {}", message);
    }
}

void Driver::wait(double seconds) {
    for (long left = framesIn(seconds); left > 0; --left) step();
}

void Driver::waitUntil(const std::function<bool()>& condition, std::string_view what, double seconds) {
    // Looking costs more than a frame does, so a long wait looks less often.
    constexpr long kEagerFrames = 30;
    constexpr long kFramesPerLazyLook = 4;
    const long frames = framesIn(seconds);
    for (long frame = 0; frame < frames; ++frame) {
        // Looks at turns 0 to 29, then at 32, 36 and so on, so success may be noticed up to three
        // frames late. The check after the loop counts what the last frame brought about.
        if ((frame < kEagerFrames || frame % kFramesPerLazyLook == 0) && condition()) return;
        step();
    }
    base::require(condition(), "gave up waiting for {} after {} s", what, seconds);
}

/// `gone` and `never` ask about what has been, so a script's targets are watched from its first line on.
void Driver::watchFor(const Args& words) {
    for (std::size_t next = 1; next < words.size(); ++next) {
        const std::string& command = words.text(next - 1);
        // Any word after `gone` or `never` is taken, wherever it stands in the line. A target
        // already watched keeps its answer.
        if (command == "gone" || command == "never") watched_.try_emplace(words.text(next), false);
    }
}

void Driver::look() {
    // Once true, an answer stays true and its target is not searched for again.
    for (auto& [target, hasShown] : watched_) hasShown = hasShown || !findTarget(target).empty();
}

bool Driver::hasShown(const std::string& target) {
    watched_.try_emplace(target, false);
    look();
    return watched_.at(target);
}

Node& Driver::expect(std::string_view target, double seconds) {
    waitUntil([&] { return !findTarget(target).empty(); }, fmt::format("\"{}\"", target), seconds);
    // No frame passes between the successful look and this search, so the list is not empty.
    return *findTarget(target).front();
}

Vec2 Driver::locate(std::string_view target) {
    waitUntil([this] { return !app_->director().isInTransition(); }, "the transition to end");
    if (const auto point = parsePoint(target)) return *point;

    // Something that never rests, such as a bobbing arrow, is touched where it happens to be.
    constexpr double kMaxRestless = 1;
    Rect box = expect(target).worldBounds();
    for (long left = framesIn(kMaxRestless); left > 0; --left) {
        wait(2 * Director::kFrameSeconds);
        const Rect now = expect(target).worldBounds();
        // At rest means that the box is the same two frames later. The exchange keeps the newest
        // box for the next comparison.
        if (std::exchange(box, now) == now && !app_->director().isInTransition()) break;
    }
    outlastOverlay();
    letRead();
    // What comes and goes within one command has shown too.
    look();
    // The waits above may have played frames, so the target is found anew instead of using `box`.
    Vec2 point = tapPoint(expect(target));
    // A command of its own is no double tap.
    while (app_->director().touches().isDoubleTap(point)) {
        step();
        point = tapPoint(expect(target));
    }
    return point;
}

void Driver::letRead() {
    while (!findTarget("unread").empty()) step();
}

void Driver::tapAt(Vec2 point, double heldSeconds) {
    letRead();
    app_->director().touches().press(point);
    // Press and release each get a frame of their own, so even a tap that is not held lasts one
    // frame.
    step();
    wait(heldSeconds);
    app_->director().touches().release(point);
    step();
}

void Driver::drag(Vec2 from, Vec2 to, double seconds) {
    letRead();
    TouchDispatcher& touches = app_->director().touches();
    // At least one move is made, even for a drag of no duration. With four frames the moves go to
    // 1/4, 1/2, 3/4 and the end, each after a step, and the release follows on the end point.
    const long frames = std::max(1L, framesIn(seconds));
    touches.press(from);
    for (long frame = 1; frame <= frames; ++frame) {
        step();
        touches.move(mix(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
    }
    touches.release(to);
    step();
}

void Driver::shot(const std::filesystem::path& file) {
    const auto path = options_.shots / file;
    std::filesystem::create_directories(path.parent_path());
    const Size size = salient::pictureSize(options_.size);
    const PixelSize pixels{static_cast<int>(size.width), static_cast<int>(size.height)};
    Offscreen::capture(app_->director(), pixels).savePng(path);
    // Drawing the picture can report errors too, and no step follows to notice them.
    checkReports();
}

void Driver::run(const Args& words) {
    // Notes what is on show before the command changes it. An empty line or a mere comment has no
    // words and does nothing more.
    look();
    if (words.size() > 0) Command::find(words.text(0)).handler(*this, words.from(1));
}

void Driver::run(std::string_view script, std::string_view source) {
    std::istringstream lines{std::string(script)};
    // A first pass registers the targets of the whole script, so that a question on its last line
    // covers the lines before it.
    for (std::string line; std::getline(lines, line);) watchFor(Args::split(line));
    lines = std::istringstream{std::string(script)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            run(Args::split(line));
        } catch (const std::exception& error) {
            // When a script runs another, each level adds its own place, so the message leads from
            // the outer line to the inner one.
            base::fail("{}:{}: {}\n  {}", source, number, line, error.what());
        }
    }
}

void Driver::runFile(const std::filesystem::path& file) {
    const auto path = scriptFolder_ / file;
    const auto script = base::readFile(path);
    base::require(script, "cannot read {}", path.string());
    const auto outer = std::exchange(scriptFolder_, path.parent_path());
    run(*script, path.string());
    scriptFolder_ = outer;
}

bool Driver::attempt(std::string_view name, const std::function<void()>& work) {
    try {
        work();
        // Catches errors reported since the last frame, which no step has looked at.
        checkReports();
        return true;
    } catch (const std::exception& error) {
        const std::string picture = fmt::format("{}-failed.png", name);
        fmt::print(stderr, "FAILED {}: {}\nvisible: {}\npicture: {}\n", name, error.what(), visibleTexts(),
                   (options_.shots / picture).string());
        // Taking the picture can throw as well, for it checks the reports; what is left of those
        // is then dropped, so that it does not count against the next attempt.
        base::guarded([&] { shot(picture); });
        base::takeReports();
        return false;
    }
}

}  // namespace drive
