#pragma once

/// What a player does at home who pays nothing and watches no video.
namespace Chores {

/// Takes every reward that waits, and whatever needs neither money nor a video.
void Claim();
/// Buys what he lacks, opens chests, and spends what he has on the cards that he takes along, his hero,
/// talents and equipment.
void Grow();

}  // namespace Chores
