#include "battle/traps/types/spider/Trap_5023_Spider.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/UnitStateSystem.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

void Trap_5023_Spider::Init(const TrapSheet& sheet, Vec2 facing) {
    FoldingTrap::Init(sheet, facing);
    imprisonTime = CardValue(sheet.param2);
}

void Trap_5023_Spider::CountKill() {
    constexpr int LiveWebAchievement = 4224;
    AchievementSystem::ReportReached(LiveWebAchievement, ++killCount);
}

// ---- Taking aim

bool Trap_5023_Spider::SightDetect() {
    IHittable* const seen = SightDetect_ihittable_wall();
    curTargetMonster = seen && !seen->IsDie() ? seen->AsUnit() : nullptr;
    return static_cast<bool>(curTargetMonster);
}

void Trap_5023_Spider::AttackReadyStateEnter() {
    PlaySound(SoundDefine::rocketstart_up);
    FoldingTrap::AttackReadyStateEnter();
    Aim();
}

void Trap_5023_Spider::OnRaised() {
    ReplaceLostTarget();
    FoldingTrap::OnRaised();
}

void Trap_5023_Spider::ReplaceLostTarget() {
    if (!curTargetMonster || curTargetMonster->IsDie()) SightDetect();
}

void Trap_5023_Spider::Aim() {
    if (curTargetMonster) targetDir = (curTargetMonster->RealPosition() - AttackOrigin()).Normalized();
}

void Trap_5023_Spider::OnFrame() {
    FoldingTrap::OnFrame();
    TurnLauncher();
}

/// Turns the launcher towards the target while it attacks, else back. It only leans: upside down it would
/// fall out of its basket.
void Trap_5023_Spider::TurnLauncher() {
    constexpr float Quickness = 10.0f, FarthestLean = 40.0f;
    const bool isAiming = CurState() == TrapState::AttackReady || CurState() == TrapState::Attack;
    const float wanted = isAiming ? -targetDir.x * FarthestLean : 0.0f;
    launcherDegrees = Lerp(launcherDegrees, wanted, Clamp01(Quickness * Time().delta));
    skeletonAnimation->AimBone("bone2", launcherDegrees);
}

// ---- Its shot

void Trap_5023_Spider::AttackStateEnter() {
    curCoolDown = 0.0f;
    PlayAttack();
}

void Trap_5023_Spider::AttackTrigger() {
    constexpr float ToTheMuzzle = 0.3f;
    PlaySound(SoundDefine::rocketattack);
    ReplaceLostTarget();
    auto* web =
        ProjectileManager::Instance().Get<Projectile_5023_Spider>(ProjectileDefine::Projectile_5023_Spider);
    if (!web) return;
    web->SetSource(*this, GainByLevel(*this, cc_2_2_addAtkByLvRatio));
    web->Launch(AttackOrigin() + targetDir * ToTheMuzzle, targetDir, curTargetMonster, WeaveWeb());
}

Projectile_5023_Spider::Weave Trap_5023_Spider::WeaveWeb() const {
    using enum Projectile_5023_Spider::SpiderType;
    return {.spiderType = GetTier(3, 1)   ? Fire
                          : GetTier(3, 2) ? Lightning
                                          : None,
            .reach = trapData.usableRangeType,
            .spiderRange = imprisonRange,
            .imprisonTime = imprisonTime,
            .bites = GetTier(2, 2),
            .fire_dmg = GainByLevel(*this, cc_3_1_fireDamageLvRatio),
            .fire_dur = cc_3_1_fireTime,
            .lightning_dmg = GainByLevel(*this, cc_3_2_lightningLvRatio)};
}

void Trap_5023_Spider::AttackStateExit() {
    PlaySound(SoundDefine::rocketstart_down);
    FoldingTrap::AttackStateExit();
}

void Trap_5023_Spider::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            imprisonTime += row.param1;
            break;
        case Trait(1, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(2, 1):
            SetRange(Range().Grown(MapConstants::TileSize * row.param2, MapConstants::TileSize * row.param1));
            CalcAttackRangeByFloor();
            break;
        case Trait(2, 2):
            cc_2_2_addAtkByLvRatio = row.param1;
            break;
        case Trait(3, 1):
            cc_3_1_fireDamageLvRatio = StateRow(row.withBuff).stateAttack;
            cc_3_1_fireTime = StateRow(row.withBuff).stateTime;
            break;
        case Trait(3, 2):
            trapData.attackType = AttackType::Lightning;
            cc_3_2_lightningLvRatio = row.param1;
            break;
        case Trait(4, 1):
            imprisonRange = MapConstants::TileHalfSize * row.param1;
            break;
        case Trait(4, 2):
            imprisonTime = UnitStateSystem::ForEver;
            break;
    }
}
