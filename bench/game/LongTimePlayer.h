#pragma once

struct PlayerDataStruct;

/// Everything won and owned: 500 items, all cards, heroes, talents and levels.
void PlayForYears(PlayerDataStruct& data);
