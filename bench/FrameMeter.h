#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "engine/Render/Renderer.h"
#include "engine/Scene/Director.h"

namespace bench {

/// Measures frames of the running game, up to where they would be rasterised.
class FrameMeter {
public:
    void playFrame() {
        engine::Director& director = engine::Director::get();
        const auto start = std::chrono::steady_clock::now();
        director.step();
        renderer_.begin(director.visibleRect());
        director.draw(renderer_);
        renderer_.finish();
        milliseconds_.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        drawCalls_ = std::max(drawCalls_, renderer_.drawCalls());
    }

    /// Gives the 99th percentile of the frames' times, and the most draw calls that any needed.
    void report(benchmark::State& state) {
        std::ranges::sort(milliseconds_);
        state.counters["frames"] = static_cast<double>(milliseconds_.size());
        state.counters["p99_ms"] = milliseconds_[milliseconds_.size() * 99 / 100];
        state.counters["drawCalls"] = drawCalls_;
    }

private:
    engine::Renderer renderer_;
    std::vector<double> milliseconds_;
    int drawCalls_ = 0;
};

}  // namespace bench
