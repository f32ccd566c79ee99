#pragma once

#include <cstdlib>

/// How often, or for how many seconds, a benchmark does something. With BENCH_BRIEFLY in the environment it
/// is only as much as shows that the benchmark still runs.
inline int Rounds(int measured, int brief = 1) {
    return std::getenv("BENCH_BRIEFLY") ? brief : measured;
}
