#pragma once

#include "engine/base/Registration.h"
#include "engine/draw/DrawList.h"
#include "engine/ui/RectTransform.h"

/// Something that shows on a canvas: pictures, texts, figures. Derive from it to paint a mesh of your own.
class Widget : public Component {
public:
    using Needs = RectTransform;

    Color color;
    float gray = 0.0f;
    float flash = 0.0f;
    /// False: touches go through to what lies behind.
    bool takesTouch = true;

    /// `around` is what the groups around it do to its colours; `OwnPaint` adds its own.
    virtual void Draw(DrawList& list, const Paint& around) = 0;
    /// The size that the content would like; layouts ask for it. Zero: no wish.
    virtual Vec2 PreferredSize() const { return {}; }
    /// The height that it would like at a given width.
    virtual float PreferredHeight(float /*width*/) const { return PreferredSize().y; }

    RectTransform& GetRect() const { return *GetObject().Rect(); }

protected:
    Paint OwnPaint(const Paint& around) const;

    FIELDS(Widget, color, gray, flash, takesTouch);
};

/// What reacts to touches without being seen.
class TouchArea final : public Widget {
public:
    void Draw(DrawList&, const Paint&) override {}
};

/// Fades, greys or switches off everything below its object.
class WidgetGroup final : public Component {
public:
    float alpha = 1.0f;
    float gray = 0.0f;
    /// False: nothing below can be touched, touches go through.
    bool takesTouch = true;
    /// False: buttons and the like below it don't react, but still stop touches.
    bool isInteractable = true;

    FIELDS(WidgetGroup, alpha, gray, takesTouch, isInteractable);
};
REGISTER_COMPONENT(WidgetGroup);

/// Cuts everything below its object to the object's rectangle, for the eye and for touches.
class Mask final : public Component {};

template <class Visitor>
void Describe(Visitor&, Mask&) {}
REGISTER_COMPONENT(Mask);
REGISTER_COMPONENT(TouchArea);
