#pragma once

#include <string_view>
#include <vector>

#include "data/GameTypes.h"

class TileBase;
struct TrapSheet;

/// For those who walk the first route; none where it ends.
TileBase* NextOnTheWay(const TileBase& cell);

/// What a practised player expects of a kind of trap.
struct TrapUse {
    enum class Reach { Own, Trail, Ahead, Around };  // a trail: its own cell and the next ones of the way

    TrapType type;
    Reach reach;
    float blows;          // on each of its targets, between two cool-downs
    float targets;        // at once, at most
    float hold = 0.0f;    // how much longer enemies stay where it reaches, as a share
    bool shoves = false;  // enemies drown when there is water where it sends them
    /// Which trait of each tier; without them, the one that plainly hits harder or faster.
    std::string_view branches = {};
    float traitGain =
        branches.empty() ? 0.3f : 1.0f;  // as a share of what it does; helpers live by their traits

    static const TrapUse& Of(TrapType type);

    const TrapSheet& Row() const;
    bool ReachesFliers() const;
    /// Damage a second, at the player's card, where it reaches so many cells of the way.
    float Damage(float cells) const;
};

/// One way to build a trap.
struct Placing {
    static constexpr int NoNeighbour = 8;

    TileBase* tile = nullptr;
    const TrapUse* use = nullptr;
    Direction direction = Direction::Up;
    int neighbour = NoNeighbour;  // where a spawner's units or a teleporter's come out

    /// All that the player could build there now, whatever the price.
    static std::vector<Placing> On(TileBase& tile);

    std::vector<const TileBase*> Reached() const;
    /// Whether somebody on that cell is sent into water or lava.
    bool Drowns(const TileBase& cell) const;
    /// False when it can't be paid, or doesn't come to stand.
    bool Buy() const;
};
