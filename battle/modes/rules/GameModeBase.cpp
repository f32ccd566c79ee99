#include "battle/modes/rules/GameModeBase.h"

#include "core/state/GameManager.h"

float GameModeBase::ShowTimeNum() const {
    return GameManager::Instance().inGameTime;
}
