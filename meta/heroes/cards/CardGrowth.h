#pragma once

#include <string>
#include <string_view>

#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"

/// How a trap card grows: in levels for gold and gears, in grades and then in layers for copies of itself.
/// All functions look at the save as it is when they are called.
namespace CardGrowth {

constexpr int LevelSound = SoundDefine::CardUpgrade, StepSound = SoundDefine::CardBreakthrough;

/// The term that says why the next level can't be paid; empty when it can be paid.
std::string_view FindLack(TrapType trap);
bool HasLevelLeft(TrapType trap);
/// Raises the card by as many levels as can be paid, but at most by `most`. Returns how many.
int LevelUp(TrapType trap, int most);

bool HasStepLeft(TrapType trap);
/// Raises the card to its next grade or, at the highest grade, to its next layer.
bool TakeStep(TrapType trap);

/// These are the prices of `CardUpGradePanelObsolete`. A level takes only gears, though the player must also
/// own its gold. Every grade takes the same number of copies.
constexpr int WholePile = 1111;
bool LevelUpForGear(TrapType trap);
bool GradeUpForPile(TrapType trap);

/// Says how to get a card that isn't owned.
std::string UnlockText(TrapType trap);

}  // namespace CardGrowth
