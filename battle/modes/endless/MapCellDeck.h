#pragma once

#include <vector>

#include "battle/modes/endless/MapCell.h"

/// Offers three map pieces at a time. None comes twice before the deck has run low.
class MapCellDeck {
public:
    /// The next offer. Pieces that can't be read are logged and left out for good.
    void Draw();
    const std::vector<MapCell>& Offer() const { return selectMapCells; }

    /// The player is asked to choose: three redraws the first time, one later.
    void BeginChoice();
    int RedrawsLeft() const { return refreshTimes; }
    int MostRedraws() const;
    /// In gems, though a video is all that is ever asked for; 0: free.
    int RedrawCost() const;
    /// False when none is left.
    bool DoRefresh();

private:
    void Refill();

    std::vector<const MapCellSheet*> mapCellSheetsBuffer;
    std::vector<const MapCellSheet*> broken;
    std::vector<MapCell> selectMapCells;
    int choices = 0;
    int refreshTimes = 0;
};
