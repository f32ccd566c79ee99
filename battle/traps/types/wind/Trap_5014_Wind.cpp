#include "battle/traps/types/wind/Trap_5014_Wind.h"

#include <algorithm>

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/RecycledFunction.h"
#include "meta/events/achievements/AchievementSystem.h"

void Trap_5014_Wind::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    stateRow = Truncate(CardValue(sheet.param1));
    frozenTime = CardValue(sheet.param2);
    FrozenTimeGain = LevelBonus(&TrapUpgradeSheet::param1);
}

// ---- A blow

void Trap_5014_Wind::AttackStateEnter() {
    PlayAttack();
    PlaySound(SoundDefine::wind_attack);
    PlayAlong(*iceEffect, Range().length);
}

void Trap_5014_Wind::AttackTrigger() {
    isFire = true;
}

void Trap_5014_Wind::AttackStateExit() {
    OnAttackOver();
    monsters.clear();
    isFire = false;
    iceEffect->Stop();
}

void Trap_5014_Wind::OnFrame() {
    Trap::OnFrame();
    if (!isFire) return;
    HitEnemiesInRange([this](Unit& unit) {
        if (std::ranges::count(monsters, Ref<Unit>(unit)) == 0) Catch(unit);
    });
}

void Trap_5014_Wind::OnFixedStep() {
    if (isFire && GetTier(2, 1))
        HitEnemiesInRange(
            [this](Unit& unit) { Push(unit, trapOrientation * cc_2_1_AddForce, PushMode::Force); });
}

void Trap_5014_Wind::Catch(Unit& unit) {
    const Ref<Unit> life = monsters.emplace_back(unit);
    OnHit(unit);
    if (life && !unit.stateSystem->IsBringState(StateType::Freeze))
        GetTier(3, 2) && unit.stateSystem->IsBringState(StateType::Frozen) ? FreezeStiff(unit) : Chill(unit);
    if (life && GetTier(2, 2)) Strike(unit, GainByLevel(*this, cc_2_2_AtkGainRatioByTier));
}

void Trap_5014_Wind::Chill(Unit& unit) {
    constexpr float BrittleShare = 0.3f;
    unit.stateSystem->AddFixedState(CalcUtility::GetStateWithId(stateRow),
                                    StateRow(stateRow).slowEffect + SpeedDownGainRatio, ColdSeconds(), "AUTO",
                                    isSticky);
    if (GetTier(4, 1)) unit.AddFixedState(StateType::ArmorPenetration, BrittleShare, ColdSeconds(), "AUTO");
}

// ---- Frozen stiff

void Trap_5014_Wind::FreezeStiff(Unit& unit) {
    UnitStateSystem& states = *unit.stateSystem;
    UnitStateSystem::Listeners thaw;
    if (GetTier(4, 2)) {
        thaw.onDisable =
            RecycledFunction{[frozen = Ref<Unit>(unit), trap = Ref<Trap_5014_Wind>(this)](StateType, float) {
                if (frozen && trap) frozen->OnDie -= {trap.Get(), &Trap_5014_Wind::OnMonsterDie};
            }};
    }
    states.DisableFixedState(StateType::Frozen);
    states.AddFixedState(StateType::Freeze, 0.0f, 0.5f * ColdSeconds(), "AUTO", false, thaw);
    AchievementSystem::ReportTrapEffect(TrapLogicEffect::frozen, entityID, attackTime, unit);
    if (GetTier(4, 2) && states.IsBringState(StateType::Freeze))
        unit.OnDie += {this, &Trap_5014_Wind::OnMonsterDie};
}

/// Lets a frozen unit burst. The splinters fall downwards, so their square lies below the unit.
void Trap_5014_Wind::OnMonsterDie(Unit& unit) {
    if (!unit.stateSystem->IsBringState(StateType::Freeze)) return;
    unit.stateSystem->DisableFixedState(StateType::Freeze);
    EquipmentBlows::ExplosionCue(unit.RealPosition(), EffectDefine::EF_EXPLODE_ICE);
    const Vec2 middle = unit.RootPosition() - Vec2{0.0f, 0.5f * cc_4_2_skillRange};
    HitUnitWithRectangle<Unit>(middle, {cc_4_2_skillRange, cc_4_2_skillRange}, ActorDefine::TRAP_ATK_LAYER,
                               [this](Unit& near) {
                                   if (MatchUnit(near)) Strike(near, near.MaxHp() * cc_4_2_MaxHpRatio);
                               });
}

void Trap_5014_Wind::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
            SpeedDownGainRatio += row.param1;
            break;
        case Trait(1, 2):
            FrozenTimeGain += row.param1;
            break;
        case Trait(2, 1):
            cc_2_1_AddForce = row.param1;
            break;
        case Trait(2, 2):
            cc_2_2_AtkGainRatioByTier = row.param1;
            break;
        case Trait(4, 2):
            cc_4_2_skillRange = row.param1;
            cc_4_2_MaxHpRatio = row.param2;
            break;
    }
}
