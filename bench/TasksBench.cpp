#include <benchmark/benchmark.h>

#include "engine/scene/Scene.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tasks.h"

namespace {

Task<> WaitEveryFrame(bool& isOver) {
    while (!isOver)
        co_await NextFrame();
}

}  // namespace

/// Runs one frame in which 10,000 sequences continue.
static void ResumeTenThousandTasks(benchmark::State& state) {
    const Scene scene;
    bool isOver = false;
    for (int i = 0; i < 10000; ++i)
        (void)WaitEveryFrame(isOver);
    for (auto _ : state) {
        Time().BeginFrame();
        ResumeWaiting(WaitPhase::Frame);
    }
    isOver = true;
    Time().BeginFrame();
    ResumeWaiting(WaitPhase::Frame);
}
BENCHMARK(ResumeTenThousandTasks)->Unit(benchmark::kMicrosecond);
