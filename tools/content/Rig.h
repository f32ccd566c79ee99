#pragma once

#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "tools/content/Drawing.h"
#include "tools/content/Files.h"

/// A figure with movable parts, cut from its drawings. docs/content.md describes `json`.
struct Rig {
    std::string address;  // "rigs/figures/Knight.json"
    Json json;
    std::vector<Drawing> pieces;
};

struct Rigs {
    std::vector<Rig> rigs;
    std::vector<std::string> faults;
};

/// Builds everything that the `rig.json` files among the sources describe.
Rigs CutRigs(const std::vector<SourceFile>& sources);
