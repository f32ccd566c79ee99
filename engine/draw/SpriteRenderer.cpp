/*
 * Draws a picture at its object: the object's transform is scaled from world units to the
 * drawing's pixels, and the fit decides how the draw list gets it.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/scene/Object.h"

void SpriteRenderer::Draw(DrawList& list) {
    const Affine& object = GetObject().ToWorld();
    const Affine place{object.x * (isFlippedX ? -WorldPerPixel : WorldPerPixel),
                       object.y * (isFlippedY ? -WorldPerPixel : WorldPerPixel), object.offset};
    const Paint paint{color, gray, flash, isAdditive};
    if (fit == SpriteFit::Plain || !sprite) return list.Add(sprite, place, paint);
    const Vec2 pixels = size / WorldPerPixel;
    // Keeps the pivot at the same share of the box: with the pivot at 25 of 100 pixels, a box 400
    // wide begins at -100.
    const Rect box{-sprite->pivot.x / sprite->size.x * pixels.x, -sprite->pivot.y / sprite->size.y * pixels.y,
                   pixels.x, pixels.y};
    if (fit == SpriteFit::Tiled) {
        list.AddTiled(sprite, place, box, paint);
    } else {
        list.AddStretched(sprite, place, box, paint);
    }
}
