#pragma once

#include "data/GameTypes.h"

/// The hero who is won on the board, piece by piece.
namespace BoardHero {

constexpr RoleType eventUnlockRole = RoleType::EvilLolita;
constexpr int ROLEUNLOCKNEEDCLIPS = 45;

bool IsOwned();
/// Gives the player the hero when the pieces are complete. The window of the new hero opens then.
void UnlockIfComplete();

}  // namespace BoardHero
