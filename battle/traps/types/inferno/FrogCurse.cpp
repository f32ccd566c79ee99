#include "battle/traps/types/inferno/FrogCurse.h"

#include "battle/map/controller/MapController.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/minions/Unit_Frog.h"
#include "data/tables/DataManager.h"

void FrogCurse::Afflict(Unit& unit, float explosionValue) {
    if (unit.GetObject().Find<FrogCurse>()) return;
    FrogCurse& curse = unit.GetObject().Add<FrogCurse>();
    curse.explosionValue = explosionValue;
    unit.OnBurnDie += {&curse, &FrogCurse::OnBurnDie};
}

void FrogCurse::OnBurnDie(Unit& burnt) {
    constexpr float Radius = 1.8f;
    const UnitSheet* const row = DataManager::Instance().GetUnitSheetByType(UnitType::Frog);
    Unit* const frog =
        row ? MapController::Instance().SpawnMonsterByPosition(*row, burnt.RealPosition(), 0, nullptr, false)
            : nullptr;
    if (!frog) return;
    static_cast<Unit_Frog*>(frog)->SetFrogType(Unit_Frog::FrogType::Explode);
    frog->OnDie += [value = explosionValue](Unit& popped) {
        EquipmentBlows::ExplosionCue(popped.RealPosition());
        EquipmentBlows::Blast(popped.RealPosition(), Radius, value, ActorDefine::ALL_HITTABLE_LAYER);
    };
}
