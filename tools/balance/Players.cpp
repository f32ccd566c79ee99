#include "tools/balance/Players.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"

namespace {

constexpr float LaneCrowd = 30.0f;  // expected before anybody has come

/// The neighbour in front.
std::size_t Ahead(Direction direction) {
    return MapConstants::DIRECTION_NEIGHBOUR[static_cast<std::size_t>(direction)];
}

/// Where a trap on that tile may look.
std::vector<Direction> DirectionsFor(const TileBase& tile) {
    return tile.IsWall() ? GetOpenDirections(tile) : std::vector{Direction::Up};
}

std::vector<TileBase*> FreeTiles(const Field& field) {
    std::vector<TileBase*> free;
    for (Tile* tile : field.Tiles()) {
        if (!tile->IsNearStart && tile->IsTrapBuildAvailable() && !DirectionsFor(*tile).empty())
            free.push_back(tile);
    }
    return free;
}

/// The cells that the map's routes lead over, and how many of them do.
std::map<const TileBase*, int> FindWay(Field& field) {
    std::map<const TileBase*, int> way;
    for (const auto& [index, route] : field.RouteInfos()) {
        if (index >= RouteInfo::DestroyableWalls) break;
        for (const TileBase* tile : route.StartingPoints) {
            while (tile) {
                ++way[tile];
                const auto next = field.GetFlowField(index)->GetFlowVector(false, tile->Row(), tile->Col());
                const bool isEnd =
                    next == FlowField::NoDirection || std::ranges::count(route.FinishPoints, tile) > 0;
                tile = isEnd ? nullptr : tile->ConnectedTiles[next];
            }
        }
    }
    return way;
}

bool IsBeside(const std::map<const TileBase*, int>& way, const TileBase& tile) {
    return way.contains(&tile) || std::ranges::any_of(DirectionsFor(tile), [&](Direction direction) {
               return way.contains(tile.ConnectedTiles[Ahead(direction)]);
           });
}

/// Missiles from a wall end at the next one.
bool IsInSight(Vec2 muzzle, Vec2 place) {
    const Vec2 way = place - muzzle;
    const float far = Distance(muzzle, place);
    return far < 0.01f || Physics::CastRay(muzzle, way / far, far, ActorDefine::WALL_LAYER).empty();
}

/// Damage a second that it does where so many enemies are in reach, in cells full of them.
float DamageOf(const TrapSheet& row, float crowd) {
    constexpr float EnemiesInCell = 1.4f;
    constexpr float CellsForFullWork = 4.0f;
    if (row.attack.empty() || row.cooldown.front() <= 0.0f) return 0.0f;
    const float damage = row.attack.front() / row.cooldown.front();
    switch (DataManager::Instance().GetTrapTypeBySheet(row)) {
        case TrapType::Push:
            return 0.0f;  // only hurts where there is something to be pushed into
        case TrapType::Spike:
        case TrapType::Inferno:
        case TrapType::Grind:
            return damage * EnemiesInCell * crowd;  // all at once
        case TrapType::Lightning:
            return damage * std::min(3.0f, EnemiesInCell * crowd);
        default:
            return damage * std::min(1.0f, crowd / CellsForFullWork);
    }
}

}  // namespace

void RandomPlayer::Act(MapController& battle) {
    std::vector<TileBase*> free = FreeTiles(battle.GetField());
    std::map<const TileBase*, int> way = FindWay(battle.GetField());
    std::erase_if(free, [&](const TileBase* tile) { return !IsBeside(way, *tile); });
    if (free.empty()) return;
    TileBase& tile = *RandomUtility::AnyOf(free, random);
    const std::vector<const TrapSheet*> traps = GetBuildableTraps(tile, false, false);
    if (traps.empty()) return;
    const TrapSheet& trap = *RandomUtility::AnyOf(traps, random);
    BuyTrap(tile, trap, RandomUtility::AnyOf(DirectionsFor(tile), random));
}

void SensiblePlayer::Act(MapController& battle) {
    if (ChallengeMode* mode = ChallengeMode::Find()) Wish(*mode);
    Watch(battle);
    const Plan plan = FindPlan(battle.GetField());
    const Lesson lesson = FindLesson(battle.GetField());
    if (lesson.worth > plan.worth) {
        BuyTrait(*lesson.trap, lesson.branch);
    } else if (plan.tile) {
        BuyTrap(*plan.tile, *plan.trap, plan.direction);
    }
}

/// Buys the packs of traps that hurt, and draws anew when none is left.
void SensiblePlayer::Wish(ChallengeMode& mode) {
    bool isAnyLeft = false;
    for (std::size_t i = 0; i < mode.pool.Packs().size(); ++i) {
        const TrapSheet& row =
            *DataManager::Instance().GetTrapSheetByType(mode.pool.Packs()[i].cards.trapType);
        if (DamageOf(row, 1.0f) > 0.0f) isAnyLeft |= mode.pool.Buy(i) == WishingPoolOffer::Sale::TooDear;
    }
    if (!isAnyLeft) mode.pool.RefreshWishingPool();
}

void SensiblePlayer::Watch(const MapController& battle) {
    if (std::ssize(crowds) !=
        battle.GetField().Width() * battle.GetField().Height()) {  // also when the map has grown
        crowds.clear();
        std::map<const TileBase*, int> way = FindWay(battle.GetField());
        for (const Tile* tile : battle.GetField().Tiles())
            crowds[tile] = LaneCrowd * static_cast<float>(way[tile]);
        usualCrowd = LaneCrowd;
        wayLength =
            static_cast<float>(std::ranges::count_if(way, [](const auto& cell) { return cell.second > 0; }));
    }
    for (const Unit* unit : battle.AllUnit()) {
        const Vec2 place = unit->GetObject().Position();
        if (const Tile* tile = battle.GetField().GetTile(place.x, place.y)) crowds[tile] += 1.0f;
        usualCrowd += 1.0f / wayLength;
    }
}

/// The best, even when he has to save for it.
SensiblePlayer::Plan SensiblePlayer::FindPlan(const Field& field) const {
    Plan best;
    for (TileBase* tile : FreeTiles(field)) {
        for (const TrapSheet* trap : GetBuildableTraps(*tile, false, false)) {
            const TrapType type = DataManager::Instance().GetTrapTypeBySheet(*trap);
            const float price = static_cast<float>(std::max(GameModeBase::Current().TrapWorth(type), 1));
            for (const Direction direction : DirectionsFor(*tile)) {
                const float worth = DamageOf(*trap, CrowdAt(field, *tile, *trap, direction)) / price;
                if (worth > best.worth) best = {tile, trap, direction, worth};
            }
        }
    }
    return best;
}

/// How many cells of the way it reaches; those where most walk count more.
float SensiblePlayer::CrowdAt(const Field& field, const TileBase& tile, const TrapSheet& trap,
                              Direction direction) const {
    if (!tile.IsWall()) return crowds.at(&tile) / usualCrowd;
    const int rowStep = MapConstants::DIRECTION_ROWOFFSET[Ahead(direction)];
    const int colStep = MapConstants::DIRECTION_COLOFFSET[Ahead(direction)];
    const int side = (static_cast<int>(trap.attackRangeWidth) - 1) / 2;
    const Vec2 muzzle =
        tile.LocalPosition() +
        Vec2{static_cast<float>(colStep), static_cast<float>(rowStep)} * (MapConstants::TileHalfSize + 0.1f);
    float crowd = 0.0f;
    for (int far = 1; far <= static_cast<int>(trap.attackRangeLength); ++far) {
        const int row = tile.Row() + far * rowStep;
        const int col = tile.Col() + far * colStep;
        const Tile* ahead = field.GetTile(row, col);
        if (!ahead || ahead->IsWall()) break;
        for (int aside = -side; aside <= side; ++aside) {
            const Tile* reached = field.GetTile(row + aside * colStep, col + aside * rowStep);
            if (reached && IsInSight(muzzle, reached->LocalPosition())) crowd += crowds.at(reached);
        }
    }
    return crowd / usualCrowd;
}

/// The trait that does most for its price.
SensiblePlayer::Lesson SensiblePlayer::FindLesson(const Field& field) const {
    constexpr float Better = 0.3f;  // a trap with one trait more
    constexpr int Branch = 2;
    Lesson best;
    for (const TileBase* tile : field.TrapTiles()) {
        Trap* trap = tile->InstalledTrap.Get();
        if (!trap || CheckTrait(*trap) != TraitSale::Done) continue;
        const TrapCharacter* trait = trap->GetTrapCharacter(trap->Tier() + 1, Branch);
        if (!trait) continue;
        const float damage =
            DamageOf(*trap->trapSheet, CrowdAt(field, *tile, *trap->trapSheet, trap->dataDirection));
        const float worth =
            Better * damage / static_cast<float>(CalcUtility::CalculateTrapCharacterCost(*trait));
        if (worth > best.worth) best = {trap, Branch, worth};
    }
    return best;
}
