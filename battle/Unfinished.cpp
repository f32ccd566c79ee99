// Stands in for what has been declared and isn't written yet, so that everything else links. The real ones
// take its place as they come; then this file goes.

#include "battle/units/ActorManager.h"

#define UNFINISHED __attribute__((weak))

UNFINISHED Trap* ActorManager::GetTrap(TrapType, Vec2) {
    return nullptr;
}
