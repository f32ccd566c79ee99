#include <benchmark/benchmark.h>

#include "engine/base/Registration.h"

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    RegisterTypes();
    benchmark::RunSpecifiedBenchmarks();
}
