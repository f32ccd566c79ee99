/*
 * Picks and places the drawing that a slab shows on one of its tiles: the neighbours that belong
 * to the slab set bits of a number, and that number names the sprite.
 */
#include "battle/map/moving/Slab.h"

#include "battle/map/tiles/TileBase.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"

SpriteRenderer& AddSlabPiece(TileBase& tile, std::string_view look, int order,
                             const std::function<bool(const TileBase&)>& isOfSlab) {
    const auto joins = [&](std::size_t direction) {
        const TileBase* const next = tile.ConnectedTiles[direction % tile.ConnectedTiles.size()];
        return next && isOfSlab(*next);
    };
    int joined = 0;
    for (std::size_t direction = 0; direction < tile.ConnectedTiles.size(); ++direction) {
        const bool isSide = direction % 2 == 0;
        // Sides have even directions and count alone; a corner, at an odd one, counts only between
        // two joined sides. Right, the corner and up give 1 + 2 + 4, thus piece 007; without the
        // corner it is 005.
        if (joins(direction) && (isSide || (joins(direction - 1) && joins(direction + 1))))
            joined |= 1 << direction;
    }
    const std::string digits = std::to_string(joined);
    Object& object = tile.GetObject().AddChild("slab");
    SpriteRenderer& piece = object.Add<SpriteRenderer>();
    piece.sprite = FindSprite("objects/things/" + std::string(look) + "/" +
                              std::string(3 - digits.size(), '0') + digits);
    piece.sortingLayer = SortingLayer::Floor;
    piece.sortingOrder = order;
    // The middle of the drawing lies on that of the tile, wherever its pivot is.
    if (piece.sprite)
        object.SetLocalPosition((piece.sprite->pivot - piece.sprite->size * 0.5f) * WorldPerPixel);
    return piece;
}
