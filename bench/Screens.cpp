#include "bench/Screens.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "client/Com/Routes/Town.h"
#include "engine/Host/Offscreen.h"
#include "engine/Render/Renderer.h"
#include "tools/drive/Gallery.h"

namespace bench {
namespace {

using namespace salient;

constexpr Size kWindow{1280, 720};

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
/// call until the screen has settled, and should be 16 ms at most.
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

}  // namespace

void registerScreens() {
    for (const drive::Exhibit* exhibit : drive::Exhibit::all()) {
        benchmark::RegisterBenchmark(fmt::format("openAgain/{}", exhibit->name).c_str(), openAgain, exhibit)
            ->Iterations(1)
            ->UseManualTime()
            ->Unit(benchmark::kMillisecond);
    }
}

}  // namespace bench
