#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/base/Registration.h"

class Projectile_5024_Barrel;
class Puppet;
class Tile;
class TileBase;
class Unit;

/// One end of a tunnel, on its tile's object. The entrance swallows the enemies and barrels in front of it,
/// and a second later the exit spits them out in front of itself. Bosses are too big.
class Tunnel final : public Component {
public:
    /// Returns the cell in front of a tunnel's end on that tile. Directions are 0 right, 1 up, 2 left and 3
    /// down; for others it returns null.
    static Tile* FindFront(const TileBase& tile, int direction);
    void Init(TileBase& end, int direction);
    /// Called when its tile is taken off the map: the units and barrels inside are removed as well.
    void Collapse();

    std::string figure;  // the puppet's name without its ending "Side", "Up" or "Down"

    void OnFrame() override;

private:
    struct Load {
        std::vector<Ref<Unit>> units;
        std::vector<Ref<Projectile_5024_Barrel>> projectiles;
    };

    Tile* PointTile() const { return FindFront(*tile, facing); }
    Tunnel* TargetTunnel() const;
    Vec2 FireDir() const;
    void Play(std::string_view clip, std::string_view rest, int sound);

    bool IsAnybodyInFront() const;
    std::vector<Ref<Projectile_5024_Barrel>> FindBarrels() const;
    void Swallow();
    void AddExit(Load load) { loads.push_back(std::move(load)); }
    void Release();
    void BreakBarricade() const;

    TileBase* tile = nullptr;
    Puppet* spine = nullptr;
    std::deque<Load> loads;  // only at an exit; the first load comes out next
    int facing = 0;
    float duration = 0.0f;  // seconds between two gulps, or until a load comes out
    float timer = 0.0f;
    bool isEntrance = false;
    bool isPlay = false;  // while its clip plays, until the clip's event

    FIELDS(Tunnel, figure);
};
REGISTER_COMPONENT(Tunnel);
