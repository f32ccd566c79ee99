#include "battle/BattlePages.h"

BattlePages& GetBattlePages() {
    static BattlePages pages;
    return pages;
}
