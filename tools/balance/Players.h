#pragma once

#include "engine/base/Random.h"

class MapController;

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
