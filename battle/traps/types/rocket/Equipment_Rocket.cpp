/*
 * Tells the `GameManager` when a rocket trap learns a trait above tier 3; lower tiers pass without
 * effect.
 */
#include "battle/traps/types/rocket/Equipment_Rocket.h"

#include "core/state/GameManager.h"

void Equipment_Rocket::LoadThirdEntry() {
    Outer().OnUpgradeCharacter += {this, [](int tier, int) {
                                       if (tier > 3)
                                           GameManager::Instance().TrapUltimateCCReduce(TrapType::Rocket);
                                   }};
}
