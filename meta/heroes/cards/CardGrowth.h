#pragma once

#include <string>
#include <string_view>

#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"

/// How a trap card grows: by levels for gold and gears, by grades and then layers for copies of itself.
/// Everything is decided by the save as it is at the call.
namespace CardGrowth {

constexpr int LevelSound = SoundDefine::CardUpgrade, StepSound = SoundDefine::CardBreakthrough;

/// The term that says why the next level can't be paid; empty when it can.
std::string_view FindLack(TrapType trap);
bool HasLevelLeft(TrapType trap);
/// As many levels as can be paid, up to `most`. Answers how many.
int LevelUp(TrapType trap, int most);

bool HasStepLeft(TrapType trap);
/// The next grade, or at the highest the next layer.
bool TakeStep(TrapType trap);

/// The prices of the window without tabs: a level takes only its gears, though its gold must be held, and
/// every grade the same pile of copies.
constexpr int WholePile = 1111;
bool LevelUpForGear(TrapType trap);
bool GradeUpForPile(TrapType trap);

/// How a card that isn't owned is got.
std::string UnlockText(TrapType trap);

}  // namespace CardGrowth
