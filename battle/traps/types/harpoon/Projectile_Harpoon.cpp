/*
 * Flies a harpoon on a rope and, once it has hooked a unit, drags that unit and a chain of others
 * to the trap. An empty flagTime means flight; Hook sets it, and from then on OnFrame calls Drag
 * instead of flying. targetUnits is the chain in order, the hooked unit first. Tie and Release
 * keep the pull counts of its units balanced, and Recycle lets go of whoever is left.
 */
#include "battle/traps/types/harpoon/Projectile_Harpoon.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/map/tiles/TileType.h"
#include "battle/traps/projectiles/StraightProjectile.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "battle/traps/types/harpoon/Trap_Harpoon.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "engine/base/Field.h"
#include "engine/physics/Collider.h"

namespace {

constexpr float RopeLength = 18.0f;
constexpr float AtTheTrap = 0.65f;

}  // namespace

void Projectile_Harpoon::Throw(Trap_Harpoon& trap, Vec2 ropeOffset, Vec2 direction) {
    SetSource(trap, trap.GetATK());
    offset = ropeOffset;
    flagTime.reset();
    isTrigger = false;
    figure->SetActive(true);
    Launch(TrapPoint(), direction);
    DrawRope();
}

void Projectile_Harpoon::Recycle() {
    Release(0);
    findUnitSet.clear();
    // The trap may be gone by now, which is one of the reasons for recycling.
    if (Trap_Harpoon* trap = Thrower()) trap->PullOver();
    StraightProjectile::Recycle();
}

Trap_Harpoon* Projectile_Harpoon::Thrower() const {
    return static_cast<Trap_Harpoon*>(SourceTrap());
}

Vec2 Projectile_Harpoon::TrapPoint() const {
    return Thrower()->FirePoint() + offset;
}

void Projectile_Harpoon::OnFrame() {
    // The thrower is tested first, because TrapPoint() dereferences it.
    if (!Thrower() || Distance(GetObject().Position(), TrapPoint()) >= RopeLength) return Recycle();
    flagTime ? Drag() : StraightProjectile::OnFrame();
    // The step above may have recycled the harpoon or lost the trap, and the rope can't be drawn
    // without it.
    if (Thrower()) DrawRope();
}

SweptProjectile::After Projectile_Harpoon::Meet(const Collider& collider) {
    IHittable* const target = FindFoe(collider);
    if (!target || !target->AsUnit()) return StraightProjectile::Meet(collider);
    Hook(*target->AsUnit());
    return After::Stops;
}

void Projectile_Harpoon::Hook(Unit& unit) {
    const Ref<Unit> life = unit;
    flagTime = GameManager::Instance().gameTime;
    figure->SetActive(false);
    HitTarget(unit);
    // The hit may have killed the unit. The chain then stays empty, and the next Drag recycles the
    // harpoon.
    if (!life || unit.IsDie() || !Thrower()) return;
    Tie(unit);
    for (int i = 0; i < Thrower()->extraLinkUnit; ++i) {
        constexpr Vec2 OneTile{MapConstants::TileSize, MapConstants::TileSize};
        // Looks around the last unit tied, not the first, and skips those already caught. With
        // extraLinkUnit at 2 the chain holds up to three units.
        Unit* const next = Thrower()->GetSingleUnit(targetUnits.back()->RootPosition(), OneTile, findUnitSet);
        if (!next) break;
        Tie(*next);
    }
}

void Projectile_Harpoon::Tie(Unit& unit) {
    // A count, not a flag, so that one harpoon letting go doesn't free a unit that another still
    // pulls.
    unit.SetBePullCount(unit.BePullCount() + 1);
    targetUnits.emplace_back(unit);
    findUnitSet.push_back(unit.uniqueId);
}

void Projectile_Harpoon::Release(std::size_t from) {
    for (; targetUnits.size() > from; targetUnits.pop_back()) {
        if (const Ref<Unit>& unit = targetUnits.back()) unit->SetBePullCount(unit->BePullCount() - 1);
    }
}

void Projectile_Harpoon::Drag() {
    const auto isGone = [](const Ref<Unit>& unit) { return !unit || unit->IsDie(); };
    // Cuts the chain at the first unit that is dead or gone, and frees all behind it: if the
    // second of three dies, only the first stays. If the first dies, nothing is left and the
    // harpoon recycles.
    Release(static_cast<std::size_t>(std::ranges::find_if(targetUnits, isGone) - targetUnits.begin()));
    Trap_Harpoon& trap = *Thrower();
    if (targetUnits.empty() || GameManager::Instance().gameTime - *flagTime >= trap.pullDuration)
        return Recycle();
    // A reference of its own, because the pull below may kill the unit; it is checked again after
    // that.
    const Ref<Unit> unit = targetUnits.front();
    const Vec2 place = unit->RootPosition(), way = TrapPoint() - place;
    const TileBase* const ground = MapController::Instance().field->GetTile(place.x, place.y);
    if (ground && ground->tileType == TileType::Lava) return Recycle();

    GetObject().SetPosition(place);
    trap.OnPullUnit(way, *unit);
    // The rope ends within the trap's wall, so it is the near side of the unit's body that arrives there.
    if (unit && !isTrigger &&
        Distance(TrapPoint(), unit->RealPosition()) - unit->BeAttackDisance() <= AtTheTrap) {
        // Set before the call, so the arrival is reported once per throw, though the drag goes on.
        isTrigger = true;
        trap.OnUnitTriggerOrigin(*unit);
    }
    DragLinks();
}

void Projectile_Harpoon::DragLinks() {
    // Pulls each link towards the one before it. Both are checked on every step, since a pull may
    // remove a unit.
    for (std::size_t i = 1; i < targetUnits.size() && targetUnits[i - 1] && targetUnits[i]; ++i)
        Thrower()->OnPullUnit(targetUnits[i - 1]->RootPosition() - targetUnits[i]->RootPosition(),
                              *targetUnits[i]);
}

void Projectile_Harpoon::DrawRope() {
    rope->points.assign({TrapPoint() + figure->LocalPosition()});
    // In flight the rope ends at the harpoon's figure; after the hook it runs through the chained
    // units.
    if (!flagTime) rope->points.push_back(figure->Position());
    for (const Ref<Unit>& unit : targetUnits) {
        if (unit) rope->points.push_back(unit->stateSystem->Position());
    }
}
