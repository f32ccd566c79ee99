/*
 * Lets a unit alternate between sitting and hopping in random directions. The idle state waits for
 * a random time and picks a direction; the move state plays the run clip, whose events switch the
 * movement on and off, and the clip's end leads back to idle. A collision can cut the hop short.
 * Types other than Normal also count down to their death in UpdateState.
 */
#include "battle/units/minions/Unit_Frog.h"

#include <algorithm>
#include <utility>

#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Unit_Frog::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    cuation = skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_CAUTION);
    isPassedThrough = true;
    const auto start =
        std::ranges::find(run->events, ActorDefine::ANIMATION_EVENT_UNIT_RUN_START, &PuppetClip::Event::name);
    const auto end =
        std::ranges::find(run->events, ActorDefine::ANIMATION_EVENT_UNIT_RUN_END, &PuppetClip::Event::name);
    // Events at 0.2 and 1.0 seconds give 0.8. If either is missing, the default stays, so the
    // division in MoveStateHandle never meets an unset value.
    if (start != run->events.end() && end != run->events.end()) move_duration = end->seconds - start->seconds;
    SetFrogType(FrogType::Normal);
}

void Unit_Frog::SetFrogType(FrogType type) {
    constexpr float LifeSeconds = 5.0f;
    const std::string skin = type == FrogType::Explode ? "lv3" : type == FrogType::Ice ? "lv2" : "lv1";
    if (!skeletonAnimation->SetSkin(skin)) LogError("史莱姆皮肤未找到:" + skin);
    frogType = type;
    dieTimer = LifeSeconds;
    ChangeState(UnitState::Idle);
    // Called directly so that a new rest time is drawn and collisionWall is cleared, whatever
    // ChangeState does for a frog that is idle already.
    IdleStateEnter();
}

void Unit_Frog::UpdateState() {
    Unit::UpdateState();
    if (frogType == FrogType::Normal || IsDie()) return;
    dieTimer -= Time().delta;
    if (dieTimer <= 0.0f) Die(UnitDeathReason::Damage);
}

void Unit_Frog::IdleStateEnter() {
    SetSpineAnimation(await, true);
    idleFlagTime = GameManager::Instance().gameTime + GameRandom().Range(1.2f, 2.0f);
    collisionWall = false;
}

void Unit_Frog::IdleStateHandle() {
    if (GameManager::Instance().gameTime < idleFlagTime) return;
    targetDirection = Rotated({1.0f, 0.0f}, GameRandom().Range(-180.0f, 180.0f));
    ChangeState(UnitState::Move);
}

void Unit_Frog::MoveStateEnter() {
    PlayOnceAndRest(run);
    moveFlagTime = GameManager::Instance().gameTime + move_duration;
    Face(RootPosition() + targetDirection);
}

void Unit_Frog::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    // The start event counts in the move state alone; otherwise a resting frog would ignore lava.
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_RUN_START) SetInTheAir(CurState() == UnitState::Move);
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_RUN_END) SetInTheAir(false);
}

void Unit_Frog::MoveStateHandle() {
    constexpr float Speed = 2.5f;
    if (!isRun) return;
    // The share runs down from 1 as the state goes on: with 0.8 seconds in all and 0.6 left, the
    // curve is read at 0.75. Nothing moves until the start event has set isRun.
    const float left = (moveFlagTime - GameManager::Instance().gameTime) / move_duration;
    GetObject().SetPosition(RootPosition() + targetDirection * (moveCurve.At(left) * Time().delta * Speed));
}

void Unit_Frog::FallStateEnter() {
    Unit::FallStateEnter();
    SetSpineAnimation(cuation, false);
}

void Unit_Frog::OnContactEnter(Collider& other) {
    // The first touch after a rest uses up the flag, whatever its layer, so further contacts can't
    // restart the clip. IdleStateEnter clears it.
    if (IsDie() || std::exchange(collisionWall, true)) return;
    const ObjectLayer layer = other.GetObject().Layer();
    if (layer != ObjectLayer::Neutrality && !(layer == ObjectLayer::Wall && CurState() == UnitState::Move))
        return;
    // Stops the movement and ends the protection from lava before the clip plays, since the state
    // remains Move until the clip is over.
    SetInTheAir(false);
    PlayOnceAndRest(cuation);
}

void Unit_Frog::PlayOnceAndRest(const PuppetClip* clip) {
    SetSpineAnimation(
        clip, false, [this] { ChangeState(UnitState::Idle); }, true);
}
