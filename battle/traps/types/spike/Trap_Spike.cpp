#include "battle/traps/types/spike/Trap_Spike.h"

#include <algorithm>

#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr int BurnRow = 7001;  // of the state table

}  // namespace

float Trap_Spike::GetATK() const {
    return Trap::GetATK() + trapData.ATK * everyResult + learnt.bonusATK;
}

void Trap_Spike::OnFrame() {
    Trap::OnFrame();
    const float now = GameManager::Instance().gameTime;
    if (!GetTier(2, 2) || !IsIdle() || now - curIdletime < learnt.timerCal) return;
    curIdletime = now;
    everyResult = std::min(everyResult + learnt.everyAdd, learnt.everyAddMax);
}

void Trap_Spike::AttackStateEnter() {
    Trap::AttackStateEnter();
    PlaySound(SoundDefine::spike);
}

void Trap_Spike::AttackTrigger() {
    const PhysicsHits hits = Sight();
    const bool isAlone = hits.size() == 1;
    const float value = GetATK() * (isAlone ? learnt.loneFactor : 1.0f);
    HitEntities<Unit>(hits, [&](Unit& unit) {
        if (MatchUnit(unit)) Stab(unit, value);
    });
}

void Trap_Spike::Stab(Unit& unit, float value) {
    const float forLostHealth = std::clamp(learnt.lostHealthShare * (unit.MaxHp() - unit.curHp), 0.0f,
                                           trapData.ATK * learnt.lostHealthMaxShare);
    const Ref<Unit> life = unit;
    Strike(unit, value + forLostHealth);
    if (life) OnHit(unit);
    if (life && GetTier(4, 1)) Ignite(unit, trapData.ATK, learnt.burnDuration);
    if (!GetTier(2, 1)) return;
    if (life) TossUp(unit);
    AchievementSystem::ReportTrapEffect(TrapLogicEffect::blowup, entityID, attackTime, unit);
}

void Trap_Spike::AttackAnimationComplete() {
    if (isDoubleAttack) {
        isDoubleAttack = false;
        return ChangeState(TrapState::Attack);
    }
    isDoubleAttack = GetTier(4, 2);
    Trap::AttackAnimationComplete();
}

void Trap_Spike::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(2, 1):
        case Trait(4, 1):
            learnt.bonusATK += row.attackUp;
            break;
        case Trait(1, 2):
            learnt.loneFactor = row.param1;
            break;
        case Trait(2, 2):
            learnt.everyAdd = row.attackUp;
            learnt.everyAddMax = row.maxAttackUp;
            learnt.timerCal = row.param1;
            break;
        case Trait(3, 1):
            learnt.lostHealthShare = row.param1;
            learnt.lostHealthMaxShare = row.param2;
            break;
        case Trait(3, 2):
            learnt.bonusATK += row.attackUp;
            learnt.burnDuration = StateRow(BurnRow).stateTime;
            break;
        case Trait(4, 2):
            isDoubleAttack = true;
            break;
    }
}
