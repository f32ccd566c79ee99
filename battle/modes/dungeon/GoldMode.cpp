#include "battle/modes/dungeon/GoldMode.h"

#include "data/tables/LevelSheets.h"

BattleSetup GoldMode::ChooseLevel() {
    return SetupOfLevel<GoldModeLevels>();
}
