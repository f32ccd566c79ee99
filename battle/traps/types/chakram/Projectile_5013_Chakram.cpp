/*
 * Flies a blade from bounce to bounce until its bounces or its time run out. OnFrame sweeps it
 * along its wobbling heading, and Meet sorts what it touches into walls, for BounceOff, and
 * targets, for Cut. Both count the bounce first and then look for the next enemy to turn to; Cut
 * may split the blade instead. All of them work on `flight`, which Init must fill before the blade
 * moves.
 */
#include "battle/traps/types/chakram/Projectile_5013_Chakram.h"

#include "battle/IHittable.h"
#include "battle/traps/Trap.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/chakram/Trap_5013_Chakram.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr float RecycleTime = 5.0f;  // seconds after its last bounce
constexpr Vec2 FindRange{3.0f, 3.0f};
constexpr int MissedAllAchievement = 4208;

}  // namespace

// The whole flight is replaced, so a blade from the pool brings no old counts or timers along.
// Speed is read here and must be set before.
void Projectile_5013_Chakram::Init(Vec2 from, Vec2 direction, int bounceNum, int splitNum,
                                   TrapUsableRange reach) {
    flight = {direction, direction, Speed, bounceNum, splitNum, reach};
    Begin(from);
}

void Projectile_5013_Chakram::Recycle() {
    // Asked before the base class recycles the blade, so that one already put away is not counted
    // as a miss. Breakable things count as hits here, too.
    if (IsActive() && flight.hitEnemyCount == 0)
        AchievementSystem::AccomplishAchievemnt(MissedAllAchievement);
    Projectile::Recycle();
}

// ---- Its flight

void Projectile_5013_Chakram::OnFrame() {
    if (Time().delta <= 0.0f) return;
    // The clock starts with the first bounce; until then this limit does not apply.
    if (flight.hitCount > 0) flight.sinceBounce += Time().delta;
    if (flight.sinceBounce >= RecycleTime) return Recycle();
    Twirl(-1920.0f);
    flight.heading = Wobble();
    Sweep(flight.heading * (flight.MoveSpeed * Time().delta));
}

Vec2 Projectile_5013_Chakram::Wobble() {
    flight.dirVariationTimer += Time().delta;
    if (flight.dirVariationTimer > flight.dirVariationTime) {
        // The angle grows with the bounces: none before the first, and up to 1.4 radians, about 80
        // degrees, to either side after two.
        flight.dirVariationAngle = GameRandom().Range(-0.7f, 0.7f) * static_cast<float>(flight.hitCount);
        flight.dirVariationTime = GameRandom().Range(0.5f, 1.5f);
        flight.dirVariationTimer = 0.0f;
    }
    // Half a sine wave starts and ends at zero, so the heading does not jump when a new angle is
    // drawn.
    const float swing = std::sin(Pi * flight.dirVariationTimer / flight.dirVariationTime);
    return Rotated(flight.dir, flight.dirVariationAngle * swing * RadiansToDegrees);
}

// ---- Its bounces

/// A wall that can be broken counts twice: as a wall, and as a target.
SweptProjectile::After Projectile_5013_Chakram::Meet(const Collider& collider) {
    IHittable* const target = FindHittable(collider);
    const bool isWall = IsWall(collider), isTarget = target && !target->IsDie() && !IsBarricade(collider);
    if (!isWall && !isTarget) return After::FliesOn;
    // A cut may end this blade, so its members are read again only if the ref still holds.
    const Ref<Projectile> life = this;
    if (isWall) BounceOff(collider);
    // The wall's bounce is already counted here. A breakable wall met on the last bounce therefore
    // ends the flight without being cut.
    if (isTarget && flight.hitCount < flight.bounceNum) Cut(*target, isWall);
    if (life && flight.hitCount >= flight.bounceNum) Recycle();
    return After::Stops;
}

void Projectile_5013_Chakram::CountBounce() {
    ++flight.hitCount;
    flight.sinceBounce = 0.0f;
    // A whole period more makes the next Wobble draw a new angle, which then fits the new count.
    flight.dirVariationTimer += flight.dirVariationTime;
}

/// Turns the blade off a wall. It steps back and parts from the wall at once, so that neither its wobble nor
/// the seam to the next wall lets it in.
void Projectile_5013_Chakram::BounceOff(const Collider& wall) {
    CountBounce();
    ShowSpark(wall);
    GetObject().SetPosition(GetObject().Position() - flight.heading * 0.02f);
    PartFrom(wall);
    Turn(FindMonsterByRange(nullptr), false);
}

void Projectile_5013_Chakram::Cut(IHittable& target, bool hasTurned) {
    // Counted before the hit, because the trap reads Bounces() to find its strong hit: the first
    // bounce is number 1.
    CountBounce();
    ++flight.hitEnemyCount;
    const Unit* const unit = target.AsUnit();
    if (!unit) EffectManager::Instance().PlayEffect(EffectDefine::EF_HIT_PHYSICAL, figure->Position());
    const Ref<Projectile> life = this;
    HitTarget(target);
    if (!life) return;
    if (hasTurned) flight.dir = -flight.dir;  // else the second turn would lead into the wall
    const Unit* const next = FindMonsterByRange(unit);
    flight.SplitNum > 1 && SourceTrap() ? Split(next, unit != nullptr) : Turn(next, unit != nullptr);
}

// The pieces get a split number of 0, so they don't split again, and they start with fresh
// bounces. With an enemy in sight they all head straight for it and part at first only by the
// speed that Turn draws. Cut has checked that the trap is there; the cast needs it to be a
// Trap_5013_Chakram. This blade is recycled even if the pool runs out halfway.
void Projectile_5013_Chakram::Split(const Unit* next, bool isOffUnit) {
    auto& trap = static_cast<Trap_5013_Chakram&>(*SourceTrap());
    for (int i = 0; i < flight.SplitNum; ++i) {
        Projectile_5013_Chakram* const blade = trap.GenerateProjectile(GetObject().Position(), flight.dir, 0);
        if (!blade) break;
        blade->TouchLike(*this);
        blade->Turn(next, isOffUnit);
    }
    Recycle();
}

/// Turns the blade to the next enemy. With none in sight it flies anywhere off a unit, and back off
/// everything else.
void Projectile_5013_Chakram::Turn(const Unit* next, bool isOffUnit) {
    if (next) {
        flight.dir = (next->RealPosition() - GetObject().Position()).Normalized();
    } else if (isOffUnit) {
        const float x = GameRandom().Range(-1.0f, 1.0f);
        flight.dir = Vec2{x, GameRandom().Range(-1.0f, 1.0f)}.Normalized();
    } else {
        flight.dir = -flight.dir;
    }
    // A Speed of 10 gives 7 to 10 after a turn.
    flight.MoveSpeed = GameRandom().Range(0.7f, 1.0f) * Speed;
}

// Leaves out the unit just struck, or nobody when that is null. The ray comes last, after the
// cheaper tests, and must meet nothing that blocks units between blade and enemy.
Unit* Projectile_5013_Chakram::FindMonsterByRange(const Unit* struck) const {
    const Vec2 place = GetObject().Position();
    return Trap::GetEntityWithRectangle<Unit>(place, FindRange, ActorDefine::TRAP_ATK_LAYER, [&](Unit& unit) {
        if (&unit == struck || !IsFoe(unit, flight.reach) || Unit::IsNeglectfulUnit(unit)) return false;
        const Vec2 way = unit.RealPosition() - place;
        return Physics::CastRay(place, way, way.Length(), ActorDefine::BLOCK_UNIT_LAYER).empty();
    });
}
