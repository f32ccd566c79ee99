#pragma once

#include <set>
#include <unordered_map>
#include <unordered_set>

class Field;
class MapController;
class TileBase;

/// A part of the way: 0 is at the gates, 1 at the portal.
struct Stretch {
    float from = 0.0f;
    float to = 1.0f;

    bool operator==(const Stretch&) const = default;
};

/// Where a player has seen enemies; before the first ones come, where the player expects them.
class Traffic {
public:
    /// Sees nobody outside the stretch, and no boss unless `seesBosses`.
    Traffic(const Stretch& watched, bool seesBosses, bool knowsTunnels)
        : watched(watched), seesBosses(seesBosses), knowsTunnels(knowsTunnels) {}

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

    void ExpectTunnels(const Field& field);
    void ExpectBoss(const MapController& battle);
    void Forget();
    void FindWatchedCells(const Field& field);

    Stretch watched;
    bool seesBosses;
    bool knowsTunnels;
    std::unordered_set<const TileBase*> watchedCells;  // empty for the whole way
    std::unordered_set<const TileBase*> lonelyWay;     // of a boss who is near
    std::unordered_map<const TileBase*, Seen> cells;
    std::set<int> busyRoutes;  // of ordinary enemies
    float usual = 1.0f;
    float wayLength = 1.0f;  // in cells
    int mapCells = 0;
};
