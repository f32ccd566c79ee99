#include "battle/traps/projectiles/Projectile.h"

#include "battle/traps/projectiles/ProjectileManager.h"

void Projectile::Recycle() {
    ProjectileManager::Instance().Recycle(pool, *this);
}
