/*
 * Lets an enemy unit end either as a bridge or as a blast. Scout picks water or a barricade. Water
 * leads into SkillRelease, where the clip's event starts the run and the arrival lays the bridge;
 * a barricade becomes the target after a short stare, and attacking it means death. LastDeed sets
 * off the blast unless `hasBuilt` is set.
 */
#include "battle/units/types/fighters/Unit_Builder.h"

#include "battle/map/decorations/Decoration_Bride.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "data/tables/UnitSheets.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Unit_Builder::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    PaceBlowsBySkill();
}

void Unit_Builder::OnFrame() {
    cautionSeconds -= Time().delta;
    // All of Unit's frame waits while it stares, not just the walking.
    if (cautionSeconds <= 0.0f) Unit::OnFrame();
}

/// Looks for water and barricades. Of all that it sees, the farthest counts.
void Unit_Builder::Scout() {
    constexpr float FartherSight = 1.2f;
    if (GetCampType() != CampType::Enemy) return Unit::Scout();
    if (!IsLookingForTarget()) return;
    IHittable* barricade = nullptr;
    TileBase* water = nullptr;
    for (const PhysicsHit& hit :
         Physics::OverlapCircle(RealPosition(), scoutRadius * FartherSight,
                                ActorDefine::LAVA_OR_WATER | ActorDefine::WALL_LAYER)) {
        const Object& object = hit.collider->GetObject();
        if (object.HasTag(ActorDefine::BARRICADE_TAG)) {
            // A later find replaces an earlier one. A barricade drops the water seen before it,
            // and water seen after it wins, as water is looked at first below: water, barricade,
            // water ends in a bridge.
            barricade = FindHittable(*hit.collider);
            water = nullptr;
        } else if (object.Layer() == ObjectLayer::Water && !stateSystem->DetectBlockSkill()) {
            TileBase* const seen = object.Find<TileBase>();
            // A tile that another builder has claimed is left alone.
            if (seen && seen->IsLava() && !seen->isChosenForBridge) water = seen;
        }
    }
    if (water) {
        // Claimed before the run starts, so that two builders don't spend themselves on one tile.
        water->isChosenForBridge = true;
        buildTarget = water;
        return ChangeState(UnitState::SkillRelease);
    }
    SetTargetHittable(barricade);
    if (HasTarget()) CautionEnter();
}

void Unit_Builder::CautionEnter() {
    const PuppetClip* const caution = skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_CAUTION);
    // Without the clip there is no pause, and the unit goes on at once.
    cautionSeconds = caution ? caution->seconds : 0.0f;
    SetSpineAnimation(caution, false, {}, true);
}

// ---- The bridge

void Unit_Builder::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    SetSpineAnimation(skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_SKILL), false, {}, true);
    // This and `IgnoreLava` let it run out over the water; SkillReleaseStateExit undoes both.
    m_Collider->SetEnabled(false);
    IgnoreLava = true;
}

void Unit_Builder::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    // The same event in another state must not start a run.
    if (event != ActorDefine::ANIMATION_EVENT_UNIT_SKILL || CurState() != UnitState::SkillRelease) return;
    startMovement = true;
    SetLockState(true);
}

void Unit_Builder::SkillReleaseStateHandle() {
    constexpr float Speed = 3.0f, There = 0.1f;
    if (!startMovement) return;
    if (!buildTarget) return ChangeState(UnitState::Idle, true);  // the map has changed
    // Read anew in each frame, so the run follows a tile that moves.
    const Vec2 goal = buildTarget->LocalPosition();
    Face(goal);
    // The run goes straight to the tile and not along the path: a frame of 0.02 seconds brings it
    // 0.06 nearer.
    if (Distance(RootPosition(), goal) > There)
        return GetObject().SetPosition(MoveTowards(RootPosition(), goal, Speed * Time().delta));
    // Must come before Die, since LastDeed reads it to leave out the blast.
    hasBuilt = true;
    Decoration_Bride::Lay(*buildTarget);
    Die(UnitDeathReason::DieNoGoldBonus);
}

void Unit_Builder::SkillReleaseStateExit() {
    Unit::SkillReleaseStateExit();
    m_Collider->SetEnabled(true);
    // With `startMovement` cleared, the next run has to wait for its own event.
    IgnoreLava = startMovement = false;
}

void Unit_Builder::LastDeed() {
    if (!hasBuilt) Tricks::Explode(*this, ActorDefine::ALL_HITTABLE_LAYER);
}
