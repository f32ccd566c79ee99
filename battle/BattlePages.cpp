#include "battle/BattlePages.h"

#include "battle/modes/BattleScreens.h"

BattlePages& GetBattlePages() {
    static BattlePages pages = BattleScreens::Pages();
    return pages;
}
