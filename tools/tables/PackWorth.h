#pragma once

#include "data/tables/PackSheets.h"
#include "data/tables/TBDataManager.h"

/// What the shop asks for the pack's contents, where they are cheapest, in percent of the gems that it sells
/// for the pack's price. When the contents depend on the player's cards, the least of them count.
int PackWorth(const TBDataManager& tables, const PackSheet& pack);
