#include "battle/traps/types/rocket/Trap_5018_Rocket.h"

#include <array>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/traps/TrapState.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/FoldingTrap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/rocket/Projectile_5018_Rocket.h"
#include "battle/traps/types/spring/Projectile_5015_Spring.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr int BigBangAchievement = 4203;
constexpr std::array SalvoPlaces{-0.25f, 0.25f, -0.08f, 0.08f};  // to the side of where it aims

}  // namespace

void Trap_5018_Rocket::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    readyTime = CardValue(sheet.param1);
}

void Trap_5018_Rocket::OnFrame() {
    Trap::OnFrame();
    TiltLauncher();
}

/// Tilts the launcher, which stands upright and leans towards its target.
void Trap_5018_Rocket::TiltLauncher() {
    const bool isAiming =
        CurState() == TrapState::Attack || (CurState() == TrapState::AttackReady && readyTimer);
    if (!isAiming && std::abs(tiltDegrees) < 0.1f) return;
    tiltDegrees = Lerp(tiltDegrees, isAiming ? -35.0f * targetDir.x : 0.0f, Clamp01(10.0f * Time().delta));
    skeletonAnimation->AimBone("Fire", tiltDegrees);
}

// ---- Getting ready

/// Looks for a target, but keeps the old one when it sees no other.
bool Trap_5018_Rocket::SightDetect() {
    IHittable* const target = SightDetect_ihittable_wall();
    if (!target || target->IsDie()) return false;
    curTargetMonster = target;
    return true;
}

void Trap_5018_Rocket::AttackReadyStateEnter() {
    FoldingTrap::AttackReadyStateEnter();
    readyTimer.reset();
    PlaySound(SoundDefine::rocketstart_up);
}

void Trap_5018_Rocket::OnRaised() {
    readyTimer = 0.0f;
    skeletonAnimation->Play("collimation");
    if (!HasTarget()) SightDetect();
}

void Trap_5018_Rocket::AttackReadyStateHandle() {
    readyTimer ? Aim() : AttackReadyRepel();
}

/// Pushes units away to make room for the rising launcher, friends too.
void Trap_5018_Rocket::AttackReadyRepel() {
    const Vec2 place = GetObject().Position();
    HitUnitWithRectangle<Unit>(place, {0.8f, 0.8f}, GetKnockLayer(), [&](Unit& unit) {
        if (unit.IsDie() || !Reaches(unit) || Time().delta <= 0.0f) return;
        const float force = GameRandom().Range(50.0f, 65.0f) * Time().delta * 10.0f;
        Push(unit, (unit.RealPosition() - place).Normalized() * force, PushMode::Impulse);
    });
}

void Trap_5018_Rocket::Aim() {
    const Vec2 way =
        curTargetMonster ? (curTargetMonster->RealPosition() - AttackOrigin()).Normalized() : Vec2{};
    if (way != Vec2{}) targetDir = way;
    *readyTimer += Time().delta;
    if (*readyTimer >= readyTime) ChangeState(TrapState::Attack);
}

// ---- The shot

void Trap_5018_Rocket::AttackStateEnter() {
    curCoolDown = 0.0f;
    fireIndex = 0;
    skeletonAnimation->Play(GetTier(4, 2) ? "attack_2" : "attack", PlayMode::Once,
                            [this] { AttackAnimationComplete(); });
}

void Trap_5018_Rocket::AttackTrigger() {
    PlaySound(SoundDefine::rocketattack);
    if (!HasTarget()) SightDetect();
    if (!GetTier(4, 2)) return GenerateRocketProjectile(ProjectileDefine::PROJECTILE_5018_ROCKET, 0.0f, 1.0f);
    GenerateRocketProjectile(ProjectileDefine::PROJECTILE_5018_ROCKET_SMALL,
                             SalvoPlaces[static_cast<std::size_t>(fireIndex) % SalvoPlaces.size()],
                             0.92f + 0.02f * static_cast<float>(fireIndex));
    ++fireIndex;
}

void Trap_5018_Rocket::GenerateRocketProjectile(std::string_view name, float aside, float turnGain) {
    auto* rocket = ProjectileManager::Instance().Get<Projectile_5018_Rocket>(name);
    if (!rocket) return;
    rocket->SetSource(*this, GetATK() * salvoRatio);
    rocket->SetSkin(GetTier(4, 1) ? 1 : 0);
    rocket->Init(GetObject().Position() + Rotated(targetDir, -90.0f) * aside,
                 {targetDir, curTargetMonster, ignitionTime, turnToRatio * turnGain, salvoRatio, bombRange,
                  trapData.usableRangeType});
}

void Trap_5018_Rocket::AttackStateExit() {
    FoldingTrap::AttackStateExit();
    PlaySound(SoundDefine::rocketstart_down);
}

// ---- The blast

void Trap_5018_Rocket::Blast(Vec2 center, float sizeRatio) {
    const float value = GetATK() * sizeRatio;
    float totalDemage = 0.0f;
    HitUnitWithCirle<IHittable>(
        center, sizeRatio * bombRange, ActorDefine::TRAP_ATK_LAYER, [&](IHittable& target) {
            if (target.IsDie() || !IsEnemy(target)) return;
            totalDemage += value;
            const HittableRef life(&target);
            if (Unit* unit = target.AsUnit()) {
                if (!Reaches(*unit)) return;
                const float force = sizeRatio * (1.0f + repelGainRatio) * 50.0f;
                Push(*unit, (unit->RealPosition() - center).Normalized() * force, PushMode::Impulse);
                if (GetTier(3, 1))
                    Ignite(*unit,
                           (1.0f + LevelBonus(&TrapUpgradeSheet::param1)) * value * cc_3_1_addBuffDamgeRatio,
                           cc_3_1_addBuffTime);
            }
            if (life) Strike(target, value);
        });
    if (GetTier(4, 1)) ScatterBombs(center);
    AchievementSystem::ReportReached(BigBangAchievement, totalDemage);
}

void Trap_5018_Rocket::ScatterBombs(Vec2 center) {
    for (int i = 0; i < 4; ++i) {
        auto* bomb = ProjectileManager::Instance().Get<Projectile_5015_Spring>(
            ProjectileDefine::PROJECTILE_5018_ROCKET_MINE);
        if (!bomb) return;
        bomb->GetObject().SetPosition(center);
        const float x = GameRandom().Range(-1.0f, 1.0f);
        bomb->dir = Vec2{x, GameRandom().Range(-1.0f, 1.0f)}.Normalized();
        bomb->bombTime = 1.5f;
        bomb->charge = {Blow(GetATK() * cc_4_2_AtkGainRatio),
                        true,
                        trapData.usableRangeType,
                        MapConstants::TileHalfSize,
                        0.1f * GetForce(),
                        PushSource::Trap_Rocket};
        bomb->Init(50.0f * GameRandom().Range(0.06f, 0.075f));
    }
}

void Trap_5018_Rocket::LearnTrait(int trait, const TrapCharacter& row) {
    OnUpgradeCharacter(row.characterRank, row.characterNumber);
    switch (trait) {
        case Trait(1, 1):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(1, 2):
            repelGainRatio += row.param1;
            ignitionTime = row.param2;
            break;
        case Trait(2, 1):
            UniversalAttackChange(row.attackUp);
            bombRange += row.param1;
            break;
        case Trait(2, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(3, 1):
            cc_3_1_addBuffDamgeRatio = row.param1;
            cc_3_1_addBuffTime = StateRow(row.withBuff).stateTime;
            break;
        case Trait(3, 2):
            // The row's tiles are taken as world units here, so it grows by a sixth less than `param1`.
            SetRange(Range().Grown(trapSheet->attackRangeWidth * row.param1,
                                   trapSheet->attackRangeLength * row.param1));
            CalcAttackRangeByFloor();
            turnToRatio = row.param2;
            break;
        case Trait(4, 1):
            cc_4_2_AtkGainRatio = row.param1;
            break;
        case Trait(4, 2):
            salvoRatio = 0.5f;
            break;
    }
}
