#pragma once

#include <cstddef>

/// How often the graphics card was told to draw so far.
std::size_t DrawCallCount();
