#pragma once

#include <vector>

struct ChallengeBuff;
struct ModeBuffSheet;

/// The buffs drawn for a dungeon or an endless run. Each row raises one value of `ModeBuff` by its name; they
/// hold until the menu, or the next run, clears them.
class RunBuffs {
public:
    static void AddBuff(const ModeBuffSheet& row);
    static void AddBuff(const ChallengeBuff& row);
    static void Reset();

    static inline std::vector<const ModeBuffSheet*> goldModeBuffs;  // in the order drawn
    static inline std::vector<const ChallengeBuff*> challengeModeBuffs;
};
