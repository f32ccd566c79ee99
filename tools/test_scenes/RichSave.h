#pragma once

/// Gives the running game's player every level won and every card, hero and piece of equipment, with more
/// money than they can spend. Saves it.
void GivePlayerEverything();
