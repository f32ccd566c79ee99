#include "tools/balance/TrapUse.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "battle/map/field/Field.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "tools/balance/Opponents.h"

namespace {

using enum TrapUse::Reach;
constexpr float All = 20.0f;

// The traps are in the order of `TrapType`. For traps that send out units, the blows are those of the units,
// measured in darts.
constexpr std::array<TrapUse, TrapTypeCount> Uses = {{
    {TrapType::Dart, Ahead, 0.7f, 1.0f, 0.0f, false, "2211", 0.5f},
    {TrapType::Push, Ahead, 0.3f, All, 0.2f, true},
    {TrapType::Spike, Own, 2.0f, All},
    {TrapType::Inferno, Ahead, 1.8f, All},
    {TrapType::Barricade, Own, 0.0f, All, 0.5f},
    {TrapType::Tar, Trail, 0.0f, All, 1.0f, false, "1212"},
    {TrapType::Harpoon, Ahead, 1.4f, 1.0f, 0.1f, true},
    {TrapType::Grind, Own, 1.3f, All},
    {TrapType::Lightning, Ahead, 1.5f, 3.0f, 0.1f},
    {TrapType::Bola, Ahead, 1.0f, 2.0f, 0.15f},
    {TrapType::SpawnerDemon, Around, 0.6f, 2.0f, 0.3f},
    {TrapType::Bolt, Ahead, 3.0f, 1.0f},
    {TrapType::Chakram, Ahead, 2.0f, 3.0f},
    {TrapType::Wind, Ahead, 0.0f, All, 0.6f, false, "1221"},
    {TrapType::Spring, Own, 0.0f, All, 0.5f, true},
    {TrapType::Blackhole, Around, 0.0f, All, 0.35f, false, "2112"},
    {TrapType::Hex, Ahead, 2.0f, 1.0f},
    {TrapType::Rocket, Around, 1.2f, 3.0f},
    {TrapType::Spin, Around, 5.0f, 2.0f, 0.3f},
    {TrapType::Axe, Around, 1.0f, All},
    {TrapType::Teleporter, Own, 0.0f, 2.0f, 0.4f, true},
    {TrapType::SpawnerMagicRobot, Around, 0.8f, 2.0f, 0.2f},
    {TrapType::Spider, Around, 0.0f, 2.0f, 0.2f, false, "2211"},
    {TrapType::Barrel, Ahead, 1.3f, 5.0f, 0.1f},
    {TrapType::Furnace, Ahead, 1.2f, All},
    {TrapType::Joker, Around, 1.0f, All, 0.3f, false, "2221"},
    {TrapType::ShockWave, Around, 0.0f, All, 0.05f, true, "1111"},
    {TrapType::Laser, Ahead, 3.0f, All},
    {TrapType::SnowMan, Ahead, 0.0f, All, 0.3f, false, "2121"},  // what it earns counts as holding
}};
constexpr bool HasRowForEachTrap() {
    for (std::size_t i = 0; i < Uses.size(); ++i) {
        if (Uses[i].type != static_cast<TrapType>(i) || Uses[i].targets == 0.0f) return false;
    }
    return true;
}
static_assert(HasRowForEachTrap(), "each kind of trap has its row, in the order of `TrapType`");

BuildType BuildOf(const TrapUse& use) {
    return static_cast<BuildType>(use.Row().buildType);
}

std::size_t Front(Direction direction) {
    return MapConstants::DIRECTION_NEIGHBOUR[static_cast<std::size_t>(direction)];
}

std::vector<Direction> DirectionsOn(const TileBase& tile, const TrapUse& use) {
    switch (BuildOf(use)) {
        case BuildType::Wall:
            return GetOpenDirections(tile);
        case BuildType::FloorAllDir:
            return {Direction::Down, Direction::Left, Direction::Up, Direction::Right};
        default:
            return {Direction::Up};
    }
}

/// Is true when a tap on the tile would open the ring of traps.
bool IsOpenToBuild(const TileBase& tile) {
    const GameManager& game = GameManager::Instance();
    return tile.IsTrapBuildAvailable() && tile.railTileType == RailTileType::None &&
           game.gameTime >= tile.bannedUntil && (!tile.IsNearStart || game.gameMode == GameMode::Card);
}

/// Is true when the trap may have its flag there: two traps of the same kind can't share one.
bool MayComeOutAt(const TileBase* place, const TrapUse& use) {
    if (!place || place->IsWall()) return false;
    for (const TileBase* other : place->field->TrapTiles()) {
        const Trap* const trap = other->InstalledTrap.Get();
        if (trap && trap->trapData.trapType == use.type && trap->GeneratePoint() == place) return false;
    }
    return use.type == TrapType::Teleporter || (place->tileType == TileType::Floor && !place->IsAroundStart);
}

/// Adds the cells in front of the trap. Each of its lanes ends at the first wall or barricade.
void AddCellsAhead(const Placing& placing, std::vector<const TileBase*>& cells) {
    const TileBase& tile = *placing.tile;
    const int rowStep = MapConstants::DIRECTION_ROWOFFSET[Front(placing.direction)];
    const int colStep = MapConstants::DIRECTION_COLOFFSET[Front(placing.direction)];
    const int side = (static_cast<int>(placing.use->Row().attackRangeWidth) - 1) / 2;
    for (int aside = -side; aside <= side; ++aside) {
        for (int far = 1; far <= static_cast<int>(placing.use->Row().attackRangeLength); ++far) {
            const Tile* const cell = tile.field->GetTile(tile.Row() + far * rowStep + aside * colStep,
                                                         tile.Col() + far * colStep + aside * rowStep);
            if (!cell || cell->IsBlock()) break;
            cells.push_back(cell);
        }
    }
}

/// Adds the cells that an enemy walks through before it is no longer slowed.
void AddTrail(const Placing& placing, std::vector<const TileBase*>& cells) {
    constexpr float CellsASecond = 0.5f;
    const float length = 1.0f + CellsASecond * placing.use->Row().param2.front();
    for (const TileBase* cell = placing.tile; cell && static_cast<float>(cells.size()) < length;
         cell = NextOnTheWay(*cell))
        cells.push_back(cell);
}

/// Finds a cell from which the way leads straight into that one.
const TileBase* BeforeOnTheWay(const TileBase* cell) {
    for (const std::size_t side : MapConstants::DIRECTION_NEIGHBOUR) {
        const TileBase* const other = cell ? cell->ConnectedTiles[side] : nullptr;
        if (other && NextOnTheWay(*other) == cell) return other;
    }
    return nullptr;
}

/// Is true when the trap pushes an enemy in that cell towards water or lava beside it.
bool PushesIntoWater(const Placing& placing, const TileBase& cell) {
    const TileBase& tile = *placing.tile;
    if (placing.use->type == TrapType::ShockWave) {
        const Tile* const beyond =
            tile.field->GetTile(2 * cell.Row() - tile.Row(), 2 * cell.Col() - tile.Col());
        return beyond && beyond->IsLava();
    }
    const std::size_t back = placing.use->type == TrapType::Harpoon ? 4 : 0;
    const std::size_t way = placing.neighbour == Placing::NoNeighbour
                                ? (Front(placing.direction) + back) % 8
                                : static_cast<std::size_t>(placing.neighbour);
    return cell.ConnectedTiles[way] && cell.ConnectedTiles[way]->IsLava();
}

/// Is true where enemies have just turned, and so don't walk in the middle of the lane.
bool IsBehindABend(const TileBase& cell) {
    const TileBase* const before = BeforeOnTheWay(&cell);
    const TileBase* const first = BeforeOnTheWay(before);
    return !first || (first->Row() != cell.Row() && first->Col() != cell.Col());
}

void AddCellsAround(const TileBase& middle, int side, std::vector<const TileBase*>& cells) {
    for (int row = middle.Row() - side / 2; row <= middle.Row() + side / 2; ++row) {
        for (int col = middle.Col() - side / 2; col <= middle.Col() + side / 2; ++col) {
            const Tile* const cell = middle.field->GetTile(row, col);
            if (cell && !cell->IsWall()) cells.push_back(cell);
        }
    }
}

}  // namespace

TileBase* NextOnTheWay(const TileBase& cell) {
    if (!cell.field->IsRouteExists(0)) return nullptr;
    const std::uint8_t way = cell.field->GetFlowField(0)->GetFlowVector(false, cell.Row(), cell.Col());
    return way == FlowField::NoDirection ? nullptr : cell.ConnectedTiles[way];
}

const TrapUse& TrapUse::Of(TrapType type) {
    return Uses.at(static_cast<std::size_t>(type));
}

const TrapSheet& TrapUse::Row() const {
    return *DataManager::Instance().GetTrapSheetByType(type);
}

bool TrapUse::ReachesFliers() const {
    return static_cast<TrapUsableRange>(Row().attackRoleType) != TrapUsableRange::Land;
}

AttackType TrapUse::Attack() const {
    return static_cast<AttackType>(Row().attackType);
}

float TrapUse::MassThrown(float difficulty) const {
    constexpr float ForceForMass = 48.0f;  // carries an enemy half a cell
    if (type == TrapType::Teleporter) return std::numeric_limits<float>::max();
    const float force = CalcUtility::CalculateTrapForce(PlayerData::Instance().GetTrapLv(type), type);
    const float none = CalcUtility::CalculateUnitMass(0.0f, difficulty, 1.0f);
    return (force / ForceForMass - none) / (CalcUtility::CalculateUnitMass(1.0f, difficulty, 1.0f) - none);
}

float TrapUse::Damage(float cells, float health) const {
    constexpr float EnemiesInCell = 0.6f;
    const TrapType like = BuildOf(*this) == BuildType::Demon ? TrapType::Dart : type;
    const int level = PlayerData::Instance().GetTrapLv(type);
    const float seconds = CalcUtility::CalculateTrapCD(level, like);
    if (blows <= 0.0f || seconds <= 0.0f) return 0.0f;
    const float hit = targets * (1.0f - std::exp(-EnemiesInCell * cells / targets));
    return std::min(CalcUtility::CalculateTrapATK(level, like), health) * blows * hit / seconds;
}

std::vector<Placing> Placing::On(TileBase& tile) {
    std::vector<Placing> all;
    if (!IsOpenToBuild(tile)) return all;
    for (const TrapSheet* row : GetBuildableTraps(tile, false, false)) {
        const TrapUse& use = TrapUse::Of(DataManager::Instance().GetTrapTypeBySheet(*row));
        if (BuildOf(use) != BuildType::Demon && use.type != TrapType::Teleporter) {
            for (const Direction direction : DirectionsOn(tile, use))
                all.push_back({&tile, &use, direction});
            continue;
        }
        for (const int neighbour : MapConstants::AROUND_4_RULER) {
            if (MayComeOutAt(tile.ConnectedTiles[static_cast<std::size_t>(neighbour)], use))
                all.push_back({&tile, &use, Direction::Up, neighbour});
        }
    }
    return all;
}

std::vector<const TileBase*> Placing::Reached() const {
    std::vector<const TileBase*> cells;
    if (use->reach == Own) cells.push_back(tile);
    if (use->reach == Trail) AddTrail(*this, cells);
    if (use->reach == Ahead) AddCellsAhead(*this, cells);
    if (use->reach == Around) {
        const TileBase* const middle =
            neighbour == NoNeighbour ? tile : tile->ConnectedTiles[static_cast<std::size_t>(neighbour)];
        if (middle) AddCellsAround(*middle, static_cast<int>(use->Row().attackRangeLength), cells);
    }
    return cells;
}

float Placing::ShareDrowned(const TileBase& cell, const Opponents& opponents) const {
    constexpr float ByAWeakPush = 0.4f;
    if (!use->shoves || !PushesIntoWater(*this, cell)) return 0.0f;
    const float light = opponents.ShareUpTo(use->MassThrown(Globality::difficulty));
    return light + (IsBehindABend(cell) ? ByAWeakPush * (1.0f - light) : 0.0f);
}

bool Placing::Buy() const {
    Trap* const trap = BuyTrap(*tile, use->Row(), direction, neighbour);
    if (!trap) return false;
    if (use->type == TrapType::Teleporter)
        trap->SetGeneratePoint(tile->ConnectedTiles[static_cast<std::size_t>(neighbour)]);
    if (BuildOf(*use) == BuildType::Wall_L_R) trap->BuildingByDir(Direction::Left);
    return true;
}
