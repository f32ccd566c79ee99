/*
 * Offers helpers that units share for summoning, looking around and attacking. They keep no state
 * of their own: what they need comes from the arguments, the running battle, the data tables and
 * physics queries. The summoning helpers build on Summon, whose null result SummonGuarded and
 * ShareProgress accept, so callers can chain them without a check. Distances are in world units
 * unless a parameter is given in tiles.
 */
#include "battle/units/types/Tricks.h"

#include <algorithm>
#include <cmath>

#include "battle/BattleContext.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"

namespace Tricks {

namespace {
constexpr float FeelerRadius = 0.2f;
}

// ---- Summoning

Unit* Summon(UnitType type, Vec2 place) {
    MapController* const battle = MapController::FindInstance();
    const UnitSheet* const row = DataManager::Instance().GetUnitSheetByType(type);
    if (!battle || battle->isFinal || !row) return nullptr;
    return battle->SpawnMonsterByPosition(*row, place, 0, nullptr, true);
}

Unit* SummonGuarded(UnitType type, Vec2 place, Vec2 guarded) {
    constexpr int FramesOfGrace = 10;
    Unit* const unit = Summon(type, place);
    // Setting the counter below zero is what delays the portal: it has ten frames to make up
    // first.
    if (unit && IsPortalAt(guarded)) unit->curTick = -FramesOfGrace;
    return unit;
}

void ShareProgress(const Unit& parent, Unit* young) {
    if (young) young->pathFinder->CopyCardModeFlowFieldProgess(parent.pathFinder->CardModeFlowFieldProgess());
}

UnitType TypeOfRow(int unitSheetId) {
    return DataManager::Instance().GetUnitTypeById(unitSheetId);
}

Vec2 RingPoint(const Unit& center, int index, int count) {
    const Vec2 from = center.RealPosition();
    // With a count of 4, index 1 gives 90 degrees, which is straight up. The count must not be 0.
    const Vec2 way = Rotated({1.0f, 0.0f}, 360.0f / static_cast<float>(count) * static_cast<float>(index));
    // Sweeps a circle instead of a thin ray, so gaps narrower than 0.4 count as blocked.
    const PhysicsHits hits = Physics::CastCircle(from, FeelerRadius, way, MapConstants::TileSize,
                                                 ActorDefine::BLOCK_UNIT_LAYER | ActorDefine::LAVA_OR_WATER);
    return from + way * (hits.empty() ? MapConstants::TileSize : hits.front().distance);
}

Vec2 Scatter(Vec2 center, float radius) {
    // Drawn in a statement of its own, because the order of two draws among the arguments of one
    // call would be unspecified.
    const float degrees = GameRandom().Range(0.0f, 360.0f);
    // The square root spreads the places evenly over the area. A draw of 0.25 lands at half the
    // radius, and the circle within that holds a quarter of the area; without the root, places
    // would crowd round the middle.
    return center + Rotated({radius * std::sqrt(GameRandom().Value()), 0.0f}, degrees);
}

// ---- Who is near

Allies FindAllies(const Unit& caster, float tiles) {
    // This is the full width of the square: 3 tiles reach 1.5 tiles to each side.
    const float side = tiles * MapConstants::TileSize;
    const PhysicsHits hits =
        Physics::OverlapBox(caster.stateSystem->Position(), {side, side}, 0.0f, ActorDefine::ENEMY_LAYER);
    Allies allies;
    // Takes at most the first 20 hits. Others than allies use up places too and leave them null,
    // so callers must skip gaps rather than stop at the first.
    for (std::size_t i = 0; i < std::min(hits.size(), allies.size()); ++i) {
        IHittable* const found = FindHittable(*hits[i].collider);
        if (found && found->GetCampType() == caster.GetCampType()) allies[i] = found->AsUnit();
    }
    return allies;
}

bool IsBarricade(IHittable& hittable) {
    return hittable.DependenceObject().GetObject().HasTag(ActorDefine::BARRICADE_TAG);
}

IHittable* FindBarricade(Vec2 center, float radius) {
    IHittable* nearest = nullptr;
    for (const Crowd::Target& target : BattleContext::Current().crowd.Targets()) {
        if (!target.isBarricade || !target.hittable || target.hittable->IsDie()) continue;
        const float gap =
            Distance(center, target.hittable->RealPosition()) - target.hittable->BeAttackDisance();
        if (gap > radius) continue;
        // The radius shrinks to the best gap so far: after a barricade with a gap of 1.5, one at
        // 1.8 is skipped and one at 1.2 replaces it. Gaps are measured from the barricade's rim,
        // not from its middle.
        radius = gap;
        nearest = target.hittable.Get();
    }
    return nearest;
}

// ---- Blows and shots

Vec2 Muzzle(const Unit& shooter, Vec2 target) {
    // MoveTowards doesn't overshoot, so for a target nearer than the shooter's own radius the shot
    // begins at the target.
    return MoveTowards(shooter.RealPosition(), target, shooter.BeAttackDisance());
}

bool HasLineOfFire(const Unit& shooter, IHittable& target, float shortOf) {
    constexpr float Shortest = 0.08f;
    const Vec2 muzzle = Muzzle(shooter, target.RealPosition());
    const Vec2 way = target.RealPosition() - muzzle;
    const PhysicsHits hits = Physics::CastCircle(
        muzzle, FeelerRadius, way, std::max(way.Length() - shortOf, Shortest), ActorDefine::BLOCK_UNIT_LAYER);
    // The target may itself be on the blocking layer, so it doesn't count as an obstacle when it
    // is hit first.
    return hits.empty() || &hits.front().collider->GetObject() == &target.DependenceObject().GetObject();
}

void Explode(Unit& bomb, LayerMask layers) {
    const Vec2 center = bomb.RealPosition();
    Trap::HitUnitWithCirle<IHittable>(center, MapConstants::TileSize, layers, [&](IHittable& target) {
        // The bomb may be on the given layers too and must not hurt itself.
        if (&target == &bomb || target.IsDie()) return;
        target.BeAttack(CalcUtility::GetDamage(target, bomb.unitData.atk, AttackType::Physic, bomb.uniqueId),
                        UnitDeathReason::none, &bomb);
    });
    SoundManager::Instance().PlaySound(center, SoundDefine::explosion);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE, center);
}

bool IsPortalAt(Vec2 place) {
    const MapController* const battle = MapController::FindInstance();
    // The tile is null for places off the map, so these give false, as does a missing battle.
    const Tile* const tile = battle ? battle->field->GetTile(place.x, place.y) : nullptr;
    return tile && tile->tileType == TileType::Portal;
}

}  // namespace Tricks
