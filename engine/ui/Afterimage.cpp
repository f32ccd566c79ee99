#include "engine/ui/Afterimage.h"

#include "engine/ui/Canvas.h"

Afterimage& Afterimage::Of(const Object& original, Object& parent) {
    Afterimage& image = parent.AddChild("afterimage").Add<Afterimage>();
    image.original = &original;
    image.takesTouch = false;
    image.Cover();
    return image;
}

void Afterimage::Cover() {
    if (!original) return;
    Object& object = GetObject();
    const Affine place = object.Parent()->ToWorld().Inverse() * original->ToWorld();
    object.SetLocalPosition(place.offset);
    object.SetLocalScale({place.x.Length(), place.y.Length()});
    object.SetRotation(original->Rotation());
}

void Afterimage::Draw(DrawList& list, const Paint& around) {
    if (!original) return;
    const std::size_t first = list.PointCount();
    Canvas::PaintElement(*original, OwnPaint(around), list);
    list.MoveSince(first, GetObject().ToWorld() * original->ToWorld().Inverse());
}
