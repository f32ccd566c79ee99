#pragma once

#include <limits>
#include <string_view>
#include <vector>

#include "data/GameTypes.h"

class Opponents;
class TileBase;
struct TrapSheet;

/// Gives the next cell of the first route; null at its end.
TileBase* NextOnTheWay(const TileBase& cell);

/// What an experienced player expects of a kind of trap.
struct TrapUse {
    enum class Reach { Own, Trail, Ahead, Around };  // `Trail`: its own cell and the next ones of the way

    TrapType type;
    Reach reach;
    float blows;          // on each target, between two cool-downs
    float targets;        // the most at one time
    float hold = 0.0f;    // how much longer enemies stay within its reach, as a share
    bool shoves = false;  // drowns enemies when there is water where it pushes them
    /// The trait to learn in each tier, as digits. When empty, the one that clearly hits harder or faster.
    std::string_view branches = {};
    // What a trait adds, as a share of what the trap does. Traps that mainly help others depend on their
    // traits.
    float traitGain = branches.empty() ? 0.3f : 2.0f;

    static const TrapUse& Of(TrapType type);

    const TrapSheet& Row() const;
    bool ReachesFliers() const;
    /// Gives what kind of damage it does, which enemies may resist.
    AttackType Attack() const;
    /// Gives the mass of the heaviest enemies whom its push carries from the middle of a lane over the edge.
    /// They grow heavier with the difficulty.
    float MassThrown(float difficulty) const;
    /// Gives the damage per second for the player's card, when the trap reaches so many cells of the way.
    /// What a blow does beyond the enemies' health is lost.
    float Damage(float cells, float health = std::numeric_limits<float>::infinity()) const;
};

/// One way to build a trap: where, and facing which direction.
struct Placing {
    static constexpr int NoNeighbour = 8;

    TileBase* tile = nullptr;
    const TrapUse* use = nullptr;
    Direction direction = Direction::Up;
    int neighbour = NoNeighbour;  // where a spawner's units or a teleporter's enemies come out

    /// Gives everything that the player could build there now, whatever it costs.
    static std::vector<Placing> On(TileBase& tile);

    std::vector<const TileBase*> Reached() const;
    /// Estimates the share of the enemies in that cell that the trap pushes into water or lava. Of those who
    /// are too heavy it takes only some who have just turned.
    float ShareDrowned(const TileBase& cell, const Opponents& opponents) const;
    /// Returns false when the trap could not be paid or built.
    bool Buy() const;
};
