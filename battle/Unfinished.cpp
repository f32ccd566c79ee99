// Stands in for what has been declared and isn't written yet, so that everything else links. The real ones
// take its place as they come; then this file goes.

#include "battle/units/ActorManager.h"
#include "battle/units/UnitHpBar.h"

#define UNFINISHED __attribute__((weak))

UNFINISHED Trap* ActorManager::GetTrap(TrapType, Vec2) {
    return nullptr;
}
UNFINISHED UnitHpBar::UnitHpBar(Object& rootNode, BarStyle barStyle, bool)
    : barStyle(barStyle), barDefaultWidth(1.0f), transform(&rootNode), bg(nullptr), bar(nullptr) {}
UNFINISHED void UnitHpBar::Show() {}
UNFINISHED void UnitHpBar::Hide() {}
UNFINISHED void UnitHpBar::SetAlpha(float newAlpha) {
    alpha = newAlpha;
}
UNFINISHED void UnitHpBar::SetProgress(float) {}
