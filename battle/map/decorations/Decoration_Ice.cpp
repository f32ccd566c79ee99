#include "battle/map/decorations/Decoration_Ice.h"

#include "battle/map/MapConstants.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "core/pools/ActorDefine.h"

void Decoration_Ice::OnFrame() {
    LetGo();
    if (!tile || tile->InstalledTrap || tile->IsBarricade()) return;
    Trap::HitUnitWithRectangle<Unit>(GetObject().Position(), {MapConstants::TileSize, MapConstants::TileSize},
                                     ActorDefine::ENEMY_LAYER, [this](Unit& unit) {
                                         unit.pathFinder->IsOnIceFloor = true;
                                         enemyUnits.emplace_back(unit);
                                     });
}

void Decoration_Ice::LetGo() {
    for (const Ref<Unit>& unit : enemyUnits) {
        if (unit) unit->pathFinder->IsOnIceFloor = false;
    }
    enemyUnits.clear();
}
