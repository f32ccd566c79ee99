#pragma once

#include <vector>

#include "battle/modes/endless/MapCell.h"

/// Offers three map pieces at a time. No piece comes twice before the deck has run low.
class MapCellDeck {
public:
    /// Draws the next offer. Pieces that can't be read are logged and left out for good.
    void Draw();
    const std::vector<MapCell>& Offer() const { return selectMapCells; }

    /// Must be called when the player is asked to choose. Allows three redraws the first time, one later.
    void BeginChoice();
    int RedrawsLeft() const { return refreshTimes; }
    int MostRedraws() const;
    /// Returns the price of a redraw in gems, 0 when it is free. The gems are only shown: players pay with a
    /// video.
    int RedrawCost() const;
    /// Redraws the offer; returns false when no redraw is left.
    bool DoRefresh();

private:
    void Refill();

    std::vector<const MapCellSheet*> mapCellSheetsBuffer;
    std::vector<const MapCellSheet*> broken;
    std::vector<MapCell> selectMapCells;
    int choices = 0;
    int refreshTimes = 0;
};
