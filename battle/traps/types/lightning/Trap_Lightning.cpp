/*
 * Runs chains of lightning, a charging sound and a pulsing static field. An attack refills the
 * bolt count, forgets the old victims and strikes a first unit; from then on the bolts drive the
 * chain by asking for the next unit and launching at it, until the count or the targets run out.
 * All bolts of a chain share the count and the record of struck units. The static field works
 * apart from this, on game time, once its trait is learnt.
 */
#include "battle/traps/types/lightning/Trap_Lightning.h"

#include <algorithm>

#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/lightning/Projectile_Lightning.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/puppet/Puppet.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

// Passed as the current id when a chain begins and there is no last victim to leave out.
constexpr int Nobody = -1;

}  // namespace

// ---- Its life

void Trap_Lightning::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    // Sets the base anew, since traits add to the maximum later.
    maxLaunchCount = launchCount = RoundHalfEven(CardValue(sheet.param3));
    dizzinessEffectDuration = CardValue(sheet.param2);
}

void Trap_Lightning::Recycle() {
    // Recycling can come in the middle of charging, and the sound must not outlast the trap.
    CoolDownStateExit();
    if (staticElectric) staticElectric->Recycle();
    Trap::Recycle();
}

void Trap_Lightning::OnFrame() {
    Trap::OnFrame();
    if (GetTier(4, 1)) PulseStaticElectric();
}

// ---- Its attack

bool Trap_Lightning::SightDetect() {
    if (!GameManager::Instance().GameRunning()) return false;
    const Unit* const unit = GetSingleUnit(AttackOrigin(), Range().Size());
    return unit != nullptr;
}

void Trap_Lightning::AttackTrigger() {
    launchCount = maxLaunchCount;
    ClearRecord();
    // The search also sets `isSingle`, which the launch reads, so it has to come first.
    if (Unit* unit = FindAttackObject(Nobody, AttackOrigin()))
        OnLightningLaunch(*unit, skeletonAnimation->BonePosition("arm"), isSingle);
}

Unit* Trap_Lightning::FindAttackObject(int currentId, Vec2 position) {
    const ChainTargets::Found next =
        hitUnit.FindNext(position, Range().Size(), trapData.usableRangeType, currentId, GetTier(3, 1));
    // The two counts are equal only until the first bolt takes one off, so later links of the
    // chain never count as alone.
    isSingle = next.isAlone && launchCount == maxLaunchCount;
    return next.unit;
}

void Trap_Lightning::OnLightningLaunch(Unit& unit, Vec2 origin, bool isAlone) {
    Projectile_Lightning::Send(
        *this, origin, unit, [this](Unit& struck, bool alone) { OnHitUnit(struck, alone); }, isAlone);
}

void Trap_Lightning::OnHitUnit(Unit& unit, bool isAlone) {
    // Both the hit event and the strike may end the unit's life, so this reference is asked again
    // after each before the unit is changed further.
    const Ref<Unit> life = unit;
    OnHit(unit);
    if (!life) return;
    const float factor = isAlone && GetTier(3, 2) ? loneFactor : 1.0f;
    Strike(unit, factor * GetATK(), AttackType::Lightning, -1, UnitDeathReason::Electric);
    const float stunSeconds = DrawLightningStun().value_or(dizzinessEffectDuration);
    if (stunSeconds > 0.0f)
        AchievementSystem::ReportTrapEffect(TrapLogicEffect::lightStunning, entityID, attackTime, unit);
    if (life) unit.AddFixedState(StateType::Dizziness, 0.0f, stunSeconds, "AUTO");
}

void Trap_Lightning::EndLightning() {
    // With the count at 0, other bolts of this chain that are still flying stop at their jump
    // picture.
    launchCount = 0;
    ClearRecord();
}

// ---- Charging

void Trap_Lightning::CoolDownStateEnter() {
    Trap::CoolDownStateEnter();
    coolDownSoundIndex = PlaySound(SoundDefine::lightning_charge, true);
}

void Trap_Lightning::CoolDownStateExit() {
    // An index below 0 means that no sound is running, so a second exit, as from `Recycle`, does
    // nothing.
    if (coolDownSoundIndex >= 0)
        SoundManager::Instance().StopSound(coolDownSoundIndex, SoundDefine::lightning_charge);
    coolDownSoundIndex = -1;
}

// ---- The static field

void Trap_Lightning::ShowStaticElectric() {
    staticElectric =
        EffectManager::Instance().GetAndPlayEffect(EffectDefine::EF_STATIC_ELECTRIC, TrapCenter(), false);
}

void Trap_Lightning::PulseStaticElectric() {
    if (staticElectric) staticElectric->GetObject().SetPosition(TrapCenter());
    const float now = GameManager::Instance().gameTime;
    // With a gap of 2 seconds, a pulse at 10.0 is followed by one in the first frame at 12.0 or
    // later. The wait starts from the actual pulse, so lateness isn't made up for.
    if (now - pulseTime < pulseSeconds) return;
    pulseTime = now;
    HitUnitWithRectangle<Unit>(AttackOrigin(), Range().Size(), ActorDefine::TRAP_ATK_LAYER,
                               [this](Unit& unit) {
                                   // Strikes directly, without the hit event or the stun of a
                                   // bolt.
                                   if (MatchUnit(unit)) Strike(unit, GetATK() * pulseShare);
                               });
}

void Trap_Lightning::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(2, 2):
            UniversalAttackChange(row.attackUp);
            // Counts from the next attack on, because a running chain keeps the count it was
            // given.
            maxLaunchCount += RoundHalfEven(row.param1);
            break;
        case Trait(1, 2):
        case Trait(2, 1):
            dizzinessEffectDuration += row.param1;
            break;
        case Trait(3, 2):
            loneFactor = row.param1;
            break;
        case Trait(4, 1):
            pulseSeconds = row.param1;
            pulseShare = row.param2;
            ShowStaticElectric();
            break;
        case Trait(4, 2):
            lastLaunchCount = RoundHalfEven(row.param1);
            break;
    }
}
