#include <benchmark/benchmark.h>

#include <ctime>

#include "client/Com/Routes/Town.h"
#include "engine/Render/Renderer.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "tools/drive/Gallery.h"

namespace salient {
namespace {

constexpr int kTroop = 433;
constexpr std::string_view kRifle = "1,11001,1";

/// The processor time of a frame while a finger scrolls that screen's list to and fro, up to where it would be
/// rasterised. It should cost the same for any number of possessions.
void scroll(benchmark::State& state, std::string_view exhibit, const std::function<void(server::Player&)>& enrich) {
    // Aslant, as one list scrolls sideways.
    constexpr Vec2 kHigh{480, 400};
    constexpr Vec2 kLow{780, 200};
    engine::Renderer renderer;
    int frames = 0;
    drive::Driver driver({.afterFrame = [&](Director& director) {
        renderer.begin(director.visibleRect());
        director.draw(renderer);
        renderer.finish();
        ++frames;
    }});
    driver.login("veteran");
    driver.editPlayer(enrich);
    Director::get().replaceScene(Routes::townScene());  // without the popups of the new cards
    driver.wait(1);
    drive::Exhibit::find(exhibit).opener(driver);
    driver.wait(1);

    frames = 0;
    const std::clock_t start = std::clock();
    for (auto _ : state) {
        for (int i = 0; i < 3; ++i) driver.drag(kLow, kHigh, 0.3);
        for (int i = 0; i < 3; ++i) driver.drag(kHigh, kLow, 0.3);
    }
    state.counters["frame_us"] = 1e6 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / frames;
}

void scrollCards(benchmark::State& state) {
    scroll(state, "SaleCard", [&](server::Player& player) {
        for (int i = 0; i < state.range(0); ++i) server::addSoldier(player, kTroop);
    });
}
BENCHMARK(scrollCards)->Arg(0)->Arg(500)->Iterations(20)->Unit(benchmark::kMillisecond);

void scrollBag(benchmark::State& state) {
    scroll(state, "WarehouseLayer", [&](server::Player& player) {
        player.record.bagSize += static_cast<int>(state.range(0));
        for (int i = 0; i < state.range(0); ++i) server::grant(player, kRifle);
    });
}
BENCHMARK(scrollBag)->Arg(0)->Arg(1000)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace salient
