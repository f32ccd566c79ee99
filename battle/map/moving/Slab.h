#pragma once

#include <functional>
#include <string_view>

class SpriteRenderer;
class TileBase;

/// Lays the piece of a slab on a tile that joins up with the slab's other tiles. `look`: the folder of the
/// pieces; `order`: among what lies on the floor.
SpriteRenderer& AddSlabPiece(TileBase& tile, std::string_view look, int order,
                             const std::function<bool(const TileBase&)>& isOfSlab);
