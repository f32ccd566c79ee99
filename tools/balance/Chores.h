#pragma once

/// What a player does outside of battles who pays no money.
namespace Chores {

/// Takes every reward that is ready, and everything that costs nothing, or nothing but the videos that the
/// player watches.
void Claim();
/// Buys what the player lacks, opens chests, and spends the rest on the cards for the next battle, the hero,
/// talents and equipment.
void Grow();

}  // namespace Chores
