// What a player waits for, each figure beside the floor that the hardware or a library sets.
#include <benchmark/benchmark.h>

BENCHMARK_MAIN();
