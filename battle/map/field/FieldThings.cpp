#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/HeavyPlatform.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/map/moving/Tunnel.h"
#include "core/pools/SimplePool.h"
#include "core/state/GameManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Template.h"

// What a map puts on the grid: rails, decorations, platforms and traps. A broken record is named in the log,
// and the battle goes on without it.

namespace {

/// Calls `init` for each record, and logs and keeps the fault that it returns, if there is one.
template <class Record, class Init>
void InitEach(std::vector<std::string>& faults, std::string_view list, const std::vector<Record>& records,
              Init init) {
    for (std::size_t i = 0; i < records.size(); ++i) {
        const std::string_view fault = init(records[i]);
        if (fault.empty()) continue;
        const MapController* const battle = MapController::FindInstance();
        faults.push_back('"' + std::string(list) + "\", entry " + std::to_string(i + 1) + ": " +
                         std::string(fault));
        const std::string message = (battle ? battle->MapAddress() + ": " : "") + faults.back();
        const bool isUnfinished = GameManager::Instance().GameState() == GameStateStruct::MapEdit;
        isUnfinished ? LogWarning(message) : LogError(message);
    }
}

void MarkRailEnd(Tile& tile, RailTileType end, int direction, Tile& other, const RailData& rail) {
    tile.railTileType = end;
    tile.railType = rail.Type;
    tile.RailDirection = direction;
    tile.RailColor = rail.Color;
    tile.RailTargetTile = &other;
}

void AddTunnel(Tile& end, std::string_view look) {
    if (end.tunnel) return;
    Object& object = Instantiate(look, &end.GetObject());
    object.name = "Tunnel";
    end.tunnel = object.Find<Tunnel>();
    end.tunnel->Init(end, end.RailDirection);
}

/// Adds the hole at the end of a cart's rail. It opens towards the rail, unless the map gives a direction.
void AddCartHole(Tile& end, std::string_view look) {
    int direction = end.RailDirection;
    for (int side = 0; side < 4 && direction < 0; ++side) {
        const Tile* const next = Tunnel::FindFront(end, side);
        if (next && next->tileType == TileType::Rail) direction = side;
    }
    if (end.GetObject().FindChild(look)) return;
    Instantiate(look, &end.GetObject())
        .SetLocalRotation(direction < 0 ? 0.0f : 90.0f * static_cast<float>(direction - 1));
}

}  // namespace

// ---- Rails

void Field::InitRails(const std::vector<RailData>& rails, bool casual) {
    InitEach(faults, "rails", rails, [&](const RailData& rail) { return InitRail(rail, casual); });
}

std::string_view Field::InitRail(const RailData& rail, bool casual) {
    Tile* const start = GetTile(rail.StartRow, rail.StartCol);
    Tile* const end = GetTile(rail.EndRow, rail.EndCol);
    if (!start || !end || start == end) return "it needs two ends on the map";
    if (rail.Type == RailType::Tunnel) {
        const Tile* const out = Tunnel::FindFront(*end, rail.EndDirection);
        if (!out || out->IsWall() || !Tunnel::FindFront(*start, rail.StartDirection))
            return "each end must look at a cell, and the exit at no wall";
    }
    MarkRailEnd(*start, RailTileType::Enter, rail.StartDirection, *end, rail);
    MarkRailEnd(*end, RailTileType::Exit, rail.EndDirection, *start, rail);
    start->RailInterval = rail.Interval;
    if (rail.Type == RailType::Tunnel) {
        AddTunnel(*start, "TunnelStart");
        AddTunnel(*end, "TunnelEnd");
    }
    if (rail.Type != RailType::Cart) return {};
    AddCartHole(*start, "CartHoleStart");
    AddCartHole(*end, "CartHoleEnd");
    if (casual) return {};
    const std::size_t before = cartRails.size();
    InitCartRails(rail);
    return cartRails.size() > before ? "" : "no cart can run: it needs rails at its start, and an interval";
}

/// Follows the rail from its start; at a fork it goes left before up, right and down.
void Field::InitCartRails(const RailData& rail) {
    constexpr std::array<std::size_t, 4> Order = {4, 2, 0, 6};
    std::vector<Tile*> route;
    Tile* current = GetTile(rail.StartRow, rail.StartCol);
    while (current) {
        route.push_back(current);
        Tile* next = nullptr;
        for (const std::size_t direction : Order) {
            Tile* tile = static_cast<Tile*>(current->ConnectedTiles[direction]);
            const bool isRail =
                tile && tile->railType == RailType::Cart &&
                (tile->tileType == TileType::Rail || tile->railTileType != RailTileType::None);
            if (!isRail || std::ranges::find(route, tile) != route.end()) continue;
            next = tile;
            break;
        }
        current = next;
    }
    if (route.size() < 2 || rail.Interval <= 0.0f) return;
    if (cartRails.empty()) {
        SimplePool::Init("MineCart", "MineCart");
        SimplePool::Preload("MineCart", 3);
    }
    cartRails.push_back({std::move(route), rail.Interval});
}

// ---- Decorations

void Field::InitDecorations(const std::vector<DecorationData>& decorations) {
    InitEach(faults, "decorations", decorations,
             [this](const DecorationData& data) { return InitDecoration(data); });
    Redraw();
}

std::string_view Field::InitDecoration(const DecorationData& data) {
    Tile* const tile = GetTile(data.Row, data.Col);
    if (!tile) return "it lies off the map";
    const bool isTyped = data.Type && !data.Type->empty();
    if (!isTyped && !data.Name) return "it has neither a type nor a name";
    if (!isTyped && !data.Prefab) {
        tile->pictures.push_back(data);
        return {};
    }
    const std::string address = isTyped ? "Decoration_" + *data.Type : *data.Name;
    if (!HasTemplate(address)) return "there is no such template";
    const Decoration* const kind = LoadTemplate(address).Find<Decoration>();
    if (kind && tile->decoration) return "another one stands there";
    if (const std::string_view fault = kind ? kind->FindFault(*tile, data) : ""; !fault.empty()) return fault;

    Object& object = Instantiate(address, &tile->GetObject());
    object.SetLocalPosition({data.OffsetX, data.OffsetY});
    object.SetLocalRotation(static_cast<float>(data.Rotation));
    if (!kind) return {};
    tile->decoration = object.Find<Decoration>();
    tile->decoration->Init(*tile, data);
    return {};
}

// ---- Platforms

std::vector<MovingPlatform*> Field::InitMovingPlatforms(const std::vector<MovingPlatformData>& platforms) {
    std::vector<MovingPlatform*> made;
    InitEach(faults, "movingPlatforms", platforms, [&](const MovingPlatformData& data) {
        const std::string_view fault = MovingPlatform::FindFault(*this, data);
        made.push_back(fault.empty() ? &tileRoot->AddChild("MovingPlatform").Add<MovingPlatform>() : nullptr);
        if (made.back()) {
            made.back()->Init(*this, data);
            made.back()->IsStart = true;
        }
        return fault;
    });
    movingPlatforms.insert(movingPlatforms.end(), made.begin(), made.end());
    return made;
}

void Field::RemoveMovingPlatform(MovingPlatform& platform) {
    platform.Leave();
    std::erase(movingPlatforms, &platform);
    platform.GetObject().DestroyNow();
}

void Field::InitHeavyPlatforms(const std::vector<HeavyPlatformData>& platforms) {
    InitEach(faults, "heavyPlatforms", platforms, [this](const HeavyPlatformData& data) {
        const std::string_view fault = HeavyPlatform::FindFault(*this, data);
        if (fault.empty()) tileRoot->AddChild("HeavyPlatform").Add<HeavyPlatform>().Init(*this, data);
        return fault;
    });
}

// ---- Traps

void Field::InitPrebuiltTraps(const std::vector<PrebuiltTrapData>& traps) {
    InitEach(faults, "prebuiltTraps", traps,
             [this](const PrebuiltTrapData& data) { return InitPrebuiltTrap(data); });
}
