#include "battle/modes/dungeon/CardMode.h"

#include "data/tables/LevelSheets.h"

BattleSetup CardMode::ChooseLevel() {
    return SetupOfLevel<CardModeLevels>();
}
