#pragma once

#include "engine/base/Registration.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Widget.h"

class PictureMesh;

/// How a picture fills its rectangle.
enum class ImageKind {
    Sliced,  // corners keep their size, where the picture has borders
    Simple,  // stretched as a whole
    Tiled,   // repeated
    Filled,  // only a share of it shows
};
ENUM_NAMES(ImageKind, Sliced, Simple, Tiled, Filled);

/// Where a filled picture begins. Radial ones fill clockwise from the top unless `fillsBackwards` is set.
enum class FillFrom { Left, Right, Bottom, Top, Radial };
ENUM_NAMES(FillFrom, Left, Right, Bottom, Top, Radial);

/// An element that shows a picture.
class Image : public Widget {
public:
    const Sprite* sprite = nullptr;  // null: a plain box of the colour
    ImageKind kind = ImageKind::Sliced;
    FillFrom fillFrom = FillFrom::Left;
    float fillAmount = 1.0f;
    bool fillsBackwards = false;
    /// For filled pictures: cuts the nine-sliced picture instead of the stretched one, so that its ends keep
    /// their shape.
    bool keepsBorders = false;
    /// Makes the picture as large as fits into the rectangle without changing its proportions.
    bool keepsShape = false;
    /// The size of a sliced picture's corners. Small boxes need smaller ones.
    float borderScale = 1.0f;
    bool isAdditive = false;

    /// Shown instead of `sprite` unless it is null. Buttons set it while they are pressed or disabled.
    const Sprite* replacement = nullptr;

    void SetSprite(std::string_view name) { sprite = FindSprite(name); }

    void Draw(DrawList& list, const Paint& around) override;
    Vec2 PreferredSize() const override;

private:
    void DrawStretched(DrawList& list, const Sprite* shown, const Rect& box, const Paint& paint) const;
    /// Cuts the mesh down to the share that is filled.
    void Cut(PictureMesh& mesh, const Rect& box) const;
};

template <class Visitor>
void Describe(Visitor& visitor, Image& image) {
    visitor("sprite", image.sprite);
    visitor("kind", image.kind);
    visitor("fillFrom", image.fillFrom);
    visitor("fillAmount", image.fillAmount);
    visitor("fillsBackwards", image.fillsBackwards);
    visitor("keepsBorders", image.keepsBorders);
    visitor("keepsShape", image.keepsShape);
    visitor("borderScale", image.borderScale);
    visitor("isAdditive", image.isAdditive);
    Describe(visitor, static_cast<Widget&>(image));
}
REGISTER_COMPONENT(Image);
