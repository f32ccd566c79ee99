#pragma once

#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Random.h"

class Field;
class MapCell;
class MapController;
class SensiblePlayer;
class TileBase;
struct ChallengeBuff;

/// A simulated player who follows a simple rule.
class ScriptedPlayer {
public:
    virtual ~ScriptedPlayer() = default;
    /// Is called before the battle, and then every half second.
    virtual void Act(MapController& battle) = 0;
    /// Whether the player calls the next wave now.
    virtual bool CallsNextWave() const { return false; }
    /// Chooses a piece of map in the endless challenge; returns its position in the offer.
    virtual std::size_t ChoosePiece(const std::vector<MapCell>&) const { return 0; }
    virtual std::size_t ChooseBuff(const std::vector<const ChallengeBuff*>&) const { return 0; }
};

/// Does nothing and only watches.
class IdlePlayer final : public ScriptedPlayer {
public:
    void Act(MapController&) override {}
};

/// Calls one wave after the other, and builds nothing.
class RushingPlayer final : public ScriptedPlayer {
public:
    void Act(MapController&) override {}
    bool CallsNextWave() const override { return true; }
};

/// Builds any trap that it can pay, somewhere beside the way.
class RandomPlayer final : public ScriptedPlayer {
public:
    explicit RandomPlayer(std::uint64_t seed) : random(seed) {}
    void Act(MapController& battle) override;

private:
    Random random;
};

/// Puts barricades with coin boxes where nobody walks, and otherwise plays like the sensible player, who
/// should win more easily without them.
class CoinBoxPlayer final : public ScriptedPlayer {
public:
    explicit CoinBoxPlayer(SensiblePlayer& spender) : spender(spender) {}
    void Act(MapController& battle) override;

private:
    bool BuildBox(Field& field);
    bool TeachBoxes() const;

    SensiblePlayer& spender;
    std::vector<const TileBase*> boxes;
    std::int64_t boxesLead = 0;  // negative while they have had less than their share
};

/// Plays like another player, whose traps of one kind learn some traits for nothing.
class TaughtPlayer final : public ScriptedPlayer {
public:
    /// `branches`: the trait of each tier from the first on, as digits.
    TaughtPlayer(ScriptedPlayer& player, TrapType kind, std::string branches)
        : player(player), kind(kind), branches(std::move(branches)) {}
    void Act(MapController& battle) override;

private:
    ScriptedPlayer& player;
    TrapType kind;
    std::string branches;
};
