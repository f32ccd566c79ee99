#pragma once

#include <vector>

#include "engine/base/Random.h"

class MapCell;
class MapController;
struct ChallengeBuff;

/// Somebody who plays by a simple rule.
class ScriptedPlayer {
public:
    virtual ~ScriptedPlayer() = default;
    /// Every half second of the battle, and before it.
    virtual void Act(MapController& battle) = 0;
    /// In an endless run: a place in the offer.
    virtual std::size_t ChoosePiece(const std::vector<MapCell>&) const { return 0; }
    virtual std::size_t ChooseBuff(const std::vector<const ChallengeBuff*>&) const { return 0; }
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
