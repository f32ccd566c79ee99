#pragma once

struct AgainPrice;

/// The ways out of a battle that has not ended. Each asks first.
namespace BattleExit {

void AskToGoHome();
/// Who can't pay is told, and the battle goes on.
void AskToRestart();
AgainPrice PriceOfRestart();

}  // namespace BattleExit
