#pragma once

#include "engine/base/Math.h"

class TileBase;

/// Where projectiles that roll or slide end without a bang.
namespace Lava {

/// None where there is other ground, or a platform above it.
const TileBase* FindUnder(Vec2 place);
/// Something has sunk there.
void Splash(Vec2 place);

}  // namespace Lava
