#pragma once

#include <atomic>
#include <cstddef>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

/// Calls work(0) to work(count - 1) on all processors. The first exception stops the work and is thrown here.
template <class Work>
void InParallel(std::size_t count, Work&& work) {
    std::atomic<std::size_t> next = 0;
    std::exception_ptr fault;
    std::mutex faultAccess;
    const auto help = [&] {
        try {
            for (std::size_t i; (i = next++) < count;)
                work(i);
        } catch (...) {
            next = count;
            const std::lock_guard lock(faultAccess);
            fault = std::current_exception();
        }
    };
    {
        std::vector<std::jthread> helpers(std::min<std::size_t>(count, std::thread::hardware_concurrency()));
        for (auto& helper : helpers)
            helper = std::jthread(help);
    }
    if (fault) std::rethrow_exception(fault);
}
