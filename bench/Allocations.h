#pragma once

#include <cstddef>

/// Counts how often this thread has allocated memory so far.
std::size_t AllocationCount();
