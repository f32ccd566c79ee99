#pragma once

#include <vector>

#include "battle/modes/endless/WishingPoolCalc.h"

/// What the wishing pool offers in one run, and the trade between it and the run's card bag.
class WishingPoolOffer {
public:
    static constexpr int maxBagCount = 10;

    struct Pack {
        CardPack cards;
        bool isMark = false;  // bought
    };
    enum class Sale { Done, Gone, BagFull, TooDear };

    /// Must be called whenever the player opens the pool. Draws the first offer, and fits the price of a
    /// redraw to the buffs.
    void Open();
    const std::vector<Pack>& Packs() const { return packs; }
    /// Returns whether any of the first packs is left. They cost nothing until the first redraw, which costs
    /// nothing either and takes them away.
    bool HasGifts() const;
    int PriceOf(const Pack& pack) const;
    int RedrawPrice() const { return firstFree ? 0 : priceRWP; }
    /// Redraws the offer; returns false when the player can't pay.
    bool RefreshWishingPool();
    Sale Buy(std::size_t index);

    /// Returns how many kinds of traps fit into the bag.
    static int BagCount();
    static int CardsOf(TrapType trap);
    static void Sell(TrapType trap, int count);

private:
    static constexpr int PlainRedrawPrice = 800;

    void Offer(const std::vector<CardPack>& drawn);

    std::vector<Pack> packs;
    int priceRWP = PlainRedrawPrice;
    bool firstFree = true;
};
