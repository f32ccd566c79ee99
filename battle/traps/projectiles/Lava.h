#pragma once

#include "engine/base/Math.h"

class TileBase;

/// Lava, in which projectiles that roll or slide sink without exploding.
namespace Lava {

/// Returns the lava tile at that place; null on other ground and on platforms.
const TileBase* FindUnder(Vec2 place);
/// Shows that something has sunk there.
void Splash(Vec2 place);

}  // namespace Lava
