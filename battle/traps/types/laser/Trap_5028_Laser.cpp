/*
 * Holds up to two beams and runs them through the trap's states. The end of the warm-up clip
 * starts the attack; AttackStateHandle then lowers the timers, follows the target if the trap can
 * turn, and lets the beams shine until the hold time is over. Beams are taken from the pool when
 * an attack finds none, only switched off between attacks, and given back when the trap goes or
 * learns a trait. The radar sweeps on a timer of its own, apart from the attack.
 */
#include "battle/traps/types/laser/Trap_5028_Laser.h"

#include <algorithm>
#include <stdexcept>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/laser/Projectile_5028_Laser.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/LullenSoundManager.h"
#include "core/sound/SoundContainer.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float AroundSide = 5.0f * MapConstants::TileSize;  // side of what it watches and its radar sweeps
constexpr float TrackingRadius = 3.5355f;
constexpr int BeamSound = -1;  // the sound without a number

}  // namespace

// ---- Its life

void Trap_5028_Laser::GetAnimation() {
    Trap::GetAnimation();
    if (!await || !attack) throw std::runtime_error("Base GetAnimation Error");
    // Checked here because AttackReadyStateEnter needs this clip: its end is what starts the
    // attack.
    if (!skeletonAnimation->FindClip("preattack")) throw std::runtime_error("Additional GetAnimation Error");
}

void Trap_5028_Laser::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    // The beams are drawn from the bone "arm", and the radar turns "5_2".
    if (!skeletonAnimation->HasBone("arm") || !skeletonAnimation->HasBone("5_2"))
        throw std::runtime_error("Bone Not Find");
    ReadTuning();
    if (const AudioItem* hum = SoundContainer::Game().GetItem(BeamSound)) aduio.SetClip(hum->GetAudio(0));
    aduio.SetLoop(true);
}

void Trap_5028_Laser::ReadTuning() {
    const auto row = [this](int ofTier, int branch) {
        const TrapCharacter* const trait = GetTrapCharacter(ofTier, branch);
        return trait ? *trait : TrapCharacter{};
    };
    const TrapCharacter charge = row(2, 2), radar = row(4, 2);
    tuning = {.holdSeconds = CardValue(trapSheet->param1),
              .attackGap = CardValue(trapSheet->param2),
              .weakRate = CardValue(trapSheet->param3),
              .weakRateMinus = row(2, 1).param1,
              .length = trapSheet->attackRangeLength * MapConstants::TileSize,
              .chargeGrowth = charge.param1,
              .chargeMax = Truncate(charge.param2),
              .chargeStart = Truncate(charge.param3),
              .explodeArea = row(3, 1).param1,
              .scatterShare = row(4, 1).param1,
              .scanSeconds = radar.param1,
              .scanKillShare = radar.param2};
}

void Trap_5028_Laser::Recycle() {
    aduio.Stop();
    // The beams hold a plain pointer to this trap, so they must go back before it does.
    ReturnBeams();
    Trap::Recycle();
}

void Trap_5028_Laser::OnFrame() {
    Trap::OnFrame();
    const bool isRunning = GameManager::Instance().GameRunning();
    const float volume = LullenSoundManager::GlobalVolume *
                         LullenSoundManager::GlobalVolumes[static_cast<std::size_t>(AudioType::Sound)];
    // Set in every frame, so that the looping sound falls silent while the game isn't running and
    // returns afterwards.
    aduio.SetVolume(isRunning ? volume : 0.0f);
    if (!isRunning) return;
    aduio.SetPitch(Time().Scale());
    if (GetTier(4, 2)) SweepRadar();
}

// ---- Taking aim

bool Trap_5028_Laser::SightDetect() {
    if (GameManager::Instance().GameState() != GameStateStruct::Gaming) return false;
    // A trap that can't turn needs no target: it fires along its lane whenever the game is in this
    // state.
    if (!CanAround()) return true;
    attackTarget = SightDetect_ihittable_wall_OnWall(RealCenter());
    return attackTarget && !attackTarget->IsDie();
}

bool Trap_5028_Laser::IgnoreUnit(IHittable& hittable) const {
    return Trap::IgnoreUnit(hittable) || (CanAround() && !IsWithinTracking(hittable));
}

bool Trap_5028_Laser::IsWithinTracking(const IHittable& target) const {
    return Distance(target.RealPosition(), RealCenter()) <= TrackingRadius;
}

void Trap_5028_Laser::AttackReadyStateEnter() {
    skeletonAnimation->Play("preattack", PlayMode::Once, [this] { ChangeState(TrapState::Attack); });
}

void Trap_5028_Laser::AttackReadyStateHandle() {
    if (!CanAround()) return;
    if (!attackTarget || attackTarget->IsDie()) return ChangeState(TrapState::Idle);
    LookAt(attackTarget->RealPosition());
}

/// Turns to the target. Returns false when that is lost: dead, too far away, or behind a wall.
bool Trap_5028_Laser::Track() {
    if (!attackTarget || attackTarget->IsDie() || !IsWithinTracking(*attackTarget)) return false;
    const Vec2 way = attackTarget->RealPosition() - RealCenter();
    // The way as seen from the trap's own facing, since Place turns trapOrientation by this angle:
    // facing up with the target to the left, dot is 0 and cross is positive, which gives 90
    // degrees.
    attackAngle = AngleOf({Dot(trapOrientation, way), Cross(trapOrientation, way)});
    LookAt(attackTarget->RealPosition());
    // True as well when the ray meets nothing; the trap's own tile doesn't block.
    return std::ranges::all_of(
        Physics::CastRay(RealCenter(), way, way.Length(), ActorDefine::WALL_LAYER),
        [this](const PhysicsHit& wall) { return &wall.collider->GetObject() == &tileBase->GetObject(); });
}

// ---- Its beams

void Trap_5028_Laser::AttackStateEnter() {
    attackHoldTime = tuning.holdSeconds;
    attackTimer = tuning.attackGap;
    // A loss of 0.1 per tile with a trait worth 0.04 leaves 0.06.
    weakRateMinus = tuning.weakRate - (GetTier(2, 1) ? tuning.weakRateMinus : 0.0f);
    aduio.Play();
    skeletonAnimation->Play(attack);
    TakeBeams();
}

void Trap_5028_Laser::AttackStateHandle() {
    attackHoldTime -= Time().delta;
    attackTimer -= Time().delta;
    // Running out of time leads to the cooldown, while losing the target goes straight to Idle.
    if (attackHoldTime <= 0.0f) return ChangeState(TrapState::CoolDown);
    if (CanAround() && !Track()) return ChangeState(TrapState::Idle);
    for (const auto& beam : beams) {
        if (beam && GameManager::Instance().GameRunning()) beam->Shine();
    }
}

void Trap_5028_Laser::AttackStateExit() {
    aduio.Stop();
    for (const auto& beam : beams) {
        if (beam) beam->SwitchOff();
    }
}

void Trap_5028_Laser::TakeBeams() {
    for (std::size_t i = 0; i < (HasLaserPlus() ? 2u : 1u); ++i) {
        // A beam kept from the last attack goes on without Init, which would clear its charge.
        if (beams[i]) continue;
        beams[i] =
            ProjectileManager::Instance().Get<Projectile_5028_Laser>(ProjectileDefine::Projectile_5028_Laser);
        if (beams[i]) beams[i]->Init(*this, i == 1);
    }
}

void Trap_5028_Laser::ReturnBeams() {
    for (const auto& beam : beams) {
        if (beam) beam->Recycle();
    }
}

/// Kills weak enemies with each sweep, in whatever state the trap is.
void Trap_5028_Laser::SweepRadar() {
    constexpr float DegreesPerSecond = 1440.0f;
    nowwaittime -= Time().delta;
    if (nowwaittime <= 0.0f) {
        nowwaittime = tuning.scanSeconds;
        EffectManager::Instance().PlayEffect(EffectDefine::EF_TRIALSCAN_5028,
                                             GetObject().Position() + trapOrientation * 0.45f);
        HitUnitWithRectangle<Unit>(RealCenter(), {AroundSide, AroundSide}, ActorDefine::ENEMY_LAYER,
                                   [this](Unit& unit) {
                                       // At 1000 full health and a share of 0.1, a unit with 99
                                       // left is struck for 100, and one with exactly 100 is
                                       // spared.
                                       const float weak = unit.MaxHp() * tuning.scanKillShare;
                                       if (unit.curHp < weak) Strike(unit, weak);
                                   });
    }
    // A full turn takes a quarter of a second at this speed; then the bone rests at 360 degrees
    // until the next sweep.
    skeletonAnimation->AimBone("5_2",
                               -std::min((tuning.scanSeconds - nowwaittime) * DegreesPerSecond, 360.0f));
}

/// Each trait ends the running attack; the next one has beams of the new colour.
void Trap_5028_Laser::LearnTrait(int trait, const TrapCharacter& row) {
    // Ranks and numbers count from 1: rank 3, number 1 reads Colors[2][0], which is 2, the orange
    // pair.
    constexpr std::size_t Colors[4][2] = {{1, 1}, {3, 3}, {2, 2}, {4, 5}};
    laserColorIdx = Colors[row.characterRank - 1][row.characterNumber - 1];
    if (trait == Trait(1, 2)) {
        SetRange({.width = AroundSide, .MaxLength = AroundSide});
        CalculateAttackRangeTrapCenter();
    }
    // A beam takes its colour in Init alone, so the old ones are given back and TakeBeams sets up
    // new ones.
    ReturnBeams();
    ChangeState(TrapState::Idle);
}
