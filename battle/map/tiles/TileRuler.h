#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/base/Math.h"

struct Chapter;
struct Sprite;
class Field;
class TileBase;

/// Chooses the drawings of a cell from its neighbours. Walls, water, planks, lanes and marked areas are made
/// of 47 pieces each, numbered by the neighbours that they join.
class TileRuler {
public:
    explicit TileRuler(const Chapter& chapter);

    // These return null where the cell has nothing of that kind.
    const Sprite* Floor(const TileBase& tile) const;
    const Sprite* River(const TileBase& tile) const;
    /// Waves; the two phases take turns.
    const Sprite* Shimmer(const TileBase& tile, int phase) const;
    const Sprite* Plank(const TileBase& tile) const;
    const Sprite* Lane(const TileBase& tile) const;
    /// `degrees`: how far the piece is turned.
    const Sprite* Rail(const TileBase& tile, float& degrees) const;
    /// What stands on a cell that nothing can pass.
    const Sprite* Obstacle(const TileBase& tile) const;
    /// Tells whether what stands there is drawn the other way round, so that a wood isn't one tree many
    /// times.
    static bool IsMirrored(const TileBase& tile);
    /// What lies about on a floor that nobody uses.
    const Sprite* Dress(const TileBase& tile) const;
    const Sprite* Shade(const TileBase& tile) const;
    const Sprite* WallShade(const TileBase& tile) const;
    const Sprite* Wall(const TileBase& tile) const;
    /// A pattern in the block, tone in tone; a striped sign on one that slides.
    const Sprite* WallMark(const TileBase& tile) const;
    /// Tells whether the cell lies so deep amid walls that nothing can be built there. Grass, sand, rock or
    /// snow grows over it.
    static bool IsLand(const TileBase& tile);
    /// Tells by a corner of the map whether land goes on around it. The map of an endless run lies in the
    /// sea.
    static bool IsInLand(const TileBase* corner);
    const Sprite* Land(const TileBase& tile) const;
    /// Returns the number of the land's piece on a cell beyond the map: it ends at walls that are no land.
    static int LandIndexBeyond(const Field& field, int row, int col);
    /// What stands on the land; `offset`: how far from the middle of the cell.
    const Sprite* LandThing(const TileBase& tile, Vec2& offset) const;
    /// Stands once on the land, three cells wide and high.
    const Sprite* Landmark() const { return landmark; }
    /// The dark mouth of a gate, over which enemies walk, and the arch, below which they come out.
    const Sprite* GateMouth() const { return gateMouth; }
    const Sprite* GateArch() const { return gateArch; }
    const Sprite* SkillArea(const TileBase& tile) const;
    const Sprite* SkillSpot(const TileBase& tile) const;
    /// Finds the chapter's own picture of a decoration: "deco_leaf", or as many maps write it,
    /// "common/deco_leaf".
    const Sprite* Decoration(const std::string& name) const;

    /// Returns the number of the piece: a bit for each joined neighbour, by direction. A corner counts only
    /// between two joined sides, and cells beyond the map's edge count as joined.
    template <class Joins>
    static int MatchIndex(const TileBase& tile, Joins joins);

private:
    using Pieces = std::array<const Sprite*, 256>;

    std::string floorFolder;  // such as "tiles/c1/"
    Pieces walls, lands, rivers, planks, lanes, areas;
    std::array<const Sprite*, 5> floors;
    std::array<const Sprite*, 3> dresses;
    std::array<const Sprite*, 5> toys;  // lie in corners
    std::array<std::array<const Sprite*, 2>, 3> shimmers;
    std::array<const Sprite*, 8> shades;                // sum of the walls: 4 above, 2 up-left, 1 left
    std::array<std::array<const Sprite*, 2>, 3> marks;  // on blocks that show their front, and on others
    std::array<const Sprite*, 2> movingMarks;
    std::array<const Sprite*, 5> landThings;
    const Sprite* landmark;
    std::array<const Sprite*, 2> breakables;
    std::array<const Sprite*, 4> spikes;  // by `Direction`
    std::array<const Sprite*, 3> rails;   // straight up, from below to the right, and one that ends
    std::array<const Sprite*, 3> trees;
    const Sprite* wallShade;
    const Sprite* gateMouth;
    const Sprite* gateArch;
    const Sprite* spot;
    const Sprite* badSpot;
};
