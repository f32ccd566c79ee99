#include <benchmark/benchmark.h>

#include <filesystem>

#include "bench/Rounds.h"
#include "engine/system/Preferences.h"

namespace {

struct TemporaryPreferences {
    TemporaryPreferences() { Preferences::Open(path); }
    ~TemporaryPreferences() {
        Preferences::Close();
        for (const char* ending : {"", "-wal", "-shm"})
            std::filesystem::remove(path + ending);
    }
    const std::string path = std::filesystem::temp_directory_path() / "pegs-bench.db";
};

}  // namespace

/// Saves a large game. Only the time within the frame counts; another thread writes to the disk.
static void SaveAMegabyte(benchmark::State& state) {
    const TemporaryPreferences preferences;
    std::string save(1'000'000, 's');
    for (auto _ : state) {
        save.back() ^= 1;
        state.PauseTiming();
        std::string written = save;
        state.ResumeTiming();
        Preferences::SetText("save", std::move(written));
        Preferences::EndFrame();
    }
}
BENCHMARK(SaveAMegabyte)->Unit(benchmark::kMicrosecond)->Iterations(Rounds(300));

/// Saves until everything is safely on disk, as after a purchase.
static void FlushAMegabyte(benchmark::State& state) {
    const TemporaryPreferences preferences;
    std::string save(1'000'000, 's');
    for (auto _ : state) {
        save.back() ^= 1;
        Preferences::SetText("save", save);
        Preferences::Flush();
    }
}
BENCHMARK(FlushAMegabyte)->Unit(benchmark::kMillisecond)->Iterations(Rounds(100));
