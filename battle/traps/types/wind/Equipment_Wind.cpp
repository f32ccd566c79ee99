#include "battle/traps/types/wind/Equipment_Wind.h"

#include "battle/UnitDeathReason.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration_Boulder.h"
#include "battle/map/decorations/Projectile_Boulder.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/Unit.h"
#include "data/tables/DataManager.h"
#include "engine/base/Field.h"
#include "engine/base/Random.h"
#include "engine/base/WorkList.h"

#include "data/tables/FieldSheets.h"

void Equipment_Wind::LoadThirdEntry() {
    Outer().OnAttackOver += {this, &Equipment_Wind::OnAttackOver};
}

void Equipment_Wind::OnAttackOver() {
    if (!EquipmentBlows::Chance(eSheet->arg3)) return;
    WorkList<Unit*> living;
    for (const Ref<Unit>& unit : Outer().monsters) {
        if (unit && !unit->IsDie()) living.push_back(unit.Get());
    }
    if (!living.empty())
        RollUp(*living[static_cast<std::size_t>(GameRandom().Range(0, static_cast<int>(living.size())))]);
}

/// Turns the unit into a snowball, even a boss.
void Equipment_Wind::RollUp(Unit& unit) {
    constexpr int SnowballRow = 9109;
    const auto* const row = DataManager::Instance().GetData<DecorationSheet>(SnowballRow);
    auto* const ball =
        row ? ProjectileManager::Instance().Get<Projectile_Boulder>(ProjectileDefine::PROJECTILE_BOULDER)
            : nullptr;
    if (!ball) return;
    const Vec2 place = unit.RootPosition();
    const TileBase* const tile = MapController::Instance().field->GetTile(place.x, place.y);
    ball->Init(tile ? tile->GetObject().Position() : GetObject().Position(), trap->trapOrientation,
               Decoration_Boulder::BoulderType::BoulderSnow, *row);
    unit.Die(UnitDeathReason::Count);
}
