#pragma once

#include <vector>

#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/RectTransform.h"

/// The sheet in front of the camera on which interface elements lie. It is `pageWidth` units wide at any
/// screen size, and paints the widgets below it in tree order. A canvas inside another one is sorted on its
/// own among everything that is drawn, and lies where its rectangle is.
class Canvas final : public Renderer {
public:
    using Needs = RectTransform;
    static constexpr LatePhase Late = LatePhase::Canvas;

    Canvas();

    float pageWidth = 1080.0f;
    /// When false, touches go through to what lies behind.
    bool takesTouch = true;

    /// Returns the canvas that paints an element; null when it lies on none.
    static Canvas* Of(const Object& object);
    bool IsNested() const;
    /// Returns the canvases of all active objects, in no order.
    static const std::vector<Canvas*>& Active();

    /// Paints an element and everything below it that is switched on, even if the element itself is switched
    /// off or faded out.
    static void PaintElement(const Object& element, const Paint& around, DrawList& list);

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override { Follow(); }
    /// Fits the canvas in front of the camera. This also happens once a frame.
    void Follow();
    void Draw(DrawList& list) override;
    bool PaintsBelow() const override { return true; }

    FIELDS(Canvas, sortingLayer, sortingOrder, pageWidth, takesTouch);
};
REGISTER_COMPONENT(Canvas);
