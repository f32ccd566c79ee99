#include "bench/game/Slowest.h"

#include <algorithm>
#include <ctime>
#include <vector>

#include "engine/base/Numbers.h"

namespace {

double ThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

}  // namespace

void Slowest::Measure(std::string_view name, const std::function<void()>& work) {
    double& longest = milliseconds[std::string(name)];
    const double begin = ThreadMilliseconds();
    work();
    longest = std::max(longest, ThreadMilliseconds() - begin);
}

void Slowest::Report(benchmark::State& state) const {
    std::vector<std::pair<std::string, double>> sorted(milliseconds.begin(), milliseconds.end());
    std::ranges::sort(sorted, std::greater(), [](const auto& entry) { return entry.second; });
    sorted.resize(std::min<std::size_t>(sorted.size(), 12));
    std::string label;
    for (const auto& [name, longest] : sorted)
        label += name + ' ' + std::to_string(RoundHalfEven(static_cast<float>(longest))) + ", ";
    state.SetLabel(label);
    state.counters["longestMs"] = sorted.front().second;
}
