/*
 * Narrows the search to breakable walls while the map has some. Without them, or under Chaos or
 * BeBewitched, Unit's own search does the work.
 */
#include "battle/units/types/fighters/Unit_Grubber.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile_Destroyable.h"
#include "battle/units/UnitStateSystem.h"
#include "engine/physics/Physics.h"

void Unit_Grubber::Scout() {
    if (stateSystem->IsBringState(StateType::Chaos | StateType::BeBewitched)) return Unit::Scout();
    if (!IsLookingForTarget()) return;
    if (!MapController::Instance().field->IsDestroyableWallExists()) return Unit::Scout();
    const bool isEnemy = GetCampType() == CampType::Enemy;
    for (const PhysicsHit& hit : Physics::OverlapCircle(RealPosition(), scoutRadius, targetLayer)) {
        IHittable* const found = FindHittable(*hit.collider);
        if (!found || found->IsDie()) continue;
        const auto* const breakable = dynamic_cast<const Tile_Destroyable*>(found);
        const bool isFoe = found->GetCampType() != GetCampType() && found->IsTargetable();
        // A breakable wall passes whatever its camp. Anything else must be a targetable foe and,
        // for an enemy unit, breakable as well.
        if (!(breakable && breakable->IsWall()) && !(isFoe && (breakable || !isEnemy))) continue;
        SetTargetHittable(found);
        // The first find that passes this test ends the search; if none does, the last one found
        // stays the target.
        if (DetectDistance(*found)) return;
    }
}
