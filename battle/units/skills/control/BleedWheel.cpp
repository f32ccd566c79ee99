/*
 * Launch catches one unit and fixes a direction, AwaitRunWheel plays the catch and then sets
 * runWheel, and from then on OnFrame calls Roll instead of the base step. Roll takes the hidden
 * unit along in a straight line and cuts foes on the way until IsOpen refuses the next place,
 * where the unit is crushed. The wheel depends on bindingUnit throughout and recycles when it is
 * lost. LetGo undoes what the catch did to the unit.
 */
#include "battle/units/skills/control/BleedWheel.h"

#include <algorithm>
#include <cmath>

#include "battle/UnitDeathReason.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitState.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/skills/HamsterSkillAbility.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Random.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "engine/puppet/PuppetClip.h"
#include "engine/time/FrameTime.h"

void BleedWheel::Launch() {
    bindingUnit = Trap::GetEntityWithRectangle<Unit>(
        Place(), {MapConstants::TileSize, MapConstants::TileSize}, ActorDefine::ENEMY_LAYER,
        [](Unit& unit) { return !unit.IsDie() && !unit.IsBoss(); });
    // Nobody to catch ends the skill here, before any animation or sound.
    if (!bindingUnit) return Recycle();
    bindingUnit->ChangeState(UnitState::BeControll, true);
    bindingUnit->SetLockState(true);
    bindingUnit->m_Collider->SetEnabled(false);
    // Kept as the measure for Roll, which compares the later width of the figure with it.
    caughtScale = bindingUnit->skeletonAnimation->GetObject().LocalScale().x;
    runWheelDirection = WayAhead();
    AwaitRunWheel();
}

// Heads for the next tile on the caught unit's path. Without one it takes a random quarter turn: a
// draw of 2 turns right by 180 degrees, to the left. The result is a direction of length 1, which
// Roll and IsOpen count on.
Vec2 BleedWheel::WayAhead() const {
    const Vec2 feet = bindingUnit->RootPosition();
    const Tile* const here = MapController::Instance().GetField().GetTile(feet.x, feet.y);
    const Tile* const next = here ? bindingUnit->pathFinder->GetNextNumberTile(here, 1) : nullptr;
    if (next && next != here) return (next->LocalPosition() - here->LocalPosition()).Normalized();
    return Rotated({1.0f, 0.0f}, 90.0f * static_cast<float>(GameRandom().Range(0, 4)));
}

Routine BleedWheel::AwaitRunWheel() {
    PlaySound(SoundDefine::spike);
    Figure().sortingLayer = SortingLayer::OnWall;
    Figure().isMirrored = runWheelDirection.x < 0.0f;
    Figure().Play("attack", PlayMode::Once);
    co_await GameSeconds(Figure().Clip()->seconds);
    // The unit may have gone while the animation played, and all that follows needs it.
    if (!bindingUnit) co_return;
    // The wheel now moves by itself, so it gives up its tie to the tile.
    bindingTile = false;
    bindingSound = SoundManager::Instance().PlaySound(Place(), SoundDefine::RoleSkill1222, 0, true);
    FreeTile();
    // Hidden inside the wheel; LetGo makes the figure visible again.
    bindingUnit->skeletonAnimation->color.a = 0.0f;
    bindingUnit->GetObject().SetPosition(Place());
    Figure().Play("run");
    GetObject().GetChild("trail").SetActive(true);
    // Set last, since it hands the frames over to Roll, which expects the unit at the wheel's
    // place.
    runWheel = true;
}

void BleedWheel::OnFrame() {
    // A unit that falls into a hole counts as dead, but still takes the wheel along.
    const bool holdsSomebody =
        bindingUnit && (!bindingUnit->IsDie() || bindingUnit->CurState() == UnitState::Fall);
    if (curState == State::Disable && !holdsSomebody) return Recycle();
    runWheel ? Roll() : BaseBomb::OnFrame();
}

/// Until it rolls, the wheel and whom it has caught go where their tile goes, which may be a raft's.
void BleedWheel::OnLateFrame() {
    // The difference between the places before and after the base step is how far the tile has
    // moved, and the unit gets the same shift.
    const Vec2 before = Place();
    BaseBomb::OnLateFrame();
    if (bindingUnit && !runWheel)
        bindingUnit->GetObject().SetPosition(bindingUnit->RootPosition() + Place() - before);
}

void BleedWheel::Roll() {
    Cut();
    // The wheel goes at the unit's own speed times param1: a speed of 1, a factor of 3 and a frame
    // of 0.02 seconds give 0.06.
    const Vec2 next =
        Place() + runWheelDirection * (bindingUnit->MoveSpeed() * skillSheet->param1 * Time().delta);
    if (IsOpen(next)) {
        GetObject().SetPosition(next);
        bindingUnit->GetObject().SetPosition(next);
        // A figure caught at width 0.5 and shrunk to 0.25 gives half size. The sign is dropped so
        // that a mirrored figure does not flip the wheel.
        const float size = bindingUnit->skeletonAnimation->GetObject().LocalScale().x / caughtScale;
        return Figure().GetObject().SetLocalScale({std::abs(size), std::abs(size)});
    }
    PlayEffect(EffectDefine::EF_WHEEL_CRASH);
    // Held in a local, since the wheel is recycled before the unit is killed and its own field
    // should not be relied on after that.
    const Ref<Unit> unit = bindingUnit;
    Recycle();
    if (!unit->IsDie()) unit->Die(UnitDeathReason::CrushedByMovingWall);
}

void BleedWheel::Cut() {
    Trap::HitUnitWithCirle<Unit>(
        Place(), MapConstants::TileHalfSize, ActorDefine::ENEMY_LAYER, [this](Unit& unit) {
            // Roll calls this each frame, so the ids keep a foe that stays in touch with the wheel
            // from being cut again and again.
            if (!IsFoe(unit) || std::ranges::count(hitIds, unit.UniqueId()) > 0) return;
            hitIds.push_back(unit.UniqueId());
            unit.AddFixedState(StateType::Bleed,
                               Grown(skillSheet->param2) * HamsterSkillAbility::GetTotalMultiplier(),
                               skillSheet->param3, "AUTO");
        });
}

// False where the wheel must stop: off the field, at a wall, or with no tile ahead. Lava ahead
// does not stop it.
bool BleedWheel::IsOpen(Vec2 next) const {
    const Field& field = MapController::Instance().GetField();
    const Tile* const here = field.GetTile(Place().x, Place().y);
    const Tile* const there = field.GetTile(next.x, next.y);
    if (!here || !there || there->IsWall()) return false;
    const Vec2 beyond = here->LocalPosition() + runWheelDirection;
    const Tile* const ahead = field.GetTile(beyond.x, beyond.y);
    // Before a blocked tile the wheel still rolls a little past the middle of its own. From there
    // the blocked centre is one tile away, and it stops once 0.85 of a tile is left, so after
    // about 0.15.
    return ahead && (ahead->IsPassable || ahead->IsLava() ||
                     Distance(Place(), ahead->LocalPosition()) > MapConstants::TileSize * 0.85f);
}

void BleedWheel::LetGo() {
    if (!bindingUnit) return;
    // A dead unit keeps its collider off, so that it cannot be touched again.
    bindingUnit->m_Collider->SetEnabled(!bindingUnit->IsDie());
    bindingUnit->stateSystem->LetGo();
    bindingUnit->stateSystem->DisableState(StateType::Bleed);
    bindingUnit->skeletonAnimation->color.a = 1.0f;
}

void BleedWheel::OnDestroy() {
    // The sound starts just before runWheel is set, so without that flag there is no sound to
    // stop.
    if (runWheel) SoundManager::Instance().StopSound(bindingSound, SoundDefine::RoleSkill1222);
}
