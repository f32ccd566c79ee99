/*
 * Ties a point to the tile or moving tile under it; without a battle or a tile there, Place
 * returns the last known place unchanged.
 */
#include "battle/map/field/Spot.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"

Spot::Spot(Vec2 place) : place(place) {
    const MapController* const battle = MapController::FindInstance();
    if (battle && battle->field) ground = battle->field->GetTileOrMovingTile(place.x, place.y);
    if (ground) offset = place - ground->GetObject().Position();
}

Vec2 Spot::Place() {
    if (ground) place = ground->GetObject().Position() + offset;
    return place;
}
