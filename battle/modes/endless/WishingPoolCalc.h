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

/// Barricades, a trap for walls and one for the floor; the player's own where he has some.
std::vector<CardPack> GetFirstRandomCard();
/// At most one pack is drawn from outside the player's collection.
std::vector<CardPack> GetRandomCard();

}  // namespace WishingPoolCalc
