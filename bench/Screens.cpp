#include "bench/Screens.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>

#include "client/Com/Routes/Town.h"
#include "engine/Host/Offscreen.h"
#include "engine/Render/Renderer.h"
#include "tools/drive/Gallery.h"

namespace bench {
namespace {

using namespace salient;

constexpr engine::PixelSize kPixels{1280, 720};
constexpr Size kWindow{kPixels.width, kPixels.height};

/// The processor time of this thread, which leaves out the waits for the server and for a busy machine.
double workedMs() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// Finds the longest frame, counting all that happens from the end of one to the end of the next.
class HitchMeter {
public:
    struct Longest {
        double recorded = 0;  ///< up to where it would be rasterised, in ms
        double uploaded = 0;  ///< and with its new textures decoded and handed to the card
    };

    /// Gives the longest since the last call.
    Longest take() {
        frameStart_ = workedMs();
        return std::exchange(longest_, {});
    }

    void endFrame(Director& director) {
        // Some exhibits begin by restarting the game, which is no part of opening a screen.
        if (director.frame() == 1) frameStart_ = workedMs();
        renderer_.begin(director.visibleRect(), kWindow.width / director.visibleRect().size.width);
        director.draw(renderer_);
        renderer_.finish(1);
        longest_.recorded = std::max(longest_.recorded, workedMs() - frameStart_);
        // A single pixel needs every texture of the picture, and takes no time to fill.
        engine::Offscreen::capture(renderer_, {1, 1});
        longest_.uploaded = std::max(longest_.uploaded, workedMs() - frameStart_);
        frameStart_ = workedMs();
    }

private:
    engine::Renderer renderer_;
    double frameStart_ = 0;
    Longest longest_;
};

/// Opens an exhibit, leaves it and opens it again. The time is the longest frame of the second opening, from the first
/// call until the screen has settled, and should be 33 ms at most; "first_ms" is that of the first, 100 ms at most.
void openAgain(benchmark::State& state, const drive::Exhibit* exhibit) {
    HitchMeter meter;
    drive::Driver driver({.size = kWindow, .afterFrame = std::bind_front(&HitchMeter::endFrame, &meter)});
    if (!exhibit->account.empty()) driver.login(exhibit->account);

    const auto open = [&] {
        if (!exhibit->account.empty()) Director::get().replaceScene(Routes::townScene());
        driver.step();
        meter.take();
        exhibit->open(driver);
        driver.wait(exhibit->settle);
        return meter.take();
    };
    for (auto _ : state) {
        try {
            state.counters["first_ms"] = open().uploaded;
            const HitchMeter::Longest again = open();
            state.counters["without_textures_ms"] = again.recorded;
            state.SetIterationTime(again.uploaded / 1e3);
        } catch (const std::exception& error) {
            return state.SkipWithError(error.what());
        }
    }
}

/// The usual frame of an exhibit that has opened, rasterised. Without a graphics card it should take 14 ms at most, so
/// that a window can show 60 a second.
void wholeFrame(benchmark::State& state, const drive::Exhibit* exhibit) {
    using Clock = std::chrono::steady_clock;
    drive::Driver driver({.size = kWindow});
    std::vector<double> seconds(120);
    for (auto _ : state) {
        try {
            exhibit->open(driver);
            driver.wait(exhibit->settle);
            for (double& frame : seconds) {
                const Clock::time_point start = Clock::now();
                driver.step();
                engine::Offscreen::show(Director::get(), kPixels);
                frame = std::chrono::duration<double>(Clock::now() - start).count();
            }
        } catch (const std::exception& error) {
            return state.SkipWithError(error.what());
        }
        const auto middle = seconds.begin() + seconds.size() / 2;
        std::ranges::nth_element(seconds, middle);
        state.SetIterationTime(*middle);
    }
}

}  // namespace

void registerScreens() {
    using Benchmark = void(benchmark::State&, const drive::Exhibit*);
    for (const auto& [name, run] :
         {std::pair<const char*, Benchmark*>{"openAgain", openAgain}, {"wholeFrame", wholeFrame}}) {
        for (const drive::Exhibit* exhibit : drive::Exhibit::all()) {
            benchmark::RegisterBenchmark(fmt::format("{}/{}", name, exhibit->name).c_str(), run, exhibit)
                ->Iterations(1)
                ->UseManualTime()
                ->Unit(benchmark::kMillisecond);
        }
    }
}

}  // namespace bench
