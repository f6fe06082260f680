#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "client/Global/Settings.h"
#include "engine/Render/Renderer.h"
#include "tools/drive/Battles.h"

namespace salient {
namespace {

/// A whole battle of nine against nine at triple speed, with the units' info plates on show. Of the time that a frame
/// takes before rasterising, the 99th percentile should stay within 2 ms, and no frame should need over 60 draw calls.
void nineAgainstNine(benchmark::State& state) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    Tool::setBoolForKey("isHideArmyInfo", false);
    Director& director = Director::get();
    engine::Renderer renderer;
    std::vector<double> milliseconds;
    int drawCalls = 0;

    base::Random random(1);
    for (auto _ : state) {
        const BattleSide left = drive::randomSide(random, kSlots.size());
        FightLayer& battle = openBattle(driver, drive::simulationOf(left, drive::randomSide(random, kSlots.size())));
        bool isOver = false;
        battle.onResult = [&](FightOutcome) { isOver = true; };
        startBattle(driver);
        director.scheduler().setTimeScale(3);
        while (!isOver) {
            CommanderSkillBar& bar = battle.hud().skillBar();
            if (const CommanderSkill* skill = chooseMostCostSkill(bar.skills(), bar.points())) bar.onTap(*skill);
            const auto start = std::chrono::steady_clock::now();
            director.step();
            renderer.begin(director.visibleRect());
            director.draw(renderer);
            renderer.finish();
            milliseconds.push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
            drawCalls = std::max(drawCalls, renderer.drawCalls());
        }
    }
    std::ranges::sort(milliseconds);
    state.counters["frames"] = static_cast<double>(milliseconds.size());
    state.counters["median_ms"] = milliseconds[milliseconds.size() / 2];
    state.counters["p99_ms"] = milliseconds[milliseconds.size() * 99 / 100];
    state.counters["draw_calls"] = drawCalls;
}
BENCHMARK(nineAgainstNine)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace salient
