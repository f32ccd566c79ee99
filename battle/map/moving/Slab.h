#pragma once

#include <functional>
#include <string_view>

class SpriteRenderer;
class TileBase;

/// Draws a slab on one of its tiles, with the piece that joins up with the slab's other tiles. `look`: the
/// folder of the pieces; `order`: the sorting order among what lies on the floor.
SpriteRenderer& AddSlabPiece(TileBase& tile, std::string_view look, int order,
                             const std::function<bool(const TileBase&)>& isOfSlab);
