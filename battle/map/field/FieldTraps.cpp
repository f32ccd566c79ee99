#include <algorithm>

#include "battle/IHittable.h"
#include "battle/map/decorations/Decoration_Box.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/traps/Trap.h"
#include "battle/units/ActorManager.h"
#include "core/Tools.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Random.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"

// How traps come onto the grid and off it.

namespace {

constexpr int Tiers = 4;
constexpr int PrebuiltLevel = 2;

BuildType BuildTypeOf(const TrapSheet& sheet) {
    return static_cast<BuildType>(sheet.buildType);
}

bool StandsOnWall(BuildType type) {
    return type == BuildType::Wall || type == BuildType::Demon || type == BuildType::Wall_L_R;
}

/// Teaches a new trap the upgrades that a talent gives for free.
void LearnFreeTiers(Trap& trap) {
    const int count = std::min(AllAbility::TrapInitalTierAdd(), Tiers);
    for (int tier = 1; tier <= count; ++tier)
        trap.UpGradeTier(tier, GameRandom().Range(1, 3), 0);
}

}  // namespace

std::string_view Field::InitPrebuiltTrap(const PrebuiltTrapData& data) {
    TileBase* tile = PlaceOfPrebuilt(data);
    if (!tile) return "its cell, platform or direction doesn't exist";
    tile->prebuiltTrapData = data;
    bool isPlaced = false;
    const auto prepare = [&isPlaced](Trap& trap) {
        isPlaced = true;
        trap.trapData.isPrebuilt = true;
        trap.trapData.prebuiltLv = PrebuiltLevel;
    };
    Trap* trap = InstallTrap(tile, data.Type, data.Direction, data.PosIndex, true, prepare);
    if (!isPlaced) return "its cell has another trap, or can't hold this one";
    if (!trap) return {};  // a barricade that broke at once
    for (std::size_t tier = 0; data.Tiers && tier < data.Tiers->size(); ++tier) {
        for (std::size_t branch = 0; branch < 2; ++branch) {
            if ((*data.Tiers)[tier][branch])
                trap->UpGradeTier(static_cast<int>(tier) + 1, static_cast<int>(branch) + 1, 0);
        }
    }
    trap->trapData.goldPrice = 0;
    return {};
}

/// Returns null when the trap's cell, platform or direction doesn't exist.
TileBase* Field::PlaceOfPrebuilt(const PrebuiltTrapData& trap) const {
    if (trap.Direction < Direction::Down || trap.Direction > Direction::Count) return nullptr;
    if (trap.FieldIndex == 0) return GetTile(trap.Row, trap.Col);
    if (trap.FieldIndex < 0 || trap.FieldIndex > std::ssize(movingPlatforms)) return nullptr;
    const MovingPlatform* const platform = movingPlatforms[static_cast<std::size_t>(trap.FieldIndex - 1)];
    return platform ? platform->GetTile(trap.Row + 1, trap.Col + 1) : nullptr;
}

Trap* Field::InstallTrap(TileBase* place, TrapType type, Direction direction, int posIndex, bool isPrebuilt,
                         const std::function<void(Trap&)>& prepare) {
    const TrapSheet* sheet = DataManager::Instance().GetTrapSheetByType(type);
    return sheet ? InstallTrap(place, *sheet, direction, posIndex, prepare, isPrebuilt) : nullptr;
}

Trap* Field::InstallTrap(TileBase* place, const TrapSheet& sheet, Direction direction, int posIndex,
                         const std::function<void(Trap&)>& prepare, bool isPrebuilt) {
    if (!place || place->InstalledTrap) return nullptr;
    const bool hasWayOut = posIndex >= 0 && posIndex < static_cast<int>(place->ConnectedTiles.size());
    if (BuildTypeOf(sheet) == BuildType::Demon && !hasWayOut) return nullptr;
    const TrapType type = DataManager::Instance().GetTrapTypeBySheet(sheet);
    Trap* trap = ActorManager::Instance().GetTrap(type, place->GetObject().Position());
    if (!trap) return nullptr;

    PlaceTrap(*trap, *place, sheet, direction, posIndex);
    if (type == TrapType::Barricade) SetBarricade(*place, true);
    trapTiles.push_back(place);
    trap->tileBase = place;
    place->InstalledTrap = trap;
    if (prepare) prepare(*trap);

    const Direction facing = BuildTypeOf(sheet) == BuildType::Floor ? Direction::Up : direction;
    trap->dataDirection = direction;
    trap->BuildingByDir(facing);
    const Ref<Trap> life = trap;
    trap->Init(sheet, Tools::GetDirectionVector2(facing));
    if (!isPrebuilt && type == TrapType::Barricade && AllAbility::BarricadeFreeSurplusCount > 0)
        --AllAbility::BarricadeFreeSurplusCount;
    if (!life) return nullptr;  // a barricade can break at once on units that stood there
    trap->LoadEquipment();
    OnTrapBuild(*trap);
    place->OnTrapBuild(*trap);
    place->pictures.clear();
    Redraw();  // so that no flowers are drawn below it

    if (isPrebuilt) return trap;
    LearnFreeTiers(*trap);
    ReportTrap(sheet, type);
    return trap;
}

void Field::PlaceTrap(Trap& trap, TileBase& place, const TrapSheet& sheet, Direction direction,
                      int posIndex) {
    trap.GetObject().SetParent(&GetObject());
    Vec2 position = place.GetObject().Position();
    const GameStateStruct state = GameManager::Instance().GameState();
    if (state != GameStateStruct::MapEdit && state != GameStateStruct::MapChange)
        EffectManager::Instance().PlayEffect(EffectDefine::EF_BUILD, position);
    if (StandsOnWall(BuildTypeOf(sheet)))
        position -= Tools::GetDirectionVector2(direction) * MapConstants::TileHalfSize;
    trap.GetObject().SetPosition(position);
    if (BuildTypeOf(sheet) != BuildType::Demon) return;
    trap.SetGeneratePoint(place.ConnectedTiles[static_cast<std::size_t>(posIndex)]);
    trap.generatePointIndex = posIndex;
}

void Field::ReportTrap(const TrapSheet& sheet, TrapType type) const {
    AchievementSystem::CheckAchievements(LogicType::innerFightAction,
                                         AchievementSystem::InnerFightActionLogicStruct{.trapType = type});
    DTLogEvent::Loglevel_ing(DTLogEvent::level_ing::trap_build, {std::to_string(sheet.id)});
    GameManager& game = GameManager::Instance();
    if (TrapReport* report = game.id_trapdatas.Find(sheet.id)) {
        ++report->count;
    } else if (const int* level = PlayerData::Instance().data.trapLv.Find(type)) {
        game.id_trapdatas[sheet.id] = {std::to_string(sheet.id), sheet.trapName, *level, 1};
    }
}

void Field::RemoveTrap(TileBase* tile, Trap* trap) {
    if (!tile) return;
    if (!trap) trap = tile->InstalledTrap ? tile->InstalledTrap.Get() : tile->TrapInstallableBarricade.Get();
    if (!trap) return;
    DTLogEvent::Loglevel_ing(DTLogEvent::level_ing::trap_down,
                             {std::to_string(trap->trapSheet->id), std::to_string(trap->trapData.trapLv),
                              std::to_string(trap->Tier()), trap->trapData.isPrebuilt ? "1" : "0"});
    const Ref<Trap> carried = tile->InstalledTrap;
    tile->InstalledTrap = nullptr;
    if (trap == tile->TrapInstallableBarricade.Get()) {
        tile->TrapInstallableBarricade = nullptr;
        if (carried) TakeAwayTrap(*tile, *carried);  // that trap stood on the barricade
    }
    TakeAwayTrap(*tile, *trap);
    Redraw();
}

void Field::SetBarricade(TileBase& tile, bool stands) {
    std::erase(barricadeTiles, &tile);
    if (stands) barricadeTiles.push_back(&tile);
}

void Field::TakeAwayTrap(TileBase& tile, Trap& trap) {
    if (trap.trapData.trapType == TrapType::Barricade) SetBarricade(tile, false);
    const auto found = std::ranges::find(trapTiles, &tile);
    if (found != trapTiles.end()) trapTiles.erase(found);
    trap.HideRectangle();
    trap.Recycle();
    trap.tileBase = nullptr;
}

void Field::ReportOverlappedTiles(std::span<const Ref<Tile>> covered) {
    constexpr float Crushing = 10000.0f;
    for (const Ref<Tile>& tile : covered) {
        if (!tile) continue;
        if (tile->decorationBride) tile->decorationBride->Die(UnitDeathReason::StuckInWall);
        for (const Ref<Trap>& trap : {tile->TrapInstallableBarricade, tile->InstalledTrap}) {
            IHittable* barricade = trap && trap->trapData.trapType == TrapType::Barricade
                                       ? trap->GetObject().Find<IHittable>()
                                       : nullptr;
            if (barricade) barricade->BeAttack(Crushing, UnitDeathReason::Damage);
        }
    }
}
