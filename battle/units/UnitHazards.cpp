#include <algorithm>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"

// What the ground does to a unit, and how it is pushed, sinks and swells.

namespace {

constexpr float PushStrength = 0.05f;
constexpr int FramesBetweenLooks = 3;
constexpr int TopOrder = 32767;
constexpr int AtOnce = 100;  // frames to add, so that it looks at its tile at once

}  // namespace

void Unit::Knock(Vec2 dir, PushSource pushSource, std::optional<TrapPushData> pushData, bool isChangeState,
                 PushMode mode2D) {
    if (isRecycled) return;
    if (isChangeState) ChangeState(UnitState::Knock);
    if (mode2D == PushMode::Impulse) {
        lastPush = Push{pushSource, pushData};
        m_rigidbody2D->AddImpulse(dir * PushStrength);
    } else {
        m_rigidbody2D->AddForce(dir * PushStrength);
    }
}

// ---- The tile under it

void Unit::CheckTile() {
    if (ignoreExceptionDetect || curState == UnitState::Knock || IsDie() || ++curTick < FramesBetweenLooks)
        return;
    curTick = 0;
    JudgeTile();
}

void Unit::JudgeTile() {
    MapController* const battle = MapController::FindInstance();
    if (!battle || !battle->field) return;
    const Vec2 place = RootPosition();
    const TileBase* const moving = battle->field->GetMovingTile(place.x, place.y);
    if (moving && moving->IsWall()) return Die(UnitDeathReason::CrushedByMovingWall);

    tile = battle->field->GetTile(place.x, place.y);
    if (!tile) return Die(UnitDeathReason::Count);
    if (tile->IsLava()) {
        if (!moving && CanFall()) ChangeState(UnitState::Fall);
    } else if (tile->IsWall()) {
        Die(UnitDeathReason::CrushedByMovingWall);
    } else if (tile->tileType == TileType::Portal) {
        if (unitData.campType != CampType::Player && !IsNeglected()) Die(UnitDeathReason::EnterPortal);
    } else if (tile->tileType == TileType::Floor && !tile->IsPassable) {
        Die(UnitDeathReason::Count);
    }
}

bool Unit::CanFall() const {
    return static_cast<MoveType>(unitSheet->moveType) == MoveType::Land && curState != UnitState::BlowUp &&
           !stateSystem->IsBringState(StateType::Sequester) && !IgnoreLava;
}

// ---- Falling in

void Unit::FallStateEnter() {
    SetSpineAnimation(run, true);
    skeletonAnimation->timeScale = 2.0f;  // it struggles
    Fall();
}

Routine Unit::Fall() {
    Object& body = GetObject();
    Object& figure = skeletonAnimation->GetObject();
    stateSystem->OnReset();
    SetRenderLayer(SortingLayer::Floor);  // below units that walk by
    SetRenderOrder(TopOrder);
    if (hpBar) hpBar->Hide();
    const Vec2 slide = FindSlide(std::exchange(m_rigidbody2D->velocity, {}).Normalized());
    m_Collider->SetEnabled(false);
    figure.SetLocalScale(originScale);
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::fall);

    for (float seconds = 0.0f; seconds < stateSystem->fallDuration; co_await NextFrame()) {
        seconds += Time().delta;
        const float share = seconds / stateSystem->fallDuration;
        figure.SetLocalScale(originScale * (1.0f - stateSystem->fallCurve.At(share)));
        // Moves step by step, since the map may grow meanwhile.
        body.SetPosition(body.Position() + slide * (Time().delta / stateSystem->fallDuration));
    }
    skeletonAnimation->timeScale = 1.0f;
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::splash);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SPRAY, RootPosition());
    co_await NextFrame();
    Die(UnitDeathReason::Fall);
}

/// Returns the way that a unit slides on after it has stepped over the edge, so that it doesn't sink at the
/// shore.
Vec2 Unit::FindSlide(Vec2 slide) const {
    constexpr float ShoreDistance = MapConstants::TileHalfSize + 0.3f;
    const MapController* const battle = MapController::FindInstance();
    if (!battle || !battle->field || !tile) return {};
    const Vec2 place = RootPosition();
    if (slide == Vec2{}) slide = (tile->LocalPosition() - RealPosition()).Normalized();
    for (const TileBase* shore : tile->ConnectedTiles) {
        if (!shore || shore->IsLava() || Distance(shore->LocalPosition(), place) > ShoreDistance) continue;
        slide *= GameRandom().Range(0.4f, 0.55f);
        const TileBase* end = battle->field->GetTile(place.x + slide.x, place.y + slide.y);
        if (end && end->IsLava()) return slide;
    }
    return {};
}

// ---- Swelling up

void Unit::BlowUpStateEnter() {
    SetSpineAnimation(await, true);
    blowUp = BlowUp();
}

Routine Unit::BlowUp() {
    constexpr float RestingSpeed = 0.09f;
    Object& figure = skeletonAnimation->GetObject();
    const float strength = unitData.mass < 0.5f ? 2.0f : 1.0f / std::min(unitData.mass, 5.0f);
    const float duration = stateSystem->blowDuration * strength;
    for (float seconds = 0.0f; seconds < duration; co_await NextFrame()) {
        seconds += Time().delta;
        const float swelling = stateSystem->blowupCurve.At(seconds / duration) * strength;
        figure.SetLocalScale(originScale * (1.0f + swelling));
    }
    figure.SetLocalScale(originScale);
    co_await Until([this] { return m_rigidbody2D->velocity.Length() <= RestingSpeed; });
    std::exchange(OnBlowUpEndOnce, {})(*this);
    ChangeState(UnitState::Move);
    curTick += AtOnce;
}

void Unit::BlowUpStateExit() {
    blowUp.Stop();
    skeletonAnimation->GetObject().SetLocalScale(originScale);
    stateSystem->DisableState(StateType::BlowUp);
}
