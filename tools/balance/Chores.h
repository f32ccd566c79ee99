#pragma once

/// What a player does at home who pays nothing and watches no video.
namespace Chores {

/// Takes every reward that waits, and whatever is free.
void Claim();
/// Opens chests, and spends what he has on the cards that he takes along, his hero, talents and equipment.
void Grow();

}  // namespace Chores
