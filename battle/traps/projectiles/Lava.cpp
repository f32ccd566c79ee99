/*
 * Looks up lava under a point and plays the splash for whatever sinks there.
 */
#include "battle/traps/projectiles/Lava.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"

const TileBase* Lava::FindUnder(Vec2 place) {
    const MapController* const battle = MapController::FindInstance();
    // A moving tile is asked for first, because it covers the lava below it. Without a battle or a
    // field there is no lava either.
    if (!battle || !battle->field || battle->field->GetMovingTile(place.x, place.y)) return nullptr;
    const TileBase* const tile = battle->field->GetTile(place.x, place.y);
    return tile && tile->tileType == TileType::Lava ? tile : nullptr;
}

void Lava::Splash(Vec2 place) {
    SoundManager::Instance().PlayRandomSound(place, SoundDefine::splash);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SPRAY, place);
}
