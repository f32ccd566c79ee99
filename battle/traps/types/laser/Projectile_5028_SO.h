#pragma once

#include <array>

#include "engine/base/Math.h"

/// The colours of a laser's beams, by its `laserColorIdx`.
namespace Projectile_5028_SO {

struct ColorSave {
    Color ray;
    Color flare;  // at both ends
};

inline constexpr auto colorSave = std::to_array<ColorSave>({
    {{0.31f, 0.71f, 0.94f}, {0.75f, 0.91f, 1.0f}},  // as built: blue
    {{0.25f, 0.86f, 0.76f}, {0.75f, 1.0f, 0.93f}},  // tier 1: teal
    {{1.0f, 0.6f, 0.24f}, {1.0f, 0.87f, 0.55f}},    // tier 3: orange
    {{0.66f, 0.42f, 1.0f}, {0.88f, 0.77f, 1.0f}},   // tier 2: violet
    {{1.0f, 0.24f, 0.4f}, {1.0f, 0.75f, 0.8f}},     // scattering: red
    {{0.45f, 0.95f, 0.3f}, {0.85f, 1.0f, 0.7f}},    // with radar: green
});

}  // namespace Projectile_5028_SO
