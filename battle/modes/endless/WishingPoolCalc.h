#pragma once

#include <vector>

#include "data/GameTypes.h"

/// Cards of one trap.
struct CardPack {
    TrapType trapType;
    int count;
};

/// What the wishing pool draws: three packs at a time.
namespace WishingPoolCalc {

/// Returns barricades, a trap for walls and one for the floor, from the player's own traps if they have some.
std::vector<CardPack> GetFirstRandomCard();
/// Returns random packs, of which at most one comes from outside the player's collection.
std::vector<CardPack> GetRandomCard();

}  // namespace WishingPoolCalc
