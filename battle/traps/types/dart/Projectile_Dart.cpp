/*
 * Picks a dart's sprite by skin number and leaves the outcome of a hit to its trap.
 */
#include "battle/traps/types/dart/Projectile_Dart.h"

#include "battle/traps/types/dart/Trap_Dart.h"
#include "engine/draw/SpriteRenderer.h"

void Projectile_Dart::SetSkin(int num) {
    GetObject().FindInChildren<SpriteRenderer>()->sprite = sprites.at(static_cast<std::size_t>(num));
}

void Projectile_Dart::HitTarget(IHittable& target) {
    if (trap) trap->Hit(target);
}
