#include <benchmark/benchmark.h>
#include <fmt/format.h>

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

/// All of a frame but rasterising: the step, the visit and the batching.
void playFrames(benchmark::State& state, const Crowd& crowd) {
    Director director;
    director.replaceScene(crowdedScene(crowd));
    Renderer renderer;
    const auto playFrame = [&] {
        director.step();
        renderer.begin(director.visibleRect());
        director.draw(renderer);
        renderer.finish();
    };
    playFrame();  // The first one draws the glyphs.
    for (auto _ : state) playFrame();
    state.counters["draw_calls"] = renderer.drawCalls();
    state.counters["quads"] = static_cast<double>(renderer.quads().size());
}

/// The budget is 2 ms, and at most twelve times as long for ten times the nodes.
void busyFrame(benchmark::State& state) {
    const int times = static_cast<int>(state.range(0));
    playFrames(state, {.sprites = 2000 * times, .labels = 200 * times, .skeletons = 20 * times});
}
BENCHMARK(busyFrame)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

/// Should take one draw call.
void spritesOfOneSheet(benchmark::State& state) {
    playFrames(state, {.sprites = 2000});
}
BENCHMARK(spritesOfOneSheet)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
