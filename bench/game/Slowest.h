#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <map>
#include <string>
#include <string_view>

/// Remembers for each name the longest time that the work took. It only counts this thread, in which software
/// graphics merely sort the triangles.
class Slowest {
public:
    void Measure(std::string_view name, const std::function<void()>& work);
    /// Reports the longest time as a counter, and the slowest names in words.
    void Report(benchmark::State& state) const;

private:
    std::map<std::string, double> milliseconds;
};
