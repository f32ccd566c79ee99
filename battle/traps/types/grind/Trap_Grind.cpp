/*
 * Deals damage out of a store that refills all the time, even during a jam. Entering Attack grinds
 * everyone in range once and goes straight on to CoolDown. If a hit would use up the store, Jam
 * sets isBlocked, and CoolDown then also waits for the jam to pass before Reload. Kills can raise
 * the capacity, add gold and release a fog, which calls back into Poison.
 */
#include "battle/traps/types/grind/Trap_Grind.h"

#include <algorithm>

#include "battle/TrapEntityIDAndAttackTime.h"
#include "battle/UnitDeathReason.h"
#include "battle/traps/TrapState.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/grind/Projectile_ToxicFog.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr int SifterAchievement = 4207;

}  // namespace

void Trap_Grind::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    // The level bonus is a share on top of the card's value: 100 with a bonus of 0.2 gives 120.
    maxblockValueCapacity = (LevelBonus(&TrapUpgradeSheet::param1) + 1.0f) * CardValue(sheet.param1);
    blockClearValue = (LevelBonus(&TrapUpgradeSheet::param2) + 1.0f) * CardValue(sheet.param2);
    delayTime = CardValue(sheet.param3);
    curBolckValueCapacity = RealCapacity();
    PlaySound(SoundDefine::grinderstartup);
}

void Trap_Grind::OnFrame() {
    Trap::OnFrame();
    curBolckValueCapacity =
        std::clamp(curBolckValueCapacity + Time().delta * blockClearValue, 0.0f, RealCapacity());
}

// ---- Grinding

void Trap_Grind::AttackStateEnter() {
    Trap::AttackStateEnter();
    chips->Play();
    if (GameManager::Instance().GameRunning()) HitEnemiesInRange([this](Unit& unit) { Grind(unit); });
    ChangeState(TrapState::CoolDown);
}

void Trap_Grind::Grind(Unit& unit) {
    float damage = CalcUtility::GetDamage(unit, GetATK(), trapData.attackType, damageSource);
    // A hit that exactly empties the store jams too. With 30 left and a hit of 50, the unit takes
    // 30 and the grinder jams.
    if (damage >= curBolckValueCapacity) {
        Jam();
        damage = curBolckValueCapacity;
    }
    // The store pays only for health really taken: a hit of 50 on a unit with 20 health costs 20.
    // The profit comes before BeAttack, so that the gold bonus is already on the unit when it
    // dies.
    if (damage > unit.curHp) {
        ProfitFrom(unit);
        damage = unit.curHp;
    }
    // The hit may remove the unit, so this reference is checked before the unit is touched again.
    const Ref<Unit> life = unit;
    const TrapEntityIDAndAttackTime record = Record();
    unit.BeAttack(damage, UnitDeathReason::Damage, nullptr, &record);
    curBolckValueCapacity -= damage;
    // Slows a unit once between two jams; Jam clears the list, after which it can be slowed again.
    if (!life || !GetTier(3, 2) || std::ranges::count(slowedUnitId, unit.uniqueId) > 0) return;
    unit.AddSuperpoState(StateType::SuperPositionSlow, character3_2_SlowValue, character3_2_SlowDuration,
                         false);
    slowedUnitId.push_back(unit.uniqueId);
}

void Trap_Grind::Jam() {
    isBlocked = true;
    PlaySound(SoundDefine::grinderjam);
    slowedUnitId.clear();
    delayFlagTime = GameManager::Instance().gameTime;
}

void Trap_Grind::ProfitFrom(Unit& dying) {
    if (GetTier(2, 1)) {
        tally += static_cast<float>(character2_1_GoldBonus);
        AchievementSystem::ReportReached(SifterAchievement, tally);
        dying.unitData.killGoldBonus += character2_1_GoldBonus;
    }
    // A share of the base capacity, not of the risen one, so kills add up evenly: 100 with 0.02
    // gives 2 more each time.
    capacityRise += maxblockValueCapacity * character3_1_CapacityBonus;
    // While one fog is out, further kills don't release another.
    if (GetTier(4, 1) && !toxicFog) ReleaseFog();
}

void Trap_Grind::ReleaseFog() {
    toxicFog = ProjectileManager::Instance().Get<Projectile_ToxicFog>(ProjectileDefine::PROJECTILE_TOXIC_FOG);
    if (toxicFog) toxicFog->Init(*this);
}

void Trap_Grind::Poison() {
    // Worked out anew for each breath, so a change in level counts at once. The total is spread
    // over the duration: 60 over 3 s is 20 a second.
    const float total = GainByLevel(*this, character4_1_EffectValue);
    HitUnitWithRectangle<Unit>(
        AttackOrigin(), Range().Size() * 1.2f, ActorDefine::TRAP_ATK_LAYER, [&](Unit& unit) {
            if (MatchUnit(unit))
                unit.AddFixedState(StateType::Poisoning, total / character4_1_EffectDuration,
                                   character4_1_EffectDuration, "AUTO");
        });
}

// ---- Cooling down, and jams

/// Begins the cool-down. The rollers run on, unless they are jammed.
void Trap_Grind::CoolDownStateEnter() {
    curCoolDown = 0.0f;
    if (!isBlocked) return;
    skeletonAnimation->Play(cooldown);
    smoke->Play();
}

void Trap_Grind::CoolDownStateHandle() {
    curCoolDown += Time().delta;
    if (!IsCoolDone()) return;
    if (isBlocked) {
        // The jam is timed from its start, so it overlaps the cool-down: a cool-down of 2 s and a
        // jam of 5 s make 5 s in all, not 7.
        if (GameManager::Instance().gameTime - delayFlagTime < delayTime) return;
        PlaySound(SoundDefine::grinderstartup);
    }
    ChangeState(TrapState::Reload);
}

void Trap_Grind::CoolDownStateExit() {
    // Cleared only on leaving, since the wait above and IsBlocked() need it during the whole
    // cool-down.
    isBlocked = false;
    smoke->Stop();
}

void Trap_Grind::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(2, 2):
            // Multiplies the base, so the two traits compound: 100 with 0.2 and then 0.5 gives
            // 180. Capacity won by kills isn't scaled.
            maxblockValueCapacity *= 1.0f + row.param1;
            break;
        case Trait(1, 2):
        case Trait(4, 2):
            blockClearValue *= 1.0f + row.param1;
            delayTime *= row.param2;
            break;
        case Trait(2, 1):
            character2_1_GoldBonus += row.goldBonus;
            break;
        case Trait(3, 1):
            character3_1_CapacityBonus = row.param1;
            break;
        case Trait(3, 2):
            character3_2_SlowDuration = StateRow(row.withBuff).stateTime;
            character3_2_SlowValue += row.param1;
            break;
        case Trait(4, 1):
            character4_1_EffectDuration = StateRow(row.withBuff).stateTime;
            character4_1_EffectValue = row.param1;
            break;
    }
}
