#include "bench/Allocations.h"

#include <cstdlib>
#include <new>

namespace {

thread_local std::size_t allocationCount = 0;

}  // namespace

std::size_t AllocationCount() {
    return allocationCount;
}

// These must not be inlined: the compiler would otherwise report each `free` as not matching its `new`.

[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocationCount;
    if (void* const memory = std::malloc(size == 0 ? 1 : size)) return memory;
    throw std::bad_alloc();
}

[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}

[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
