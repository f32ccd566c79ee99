#pragma once

#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"
#include "engine/ui/RectTransform.h"

class Tile;

enum class DrawTool { Pen, Box };

/// Paints the edited map with the left mouse button: cells and points with the pen or a box, weights with
/// clicks.
class DrawController final : public Component {
public:
    void OnLateFrame() override;

    DrawTool drawTool = DrawTool::Pen;
    /// `LineFlowPoint` and `ConnectPoint` add such a point, or remove it when there is one.
    TileType drawTileType = TileType::Wall;

private:
    void Hold(Vec2 screen);
    void Release(Vec2 screen);
    void DrawBox(Vec2 screen);
    void MatchBox(const Tile* corner);
    void DrawWeight(Tile& tile);
    void TouchTile(Tile& tile);
    void MatchListImage();

    bool isHeld = false;
    std::optional<Vec2> lastPlace;     // of the pen in this stroke
    std::vector<Ref<Tile>> touchList;  // tiles painted since the button was pressed
    bool needsNewTiles = false;    // destroyable tiles have a class of their own, so the grid is built again
    std::optional<Vec2> boxStart;  // on the screen
    Ref<Tile> boxCorner;
    Ref<RectTransform> selectBorder;

    FIELDS(DrawController, selectBorder);
};
REGISTER_COMPONENT(DrawController);
