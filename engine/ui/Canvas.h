#pragma once

#include <vector>

#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/RectTransform.h"

/// The sheet in front of the camera on which interface elements lie: `pageWidth` units wide at any screen
/// size. Paints the widgets below it in tree order. A canvas inside another one has its own place among the
/// drawing layers, and lies where its rectangle is.
class Canvas final : public Renderer {
public:
    using Needs = RectTransform;
    static constexpr LatePhase Late = LatePhase::Canvas;

    Canvas();

    float pageWidth = 1080.0f;
    /// False: touches go through to what lies behind.
    bool takesTouch = true;

    /// The canvas that an element is painted by; none when it lies on none.
    static Canvas* Of(const Object& object);
    bool IsNested() const;
    /// Those of active objects, in no order.
    static const std::vector<Canvas*>& Active();

    /// Paints an element with all that is switched on below it, even if it is off or faded out itself.
    static void PaintElement(const Object& element, const Paint& around, DrawList& list);

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override { Follow(); }
    /// Fits itself in front of the camera. Happens by itself once a frame.
    void Follow();
    void Draw(DrawList& list) override;
    bool PaintsBelow() const override { return true; }

    FIELDS(Canvas, sortingLayer, sortingOrder, pageWidth, takesTouch);
};
REGISTER_COMPONENT(Canvas);
