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

    /// Whenever the player comes: the first offer is drawn, and the price of a redraw follows the buffs.
    void Open();
    const std::vector<Pack>& Packs() const { return packs; }
    /// Nothing until the first redraw.
    int PriceOf(const Pack& pack) const;
    int RedrawPrice() const { return firstFree ? 0 : priceRWP; }
    /// False when it is too dear.
    bool RefreshWishingPool();
    Sale Buy(std::size_t index);

    /// How many kinds of traps the bag takes.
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
