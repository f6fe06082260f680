#include <benchmark/benchmark.h>

#include "common/Data/DataManager.h"

namespace salient {
namespace {

/// A lookup in a table that is already in memory should stay under 200 ns.
void templateLookupByKey(benchmark::State& state) {
    const int tempID = DataManager::getTempData("SoldierTemp").back()->integer("tempID");
    for (auto _ : state) benchmark::DoNotOptimize(DataManager::getRoleProperty(tempID));
}
BENCHMARK(templateLookupByKey);

void templateLookupByTwoKeys(benchmark::State& state) {
    const Row& last = *DataManager::getTempData("SoldierLevelProperty").back();
    const int tempID = last.integer("soldierTempID");
    const int topLevel = last.integer("level");
    int level = 0;
    for (auto _ : state) benchmark::DoNotOptimize(DataManager::getLevel(tempID, level++ % topLevel + 1));
}
BENCHMARK(templateLookupByTwoKeys);

}  // namespace
}  // namespace salient
