#pragma once

#include "data/GameTypes.h"
#include "engine/base/Math.h"
#include "engine/base/Recycled.h"

class Unit;

/// Remembers which units a chain of lightning has struck, and finds the next one.
class ChainTargets {
public:
    struct Found {
        Unit* unit = nullptr;
        bool isAlone = false;  // there was nobody else to choose
    };

    /// Returns the nearest living enemy in the upright box, but never the one with `currentId`. It counts as
    /// struck from now on.
    Found FindNext(Vec2 position, Vec2 size, TrapUsableRange reach, int currentId, bool mayRepeat = false);
    void Add(const Unit& unit);
    void Clear() { ids.clear(); }

private:
    bool Has(const Unit& unit) const;

    RecycledVector<int> ids;
};
