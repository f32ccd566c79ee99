/*
 * Resolves a projectile's name: a registered address wins, then a template of that name; empty
 * means neither.
 */
#include "battle/traps/projectiles/ProjectileManager.h"

#include "engine/scene/Template.h"

std::string ProjectileManager::AddressOf(std::string_view name) const {
    const std::string registered = BasePool::AddressOf(name);
    if (!registered.empty()) return registered;
    return HasTemplate(name) ? std::string(name) : "";
}
