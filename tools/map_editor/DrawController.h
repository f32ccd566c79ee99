#pragma once

#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"
#include "engine/ui/RectTransform.h"

class Tile;

enum class DrawTool { Pen, Box };

/// Paints the map that is edited with the left mouse button: cells and points by pen or box, weights by
/// clicks.
class DrawController final : public Component {
public:
    void OnLateFrame() override;

    DrawTool drawTool = DrawTool::Pen;
    /// `LineFlowPoint` and `ConnectPoint` set and take away such points.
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
    std::vector<Ref<Tile>> touchList;  // of the stroke
    bool needsNewTiles = false;        // what can be destroyed is a tile of another class
    std::optional<Vec2> boxStart;      // on the screen
    Ref<Tile> boxCorner;
    Ref<RectTransform> selectBorder;

    FIELDS(DrawController, selectBorder);
};
REGISTER_COMPONENT(DrawController);
