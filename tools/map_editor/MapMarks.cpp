/*
 * Puts numbers and coloured discs over the edited map. Show takes marks from the object's children
 * one after another, with `count` as the next free one, so a new call reuses old marks and creates
 * only missing ones. Marks are placed in interface units, and OnLateFrame scales the whole sheet
 * each frame so that they lie on their cells.
 */
#include "tools/map_editor/MapMarks.h"

#include "battle/map/field/Field.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Text.h"

namespace {

constexpr float UnitsPerCell = 60.0f;
constexpr float UnitsPerWorld = UnitsPerCell / MapConstants::TileSize;
constexpr Color StartDisc{0.886f, 0.231f, 0.329f, 1.0f};
constexpr Color EndDisc{0.298f, 0.518f, 0.267f, 1.0f};
constexpr Color PortalDisc{0.271f, 0.863f, 0.796f, 1.0f};
constexpr Color LineFlowDisc{0.165f, 0.416f, 0.788f, 1.0f};
constexpr Color ConnectDisc{0.596f, 0.396f, 0.878f, 1.0f};
constexpr Color WeightDisc{0.784f, 0.541f, 0.11f, 1.0f};

}  // namespace

void MapMarks::Show(const Field& field, const std::vector<MapPoint>& lineFlow,
                    const std::vector<MapPoint>& connect, int weightLayer) {
    count = 0;
    PutNumbers(field);
    for (const Tile* tile : field.Tiles()) {
        const MapPoint cell{tile->Row(), tile->Col()};
        if (tile->tileType == TileType::Portal && !tile->IsFinishPoint) Put(cell, "", PortalDisc);
        // Letters start at ID 10: 10 is A, 12 is C.
        if (tile->IsStartingPoint) Put(cell, {static_cast<char>('A' + tile->StartPointID - 10)}, StartDisc);
        if (tile->IsFinishPoint) Put(cell, std::to_string(tile->FinishPointID), EndDisc);
        // Layer 2 on the buttons is BonusWeight[1].
        if (weightLayer > 0 &&
            tile->BonusWeight[static_cast<std::size_t>(weightLayer - 1)] == MapConstants::MarkedWeight)
            Put(cell, std::to_string(weightLayer), WeightDisc);
    }
    for (std::size_t i = 0; i < lineFlow.size(); ++i)
        Put(lineFlow[i], std::to_string(i + 1), LineFlowDisc);
    for (const MapPoint& cell : connect)
        Put(cell, "CP", ConnectDisc);
    // Marks left from an earlier, fuller call are hidden rather than destroyed, so the next call
    // can use them.
    for (std::size_t i = count; i < GetObject().ChildCount(); ++i)
        GetObject().Child(i).SetActive(false);
}

void MapMarks::PutNumbers(const Field& field) {
    for (int col = 0; col < field.Width(); ++col) {
        // Empty braces make an optional without a colour, so the numbers around the map get no
        // disc.
        Put({-1, col}, std::to_string(col), {});
        Put({field.Height(), col}, std::to_string(col), {});
    }
    for (int row = 0; row < field.Height(); ++row) {
        Put({row, -1}, std::to_string(row), {});
        Put({row, field.Width()}, std::to_string(row), {});
    }
}

void MapMarks::Put(MapPoint cell, std::string text, std::optional<Color> disc) {
    Object& sheet = GetObject();
    Object& mark = count < sheet.ChildCount() ? sheet.Child(count) : Instantiate(markTemplate, &sheet);
    ++count;
    mark.SetActive(true);
    mark.SetLocalPosition(Field::GetTilePosition(cell[0], cell[1]) * UnitsPerWorld);
    mark.Get<Text>("Text").SetText(std::move(text));
    mark.GetChild("Disc").SetActive(disc.has_value());
    if (disc) mark.Get<Shape>("Disc/Color").color = *disc;
}

void MapMarks::OnLateFrame() {
    Canvas& canvas = *Canvas::Of(GetObject());
    canvas.Follow();  // needed because the camera may have moved in this frame
    // The canvas scale cancels out, which leaves 1 / UnitsPerWorld in the world. Together with the
    // factor in Put, that gives the tile's own place.
    const float scale = 1.0f / (UnitsPerWorld * canvas.GetObject().LocalScale().x);
    GetObject().SetLocalScale({scale, scale});
    GetObject().SetPosition({});
}
