#include "bench/FrameMeter.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

/// A frame of a veteran's town, up to where it would be rasterised. The aim is a "p99_ms" of 2 at most, in at most 40
/// draw calls.
void townFrame(benchmark::State& state) {
    drive::Driver driver;
    driver.login("veteran");
    driver.wait(1);

    bench::FrameMeter meter;
    for (auto _ : state) meter.playFrame();
    meter.report(state);
}
BENCHMARK(townFrame)->Iterations(3000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace salient
