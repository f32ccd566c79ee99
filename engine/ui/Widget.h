#pragma once

#include "engine/base/Registration.h"
#include "engine/draw/DrawList.h"
#include "engine/ui/RectTransform.h"

/// Base of what a canvas shows: pictures, texts, figures. Derive from it to paint a mesh of your own.
class Widget : public Component {
public:
    using Needs = RectTransform;

    Color color;
    float gray = 0.0f;
    float flash = 0.0f;
    /// When false, touches go through to what lies behind.
    bool takesTouch = true;

    /// Draws it. `around` is how the groups around it tint it; `OwnPaint` adds the widget's own tint.
    virtual void Draw(DrawList& list, const Paint& around) = 0;
    /// Returns the size that the content would like. Layouts ask for it. Zero means that it has no wish.
    virtual Vec2 PreferredSize() const { return {}; }
    /// Returns the height that the content would like at a given width.
    virtual float PreferredHeight(float /*width*/) const { return PreferredSize().y; }

    RectTransform& GetRect() const { return *GetObject().Rect(); }

protected:
    Paint OwnPaint(const Paint& around) const;

    FIELDS(Widget, color, gray, flash, takesTouch);
};

/// Takes touches without being seen.
class TouchArea final : public Widget {
public:
    void Draw(DrawList&, const Paint&) override {}
};

/// Fades, greys or switches off everything below its object.
class WidgetGroup final : public Component {
public:
    float alpha = 1.0f;
    float gray = 0.0f;
    /// When false, nothing below it can be touched, and touches go through.
    bool takesTouch = true;
    /// When false, buttons and the like below it don't react, but still stop touches.
    bool isInteractable = true;

    FIELDS(WidgetGroup, alpha, gray, takesTouch, isInteractable);
};
REGISTER_COMPONENT(WidgetGroup);

/// Hides everything below its object that lies outside the object's rectangle. It can't be touched there
/// either.
class Mask final : public Component {
    FIELDS(Mask);
};
REGISTER_COMPONENT(Mask);
REGISTER_COMPONENT(TouchArea);
