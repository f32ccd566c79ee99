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

/// One end of a pair, on its tile's object. The entrance swallows the enemies and barrels in front of it, and
/// a second later the exit spits them out in front of itself. Bosses are too big.
class Tunnel final : public Component {
public:
    /// The cell that an end on that tile looks at: 0 right, 1 up, 2 left, 3 down. None for other directions.
    static Tile* FindFront(const TileBase& tile, int direction);
    void Init(TileBase& end, int direction);
    /// Its tile is taken off the map, and whoever is inside goes with it.
    void Collapse();

    std::string figure;  // with "Side", "Up" or "Down" behind it, the puppet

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
    std::deque<Load> loads;  // of an exit; the first comes next
    int facing = 0;
    float duration = 0.0f;  // seconds between two gulps, or until a load comes out
    float timer = 0.0f;
    bool isEntrance = false;
    bool isPlay = false;  // until the event of its clip

    FIELDS(Tunnel, figure);
};
REGISTER_COMPONENT(Tunnel);
