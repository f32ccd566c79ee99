#pragma once

#include <set>
#include <string>
#include <utility>
#include <vector>

/// A drawing taken apart into the groups that move, each piece a drawing of its own on the same canvas.
struct CutDrawing {
    struct Piece {
        std::string
            slot;  // the bone's name; what is painted before and after another group of it gets two slots
        std::string bone;
        std::string svg;
    };

    std::vector<Piece> pieces;  // in painting order, empty ones left out
    std::vector<std::pair<std::string, std::string>>
        groups;  // movable groups and the one around each, or "root"
};

/// Groups are known by their `id` or `data-part`. Throws std::runtime_error when the text is no drawing.
CutDrawing Cut(const std::string& svg, const std::set<std::string>& movable);
