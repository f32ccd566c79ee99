/*
 * Stuns the enemies in range with a prank and hangs the learned extras on that one moment:
 * AttackTrigger startles them, kills the first few if it may, hands one survivor to
 * RandomUnitEvent and throws a bomb. The slowing comes later, from a callback that runs when the
 * stun ends. SightDetect remembers where the last seen unit stood, so the bomb has a goal even
 * when that unit is gone. Init sets the base values from the card, and LearnTrait then changes or
 * adds to them.
 */
#include "battle/traps/types/joker/Trap_5026_Joker.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/joker/Projectile_5026_JokerBomb.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/RecycledFunction.h"
#include "engine/base/WorkList.h"
#include "meta/events/achievements/AchievementSystem.h"

void Trap_5026_Joker::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    dizzinessTime = CardValue(sheet.param1);
    aftermath.slowSpeedEffect = CardValue(sheet.param2);
    aftermath.slowSpeedTime = CardValue(sheet.param3);
}

bool Trap_5026_Joker::SightDetect() {
    IHittable* const seen = SightDetect_ihittable();
    // A target that is no unit doesn't set off the trap, and leaves the remembered position as it
    // was.
    detectUnit = seen ? seen->AsUnit() : nullptr;
    if (detectUnit) detectUnitPosition = detectUnit->RealPosition();
    return static_cast<bool>(detectUnit);
}

void Trap_5026_Joker::AttackStateEnter() {
    Trap::AttackStateEnter();
    PlaySound(SoundDefine::trap_5026_laugh);
}

void Trap_5026_Joker::AttackTrigger() {
    PlaySound(SoundDefine::trap_5026_atk);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_TRAP_5026_1,
                                         GetObject().GetChild("firePoint").Position());
    const TrapEntityIDAndAttackTime record = Record();
    WorkList<Ref<Unit>> hitUnitList;
    int killed = 0;
    HitEnemiesInRange([&](Unit& unit) {
        // Bosses are startled too, but leave before the kill count and the list, so they neither
        // use up a kill nor get drawn.
        Startle(unit);
        if (unit.IsBoss()) return;
        // With cc_2_2_kill at 2, the first two enemies that are no bosses take their full health
        // as damage; later ones are spared this blow.
        if (killed++ < cc_2_2_kill) unit.BeAttack(unit.MaxHp(), UnitDeathReason::Damage, nullptr, &record);
        if (!unit.IsDie()) hitUnitList.emplace_back(unit);
    });
    // Refs are checked again, since a unit may have gone while later ones were being hit.
    std::erase_if(hitUnitList, [](const Ref<Unit>& unit) { return !unit; });
    if (RandomUnitEvent && !hitUnitList.empty()) RandomUnitEvent(*RandomUtility::AnyOf(hitUnitList));

    if (detectUnit && !detectUnit->IsDie()) detectUnitPosition = detectUnit->RealPosition();
    if (GetTier(4, 2)) LaunchJokerBomb(detectUnitPosition);
}

void Trap_5026_Joker::Startle(Unit& unit) {
    constexpr int PranksterAchievement = 4225;
    OnHit(unit);
    // The callback holds its own copy of the aftermath and a Ref to the unit, so it needs nothing
    // from the trap when the stun ends.
    unit.stateSystem->AddFixedState(
        StateType::Dizziness, 0.0f, dizzinessTime, "AUTO", false,
        {.onDisable = RecycledFunction{
             [stunned = Ref(unit), then = aftermath](StateType, float) { then.Befall(stunned); }}});
    AchievementSystem::ReportReached(PranksterAchievement, ++dizzinessCount);
    if (GetTier(2, 1))
        unit.AddSuperpoState(StateType::SpringGold, static_cast<float>(cc_2_1_addGoin), cc_2_1_addGoinTime,
                             false);
    // The share is spread over the time: 0.2 of 100 health over 5 seconds gives a strength of 4.
    if (GetTier(3, 1))
        unit.AddFixedState(StateType::Bleed, cc_3_1_bleedValue * unit.MaxHp() / cc_3_1_bleedTime,
                           cc_3_1_bleedTime, EffectDefine::EF_TRAP_6205_1);
}

void Trap_5026_Joker::Aftermath::Befall(const Ref<Unit>& unit) const {
    // The unit may have died or vanished during the stun.
    if (!unit || unit->IsDie()) return;
    unit->AddFixedState(StateType::Slow, slowSpeedEffect, slowSpeedTime, EffectDefine::EF_SLOW);
    // The ratio stays 0 until trait (1, 2) is learned; the first test keeps a roll of exactly 0
    // from bewitching before that.
    if (chaosRatio > 0.0f && GameRandom().Value() <= chaosRatio)
        unit->AddFixedState(StateType::BeBewitched, 0.0f, chaosTime, EffectDefine::EF_TRAP_6207_1);
}

void Trap_5026_Joker::LaunchJokerBomb(Vec2 target) {
    auto* bomb = ProjectileManager::Instance().Get<Projectile_5026_JokerBomb>(
        ProjectileDefine::Projectile_5026_JokerBomb);
    if (!bomb) return;
    // At level 10 the factor in brackets is 1.5.
    const float force = cc_4_2_bombForce * (1.0f + 0.05f * static_cast<float>(trapData.trapLv));
    bomb->SetSource(*this, 0.0f);
    bomb->Launch(GetObject().GetChild("bombPoint").Position(), target,
                 {cc_4_2_bombFlyTime, cc_4_2_bombRange, force, trapData.usableRangeType});
}

void Trap_5026_Joker::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            aftermath.slowSpeedEffect += row.param1;
            break;
        case Trait(1, 2):
            aftermath.chaosTime = row.param1;
            aftermath.chaosRatio = row.param2;
            break;
        case Trait(2, 1):
            cc_2_1_addGoinTime = row.param1;
            cc_2_1_addGoin = Truncate(row.param2);
            break;
        case Trait(2, 2):
            cc_2_2_kill = Truncate(row.param1);
            break;
        case Trait(3, 1):
            cc_3_1_bleedTime = row.param1;
            cc_3_1_bleedValue = row.param2;
            break;
        case Trait(3, 2):
            dizzinessTime += row.param1;
            break;
        case Trait(4, 1):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(4, 2):
            cc_4_2_bombForce = row.param1 * static_cast<float>(trapData.trapLv);
            cc_4_2_bombFlyTime = row.param2;
            // The row gives the radius in tiles.
            cc_4_2_bombRange = row.param3 * MapConstants::TileSize;
            break;
    }
}
