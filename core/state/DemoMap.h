#pragma once

#include <optional>
#include <string>

/// The map and waves of a designer's demo, which its battle plays in place of the level's own.
struct DemoMap {
    std::string mapText;
    std::string waveText;
};

/// Empty outside the demos' scenes.
inline std::optional<DemoMap> currentDemoMap;
