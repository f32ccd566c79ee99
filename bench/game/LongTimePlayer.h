#pragma once

struct PlayerDataStruct;

/// Gives the player 500 items and all levels, cards, heroes and talents.
void PlayForYears(PlayerDataStruct& data);
