#include "battle/map/decorations/Decoration_UnitSquad.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/units/ActorManager.h"
#include "battle/units/minions/Unit_Demon.h"
#include "battle/units/types/Tricks.h"
#include "core/EventCenter.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "ui/UIEvent.h"

void Decoration_UnitSquad::OnCreate() {
    EventCenter::AddListener(UIEvent::MAP_INIT_OVER, this, &Decoration_UnitSquad::SendMinion);
}

void Decoration_UnitSquad::SendMinion() {
    constexpr float Spread = 0.3f;
    if (!tile) return;
    const bool isLord = unitType == UnitType::DemonLord;
    const Vec2 place = isLord ? tile->LocalPosition() : Tricks::Scatter(tile->LocalPosition(), Spread);
    auto* const demon = dynamic_cast<Unit_Demon*>(ActorManager::Instance().GetUnit(unitType, place));
    if (!demon) return;
    demon->InitDemon(*DataManager::Instance().GetUnitSheetByType(unitType), place, 0.0f, 0.0f,
                     isLord ? 0.03f : 0.02f, "lv1");
    MapController::Instance().friendlyUnits.push_back(demon);
}
