#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "engine/Render/Renderer.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

/// A frame of a veteran's town, up to where it would be rasterised. The aim is a "p99_ms" of 2 at most, in at most 40
/// draw calls.
void townFrame(benchmark::State& state) {
    drive::Driver driver;
    driver.login("veteran");
    driver.wait(1);

    Director& director = Director::get();
    engine::Renderer renderer;
    std::vector<double> milliseconds;
    int drawCalls = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        director.step();
        renderer.begin(director.visibleRect());
        director.draw(renderer);
        renderer.finish();
        milliseconds.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        drawCalls = std::max(drawCalls, renderer.drawCalls());
    }
    std::ranges::sort(milliseconds);
    state.counters["p99_ms"] = milliseconds[milliseconds.size() * 99 / 100];
    state.counters["drawCalls"] = drawCalls;
}
BENCHMARK(townFrame)->Iterations(3000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace salient
