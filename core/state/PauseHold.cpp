#include "core/state/PauseHold.h"

#include <utility>

#include "core/state/GameManager.h"

PauseHold& PauseHold::operator=(PauseHold&& other) noexcept {
    if (this == &other) return *this;
    Release();
    holds = std::move(other.holds);
    return *this;
}

void PauseHold::Release() {
    const std::shared_ptr<int> count = std::exchange(holds, {}).lock();
    if (!count || --*count > 0) return;
    if (GameManager* game = GameManager::FindInstance()) game->ChooseSpeed(game->nowSpeedType);
}
