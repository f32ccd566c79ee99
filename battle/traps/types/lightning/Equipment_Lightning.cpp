/*
 * Changes the cooldown of the traps on the connected tiles by one fixed amount, whether they stood
 * there already or are built later, and takes it back when its own trap is recycled; a further
 * entry makes hits explode.
 */
#include "battle/traps/types/lightning/Equipment_Lightning.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/traps/equipment/EquipmentBlows.h"

void Equipment_Lightning::LoadSecondEntry() {
    for (const TileBase* tile : trap->tileBase->ConnectedTiles) {
        if (tile && tile->InstalledTrap) PowerIfNeighbour(*tile->InstalledTrap);
    }
    trap->tileBase->field->OnTrapBuild += {this, &Equipment_Lightning::PowerIfNeighbour};
    trap->OnRecycle += {this, &Equipment_Lightning::OnRecycle};
}

// The field reports traps built elsewhere too, so distant ones are dropped here. Those changed are
// remembered, because recycling must undo exactly these.
void Equipment_Lightning::PowerIfNeighbour(Trap& other) {
    const auto& around = trap->tileBase->ConnectedTiles;
    if (std::ranges::find(around, other.tileBase) == around.end()) return;
    other.UniversalCoolDownChange(eSheet->arg2);
    bonusTrap.emplace_back(other);
}

void Equipment_Lightning::OnRecycle(Trap& coil) {
    coil.tileBase->field->OnTrapBuild -= {this, &Equipment_Lightning::PowerIfNeighbour};
    // A neighbour may have gone in the meantime, which leaves its reference empty.
    for (const Ref<Trap>& other : bonusTrap) {
        if (other) other->UniversalCoolDownChange(-eSheet->arg2);
    }
}

void Equipment_Lightning::LoadThirdEntry() {
    trap->OnHit += {this, &Equipment_Lightning::OnHit};
}

void Equipment_Lightning::OnHit(IHittable& target) {
    const Vec2 place = target.RealPosition();
    EquipmentBlows::ExplosionCue(place, EffectDefine::EF_LIGHTNINGEXPLODE);
    EquipmentBlows::Blast(place, MapConstants::TileHalfSize, trap->GetATK() * eSheet->arg3);
}
