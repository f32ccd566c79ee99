#include "battle/traps/types/tar/Trap_Tar.h"

#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr std::string_view OwnEffect = "AUTO";  // the state's own
constexpr float BetweenDamage = 0.99f;
constexpr int PoolDamageAchievement = 4222;

}  // namespace

void Trap_Tar::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    effectValue = CardValue(sheet.param1);
    effectDuration = CardValue(sheet.param2) * (1.0f + LevelBonus(&TrapUpgradeSheet::param1));
}

void Trap_Tar::IdleStateEnter() {
    if (skeletonAnimation->Clip() != attack) Trap::IdleStateEnter();  // else it is still being stirred
}

void Trap_Tar::AttackStateEnter() {
    ShowStirring();
    HitEnemiesInRange([this](Unit& unit) { OnTarTrigger(unit); });
    ChangeState(TrapState::CoolDown);
}

/// Shows that the tar is stirred. It strikes many times a second, but its figure takes its time.
void Trap_Tar::ShowStirring() {
    if (skeletonAnimation->Clip() == attack) return;
    skeletonAnimation->Play(attack, PlayMode::Once);
    skeletonAnimation->Queue(await);
}

void Trap_Tar::OnTarTrigger(Unit& unit) {
    const Ref<Unit> life = unit;
    unit.AddFixedState(StateType::Slow, effectValue, effectDuration + learnt.slowDurationBonus,
                       Tier() > 2 ? EffectDefine::EF_MUCUS2 : EffectDefine::EF_MUCUS);
    if (GetTier(1, 2)) unit.AddFixedState(StateType::BanRecover, 0.0f, effectDuration, OwnEffect);
    if (GetTier(2, 2))
        unit.AddFixedState(StateType::ArmorPenetration, learnt.addtionDamage, effectDuration, OwnEffect);
    if (GetTier(3, 2) && unit.curHp < learnt.KillHpValue * unit.MaxHp())
        return unit.Die(UnitDeathReason::Damage);
    if (GetTier(4, 1) && HurtsNow()) {
        const float damage =
            CalcAtkGain(learnt.everySeconddDamageMultiplier * static_cast<float>(trapData.trapLv));
        tally += damage;
        AchievementSystem::ReportReached(PoolDamageAchievement, tally);
        Strike(unit, damage, trapData.attackType, -1);
    }
    if (GetTier(4, 2) && life)
        unit.AddFixedState(StateType::Bleed, learnt.bleedValue * unit.MaxHp() / learnt.bleedDuration,
                           learnt.bleedDuration, OwnEffect);
}

/// Returns true once a second, so only the first enemy that the tar touches then is hurt.
bool Trap_Tar::HurtsNow() {
    const float now = GameManager::Instance().gameTime;
    if (now - secondDamageFlagTime < BetweenDamage) return false;
    secondDamageFlagTime = now;
    return true;
}

void Trap_Tar::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
            effectValue = row.param1;
            break;
        case Trait(2, 1):
            learnt.slowDurationBonus += row.param1;
            break;
        case Trait(2, 2):
            learnt.addtionDamage = StateRow(row.withBuff).receiveAttackBonus;
            break;
        case Trait(3, 2):
            learnt.KillHpValue = row.param1;
            break;
        case Trait(4, 1):
            learnt.everySeconddDamageMultiplier = row.param1;
            break;
        case Trait(4, 2):
            learnt.bleedValue = row.param1;
            learnt.bleedDuration = row.param2;
            break;
    }
}
