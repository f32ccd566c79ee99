/*
 * Throws one bola per attack and does the work that the bola calls back for. A catch comes in
 * through the two-unit Hit, which pushes and strikes the first unit and then puts the states on
 * both. While the rope holds, OnPullUnit runs per frame to drag the second unit and, with its
 * trait, to shock. Both write cc_4_1_FlagTime, so catches and shocks share one clock for the whole
 * trap.
 */
#include "battle/traps/types/bola/Trap_Bola.h"

#include "battle/IHittable.h"
#include "battle/traps/types/bola/Projectile_Bola.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/physics/Body.h"
#include "engine/time/FrameTime.h"

// Both values are set afresh from the card, so changes that LearnTrait made to them before this
// call would be lost.
void Trap_Bola::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    bolaDuration = CardValue(sheet.param1);
    slowEffectValue = CardValue(sheet.param3);
}

void Trap_Bola::AttackTrigger() {
    PlaySound(SoundDefine::bolahit);
    // Without a bola from the pool the attack ends here, after its sound.
    if (auto* bola = Projectile_Bola::Take(*this))
        bola->Launch(TrapCenter() + trapOrientation * 0.75f, trapOrientation);
}

void Trap_Bola::Hit(Projectile&, IHittable& target) {
    Strike(target, GetATK(), AttackType::Physic, -1);
}

void Trap_Bola::Hit(Unit& first, Unit* second) {
    // The push and the blow below may end the second unit, so it is held by a ref and tested again
    // before use.
    const Ref<Unit> other = second;
    cc_4_1_FlagTime = GameManager::Instance().gameTime;
    Push(first, trapOrientation * (GetForce() * 0.5f), PushMode::Impulse);
    const bool isDead = Strike(first, GetATK() * (second ? 1.0f : cc_2_1_SingleDamageMultiplier));
    // Without a living partner neither unit gets the states, not even a first unit that survived.
    if (!other || other->IsDie()) return;
    if (!isDead) AddState(first);
    AddState(*other);
}

// The three states run for different times: with a bolaDuration of 4 and a slowDuration of 2, the
// slow lasts 6 seconds, the armour state 4 and the stun 3.
void Trap_Bola::AddState(Unit& unit) const {
    constexpr float StunSeconds = 3.0f;
    unit.AddSuperpoState(StateType::SuperPositionSlow, slowEffectValue, bolaDuration + slowDuration, false);
    if (GetTier(3, 1))
        unit.AddFixedState(StateType::ArmorPenetration, cc_3_1_ArmorPenetrationEffectValue, bolaDuration,
                           "AUTO");
    if (GetTier(4, 2)) unit.AddFixedState(StateType::Dizziness, 0.0f, StunSeconds, "AUTO");
}

void Trap_Bola::OnPullUnit(Unit& first, Unit& second, bool isMulti) {
    constexpr float Slack = 0.85f, Resting = 0.8f;
    const Vec2 way = first.RootPosition() - second.RootPosition();
    // The way points from the second unit to the first, so the second is dragged along, harder the
    // further apart they are. A first unit still moving faster than 0.8 stops the pull. At a
    // distance of 2, a force of 10 and a frame of 0.02 seconds, the impulse is 2 * 0.2 * 10 * 0.02
    // = 0.08.
    if (way.Length() >= Slack && first.m_rigidbody2D->velocity.Length() <= Resting)
        second.m_rigidbody2D->AddImpulse(way * (0.2f * GetForce() * Time().delta));

    const float now = GameManager::Instance().gameTime;
    if (!GetTier(4, 1) || now - cc_4_1_FlagTime < cc_4_1_DamageInterval) return;
    cc_4_1_FlagTime = now;
    // With `isMulti` the first place is null and skipped, so the second unit alone is shocked.
    // Refs let the loop pass over a second unit that did not outlast the first blow.
    for (const Ref<Unit>& unit : {Ref<Unit>(isMulti ? nullptr : &first), Ref<Unit>(second)}) {
        if (!unit) continue;
        EffectManager::Instance().PlayEffect(EffectDefine::EF_ELECTRIC_SHOCK, unit->stateSystem->Position());
        Strike(*unit, GetATK() * cc_4_1_ElecticDamageMultiplier, AttackType::Magic, damageSource);
    }
}

// Slow values replace one another while durations add up. Of the traits that set a skin, the one
// learnt last shows.
void Trap_Bola::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            slowEffectValue = row.param1;
            break;
        case Trait(1, 2):
            bolaDuration += row.param1;
            break;
        case Trait(2, 1):
            cc_2_1_SingleDamageMultiplier = row.param1;
            break;
        case Trait(2, 2):
            slowDuration += row.param1;
            break;
        case Trait(3, 1):
            cc_3_1_ArmorPenetrationEffectValue = row.param1;
            projectileSkinId = 1;
            break;
        case Trait(3, 2):
            UniversalForceChange(row.forceUP);
            break;
        case Trait(4, 1):
            cc_4_1_FlagTime = GameManager::Instance().gameTime;
            cc_4_1_ElecticDamageMultiplier = row.param1;
            cc_4_1_DamageInterval = row.param2;
            projectileSkinId = 2;
            break;
        case Trait(4, 2):
            slowEffectValue = row.param1;
            bolaDuration += row.param2;
            projectileSkinId = 3;
            break;
    }
}
