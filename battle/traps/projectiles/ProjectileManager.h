#pragma once

#include <concepts>
#include <string>
#include <string_view>

#include "battle/traps/projectiles/Projectile.h"
#include "core/pools/BasePool.h"

/// Lends projectiles by the names in `ProjectileDefine`, which are those of their templates.
///     if (auto* dart =
///     ProjectileManager::Instance().Get<Projectile_Dart>(ProjectileDefine::PROJECTILE_DART)) …
class ProjectileManager final : public BasePool<ProjectileManager> {
public:
    ProjectileManager() { poolName = "ProjectilePool"; }

    /// Returns an active projectile; null, after an error in the log, when there is no such template.
    template <std::derived_from<Projectile> T>
    T* Get(std::string_view name) {
        T* const projectile = GetObject<T>(name);
        if (projectile && projectile->pool != name) projectile->pool = name;
        return projectile;
    }

private:
    std::string AddressOf(std::string_view name) const override;
};
