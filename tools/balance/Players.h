#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "battle/map/tiles/TileBase.h"
#include "data/GameTypes.h"
#include "engine/base/Random.h"

class ChallengeMode;
class Field;
class MapController;
class Trap;
struct TrapSheet;

/// Somebody who plays by a simple rule.
class ScriptedPlayer {
public:
    virtual ~ScriptedPlayer() = default;
    /// Every half second of the battle, and before it.
    virtual void Act(MapController& battle) = 0;
};

/// Looks on.
class IdlePlayer final : public ScriptedPlayer {
public:
    void Act(MapController&) override {}
};

/// Builds whatever he can pay somewhere beside the way.
class RandomPlayer final : public ScriptedPlayer {
public:
    explicit RandomPlayer(std::uint64_t seed) : random(seed) {}
    void Act(MapController& battle) override;

private:
    Random random;
};

/// Watches where they walk, builds what reaches most of them, and teaches his best traps.
class SensiblePlayer final : public ScriptedPlayer {
public:
    void Act(MapController& battle) override;

private:
    struct Plan {
        TileBase* tile = nullptr;
        const TrapSheet* trap = nullptr;
        Direction direction = Direction::Up;
        float worth = 0.0f;  // for each blood stone
    };

    struct Lesson {
        Trap* trap = nullptr;
        int branch = 1;
        float worth = 0.0f;
    };

    static void Wish(ChallengeMode& mode);
    void Watch(const MapController& battle);
    Plan FindPlan(const Field& field) const;
    float CrowdAt(const Field& field, const TileBase& tile, const TrapSheet& trap, Direction direction) const;
    Lesson FindLesson(const Field& field) const;

    std::map<const TileBase*, float> crowds;  // how many have been seen there
    float usualCrowd = 0.0f;                  // on a cell of the way
    float wayLength = 0.0f;                   // cells
};
