/*
 * Lifts foes for as long as abductDuration lasts, then lets those still in the air sink back.
 * OnFrame runs the clock, seizes foes and sees the saucer off, while OnFixedStep moves each lift
 * by the same clock. A lift ends when its unit reaches LiftHeight, touches the ground or dies, and
 * the skill recycles only after the last one has ended.
 */
#include "battle/units/skills/control/Abduct.h"

#include <algorithm>
#include <utility>

#include "battle/UnitDeathReason.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/units/UnitState.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Abduct::Launch() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1204);
    PlaySound(SoundDefine::RoleSkill1204);
    abductDuration = skillSheet->param1;
}

void Abduct::OnFrame() {
    if (curState != State::Disable) return;
    abductDuration -= Time().delta;
    if (abductDuration > 0.0f) {
        HitFoes([this](Unit& unit) { Seize(unit); });
    } else if (!Figure().IsPlaying("recycle")) {
        // Started once, when time is up; later frames wait in the branch below until the animation
        // is over and nobody hangs in the air.
        Figure().Play("recycle", PlayMode::Once, [this] { hasLeft = true; });
    } else if (hasLeft && lifts.empty()) {
        Recycle();
    }
}

void Abduct::Seize(Unit& unit) {
    if (unit.IsBoss()) return;
    unit.ChangeState(UnitState::BeControll, true);  // first, since it ends a leap, which moves the unit
    lifts.push_back({&unit, Spot(unit.RootPosition()), unit.skeletonAnimation->GetObject().LocalScale()});
    unit.ignoreExceptionDetect = true;
    unit.m_Collider->SetEnabled(false);
    unit.SetLockState(true);
    unit.SetRenderLayer(SortingLayer::Above);
}

void Abduct::OnFixedStep() {
    for (AbductUnitControll& lift : lifts) {
        if (lift.unit) Move(lift);
    }

    // Move only empties the entries, because erasing one inside the loop above would break its
    // iteration.
    std::erase_if(lifts, [](const AbductUnitControll& lift) { return !lift.unit; });
}

void Abduct::Move(AbductUnitControll& lift) {
    Unit& unit = *lift.unit;
    const float step = Time().fixedDelta;
    // Heavier units rise more slowly. With a strength of 100, a mass of 2 and a step of 0.02, a
    // unit gains 0.01 a step and needs 180 steps to the top. The floor under the mass prevents a
    // division by zero.
    lift.height += abductDuration > 0.0f ? Grown(skillSheet->param2) *
                                               (step / std::max(unit.m_rigidbody2D->mass, 0.0001f)) * 0.01f
                                         : -step * 1.3f;
    // Only the shown position stops at the ground; the height itself may drop below 0, which ends
    // the lift.
    unit.GetObject().SetPosition(lift.origin.Place() + Vec2{0.0f, std::max(lift.height, 0.0f)});
    unit.skeletonAnimation->GetObject().SetLocalScale(lift.scale * Clamp01(1.0f - lift.height / LiftHeight));
    if (lift.height > 0.0f && lift.height < LiftHeight && !unit.IsDie()) return;
    Release(lift);
    if (unit.IsDie()) return;
    // Those at the top are removed from the map, the others land and take a small knock.
    if (lift.height >= LiftHeight) {
        unit.Die(UnitDeathReason::DieMapRemove);
        ReportTerrainKill();
    } else {
        unit.stateSystem->LetGo();
        unit.BeAttack(0.5f, UnitDeathReason::Damage);
    }
}

void Abduct::Release(AbductUnitControll& lift) {
    // Empties the entry, which marks it for erasing, but keeps the unit at hand for the resets
    // below.
    Unit& unit = *std::exchange(lift.unit, nullptr);
    unit.skeletonAnimation->GetObject().SetLocalScale(lift.scale);
    unit.m_Collider->SetEnabled(true);
    unit.ignoreExceptionDetect = false;
    unit.SetRenderLayer(SortingLayer::Unit);
}
