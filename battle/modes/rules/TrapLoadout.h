#pragma once

#include <vector>

#include "core/state/GameManager.h"

struct Levels;

/// Which traps go into the battle: the player's own, which the save remembers, and those lent for this
/// battle.
class TrapLoadout {
public:
    using TryTrapData = GameManager::TryTrapData;

    /// How many traps the player may take along. Some dungeons allow fewer; then `MatchLimit` takes out the
    /// last ones.
    int equipTrapMax = 6;
    void MatchLimit();

    /// Returns at most two of the traps that the level would lend: only those that the player doesn't own.
    static std::vector<TryTrapData> DrawOffers(const Levels& level);
    /// Returns the player's cards, the best first.
    static std::vector<TrapType> SortedCards();

    /// Tells whether the trap was won but never looked at here.
    static bool IsNew(TrapType trap);
    static void MarkSeen(TrapType trap);

    bool IsFull() const;
    static bool IsEquipped(TrapType trap);
    /// Takes the trap into the loadout or out of it; returns false when there is no place left.
    bool Toggle(TrapType trap) const;
    bool Toggle(const TryTrapData& lent) const;
};
