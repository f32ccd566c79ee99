#include "battle/modes/endless/pages/MapCellUI.h"

#include <algorithm>
#include <array>

#include "battle/map/MapConstants.h"
#include "battle/map/decorations/Container.h"
#include "battle/map/decorations/Decoration_Boulder.h"
#include "battle/map/field/Field.h"
#include "battle/modes/endless/pages/MovingPlatformUI.h"
#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Template.h"
#include "ui/pages/Rows.h"

namespace {

struct PreviewMark {
    const Sprite* sprite;
    Vec2 place;
    float degrees;
};

const Sprite* StationOf(const RailData& rail, bool isStart) {
    constexpr std::array<std::string_view, 4> Colours = {"blue", "green", "orange", "purple"};
    if (rail.Type != RailType::Tunnel)
        return FindSprite(isStart ? "objects/things/mine_cart_normal" : "tiles/common/rail_end");
    return FindSprite(
        std::string(isStart ? "objects/things/tunnel_start_down_" : "objects/things/tunnel_end_down_") +
        std::string(Colours[static_cast<std::size_t>(std::clamp(rail.Color, 0, 3))]));
}

/// Returns the template of a decoration, so that its card shows the very thing that will be built; null when
/// the battlefield will leave it out.
const Object* FindKindOf(const DecorationData& thing) {
    constexpr int VaultEvent = 9502, TombEvent = 9503;
    const bool isRandom = thing.Type == "Random";
    const std::string name = "Decoration_" + (isRandom && thing.EventId == VaultEvent  ? "Vault"
                                              : isRandom && thing.EventId == TombEvent ? "Tomb"
                                                                                       : *thing.Type);
    return HasTemplate(name) ? &LoadTemplate(name) : nullptr;
}

const Sprite* LookOf(const Object& kind) {
    if (kind.Find<Decoration_Boulder>()) return FindSprite("objects/things/boulder_stone");  // a figure
    const Object* const images = kind.FindChild("Images");  // of what can be broken
    const auto* const look = (images ? *images : kind).FindInChildren<SpriteRenderer>();
    return look ? look->sprite : nullptr;
}

}  // namespace

void MapCellUI::Init(const MapCell& piece) {
    const MapCellSheet& row = *piece.mapCellSheet;
    mapTitle->SetText(Tools::GetLanguageText(row, "name"));
    mapSize->SetText(std::to_string(piece.Width()) + "X" + std::to_string(piece.Height()));
    border->SetSprite(PathDefine::GetGradePicture("land", row.Card));
    InitMarks(piece.MapData(), InitMap(piece));
    InitMovingPlatforms(piece.MapData());
    InitPrebuiltTraps(piece.MapData());
}

MapPoint MapCellUI::MarginOf(int height, int width) {
    const int fullWidth = std::max(width + 2, (height + 2) / 2);
    const int fullHeight = std::max(2 * (width + 2), height + 2);
    return {(fullHeight - height + 1) / 2, (fullWidth - width + 1) / 2};
}

const Grid<Tile*>& MapCellUI::InitMap(const MapCell& piece) {
    margin = MarginOf(piece.Height(), piece.Width());
    Grid<TileType> types(piece.Height() + 2 * margin[0], piece.Width() + 2 * margin[1], TileType::Lava);
    for (int row = 0; row < piece.Height(); ++row) {
        for (int col = 0; col < piece.Width(); ++col)
            types(row + margin[0], col + margin[1]) = piece.Tiles()(row, col);
    }
    const Grid<Tile*>& tiles = map->Show(types);
    for (Tile* tile : tiles) {
        if (tile->tileType == TileType::SpikedWall)
            tile->Direction =
                Field::SpikesOf(piece.CharacterAt(tile->Row() - margin[0], tile->Col() - margin[1]));
    }

    Object& object = map->GetObject();
    const Vec2 size =
        Vec2{static_cast<float>(types.Width()), static_cast<float>(types.Height())} * TilePreview::CellSize;
    const float scale = object.Parent()->Rect()->Width() / size.x;
    object.SetLocalScale({scale, scale});
    object.SetLocalPosition(size * (-0.5f * scale));
    return tiles;
}

void MapCellUI::InitMarks(const MapDataStruct& data, const Grid<Tile*>& tiles) {
    std::vector<PreviewMark> shown;
    for (const RailData& rail : data.Rails.value_or(std::vector<RailData>{})) {
        shown.push_back({StationOf(rail, true), MiddleOf(rail.StartRow, rail.StartCol), 0.0f});
        if (rail.Type == RailType::Tunnel)
            shown.push_back({StationOf(rail, false), MiddleOf(rail.EndRow, rail.EndCol), 0.0f});
    }
    for (const DecorationData& thing : data.Decorations.value_or(std::vector<DecorationData>{})) {
        const int row = thing.Row + margin[0], col = thing.Col + margin[1];
        if (thing.Type && !thing.Type->empty()) {
            const Object* const kind = FindKindOf(thing);
            if (!kind) continue;
            // A container stands on two by two cells, of which the map names the upper left one.
            const Vec2 aside = kind->Find<Container>() ? Vec2{0.5f, -0.5f} * TilePreview::CellSize : Vec2{};
            if (const Sprite* const look = LookOf(*kind))
                shown.push_back(
                    {look, MiddleOf(thing.Row, thing.Col) + aside, static_cast<float>(thing.Rotation)});
        } else if (thing.Name && !thing.Prefab && tiles.Has(row, col)) {
            tiles(row, col)->pictures.push_back(thing);
        }
    }
    FillRows(*marks, shown, [](Object& node, const PreviewMark& mark) {
        node.Get<Image>().sprite = mark.sprite;
        node.Rect()->SetSize(mark.sprite->size *
                             (TilePreview::CellSize * WorldPerPixel / MapConstants::TileSize));
        node.SetLocalPosition(mark.place);
        node.SetLocalRotation(mark.degrees);
    });
}

void MapCellUI::InitMovingPlatforms(const MapDataStruct& data) {
    const Vec2 corner = MiddleOf(0, 0) - TilePreview::MiddleOf(0, 0);
    FillRows<MovingPlatformUI>(*movingPlatforms,
                               data.MovingPlatformDatas.value_or(std::vector<MovingPlatformData>{}),
                               [corner](MovingPlatformUI& platform, const MovingPlatformData& record) {
                                   platform.Init(record, corner);
                               });
}

/// Shows the piece's traps. Those on a platform move with it.
void MapCellUI::InitPrebuiltTraps(const MapDataStruct& data) {
    for (const Ref<Object>& figure : std::exchange(figures, {}))
        figure->DestroyNow();
    const std::size_t platforms = data.MovingPlatformDatas ? data.MovingPlatformDatas->size() : 0;
    for (const PrebuiltTrapData& trap : data.PrebuiltTrapDatas.value_or(std::vector<PrebuiltTrapData>{})) {
        const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap.Type);
        const auto platform = static_cast<std::size_t>(trap.FieldIndex);
        if (!row || platform > platforms) continue;
        Object& figure = Instantiate(
            "MapCellTrap", platform > 0 ? &movingPlatforms->Child(platform - 1) : &map->GetObject());
        figures.push_back(&figure);
        figure.SetLocalPosition(platform > 0 ? TilePreview::MiddleOf(trap.Row, trap.Col)
                                             : MiddleOf(trap.Row, trap.Col));
        Tools::UpdateTrapSpine(*row, figure.Get<Puppet>());
        if (static_cast<BuildType>(row->buildType) != BuildType::Floor)
            figure.SetLocalRotation(180.0f - 90.0f * static_cast<float>(trap.Direction));
    }
}
