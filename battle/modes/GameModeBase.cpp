#include "battle/modes/GameModeBase.h"

#include "core/GameManager.h"

float GameModeBase::ShowTimeNum() const {
    return GameManager::Instance().inGameTime;
}
