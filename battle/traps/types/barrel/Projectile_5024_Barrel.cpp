#include "battle/traps/types/barrel/Projectile_5024_Barrel.h"

#include <algorithm>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/projectiles/Lava.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/barrel/Trap_5024_Barrel.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

void Projectile_5024_Barrel::OnCreate() {
    figure = GetObject().FindChild("figure");
    outline = GetObject().Find<CircleCollider>();
}

void Projectile_5024_Barrel::Launch(Vec2 from, Vec2 direction, const BarrelData& data, int tier) {
    barrelData = data;
    flyTimer = 0.0f;
    isFall = false;
    hitUnits.clear();
    outline->SetEnabled(true);
    figure->SetLocalScale({1.0f, 1.0f});
    Puppet& puppet = figure->Get<Puppet>();
    puppet.SetSkin((data.bombRange > 0.0f ? "bomb_lv" : "lv") + std::to_string(tier + 1));
    puppet.Play(ActorDefine::ANIMATION_NAME_TRAP_ATK);
    ResetFireDir(direction, from);
}

void Projectile_5024_Barrel::ResetFireDir(Vec2 fireDir, Vec2 lastPos) {
    dir = fireDir.Normalized();
    figure->SetRotation(AngleOf(dir) - 90.0f);
    GetObject().SetPosition(lastPos);
}

void Projectile_5024_Barrel::OnFrame() {
    constexpr float LongestRoll = 30.0f;
    if (isFall || Time().delta <= 0.0f) return;
    if (const TileBase* const lava = Lava::FindUnder(GetObject().Position())) {
        Fall(lava->GetObject().Position() + dir * MapConstants::TileHalfSize);
        return;
    }
    flyTimer += Time().delta;
    if (flyTimer >= LongestRoll || IsOutsideField()) return Recycle();
    std::erase_if(hitUnits, [this](const Struck& struck) { return struck.until <= flyTimer; });
    Roll(barrelData.speed * Time().delta);
}

void Projectile_5024_Barrel::Roll(float way) {
    const Vec2 from = GetObject().Position();
    GetObject().SetPosition(from + dir * way);
    for (const PhysicsHit& hit :
         Physics::CastCircle(from, outline->WorldRadius(), dir, way, ActorDefine::ALL_HITTABLE_LAYER)) {
        if (hit.collider && HitObject(*hit.collider)) return Break();
    }
}

bool Projectile_5024_Barrel::HitObject(const Collider& collider) {
    const Object& object = collider.GetObject();
    IHittable* const target = FindHittable(collider);
    if (Unit* const unit = target ? target->AsUnit() : nullptr) {
        const bool isFresh = std::ranges::count(hitUnits, unit->uniqueId, &Struck::uniqueId) == 0;
        return isFresh && IsFoe(*unit, barrelData.reach) && BowlOver(*unit);
    }
    if (&object == barrelData.ownWall.Get()) return false;
    const bool isBox = target && target->GetCampType() != CampType::Player;
    if (isBox) blow.Deal(*target);
    return isBox || object.Layer() == ObjectLayer::Wall;
}

bool Projectile_5024_Barrel::BowlOver(Unit& unit) {
    constexpr float RepeatSeconds = 1.0f;
    constexpr int SkittleAchievement = 4223;
    hitUnits.push_back({unit.uniqueId, flyTimer + RepeatSeconds});
    if (!blow.Deal(unit)) {
        AchievementSystem::ReportReached(SkittleAchievement, ++unit.beAttackByBarrelCount);
        unit.Knock(dir * barrelData.force, PushSource::Projectile_Barrel, std::nullopt, false,
                   PushMode::Impulse);
        if (barrelData.slowValue > 0.0f)
            unit.AddSuperpoState(StateType::SuperPositionSlow, barrelData.slowValue, barrelData.slowTime,
                                 false);
        if (barrelData.dizzinessTime > 0.0f)
            unit.AddFixedState(StateType::Dizziness, 0.0f, barrelData.dizzinessTime, "AUTO");
        TossUp(unit);
        if (auto* const trap = static_cast<Trap_5024_Barrel*>(SourceTrap())) trap->OnHitUnit(unit);
    }
    return --barrelData.bounceNum < 1 || unit.IsBoss();
}

void Projectile_5024_Barrel::Break() {
    if (barrelData.bombRange > 0.0f) BombProcess();
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BROKEN, GetObject().Position());
    Recycle();
}

void Projectile_5024_Barrel::BombProcess() {
    const Vec2 place = GetObject().Position();
    EquipmentBlows::ExplosionCue(place, barrelData.bombRange < MapConstants::TileSize
                                            ? EffectDefine::EF_EXPLODE_ROCKET_SMALL
                                            : EffectDefine::EF_EXPLODE);
    const TrapBlow blast{blow.value * barrelData.bombMuitople, AttackType::Explode, -1, blow.record};
    Trap::HitUnitWithCirle<IHittable>(
        place, barrelData.bombRange, ActorDefine::TRAP_ATK_LAYER, [&](IHittable& target) {
            if (!IsFoe(target, TrapUsableRange::All)) return;
            if (Unit* const unit = target.AsUnit()) {
                const Vec2 away = (unit->RealPosition() - place).Normalized();
                unit->Knock(away * barrelData.force, PushSource::Projectile_Barrel, std::nullopt, false,
                            PushMode::Impulse);
            }
            blast.Deal(target);
        });
}

Routine Projectile_5024_Barrel::Fall(Vec2 goal) {
    isFall = true;
    outline->SetEnabled(false);
    const Vec2 way = goal - GetObject().Position();
    for (float seconds = 0.0f; seconds < 1.0f; co_await NextFrame()) {
        const float before = moveCurve.At(seconds);  // step by step, since the map may grow meanwhile
        seconds += Time().delta;
        figure->SetLocalScale(Vec2{1.0f, 1.0f} * fallCurve.At(seconds));
        GetObject().SetPosition(GetObject().Position() + way * (moveCurve.At(seconds) - before));
    }
    Lava::Splash(GetObject().Position());
    Recycle();
}
