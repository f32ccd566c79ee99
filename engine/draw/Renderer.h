#pragma once

#include "engine/base/EnumNames.h"
#include "engine/draw/DrawList.h"
#include "engine/scene/Component.h"

/// Painted from first to last.
enum class SortingLayer { Default, Floor, Shadow, Unit, OnWall, Above };
template <>
inline constexpr auto EnumNames<SortingLayer> = std::to_array<EnumName<SortingLayer>>({
    {SortingLayer::Default, "Default"}, {SortingLayer::Floor, "Floor"}, {SortingLayer::Shadow, "Shadow"},
    {SortingLayer::Unit, "Unit"}, {SortingLayer::OnWall, "OnWall"}, {SortingLayer::Above, "Above"}});

/// World units that one pixel of a drawing takes: a tile of 128 pixels is 1.2 wide.
constexpr float WorldPerPixel = 1.2f / 128.0f;

/// Whatever can be seen: sprites, puppets, particles, lines, and the canvas with the whole interface. Drawn by
/// sorting layer, then order, then place in the tree.
class Renderer : public Component {
public:
    SortingLayer sortingLayer = SortingLayer::Default;
    int sortingOrder = 0;

    virtual void Draw(DrawList& list) = 0;

    void OnEnable() override;   // joins the painters
    void OnDisable() override;  // leaves them
};
