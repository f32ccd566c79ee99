/*
 * Each entry adds whole links to extraLinkUnit, so the two together add up.
 */
#include "battle/traps/types/bola/Equipment_Bola.h"

#include "engine/base/Numbers.h"

void Equipment_Bola::LoadSecondEntry() {
    Outer().extraLinkUnit += Truncate(eSheet->arg2);
}

void Equipment_Bola::LoadThirdEntry() {
    Outer().extraLinkUnit += Truncate(eSheet->arg3);
}
