#pragma once

#include <unordered_map>

class MapController;
class TileBase;

/// Where a player has seen the enemies, and before that, where he expects them.
class Traffic {
public:
    /// Forgets what it has seen, and expects them on the lanes.
    void Expect(const MapController& battle);
    void Watch(const MapController& battle);
    /// 1 for a usual cell of the way.
    float At(const TileBase& cell, bool withFliers) const;

private:
    struct Seen {
        float walkers = 0.0f;
        float fliers = 0.0f;
    };

    void Forget();

    std::unordered_map<const TileBase*, Seen> cells;
    float usual = 1.0f;
    float wayLength = 1.0f;  // cells
    int mapCells = 0;
};
