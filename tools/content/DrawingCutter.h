#pragma once

#include <set>
#include <string>
#include <utility>
#include <vector>

/// A drawing taken apart into the groups that move. Each piece is a drawing of its own on the same canvas.
struct CutDrawing {
    struct Piece {
        // The bone's name, with a number when another group is painted between two pieces of the bone.
        std::string slot;
        std::string bone;
        std::string svg;
    };

    std::vector<Piece> pieces;  // in painting order, without empty ones
    // Each movable group with the group around it, or "root".
    std::vector<std::pair<std::string, std::string>> groups;
};

/// Takes a drawing apart. A group is known by its `id` or `data-part`. Throws std::runtime_error when the
/// text is no drawing.
CutDrawing Cut(const std::string& svg, const std::set<std::string>& movable);
