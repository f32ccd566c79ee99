#include "meta/events/pass/BattlePassSystem.h"

void BattlePassSystem::Init() {}

bool BattlePassSystem::IsUnLockPass() {
    return false;
}

bool BattlePassSystem::IsGoldPass() {
    return false;
}

void BattlePassSystem::AddBattlePassExp(int) {}
