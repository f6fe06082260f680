/*
 * Registers the screens' benchmarks before running those that the command line selects.
 */
#include <benchmark/benchmark.h>

#include "bench/Screens.h"

int main(int argc, char** argv) {
    bench::registerScreens();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
