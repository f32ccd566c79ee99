/*
 * Shoots at foes from near its place and decides what each hit does. Scout and AttackStateEnter
 * look for a clear line of fire, AttackTrigger sends a projectile, and the projectile's callback
 * leads to Hit when it arrives. A hit that would kill may convert the victim instead, or make it
 * explode through its OnDie event. The public settings are read at the time of the hit, so a
 * change also affects shots in flight.
 */
#include "battle/units/minions/Unit_MagicRobot.h"

#include <cmath>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/FlowField.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/traps/Trap.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/projectiles/UnitShot.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/RecycledFunction.h"
#include "engine/puppet/Puppet.h"

void Unit_MagicRobot::InitMagicRobot(const UnitSheet& sheet, Vec2 position, float hpMultiplier,
                                     float atkMultiplier, float recoverShare, std::string_view skinName,
                                     int odds) {
    InitMinion(sheet, position, hpMultiplier, atkMultiplier, recoverShare);
    changeCampOdds = odds;
    if (!SetSkin(skinName)) LogError("设置皮肤出错" + std::string(skinName));
}

void Unit_MagicRobot::IdleStateHandle() {
    if (GameManager::Instance().GameRunning()) Minion::IdleStateHandle();
}

/// Takes the first foe whom it can hit from here. Most of those within its reach are behind a wall.
void Unit_MagicRobot::Scout() {
    // The leash is one tile longer than the scouting radius, which matches how far Chase lets the
    // robot stray from its place.
    ScoutAroundHome(scoutRadius + MapConstants::TileSize,
                    [this](IHittable& foe) { return Tricks::HasLineOfFire(*this, foe, 0.1f); });
}

bool Unit_MagicRobot::Chase() {
    // Moves first and measures afterwards. It is the robot's own distance from its place that ends
    // the chase, not the target's.
    pathFinder->Update_Move(false);
    return Distance(RealPosition(), GenPoint()) <= MapConstants::TileSize;
}

// ---- Its shots

void Unit_MagicRobot::AttackStateEnter() {
    constexpr float SteepDegrees = 30.0f;
    if (!HasTarget()) return Minion::AttackStateEnter();
    // The view may have been lost since Scout chose this target. The robot then takes one step and
    // drops the target instead of shooting.
    if (!Tricks::HasLineOfFire(*this, *Target(), 0.1f)) {
        ChangeState(UnitState::Move);
        Chase();
        SetTargetHittable(nullptr);  // another may be in sight
        return;
    }
    const Vec2 way = Target()->RealPosition() - RealPosition();
    // Taking the absolute x folds shots to the left onto the right, so one set of limits serves
    // both sides. A way of (-1, 1) becomes (1, 1), which is 45 degrees and picks "attack1"; (2,
    // -0.5) is about -14 degrees and picks "attack".
    const float elevation = AngleOf({std::abs(way.x), way.y});
    attack = skeletonAnimation->FindClip(elevation >= SteepDegrees    ? "attack1"
                                         : elevation <= -SteepDegrees ? "attack2"
                                                                      : "attack");
    Minion::AttackStateEnter();
}

void Unit_MagicRobot::AttackTrigger() {
    if (!HasTarget()) return;
    if (auto* shot = ProjectileManager::Instance().Get<Projectile_MagicRobot>(
            ProjectileDefine::PROJECTILE_MAGIC_ROBOT)) {
        shot->campType = CampType::Player;
        shot->SetSkin(skeletonAnimation->Skin() == "lv1" ? 0 : 1);
        // The robot may be gone when the shot lands, so the callback holds a reference that it
        // tests and its own copy of the attack value. Without the robot, the hit is plain magic
        // damage: no buff, explosion or conversion.
        shot->OnHit = RecycledFunction{[robot = Ref(this), atk = unitData.atk](IHittable& target) {
            if (robot) return robot->Hit(target);
            target.BeAttack(CalcUtility::GetDamage(target, atk, AttackType::Magic, -1),
                            UnitDeathReason::Damage);
        }};
        shot->Shoot(Tricks::Muzzle(*this, Target()->RealPosition()), Target()->RealPosition());
    }
    Grunt();
    curCoolDown = 0.0f;
}

void Unit_MagicRobot::Hit(IHittable& target) {
    const float damage = CalcUtility::GetDamage(target, unitData.atk, AttackType::Magic, -1);
    Unit* const victim = target.AsUnit();
    // Things that aren't units, and units already dead, just take the damage; they can't be
    // converted or given a buff.
    if (!victim || victim->IsDie()) return target.BeAttack(damage, UnitDeathReason::none, this);
    // Tested before the damage is dealt, because a conversion must replace the killing blow.
    // Damage of 40 against 30 health gets here; against 50 it doesn't.
    if (damage >= victim->curHp) {
        if (nearExplodeDetect) {
            // Removing the handler before adding it keeps it registered once, so one death can't
            // cause two explosions. It must be in place before BeAttack, which may kill.
            victim->OnDie -= {this, &Unit_MagicRobot::OnAttackUnitDie};  // it may have survived such a shot
            victim->OnDie += {this, &Unit_MagicRobot::OnAttackUnitDie};
        }
        if (DrawsConversion(*victim)) {
            // The victim is about to change sides, so it must not remain the target.
            SetTargetHittable(nullptr);
            return ChangeUnit(*victim);
        }
    }
    victim->BeAttack(damage, UnitDeathReason::Damage);
    // The buff's strength is the damage of this hit, and a victim that died gets none.
    if (attackWithBuff && !victim->IsDie()) victim->AddSuperpoState(buffType, damage, buffDuration, false);
}

void Unit_MagicRobot::OnAttackUnitDie(Unit& victim) {
    // A victim that dies over lava doesn't explode.
    if (MapController::Instance().DetectionTileType(MaskOf(TileType::Lava), victim.RootPosition())) return;
    const Vec2 center = victim.RealPosition();
    Trap::HitUnitWithCirle<IHittable>(
        center, MapConstants::TileSize, ActorDefine::TRAP_ATK_LAYER, [this](IHittable& target) {
            target.BeAttack(CalcUtility::GetDamage(target, unitData.atk, AttackType::Explode, -1),
                            UnitDeathReason::none, this);
        });
    EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE, center);
    SoundManager::Instance().PlaySound(center, SoundDefine::explosion);
}

// ---- Winning one over

bool Unit_MagicRobot::DrawsConversion(const Unit& victim) const {
    // The roll is at least 1, so odds of 0 never convert. It comes first in the chain, so a random
    // number is drawn for bosses too.
    return GameRandom().Range(1, 101) <= changeCampOdds && !victim.IsBoss() &&
           victim.unitSheet->campConvert == 1 && victim.HasAttackAnimation();
}

/// Makes an enemy fight for the player. For the battle that is a kill.
void Unit_MagicRobot::ChangeUnit(Unit& unit) {
    constexpr float LifeSeconds = 15.0f;
    MapController& battle = MapController::Instance();
    unit.stateSystem->OnReset();
    unit.curHp = unit.MaxHp();
    unit.ChangeCampType(CampType::Player);
    unit.DrawHpBar();
    // Booked as a death while the unit lives on. This and KillUnitEarn come before the gold is set
    // to zero below, so the player is paid for the unit as it was.
    battle.OnUnitDead(unit, UnitDeathReason::Damage);
    if (FlowField* way = battle.GetExFlowFieldWithTile(unit.RootPosition()))
        unit.pathFinder->ChangeFlowField(*way);
    if (battle.gameModeControl) battle.gameModeControl->KillUnitEarn(unit, UnitDeathReason::Count);

    unit.disableSkillCapability = true;
    // Its real death later must not pay a second time.
    unit.unitData.killGoldBonus = unit.unitData.gold = 0;
    // Units that hardly scout would find no foes in their new role. A reach of 0.5 gives a radius
    // of 1.5.
    if (unit.scoutRadius < 1.0f) unit.scoutRadius = unit.BeAttackDisance() + 1.0f;
    unit.SetTargetable(true);
    // Its old target was chosen for the other side.
    unit.SetTargetHittable(nullptr);
    unit.ChangeState(UnitState::Idle);
    if (changeInvincible) {
        unit.invincible = true;
        // Twice the attack at half the cooldown: 10 at a cooldown of 2 becomes 20 at a cooldown of
        // 1.
        unit.unitData.atk *= 2.0f;
        unit.unitData.attackCoolDown *= 0.5f;
    }
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SUMMON, unit.RootPosition());
    battle.DieTimer(unit, LifeSeconds);
}
