#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "base/Random.h"
#include "engine/Render/Sprite.h"
#include "engine/Scene/Director.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/Label.h"

namespace engine {
namespace {

struct Crowd {
    int sprites = 0;
    int labels = 0;
    int skeletons = 0;
};

std::unique_ptr<Scene> crowdedScene(const Crowd& crowd) {
    base::Random random(1);
    const auto anywhere = [&] { return Vec2{random.real(50, 910), random.real(50, 590)}; };

    auto scene = std::make_unique<Scene>();
    for (int i = 0; i < crowd.sprites; ++i) {
        auto* sprite = scene->emplace<Sprite>(i % 2 ? "kit/coin.png" : "kit/star.png");
        sprite->setPosition(anywhere());
        const auto seconds = static_cast<float>(random.real(1, 3));
        sprite->run(act::forever(act::sequence({act::moveTo(seconds, anywhere()), act::moveTo(seconds, anywhere())})));
    }
    for (int i = 0; i < crowd.labels; ++i) {
        auto* label = scene->emplace<Label>(fmt::format("第{}装甲连", i % 100));
        label->setOutline(Color::Black, 2);
        label->setPosition(anywhere());
    }
    for (int i = 0; i < crowd.skeletons; ++i) {
        auto* skeleton = scene->emplace<Skeleton>("res/roles/tank_2_4.json", 0.35f);
        skeleton->setPosition(anywhere());
        skeleton->setAnimation("run", true);
    }
    return scene;
}

/// A crowd on stage, with its glyphs drawn already.
class Show {
public:
    explicit Show(const Crowd& crowd) {
        director_.replaceScene(crowdedScene(crowd));
        playFrame();
    }

    /// All of a frame but rasterising: the step, the visit and the batching.
    void playFrame() {
        director_.step();
        renderer_.begin(director_.visibleRect());
        director_.draw(renderer_);
        renderer_.finish();
    }

    const Renderer& picture() const { return renderer_; }

private:
    Director director_;
    Renderer renderer_;
};

Crowd busyCrowd(int times) {
    return {.sprites = 2000 * times, .labels = 200 * times, .skeletons = 20 * times};
}

void playFrames(benchmark::State& state, const Crowd& crowd) {
    Show show(crowd);
    for (auto _ : state) show.playFrame();
    state.counters["draw_calls"] = show.picture().drawCalls();
    state.counters["quads"] = static_cast<double>(show.picture().quads().size());
}

/// The budget is 2 ms.
void busyFrame(benchmark::State& state) {
    playFrames(state, busyCrowd(static_cast<int>(state.range(0))));
}
BENCHMARK(busyFrame)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

/// The budget is twelve times as long. A machine's speed drifts by more than that leaves room for, so the two crowds
/// take turns, and the figure is the median of the turns.
void tenTimesTheNodes(benchmark::State& state) {
    constexpr int kFrames = 400;  // Enough for every sprite to begin its round again.
    const auto timeOf = [](const Crowd& crowd) {
        Show show(crowd);
        const auto start = std::chrono::steady_clock::now();
        for (int frame = 0; frame < kFrames; ++frame) show.playFrame();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start);
    };
    std::vector<double> ratios;
    for (auto _ : state) ratios.push_back(timeOf(busyCrowd(10)) / timeOf(busyCrowd(1)));
    std::ranges::sort(ratios);
    state.counters["times_as_long"] = ratios[ratios.size() / 2];
}
BENCHMARK(tenTimesTheNodes)->Iterations(11)->Unit(benchmark::kSecond);

/// Should take one draw call.
void spritesOfOneSheet(benchmark::State& state) {
    playFrames(state, {.sprites = 2000});
}
BENCHMARK(spritesOfOneSheet)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
