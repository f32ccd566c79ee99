#include "engine/ui/Afterimage.h"

#include "engine/ui/Canvas.h"

Afterimage& Afterimage::Of(const Object& original, Object& parent) {
    Object& object = parent.AddChild("afterimage");
    Afterimage& image = object.Add<Afterimage>();
    image.original = &original;
    image.takesTouch = false;
    const Affine place = parent.ToWorld().Inverse() * original.ToWorld();
    object.SetLocalPosition(place.offset);
    object.SetLocalScale({place.x.Length(), place.y.Length()});
    object.SetRotation(original.Rotation());
    return image;
}

void Afterimage::Draw(DrawList& list, const Paint& around) {
    if (!original) return;
    const std::size_t first = list.PointCount();
    Canvas::PaintElement(*original, OwnPaint(around), list);
    list.MoveSince(first, GetObject().ToWorld() * original->ToWorld().Inverse());
}
