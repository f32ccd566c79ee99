/*
 * Works out one beam anew in each frame and deals its damage. Shine sets the order: Place gives
 * start and direction, FindWall the free length, FindTargets and FindScatterUnits whom it meets,
 * Draw what is seen, and Tick strikes once the trap's timer has run out. Later steps read what
 * earlier ones stored, so they can't be swapped. The timer, angle and tuning belong to the trap,
 * while the charge belongs to the beam and outlives the frame.
 */
#include "battle/traps/types/laser/Projectile_5028_Laser.h"

#include <algorithm>
#include <ranges>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/types/laser/Projectile_5028_LaserScatter.h"
#include "battle/traps/types/laser/Trap_5028_Laser.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"

void Projectile_5028_Laser::OnCreate() {
    light = GetObject().FindInChildren<Projectile_5028_LaserScatter>();
}

void Projectile_5028_Laser::Init(Trap_5028_Laser& trap, bool isPlus) {
    sourceTrap = &trap;
    isLaserPlus = isPlus;
    // The colour is fixed here, so a beam has to be set up anew to change it; at() throws for an
    // index outside the table.
    light->colors = Projectile_5028_SO::colorSave.at(trap.laserColorIdx);
    SwitchOff();
    // A null unit clears the charge that the beam may still have from earlier use.
    UpdateLastFirstHitUnit(nullptr);
}

void Projectile_5028_Laser::SwitchOff() {
    light->Clear();
}

void Projectile_5028_Laser::Shine() {
    Place();
    // Without a wall the limit lies a tile beyond the reach, so that a target touched by the end
    // of the box still counts although its position is farther off.
    const float free = FindWall().value_or(sourceTrap->tuning.length + MapConstants::TileSize);
    FindTargets(free);
    FindScatterUnits();
    Draw(sourceTrap->CanPenetrate() || targets.empty() ? free : targets.front().distance);
    // While it meets no target the interval stays over, so the next one is struck at once.
    if (sourceTrap->attackTimer <= 0.0f && !targets.empty()) Tick();
}

// ---- What it meets

void Projectile_5028_Laser::Place() {
    constexpr Vec2 Apart{0.2f, 0.12f};
    offsetDir = Rotated(sourceTrap->trapOrientation, sourceTrap->attackAngle);
    glowPoint = sourceTrap->RealCenter() + offsetDir * MapConstants::TileHalfSize;
    // Facing right, the plus beam lies 0.12 lower and the other 0.12 higher; facing up, they lie
    // 0.2 to either side.
    if (sourceTrap->HasLaserPlus())
        glowPoint += Vec2{offsetDir.y, -offsetDir.x} * (isLaserPlus ? Apart : -Apart);
}

/// Returns the distance to the first wall; nullopt without one. The trap's own wall doesn't count, nor do
/// barricades that can carry traps.
std::optional<float> Projectile_5028_Laser::FindWall() const {
    // The ray starts at the trap's centre, half a tile behind glowPoint, and is longer by that
    // much.
    const float length = sourceTrap->tuning.length + MapConstants::TileHalfSize;
    for (const PhysicsHit& hit :
         Physics::CastRay(sourceTrap->RealCenter(), offsetDir, length, ActorDefine::WALL_LAYER)) {
        const Object& wall = hit.collider->GetObject();
        if (&wall == &sourceTrap->tileBase->GetObject()) continue;
        const Trap* const barricade = wall.Find<Trap>();
        if (!barricade || !barricade->GetTier(4, 1)) return Distance(glowPoint, hit.point);
    }
    return std::nullopt;
}

void Projectile_5028_Laser::FindTargets(float upTo) {
    constexpr float Width = 0.45f;
    const float length = std::min(sourceTrap->tuning.length, upTo);
    targets.clear();
    // The length is the box's second side, so its angle is counted from straight up: a beam to the
    // right, at 0 degrees, needs a box turned by -90.
    for (const PhysicsHit& hit :
         Physics::OverlapBox(glowPoint + offsetDir * (0.5f * length), {Width, length},
                             AngleOf(offsetDir) - 90.0f, ActorDefine::TRAP_ATK_LAYER)) {
        IHittable* const target = FindHittable(*hit.collider);
        if (!target || (target->AsUnit() && !sourceTrap->MatchUnit(*target))) continue;
        const float distance = Distance(glowPoint, target->RealPosition());
        if (distance < upTo) targets.push_back({target, distance});
    }
    // Equal distances are settled by id, so the order doesn't depend on how the physics query
    // lists its hits.
    std::ranges::sort(targets, {}, [](const ShortDistanceBackValue& each) {
        return std::pair(each.distance, each.hittable->UniqueId());
    });
    if (!sourceTrap->CanPenetrate() && targets.size() > 1) targets.resize(1);

    // The first unit may stand behind targets that are no units. Without one, firstHitDistance
    // keeps its old value, but scatterUnits is then empty and nobody reads it.
    const auto first =
        std::ranges::find_if(targets, [](const auto& each) { return each.hittable->AsUnit() != nullptr; });
    firstHitUnit = first == targets.end() ? nullptr : first->hittable->AsUnit();
    if (firstHitUnit) firstHitDistance = first->distance;
}

void Projectile_5028_Laser::FindScatterUnits() {
    scatterUnits.clear();
    if (!sourceTrap->CanScatter() || !firstHitUnit) return;
    Trap::HitUnitWithCirle<Unit>(firstHitUnit->RealPosition(), MapConstants::TileSize,
                                 ActorDefine::ENEMY_LAYER, [this](Unit& unit) {
                                     if (&unit != firstHitUnit.Get()) scatterUnits.emplace_back(unit);
                                 });
}

/// Draws the beam from the trap's crystal down to the height of the units' chests.
void Projectile_5028_Laser::Draw(float length) {
    constexpr std::size_t MostShown = 20;
    constexpr Vec2 Chest{0.0f, 0.25f};
    const Vec2 aside = glowPoint - (sourceTrap->RealCenter() + offsetDir * MapConstants::TileHalfSize);
    const Vec2 from = sourceTrap->Figure().BonePosition("arm") + aside,
               to = glowPoint + offsetDir * length + Chest;
    light->Clear();
    light->AddFlare(from);
    light->AddRay(from, to, 1.0f);
    // Distances count from glowPoint, while the drawn ray is reckoned from half a tile farther
    // back: a target 3 half tiles away on a beam of 7 gets its flare at 4/8, half way.
    for (std::size_t i = 0; sourceTrap->CanPenetrate() && i < std::min(targets.size(), MostShown); ++i)
        light->AddFlare(
            Lerp(from, to,
                 (targets[i].distance + MapConstants::TileHalfSize) / (length + MapConstants::TileHalfSize)));
    for (std::size_t i = 0; i < std::min(scatterUnits.size(), MostShown); ++i)
        light->AddRay(firstHitUnit->RealPosition() + Chest, scatterUnits[i]->RealPosition() + Chest, 0.5f);
}

// ---- Its strikes

void Projectile_5028_Laser::Tick() {
    sourceTrap->attackTimer = sourceTrap->tuning.attackGap;
    for (const auto& [target, distance] : targets) {
        // An earlier blow or explosion of this same tick may already have killed it.
        if (!target || target->IsDie()) continue;
        Unit* const unit = target->AsUnit();
        const bool mayExplode = unit && unit == firstHitUnit.Get() && sourceTrap->CanExplode();
        Strike(*target, ValueAt(distance), sourceTrap->CanPenetrate());
        if (mayExplode && unit->IsDie()) Explode(*unit);
    }
    for (const Ref<Unit>& unit : scatterUnits) {
        if (unit && !unit->IsDie() && sourceTrap->Reaches(*unit))
            Strike(*unit, ValueAt(firstHitDistance) * sourceTrap->tuning.scatterShare, false);
    }
    // Counted after the strikes, so a charge gained now shows in the next tick; a tick without a
    // unit leaves the charge alone.
    if (firstHitUnit != nullptr) UpdateLastFirstHitUnit(firstHitUnit);
}

float Projectile_5028_Laser::ValueAt(float distance) const {
    // With 0.1 lost per tile, 3 tiles leave 0.7; growth of 0.2 at level 2 gives 1.4, so an attack
    // of 100 strikes for 98.
    const float weakRate = 1.0f - distance / MapConstants::TileSize * sourceTrap->weakRateMinus;
    const float charge = 1.0f + sourceTrap->tuning.chargeGrowth * static_cast<float>(chargeLevel);
    return std::max(1.0f, sourceTrap->GetATK() * weakRate * charge);
}

/// Hits a target. When the beam hits many, only few of them show it.
void Projectile_5028_Laser::Strike(IHittable& target, float value, bool isAmongMany) const {
    constexpr float ShownPercent = 5.0f;
    const TrapBlow strike = sourceTrap->Blow(value);
    const float damage = CalcUtility::GetDamage(target, value, strike.attackType, strike.damageSource);
    target.BeAttack(damage, UnitDeathReason::Damage, nullptr, &strike.record, isAmongMany, ShownPercent);
}

/// Lets a killed unit explode, with the plain attack of its own kind.
void Projectile_5028_Laser::Explode(const Unit& unit) const {
    const float side = sourceTrap->tuning.explodeArea;
    // The dead unit's own attack value counts here, without the beam's distance or charge.
    const TrapBlow blast = sourceTrap->Blow(unit.unitSheet->attack);
    EquipmentBlows::ExplosionCue(unit.RealPosition(), EffectDefine::EF_EXPLODE_ROCKET);
    Trap::HitUnitWithRectangle<IHittable>(
        unit.RealPosition(), {side, side}, ActorDefine::ENEMY_LAYER, [&](IHittable& target) {
            target.BeAttack(blast.value, UnitDeathReason::Explode, nullptr, &blast.record);
        });
}

void Projectile_5028_Laser::UpdateLastFirstHitUnit(Ref<Unit> unit) {
    // A new unit starts at 0. With chargeStart 2 and chargeMax 3, the second and third ticks on it
    // only count, the fourth to sixth raise the level to 1, 2 and 3, and there it stays.
    if (!unit || unit != lastFirstHitUnit) {
        lastFirstHitUnit = unit;
        lastFirstHitUnitHurtTimes = chargeLevel = 0;
    } else if (++lastFirstHitUnitHurtTimes > sourceTrap->tuning.chargeStart) {
        chargeLevel = std::min(chargeLevel + 1, sourceTrap->tuning.chargeMax);
    }
}
