#pragma once

#include <cstddef>

/// Counts how often the graphics card was told to draw so far.
std::size_t DrawCallCount();
