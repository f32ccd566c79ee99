/*
 * Sets up the demons that the spawner sends out, and reacts to their kills and deaths. Init
 * chooses the unit type and troop size, which traits may change later; InitMinion hands a new
 * demon its strength, skin and further lives, and listens for its kills. A change to
 * summonsReviveCount therefore reaches demons set up afterwards, not those already out.
 */
#include "battle/traps/types/demon/Trap_DemonSpawer.h"

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/traps/TrapState.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/shared/SpawnerTrap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

#include "battle/units/minions/Unit_Demon.h"

void Trap_DemonSpawer::Init(const TrapSheet& sheet, Vec2 facing) {
    SpawnerTrap::Init(sheet, facing);
    genUnitType = UnitType::Demon;
    maxCount = RoundHalfEven(CardValue(sheet.param1));
}

void Trap_DemonSpawer::AttackStateEnter() {
    Trap::AttackStateEnter();
    PlaySound(SoundDefine::demon_spawn);
}

void Trap_DemonSpawer::InitMinion(Minion& minion, const UnitSheet& sheet, Vec2 place) {
    // A cast to a reference throws std::bad_cast on a mismatch, so both unit types must be built
    // as Unit_Demon. RecycleAllUnit relies on this with its static_cast.
    auto& demon = dynamic_cast<Unit_Demon&>(minion);
    const bool isLord = genUnitType == UnitType::DemonLord;
    // Imps are scattered up to 0.3 units so that they don't stand on one point; the lord appears
    // exactly at the given place.
    if (!isLord) place += DrawPointInCircle(0.3f);
    demon.InitDemon(sheet, place, hpMultiplier, atkMultiplier, isLord ? 0.03f : 0.02f, DemonSkin());
    demon.killTargetAction += {this, &Trap_DemonSpawer::OnKill};
    demon.reviveCount += summonsReviveCount;
}

void Trap_DemonSpawer::OnKill(Unit& demon) {
    if (GetTier(2, 1))
        PayBloodStones(cc_2_1_KillExtraGoldBonus,
                       demon.RootPosition() + Vec2{0.0f, GameRandom().Range(0.2f, 0.6f)});
}

void Trap_DemonSpawer::OnMinionLost(Minion& minion) {
    if (!GetTier(3, 1)) return;
    const Vec2 place = minion.RootPosition();
    HitUnitWithCirle<IHittable>(place, MapConstants::TileSize, AllLayers, [&](IHittable& target) {
        if (IsFoe(target)) Strike(target, minion.unitData.atk, AttackType::Physic, damageSource);
    });
    EquipmentBlows::ExplosionCue(place);
}

/// Takes their further lives first, else each move of the flag would leave a troop behind.
void Trap_DemonSpawer::RecycleAllUnit() {
    for (const Ref<Minion>& demon : Troop()) {
        if (demon) static_cast<Unit_Demon&>(*demon).reviveCount = 0;
    }
    SpawnerTrap::RecycleAllUnit();
}

void Trap_DemonSpawer::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(4, 1):
            maxCount += RoundHalfEven(row.param1);
            break;
        case Trait(1, 2):
            Strengthen(row.param1, 0.0f);
            break;
        case Trait(2, 1):
            cc_2_1_KillExtraGoldBonus += row.goldBonus;
            break;
        case Trait(2, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(3, 1):
            // Later demons get their skin in InitMinion, but those already out must be changed
            // here.
            for (const Ref<Minion>& demon : Troop()) {
                if (demon) demon->SetSkin(DemonSkin());
            }
            break;
        case Trait(3, 2):
            Strengthen(0.0f, row.param1);
            break;
        case Trait(4, 2):
            // Replaces the count instead of adding to it, so what trait 1-1 gave is dropped. The
            // imps are then recalled, and Idle starts the trap's cycle over with the new unit
            // type.
            maxCount = 1;
            genUnitType = UnitType::DemonLord;
            RecycleAllUnit();
            ChangeState(TrapState::Idle);
            break;
    }
}
