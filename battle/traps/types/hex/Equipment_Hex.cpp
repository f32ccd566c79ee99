#include "battle/traps/types/hex/Equipment_Hex.h"

#include <optional>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/shared/TrapEffects.h"
#include "engine/base/Field.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/time/FrameTime.h"

namespace {

std::optional<Vec2> MiddleOfTileAt(Vec2 place) {
    const TileBase* const tile = MapController::Instance().field->GetTile(place.x, place.y);
    return tile ? std::optional(tile->GetObject().Position()) : std::nullopt;
}

}  // namespace

void Equipment_Hex::OnFrame() {
    if (!IsUnlockEntry(1) || eSheet->arg2 <= 0.0f) return;
    secondsToFrog -= Time().delta;
    if (secondsToFrog > 0.0f) return;
    secondsToFrog = eSheet->arg2;
    if (const auto ahead = MiddleOfTileAt(trap->TrapCenter() + trap->trapOrientation)) MakeFrog(*ahead);
}

void Equipment_Hex::LoadThirdEntry() {
    Outer().OnKillUnit += {this, &Equipment_Hex::OnKillUnit};
}

void Equipment_Hex::OnKillUnit(Vec2 position) {
    for (int i = 0; i < Truncate(eSheet->arg3); ++i)
        MakeFrog(MiddleOfTileAt(position).value_or(position) + DrawPointInCircle(0.3f));
}

void Equipment_Hex::MakeFrog(Vec2 position) {
    const bool isIce = GameRandom().Range(0, 2) == 0;
    Outer().Hex(position, UnitType::Frog, isIce ? Unit_Frog::FrogType::Ice : Unit_Frog::FrogType::Explode);
}
