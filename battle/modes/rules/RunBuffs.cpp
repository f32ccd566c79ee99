/*
 * Raises the shared `ModeBuff` value that a drawn row names and keeps the row in its list; `Reset`
 * empties values and lists together, so neither outlasts the other.
 */
#include "battle/modes/rules/RunBuffs.h"

#include "data/formulas/ModeBuff.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/base/Log.h"

namespace {

template <class Row>
void Apply(const Row& row, std::vector<const Row*>& drawn) {
    // A row with an unknown name is logged, yet still listed below.
    if (!ModeBuff::Add(row.func, row.arg1))
        LogError("buff " + std::to_string(row.id) + " raises \"" + row.func + "\", which doesn't exist");
    drawn.push_back(&row);
}

}  // namespace

void RunBuffs::AddBuff(const ModeBuffSheet& row) {
    Apply(row, goldModeBuffs);
}

void RunBuffs::AddBuff(const ChallengeBuff& row) {
    Apply(row, challengeModeBuffs);
}

void RunBuffs::Reset() {
    ModeBuff::ResetValue();
    goldModeBuffs.clear();
    challengeModeBuffs.clear();
}
