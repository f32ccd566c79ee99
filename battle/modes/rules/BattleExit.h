#pragma once

struct AgainPrice;

/// The ways out of a battle that has not ended. Each asks the player first.
namespace BattleExit {

void AskToGoHome();
/// A player who can't pay is told so, and the battle goes on.
void AskToRestart();
AgainPrice PriceOfRestart();

}  // namespace BattleExit
