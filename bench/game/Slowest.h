#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <map>
#include <string>
#include <string_view>

/// The longest that things of each name took this thread, in which software graphics only sort the triangles.
class Slowest {
public:
    void Measure(std::string_view name, const std::function<void()>& work);
    /// The longest as a counter, the first few by name.
    void Report(benchmark::State& state) const;

private:
    std::map<std::string, double> milliseconds;
};
