#include "battle/traps/types/inferno/Trap_Inferno.h"

#include <algorithm>

#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"

void Trap_Inferno::OnCreate() {
    Trap::OnCreate();
    fireEffect = GetObject().GetChild("Flamethrower").Find<ParticleSystem>();
}

void Trap_Inferno::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    effectDuration = CardValue(sheet.param2);
}

void Trap_Inferno::OnFrame() {
    if (!GameManager::Instance().GameRunning()) return;
    Trap::OnFrame();
    if (isFire) Burn();
}

void Trap_Inferno::AttackStateEnter() {
    PlayAttack();
    PlaySound(SoundDefine::Inferno);
}

void Trap_Inferno::AttackTrigger() {
    isFire = true;
    ShowFlame();
}

/// Shows a flame as long as the range, which a wall can cut short.
void Trap_Inferno::ShowFlame() {
    fireEffect->GetObject().SetPosition(skeletonAnimation->BonePosition("mouth"));
    PlayAlong(*fireEffect, Range().length);
}

void Trap_Inferno::AttackStateExit() {
    isFire = false;
    fireEffect->Stop();
    uniqueIds.clear();
    OnAttackOver();
}

void Trap_Inferno::Burn() {
    HitEntities<IHittable>(Sight(), [this](IHittable& target) {
        if (target.IsDie() || !IsEnemy(target) ||
            std::ranges::find(uniqueIds, target.UniqueId()) != uniqueIds.end())
            return;
        uniqueIds.push_back(target.UniqueId());
        const HittableRef life(&target);
        OnHit(target);
        if (!life) return;
        if (Unit* unit = target.AsUnit()) {
            if (!unit->IsDie() && Reaches(*unit)) SetAlight(*unit);
        } else {
            Strike(target, GetATK());
        }
    });
}

void Trap_Inferno::SetAlight(Unit& unit) {
    const float seconds = effectDuration + effectDurationBonus;
    if (GetTier(2, 2)) Push(unit, trapOrientation * trapData.force, PushMode::Impulse);
    if (GetTier(3, 2)) unit.stateSystem->PurificationBuff();
    const Ref<Unit> life = unit;
    unit.AddSuperpoState(StateType::Burn, BurnPerSecond(trapData.ATK, effectDuration), seconds,
                         GetTier(4, 2));
    if (GetTier(4, 1) && life) unit.AddFixedState(StateType::Silence, 0.0f, seconds, "AUTO");
}

void Trap_Inferno::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
            effectDurationBonus += row.param1;
            break;
        case Trait(1, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(2, 1):
            SetRange(Range().Grown(0.0f, row.param1 * Range().MaxLength));
            break;
        case Trait(2, 2):
            trapData.force += row.forceUP;
            break;
    }
}
