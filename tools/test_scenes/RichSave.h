#pragma once

/// Makes the running game's player one who has won every level and owns every card, hero and piece of
/// equipment, with more money than he can spend. Saves it.
void GivePlayerEverything();
