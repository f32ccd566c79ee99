#pragma once

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"
#include "engine/draw/DrawList.h"
#include "engine/scene/Component.h"

/// Layers are painted from first to last.
enum class SortingLayer { Default, Floor, Shadow, Unit, OnWall, Above, Interface };
ENUM_NAMES(SortingLayer, Default, Floor, Shadow, Unit, OnWall, Above, Interface);

/// World units to one pixel of a drawing: a tile of 128 pixels is 1.2 wide.
constexpr float WorldPerPixel = 1.2f / 128.0f;

/// Base of everything that can be seen: sprites, puppets, particles, lines, and the canvas with the whole
/// interface. Renderers are drawn by sorting layer, then order, then place in the tree.
class Renderer : public Component {
public:
    SortingLayer sortingLayer = SortingLayer::Default;
    int sortingOrder = 0;

    virtual void Draw(DrawList& list) = 0;
    /// Draws it among the widgets of a canvas. `around` is how the groups around it tint it, as they do when
    /// a window fades.
    void DrawAmongWidgets(DrawList& list, const Paint& around);
    /// A canvas returns true: it draws the renderers below it itself, in order with its widgets, so that
    /// particles and puppets can lie between them. Another canvas below it is painted separately.
    virtual bool PaintsBelow() const { return false; }

    void OnEnable() override;   // joins the painters
    void OnDisable() override;  // leaves them

    FIELDS(Renderer, sortingLayer, sortingOrder);
};
