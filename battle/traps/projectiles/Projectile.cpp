/*
 * Holds what projectiles share: their source, their blow, the way back to the pool and the test
 * for the field's edge. `SetSource` stores both the trap and a blow worked out at launch.
 * `HitTarget` goes through the trap while it exists and falls back on that blow later.
 */
#include "battle/traps/projectiles/Projectile.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "data/formulas/AllAbility.h"
#include "engine/base/Random.h"

void Projectile::SetSource(Trap& trap, float value) {
    sourceTrap = trap;
    blow = trap.Blow(value);
}

Trap* Projectile::SourceTrap() const {
    return static_cast<Trap*>(sourceTrap.Get());
}

void Projectile::Recycle() {
    if (!GetObject().IsActiveSelf()) return;
    // Cleared before the return, or the next borrower would strike for the old trap.
    sourceTrap = nullptr;
    blow = {};
    ProjectileManager::Instance().Recycle(pool, *this);
}

int Projectile::DrawPiercing() {
    const float chance = AllAbility::ProjectilePenetrationProbability();
    // The test against 0 matters since a draw of exactly 0 would pass `<=` without any talent.
    return chance > 0.0f && GameRandom().Value() <= chance ? 1 : 0;
}

void Projectile::HitTarget(IHittable& target) {
    if (Trap* const trap = SourceTrap()) return trap->Hit(*this, target);
    blow.Deal(target);
}

bool Projectile::IsOutsideField() const {
    const MapController* const battle = MapController::FindInstance();
    if (!battle || !battle->field) return true;
    constexpr float Tile = MapConstants::TileSize;
    // Leaves a margin of one tile on each side: a field 10 tiles wide gets a rectangle 12 wide
    // that begins at -1.
    const Rect around{-Tile, -Tile, static_cast<float>(battle->field->Width() + 2) * Tile,
                      static_cast<float>(battle->field->Height() + 2) * Tile};
    return !around.Contains(GetObject().Position());
}
