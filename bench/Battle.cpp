#include "bench/FrameMeter.h"
#include "client/Global/Settings.h"
#include "tools/drive/Battles.h"

namespace salient {
namespace {

/// A whole battle of nine against nine at triple speed, with the units' info plates on show. Of the time that a frame
/// takes before rasterising, the 99th percentile should stay within 2 ms, and no frame should need over 60 draw calls.
void nineAgainstNine(benchmark::State& state) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    Tool::setBoolForKey("isHideArmyInfo", false);
    bench::FrameMeter meter;

    base::Random random(1);
    for (auto _ : state) {
        const BattleSide left = drive::randomSide(random, kSlots.size());
        FightLayer& battle = openBattle(driver, drive::simulationOf(left, drive::randomSide(random, kSlots.size())));
        bool isOver = false;
        battle.onResult = [&](FightOutcome) { isOver = true; };
        startBattle(driver);
        Director::get().scheduler().setTimeScale(3);
        while (!isOver) {
            CommanderSkillBar& bar = battle.hud().skillBar();
            if (const CommanderSkill* skill = chooseMostCostSkill(bar.skills(), bar.points())) bar.onTap(*skill);
            meter.playFrame();
        }
    }
    meter.report(state);
}
BENCHMARK(nineAgainstNine)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace salient
