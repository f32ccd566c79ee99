/*
 * Makes a unit of the player's camp guard the spot where it was placed. InitMinion notes that spot
 * as a tile and an offset, and GenPoint gives it back. From Idle the minion strikes what is in
 * reach, and changes to Move to chase a target or to walk home; losing the chase leads back to
 * Idle. Between fights it heals a little each frame.
 */
#include "battle/units/minions/Minion.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/units/UnitMove.h"
#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Minion::InitMinion(const UnitSheet& sheet, Vec2 position, float hpMultiplier, float atkMultiplier,
                        float recoverShare) {
    constexpr float FartherSight = 0.3f;
    unitSheet = &sheet;
    unitData.Init(sheet);
    // Neither the difficulty nor what weakens enemies counts for a minion.
    unitData.campType = CampType::Player;
    unitData.mass = sheet.mass;
    unitData.attackCoolDown = sheet.attackCoolDown;
    recoverMultiplier = recoverShare;
    GetObject().SetPosition(position);
    UpdateAbility(hpMultiplier, atkMultiplier);
    BeginLife();
    scoutRadius += FartherSight;
    SetTargetable(true);

    MapController& battle = MapController::Instance();
    genTile = battle.field->GetTile(position.x, position.y);
    // A tile at (3, 2) and a position of (3.2, 1.9) give an offset of (0.2, -0.1). Off the field
    // there is no tile; GenPoint then returns the present position, so the minion counts as at
    // home wherever it stands.
    genTileOffset = genTile ? position - genTile->LocalPosition() : Vec2{};
    pathFinder->Init(battle.GetExFlowFieldWithTile(position));
}

void Minion::UpdateAbility(float hpMultiplier, float atkMultiplier) {
    // The multipliers are additions to 1: 0.25 turns 200 HP into 250 before compressionMultiplier.
    // Each call also fills the health up again.
    curHp = unitData.hp = (1.0f + hpMultiplier) * unitSheet->HP * unitData.compressionMultiplier;
    unitData.atk = (1.0f + atkMultiplier) * unitSheet->attack * unitData.compressionMultiplier;
    if (hpBar) hpBar->SetProgress(1.0f);
}

Vec2 Minion::GenPoint() const {
    return genTile ? genTile->LocalPosition() + genTileOffset : RootPosition();
}

bool Minion::SetSkin(std::string_view skinName) {
    return skeletonAnimation->SetSkin(skinName);
}

void Minion::OnFrame() {
    Unit::OnFrame();
    if (IsDie() || curHp >= MaxHp()) return;
    // The share is per second and of the full health: 0.02 of 100 gives 2 points a second, capped
    // at the maximum.
    curHp = std::min(MaxHp(), curHp + recoverMultiplier * Time().delta * MaxHp());
    hpBar->SetProgress(curHp / MaxHp());
}

void Minion::HandleEvent(std::string_view event) {
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_ATK || event == ActorDefine::ANIMATION_EVENT_TRAP_FIRE)
        AttackTrigger();
}

// ---- Standing guard

void Minion::SetInitAnimation() {
    ChangeState(UnitState::Idle);
}

void Minion::IdleStateEnter() {
    SetSpineAnimation(await, true);
}

void Minion::IdleStateHandle() {
    constexpr float Astray = 0.15f;
    if (HasTarget()) return IsTargetInReach() ? StrikeOrWait() : ChangeState(UnitState::Move);
    // Astray equals AtHome in WalkHome. Were it smaller, a minion that had just arrived would
    // leave again.
    if (Distance(RootPosition(), GenPoint()) > Astray &&
        GameManager::Instance().GameState() == GameStateStruct::Gaming)
        ChangeState(UnitState::Move);
}

void Minion::ScoutAroundHome(float leash, const std::function<bool(IHittable&)>& isGoodEnough) {
    if (!IsLookingForTarget()) return;
    for (const PhysicsHit& hit : Physics::OverlapCircle(RealPosition(), scoutRadius, targetLayer)) {
        IHittable* const found = FindHittable(*hit.collider);
        if (!found || found->GetCampType() == GetCampType() || found->IsDie() || IsNeglectfulUnit(*found))
            continue;
        // The leash is measured from home, not from the minion: with a leash of 2, an enemy right
        // beside it but 2.5 from home is ignored.
        if (hit.collider->GetObject().HasTag(ActorDefine::UNDETECTABLE_TAG) ||
            Distance(found->RealPosition(), GenPoint()) > leash)
            continue;
        SetTargetHittable(found);
        if (isGoodEnough(*found)) return;
    }
}

// ---- There and back

void Minion::MoveStateEnter() {
    SetSpineAnimation(run, true);
}

void Minion::MoveStateHandle() {
    if (!HasTarget()) return WalkHome();
    Face(Target()->RootPosition());
    if (IsTargetInReach()) return ChangeAttackState(*Target());
    if (Chase()) return;
    // The chase has failed. Without a target, IdleStateHandle then sends the minion home if it has
    // strayed.
    SetTargetHittable(nullptr);
    ChangeState(UnitState::Idle);
}

void Minion::WalkHome() {
    constexpr float AtHome = 0.15f;  // farther off it would set out again at once
    // The path finder leads as far as the home tile; the rest is a straight line to the exact
    // spot.
    if (genTile && pathFinder->LocalTile() != genTile.Get()) return pathFinder->Update_Move_Reture();
    Face(GenPoint());
    StepTowards(GenPoint());
    if (Distance(RootPosition(), GenPoint()) <= AtHome) ChangeState(UnitState::Idle);
}

void Minion::StepTowards(Vec2 goal) {
    GetObject().SetPosition(MoveTowards(RootPosition(), goal, MoveSpeed() * Time().delta));
}
