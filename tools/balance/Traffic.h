#pragma once

#include <unordered_map>

class MapController;
class TileBase;

/// Where a player has seen enemies; before the first ones come, where the player expects them.
class Traffic {
public:
    /// Forgets what was seen, and expects the enemies on the lanes.
    void Expect(const MapController& battle);
    void Watch(const MapController& battle);
    /// Gives how busy a cell is; 1 for an ordinary cell of the way.
    float At(const TileBase& cell, bool withFliers) const;

private:
    struct Seen {
        float walkers = 0.0f;
        float fliers = 0.0f;
    };

    void Forget();

    std::unordered_map<const TileBase*, Seen> cells;
    float usual = 1.0f;
    float wayLength = 1.0f;  // in cells
    int mapCells = 0;
};
