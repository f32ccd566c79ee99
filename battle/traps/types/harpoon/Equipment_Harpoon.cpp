/*
 * Adds to the harpoon's pull damage and to its number of extra links.
 */
#include "battle/traps/types/harpoon/Equipment_Harpoon.h"

#include "engine/base/Numbers.h"

void Equipment_Harpoon::LoadSecondEntry() {
    Outer().pullDamageMultiplier += eSheet->arg2;
}

void Equipment_Harpoon::LoadThirdEntry() {
    Outer().extraLinkUnit += Truncate(eSheet->arg3);
}
