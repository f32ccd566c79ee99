#pragma once

#include <vector>

#include "core/state/GameManager.h"

struct Levels;

/// Which traps go into the battle: the player's own, which the save remembers, and those lent for this
/// battle.
class TrapLoadout {
public:
    using TryTrapData = GameManager::TryTrapData;

    /// How many there may be. Some dungeons allow fewer: whatever is beyond stays at home.
    int equipTrapMax = 6;
    void MatchLimit();

    /// At most two of the traps that the level would lend: only those that the player has not.
    static std::vector<TryTrapData> DrawOffers(const Levels& level);
    /// The player's cards, the best first.
    static std::vector<TrapType> SortedCards();

    /// Won, but never looked at here.
    static bool IsNew(TrapType trap);
    static void MarkSeen(TrapType trap);

    bool IsFull() const;
    static bool IsEquipped(TrapType trap);
    /// Takes the trap along or leaves it; false when there is no place left.
    bool Toggle(TrapType trap) const;
    bool Toggle(const TryTrapData& lent) const;
};
