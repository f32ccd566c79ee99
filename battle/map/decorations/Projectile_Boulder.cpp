#include "battle/map/decorations/Projectile_Boulder.h"

#include <algorithm>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration_Box.h"
#include "battle/map/field/Field.h"
#include "battle/traps/projectiles/Lava.h"
#include "battle/units/Unit.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/tables/FieldSheets.h"
#include "engine/base/Numbers.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

void Projectile_Boulder::Init(Vec2 from, Vec2 direction, Decoration_Boulder::BoulderType type,
                              const DecorationSheet& row) {
    dir = direction;
    boulderType = type;
    Hardness = Truncate(row.param1);
    moveSpeed = 0.0f;
    isFall = false;
    flattened.clear();
    GetObject().SetPosition(from);
    GetObject().SetLocalScale({1.0f, 1.0f});
    circleCollider2D = GetObject().Find<CircleCollider>();
    circleCollider2D->SetEnabled(true);
    spine_boulder_ani = GetObject().FindInChildren<Puppet>();
    spine_boulder_ani->SetSkin(row.path);
    spine_boulder_ani->Play(dir.x < 0.0f ? "left" : dir.x > 0.0f ? "right" : dir.y > 0.0f ? "up" : "below");
}

void Projectile_Boulder::OnFrame() {
    constexpr float SecondsToFullSpeed = 1.5f;
    if (!circleCollider2D || isFall || CheckFall()) return;
    moveSpeed = std::min(maxSpeed, moveSpeed + Time().delta * maxSpeed / SecondsToFullSpeed);
    spine_boulder_ani->timeScale = moveSpeed / maxSpeed;
    const Vec2 place = GetObject().Position() + dir * (moveSpeed * Time().delta);
    GetObject().SetPosition(place);
    for (const PhysicsHit& hit : Physics::OverlapCircle(place, circleCollider2D->WorldRadius())) {
        if (!hit.collider || hit.collider.Get() == circleCollider2D || !Meet(*hit.collider)) continue;
        PlayDieEffect();
        return Recycle();
    }
    if (IsOutsideField()) Recycle();
}

bool Projectile_Boulder::Meet(const Collider& collider) {
    if (auto* other = collider.GetObject().Find<Projectile_Boulder>()) {
        other->PlayDieEffect();
        other->Recycle();
        return true;
    }
    IHittable* const target = FindHittable(collider);
    if (Unit* unit = target ? target->AsUnit() : nullptr) return unit->IsBoss() || Flatten(*unit);
    if (target && (dynamic_cast<Decoration_Box*>(target) || Tricks::IsBarricade(*target))) {
        target->BeAttack(Tricks::CrushingBlow, UnitDeathReason::Damage);
        return true;
    }
    return collider.GetObject().Layer() == ObjectLayer::Wall;
}

bool Projectile_Boulder::Flatten(Unit& unit) {
    constexpr int Bowler = 4205;
    if ((unit.GetCampType() == CampType::Player && !unit.IsDemon()) ||
        std::ranges::count(flattened, unit.uniqueId) > 0)
        return false;
    flattened.push_back(unit.uniqueId);
    unit.BeAttack(Tricks::CrushingBlow, UnitDeathReason::Boulder);
    const int killCount = static_cast<int>(flattened.size());
    AchievementSystem::ReportReached(Bowler, killCount);
    return killCount >= Hardness;
}

void Projectile_Boulder::PlayDieEffect() {
    const bool isSnow = boulderType == Decoration_Boulder::BoulderType::BoulderSnow;
    EffectManager::Instance().PlayEffect(
        isSnow ? EffectDefine::EF_DECORATION_9109_DIE : EffectDefine::EF_DECORATION_9108_DIE,
        GetObject().Position());
}

// ---- Into the lava

bool Projectile_Boulder::CheckFall() {
    const Vec2 place = GetObject().Position();
    const TileBase* const under = MapController::Instance().field->GetTileOrMovingTile(place.x, place.y);
    isFall = under && under->IsLava();
    if (isFall) Fall(under->LocalPosition() + dir * MapConstants::TileHalfSize);
    return isFall;
}

Routine Projectile_Boulder::Fall(Vec2 goal) {
    const Vec2 way = goal - GetObject().Position();
    circleCollider2D->SetEnabled(false);
    for (float seconds = 0.0f; seconds < 1.0f; co_await NextFrame()) {
        const float before = moveCurve.At(seconds);  // step by step, since the map may grow meanwhile
        seconds += Time().delta;
        GetObject().SetLocalScale(Vec2{1.0f, 1.0f} * fallCurve.At(seconds));
        GetObject().SetPosition(GetObject().Position() + way * (moveCurve.At(seconds) - before));
    }
    Lava::Splash(GetObject().Position());
    Recycle();
}
